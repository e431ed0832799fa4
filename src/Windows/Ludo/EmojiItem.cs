using System.Globalization;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>A face that can be sent with one tap.</summary>
public sealed class EmojiItem : FastItemBase
{
    public const string Prefix = "icon_emoji_";

    [Bind] readonly Image icon = null!;
    [Bind] readonly Node locked = null!;
    [Bind] readonly Image Tag = null!;

    AccountEmojiConfig config = null!;

    /// <summary>Others can have faces that this client does not know.</summary>
    public static Sprite? PictureOf(string message) =>
        Pictures.Find($"Textures/Emoji/{message.Replace(Prefix, "")}") ?? Pictures.Load("Textures/Emoji/laugh");

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(SendMsg);

    public void SetBasicInfo(AccountEmojiConfig emoji)
    {
        config = emoji;
        icon.Show(emoji.isLocal ? PictureOf(emoji.gameMsg!) : null);
        if (!emoji.isLocal)
            icon.LoadInPlace(emoji.imageUrl, ResEnum.Pic);
        locked.SetActive(!emoji.isLocal && emoji.emojiBusinessType != EmojiBusinessType.EmojiBusinessNoble && !VornaEmojiLogic.Inst.IsOwnedEmoji(emoji.emojiId));

        Tag.LoadMark(emoji.tagImageUrl);
    }

    void SendMsg()
    {
        if (locked.ActiveSelf)
        {
            UIManager.Inst.MakeToast(config.accessMultiLanguages.Find(static text => (int)text.languageId == LanguageManager.Inst.LangID)?.Content);
            return;
        }
        Send("send_emoji_frequently", () =>
        {
            var id = config.emojiId.ToString(CultureInfo.InvariantCulture);
            if (IsAtCards)
                GamblingLogic.Inst.SendGameChatEmoji(config);
            else
                GameNet.Inst.SendGameChatEmoji(config);
            TrackEventManager.Tag("1000027", "element_click", "intogame_quick_message", 1, "element_content", id);
            TrackEventManager.Tag("1000024", "button_click", "into_game", 1, "btn_name", "btn_emoji", "btn_id", "100338", "btn_content", id);
        });
    }
}
