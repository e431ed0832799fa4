using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>What somebody wrote, or the face he sent, in his bubble.</summary>
public class ChatMsgItem : ChatMsgBase
{
    const float NameHeight = 42, MarkHeight = 51, RowGap = 23, MostWidth = 640, SidePadding = 28, TextRoom = 40, FaceSize = 70;

    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly Button m_headButton = null!;
    [Bind] readonly PlayerName m_name = null!;
    [Bind] readonly Node m_obersve = null!;
    [Bind] readonly Node msgRoot = null!;
    [Bind("msgRoot")] readonly BubbleSkinItem bubble = null!;
    [Bind] readonly EmojiText.EmojiText m_MsgText = null!;
    [Bind] readonly VornaEmojiSpine msgEmoji = null!;

    ChessGame.PlayerShowInfo? sender;

    protected override void OnCreated() => m_headButton.onClick.Add(OpenCard);

    protected virtual void OpenCard() => TableCard.Open(sender);

    /// <summary>Whose line it is, his bubble, and whether he only looks on.</summary>
    protected virtual (IPlayerInfo Player, int Bubble, bool IsWatching)? Find(GameChatMsg line)
    {
        if (SenderOf(line) is not { ShowInfo: { } player } found)
            return null;
        sender = player;
        return (player, player.talkSkinId, found.SitId == LDConfig.InvaildSitId);
    }

    public override void SetItemData(GameChatMsg itemData, int itemIndex)
    {
        if (Find(itemData) is not var (player, skin, isWatching))
            return;
        head.Show(player);
        m_name.Show(player);
        bubble.Load(skin);
        m_obersve.SetActive(isWatching);

        var isText = itemData.mMsgType == MsgType.Text;
        m_MsgText.Node.SetActive(isText);
        msgEmoji.Node.SetActive(!isText);
        var size = isText ? ShowText(itemData.msg) : ShowFace(itemData);
        msgRoot.SizeDelta = new Vector2(size.X + 2 * SidePadding, size.Y + (isText ? TextRoom : 0));
        var top = isWatching ? MarkHeight : NameHeight;
        msgRoot.AnchoredPosition = msgRoot.AnchoredPosition with { Y = -top };
        GetComponent<ListItem>()!.Length = top + msgRoot.SizeDelta.Y + RowGap;
    }

    Vector2 ShowText(string msg)
    {
        msg = msg.ReplaceLineEndings("");
        if (LudoDefine.chatWords.Contains(msg) || GamblingDefine.chatWords.Contains(msg))
            msg = LocalizationManager.GetLocalizationData(msg);
        var width = Math.Min(MostWidth, m_MsgText.GetTextWidth(msg) + 1);
        m_MsgText.Node.SizeDelta = new Vector2(width, 0);
        m_MsgText.Content = msg;
        var size = new Vector2(width, m_MsgText.PreferredHeight);
        m_MsgText.Node.SizeDelta = size;
        return size;
    }

    Vector2 ShowFace(GameChatMsg line)
    {
        msgEmoji.PlayEmoji(line.emojiId, line.msg);
        return new Vector2(FaceSize, FaceSize + 20);
    }
}
