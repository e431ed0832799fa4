using System.Numerics;
using ChatRoom;
using Vorna.Engine;
using Xclient;

namespace Vorna;

/// <summary>A line of a room's chat: level, name and words of whoever says it. A tap on it names him in the next line.</summary>
public sealed class RoomMessageItem : Component
{
    const float Side = 24, TopRoom = 13, Most = 796, PictureRoom = 68, LineHeight = 42, StickerSize = 96;

    /// <summary>Invisible signs that say how a line runs, whatever its first word is: the level stands at its beginning.</summary>
    const char FromLeft = '\u200E', FromRight = '\u200F';

    /// <summary>What the levels look like, from 0, 10, 15, 20, 30 and 40 on.</summary>
    static readonly (int From, string Tag, string Name)[] levels =
        [(40, "tag purple", "#E0C4FF"), (30, "tag blue", "#9FE0FF"), (20, "tag saffron", "#FFE07A"), (15, "tag pink", "#FFC9E0"), (10, "tag green", "#C5F59B"), (0, "tag lagoon", "#9FEBDF")];

    [Bind] readonly Node back = null!;
    [Bind] readonly Node picture = null!;
    [Bind] readonly Node level = null!;
    [Bind("level")] readonly Image levelBack = null!;
    [Bind("level/number")] readonly Text number = null!;
    [Bind] readonly EmojiText.EmojiText words = null!;

    [Bind] readonly Skeleton sticker = null!;

    IUserModel? speaker;
    int wish;

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(() =>
    {
        if (speaker is { IsMySelf: false })
            RoomMessageLogic.Inst.LogicData.atMessage.ForceValue = (speaker as ClientUserTinyModel)?.ToClientUserModel() ?? speaker as ClientUserModel;
    });

    public void Show(RoomMessage message)
    {
        wish++;
        sticker.Node.SetActive(false);
        var me = RoomLogic.Inst.LogicData.userModel.Value;
        switch (message.msg)
        {
            case SayTextRes own:
                Show(me, Named(own.atUsers.Select(user => user.Name), own.Text));
                break;
            case NotifySayText said:
                Show(new ClientUserTinyModel(said.User), Named(said.atUsers.Select(user => user.Name), said.Text));
                break;
            case NickText line:
                Show(line.userModel.Value, Text.Literal($"{line.text1} {line.text2}".Trim()));
                break;
            case ClientUserModel arrived:
                Show(arrived, Text.Literal(LocalizationManager.GetLocalizationData("cr_chat_enter")));
                break;
            case ClientNoticeGift gift:
                Show(gift.GetSendFromUser(), TextFormat.Fill(LocalizationManager.GetLocalizationData(gift.IsBatch ? "cr_gave_all" : "cr_gave"),
                    gift.GetSendToUser()?.GetName() ?? "", NameOf(gift), gift.GetGiftView().GetNum()));
                break;
            case SendStickerRes own:
                ShowSticker(me, "Blueprints/Figures/ClubEmoji", EmojiHelper.HorseEmoji(own.sId));
                break;
            case NotifySendSticker sent:
                ShowSticker(new ClientUserTinyModel(sent.User), "Blueprints/Figures/ClubEmoji", EmojiHelper.HorseEmoji(sent.sId));
                break;
            case NotifySendRoyalSticker sent:
                ShowSticker(new ClientUserTinyModel(sent.User), sent.sId);
                break;
            case NotifySendSpecSticker sent:
                ShowSticker(new ClientUserTinyModel(sent.User), sent.sId);
                break;
            case SeatSwapInfo swap:
                Show(swap.OperatorUserModel, TextFormat.Fill(LocalizationManager.GetLocalizationData("room_moved"), swap.OperatedUserModel.GetName(), swap.To + 1));
                break;
            default:
                Show(null, Text.Literal(message.msg as string ?? ""));
                break;
        }
    }

    /// <summary>In the player's language, as the list of the room has it.</summary>
    static string NameOf(ClientNoticeGift gift) => RoomGiftLogic.Inst.LogicData.GetPropById(gift.GetGiftView().GetId())?.Name ?? gift.GetGiftView().GetName() ?? "";

    void ShowSticker(IUserModel? user, int id)
    {
        ShowSticker(user, "", "");
        var shown = ++wish;
        AssetBundleManager.Inst.LoadAssetBundle<VornaEmojiBundle>(id, Node, bundle =>
        {
            if (shown == wish)
                Move(bundle.skeleton, bundle.AnimationName);
        });
    }

    void ShowSticker(IUserModel? user, string figure, string animation)
    {
        Show(user, "");
        sticker.Node.SetActive(true);
        sticker.Node.AnchoredPosition = new Vector2(words.Node.AnchoredPosition.X + words.Node.SizeDelta.X + Side, 0);
        back.SizeDelta = new Vector2(back.SizeDelta.X + Side + StickerSize, StickerSize + TopRoom);
        GetComponent<ListItem>()!.Length = back.SizeDelta.Y;
        if (figure.Length > 0)
            Move(figure, animation);
    }

    /// <summary>Three times, then it rests.</summary>
    void Move(string figure, string animation)
    {
        sticker.Data = figure;
        sticker.Play(animation);
        sticker.Queue(animation);
        sticker.Queue(animation);
    }

    static string Named(IEnumerable<string> names, string text) => string.Concat(names.Select(name => $"<color=#FFE07A>@{Text.Literal(name)}</color> ")) + Text.Literal(text);

    void Show(IUserModel? user, string text)
    {
        speaker = user;
        picture.SetActive(user == null);
        level.SetActive(user != null);
        var lead = user == null ? PictureRoom : 0;
        if (user != null)
        {
            var (_, tag, colour) = levels.First(band => user.GetLevel() >= band.From);
            levelBack.Style = tag;
            number.Content = $"{user.GetLevel()}";
            var tagWidth = 24 + 22 + 4 + number.PreferredWidth + 12;
            var way = Node.ReadsFromRight ? FromRight : FromLeft;
            text = string.Create(System.Globalization.CultureInfo.InvariantCulture, $"{way}<quad size=1 width={tagWidth / words.FontSize}><color={colour}>{Text.Literal(user.GetName() ?? "")}</color>{way}  {text}");
        }
        words.Color = SkiaSharp.SKColor.Parse(user == null ? "#9FEBDF" : "#FFFFFF");
        words.Node.SizeDelta = new Vector2(Most - lead, 0);
        words.Content = text;
        var size = words.PreferredSize;
        words.Node.AnchoredPosition = new Vector2(Side + lead, -TopRoom);
        words.Node.SizeDelta = new Vector2(Math.Min(Most - lead, size.X + 2), Math.Max(LineHeight, size.Y));
        back.SizeDelta = words.Node.SizeDelta + new Vector2(2 * Side + lead, 2 * TopRoom);
        GetComponent<ListItem>()!.Length = back.SizeDelta.Y;
    }
}
