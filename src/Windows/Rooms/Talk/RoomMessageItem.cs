using System.Globalization;
using System.Numerics;
using ChatRoom;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// A line of a room's chat: level, name and words of whoever says it. A tap on his name shows who he is, and one on his words names him in the next line.
/// </summary>
public sealed class RoomMessageItem : Component, IPointerDown, IPointerClick
{
    const float Side = 24, TopRoom = 13, Most = 796, PictureRoom = 68, LineHeight = 42, WayRoom = 14, StickerSize = 96, SignRoom = 6;
    const int LongestName = 16, Ranked = 10;

    /// <summary>So many seconds a line waits for the bubble of whoever has said it, and is not seen in another one.</summary>
    const float Patience = 0.5f;

    /// <summary>Invisible signs that say how a line runs, whatever its first word is: the level stands at its beginning.</summary>
    const char FromLeft = '\u200E', FromRight = '\u200F';

    static readonly SKColor house = new(0x9F, 0xEB, 0xDF);

    /// <summary>What the levels look like, from 0, 10, 15, 20, 30 and 40 on.</summary>
    static readonly (int From, string Tag, string Name)[] levels =
        [(40, "tag purple", "#E0C4FF"), (30, "tag blue", "#9FE0FF"), (20, "tag saffron", "#FFE07A"), (15, "tag pink", "#FFC9E0"), (10, "tag green", "#C5F59B"), (0, "tag lagoon", "#9FEBDF")];

    [Bind("back")] readonly Image back = null!;
    [Bind("back")] readonly BubbleSkinItem bubble = null!;
    [Bind("back")] readonly AlphaGroup whole = null!;
    [Bind] readonly Image picture = null!;
    [Bind] readonly Node said = null!;
    [Bind] readonly Node level = null!;
    [Bind("level")] readonly Image levelBack = null!;
    [Bind("level/number")] readonly Text number = null!;
    [Bind] readonly Image badge = null!;
    [Bind] readonly MedalPicture medal = null!;
    [Bind] readonly ClubTagShow club = null!;
    [Bind] readonly EmojiText.EmojiText words = null!;
    [Bind("words/gift")] readonly RawImage gift = null!;
    [Bind] readonly LineSticker sticker = null!;
    [Bind] readonly NameEntrance entrance = null!;
    [Bind] readonly Button way = null!;
    [Bind("way/label")] readonly Text wayLabel = null!;

    RoomLine line = new("");

    /// <summary>What stood here when the finger came down: while it is held, the row may be given to another line.</summary>
    (RoomMessage? Message, IUserModel? User) pressed;

    SKColor? usualShade;
    bool hasBubble;
    int shownBubble;

    /// <summary>Of his level and name.</summary>
    float speakerWidth;

    static int Tab => RoomMessageLogic.Inst.LogicData.messageTabIndex;

    protected override void OnCreated()
    {
        EventTriggerListener.Get(Node).RegisterLongClick(_ => OpenMenu());
        way.onClick.Add(() =>
        {
            line.Way?.Do();
            // What can be done once is done now.
            if (Message != null)
                Show(Message);
        });
    }

    public void OnPointerDown(PointerEvent pointer) => pressed = (Message, line.User);

    public void OnPointerClick(PointerEvent pointer)
    {
        if (EventTriggerListener.Get(Node).isLongPress || pressed.Message != Message)
            return;
        var (place, box) = (words.Node.WorldToLocal(pointer.Position), words.Node.Rect);
        var across = words.Node.ReadsFromRight ? box.Max.X - place.X : place.X - box.X;
        if (across <= speakerWidth && box.Max.Y - place.Y <= LineHeight)
            ShowSpeaker();
        else
            Answer();
    }

    /// <summary>Whoever speaks from another room has no card in this one.</summary>
    public void ShowSpeaker()
    {
        if (line.User is not { } user)
            return;
        if (Tab != RoomMessageData.WorldTab)
            MicOperateHelper.PlayerCard(RoomLogic.Inst.LogicData.GetOnlineUserModelByUid(user.GetUserId()) ?? (user as ClientUserTinyModel)?.ToClientUserModel() ?? (ClientUserModel)user, PermissionHelper.KickPermission.Chat);
        else
            Game.GameHallMgr.Inst?.GameInfoMgr?.ShowPlayerInfo(new BasicPlayerInfoData
            {
                PlayerId = (int)user.GetUserId(),
                PlayerInfo = user,
                isShowMute = !user.IsMySelf,
                isShowPrivate = true,
                PlayerInfoStyle = PlayerInfoStyle.Hall,
            }, false);
    }

    /// <summary>The next line that the player writes names whoever said this one. What he answers is heard in his own room only.</summary>
    public void Answer()
    {
        if (line.User is { IsMySelf: false } speaker && Tab != RoomMessageData.WorldTab)
            RoomMessageLogic.Inst.LogicData.atMessage.ForceValue = (speaker as ClientUserTinyModel)?.ToClientUserModel() ?? speaker as ClientUserModel;
    }

    /// <summary>Somebody's line that is held shows what can be done about it; one that is drawn along doesn't.</summary>
    void OpenMenu()
    {
        if (pressed is { Message: { } held, User: { IsMySelf: false } user } && Tab != RoomMessageData.GameTab && GetComponentInParent<List>() is { View.IsDragging: false })
            UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomMessageHandler, new MessageReport(RoomLines.WrittenIn(held), user, held.msgId));
    }

    public RoomMessage? Message { get; private set; }

    public void Show(RoomMessage message)
    {
        var isNew = Message != message && message.SeenAt != Clock.Time;
        Message = message;
        line = RoomLines.Of(message);
        way.About = line.User?.GetUserId();
        if (isNew)
            message.PictureBegan = Clock.Time + (line.Sticker?.First.Time ?? 0);
        var lead = line.User == null ? PictureRoom : 0;
        var tail = ShowWay();
        back.Style = line.IsFestive ? "bubble festive" : "bubble room";
        level.SetActive(line.User != null);
        picture.Node.SetActive(line.User == null);
        badge.Hide();
        medal.Node.SetActive(false);
        club.Node.SetActive(false);
        speakerWidth = 0;
        if (line.User == null)
            picture.Sprite = Pictures.Load($"Textures/Emoji/{line.Picture}");
        ShowBubble();
        words.Node.SizeDelta = new Vector2(Most - lead - tail, 0);
        words.Content = line.User == null ? line.Words : $"{Speaker(line.User)}{RoomLines.Mentions(line, hasBubble)}{line.Words}";
        var size = words.PreferredSize;
        words.Node.AnchoredPosition = new Vector2(Side + lead, -TopRoom);
        words.Node.SizeDelta = new Vector2(Math.Min(Most - lead - tail, size.X + 2), Math.Max(LineHeight, size.Y));
        back.Node.SizeDelta = words.Node.SizeDelta + new Vector2(2 * Side + lead + tail, 2 * TopRoom);
        ShowGift();
        ShowSticker();
        entrance.Show(line.User?.GetUserCharmNickEffect() ?? 0, message);
        GetComponent<ListItem>()?.Length = back.Node.SizeDelta.Y;
    }

    /// <summary>Somebody's words stand in the bubble that he wears, as soon as it is here. Its letters have a colour of their own.</summary>
    void ShowBubble()
    {
        var skin = line is { IsSaid: true, User: { } speaker } ? speaker.GetSkin().chatStyle : 0;
        var isDressed = skin is > 0 and not ConstValue.DEFAULT_BUBBLE_SKINID;
        hasBubble = isDressed && AssetBundleManager.Inst.IsLoaded($"{skin}");
        Reveal();
        if (isDressed && !hasBubble)
            FetchBubble(skin, Message!);
        var worn = hasBubble ? skin : 0;
        if (worn != shownBubble)
        {
            usualShade ??= words.DropColor;
            words.DropColor = hasBubble ? SKColors.Transparent : usualShade;
            bubble.Load(shownBubble = worn);
        }
        if (!hasBubble)
            words.Color = line.User == null ? house : SKColors.White;
    }

    void FetchBubble(int skin, RoomMessage said)
    {
        said.BubbleAskedAt ??= Clock.Time;
        if (said.BubbleAskedAt + Patience - Clock.Time is > 0 and var left)
        {
            whole.Alpha = 0;
            After((float)left, Reveal);
        }
        AssetBundleManager.Inst.LoadAssetBundle<BubbleBundle>(skin, Node, _ =>
        {
            if (Message == said)
                Show(said);
        });
    }

    void Reveal()
    {
        CancelScheduled(nameof(Reveal));
        whole.Alpha = 1;
    }

    /// <summary>In the last gap of the words.</summary>
    void ShowGift()
    {
        gift.Hide();
        if (line.Gift == 0)
            return;
        gift.Node.LocalPosition = words.GapBoxes[^1].Centre;
        gift.LoadGift(line.Gift);
    }

    void ShowSticker()
    {
        said.AnchoredPosition = default;
        if (line.Sticker == null)
        {
            sticker.Hide();
            return;
        }
        sticker.Show(line.Sticker, Message!);
        sticker.Node.AnchoredPosition = new Vector2(words.Node.AnchoredPosition.X + words.Node.SizeDelta.X + Side, 0);
        said.AnchoredPosition = new Vector2(0, Math.Min(0, back.Node.SizeDelta.Y - StickerSize - TopRoom) / 2);
        back.Node.SizeDelta = new Vector2(back.Node.SizeDelta.X + Side + StickerSize, Math.Max(back.Node.SizeDelta.Y, StickerSize + TopRoom));
    }

    /// <summary>The room that its button takes.</summary>
    float ShowWay()
    {
        way.Node.SetActive(line.Way != null);
        if (line.Way == null)
            return 0;
        wayLabel.Content = line.Way.Value.Label;
        return way.Node.Size.X + WayRoom;
    }

    /// <summary>Level, name, and the signs of those who have some.</summary>
    string Speaker(IUserModel user)
    {
        var (_, tag, colour) = levels.First(band => user.GetLevel() >= band.From);
        levelBack.Style = tag;
        number.Content = $"{user.GetLevel()}";
        var tagWidth = 24 + 22 + 4 + number.PreferredWidth + 12;
        if (BadgeOf(user) is { } worn)
        {
            badge.Sprite = null;
            badge.LoadUrl(worn.ImgUrl);
            Append(badge.Node);
        }
        if (user.GetMedalInfos().MinBy(static medal => medal.Site) is { } first && MedalLogic.Inst.GetMedalConfig(first.medalConfigId)?.Item(first.medalLevel - 1) is { } honour)
        {
            medal.Show(honour.smallImageUrl);
            Append(medal.Node);
        }
        if (user.GetClubLevel() > 0)
        {
            club.Show((int)user.GetUserRole(), user.GetClubLevel(), line.Club);
            Append(club.Node);
        }
        var way = Node.ReadsFromRight ? FromRight : FromLeft;
        var signs = string.Create(CultureInfo.InvariantCulture, $"{way}<quad size=1 width={tagWidth / words.FontSize}>");
        speakerWidth = tagWidth;
        if (line.NamesUser)
            return signs + way;
        if (GameVal.NameEffectInfos.GetValueOrDefault((NameEffectEnum)user.GetSkin().colorfulNickname) is { } effect)
            colour = $"#{effect.TopColor.Red:X2}{effect.TopColor.Green:X2}{effect.TopColor.Blue:X2}";
        var name = KestroHelper.OptimizeName(user.GetName() ?? "", LongestName, true);
        speakerWidth += words.GetTextWidth(name);
        var written = hasBubble ? $"<b>{RoomLines.OnItsOwn(name, isName: true)}</b>" : $"<color={colour}>{RoomLines.OnItsOwn(name, isName: true)}</color>";
        return $"{signs}{written}{MarksOf(user, hasBubble, way)}{way}  ";

        void Append(Node sign)
        {
            sign.SetActive(true);
            sign.AnchoredPosition = sign.AnchoredPosition with { X = Side + tagWidth };
            tagWidth += sign.Size.X * sign.Scale.X + SignRoom;
        }
    }

    /// <summary>The player's own may have ended since it was told.</summary>
    static Web.RoomBadge? BadgeOf(IUserModel user)
    {
        var room = RoomLogic.Inst.LogicData;
        return user.IsMySelf && room.badgeList != null && !room.CheckNotExpireOrHave(user.GetBadge()) ? null : room.GetBadgeConfigByID(user.GetBadge());
    }

    /// <param name="way">The marks follow the name as the line is read, and don't turn round between two words of the other direction.</param>
    static string MarksOf(IUserModel user, bool isInBubble, char way)
    {
        var marks = "";
        if (user.IsOfficial())
            marks += Mark("Marks/role-official");
        if (user.RoyalLevel > 0)
            marks += Mark($"Marks/royal-{Math.Min(user.RoyalLevel, 9)}");
        if (user.GetVipLevel() is >= VIPLevel.VIP1 and <= VIPLevel.VIP10 and var vip)
            marks += Mark($"Marks/vip-{(int)vip}");
        return RoomLogic.Inst.LogicData.roomModel.Value?.GetRankByUid(user.GetUserId()) is > 0 and <= Ranked and var rank ? $"{marks}{way} {(isInBubble ? $"<b>\u200E#{rank}</b>" : $"<color=#FFD45A>\u200E#{rank}</color>")}" : marks;
    }

    static string Mark(string path)
    {
        var sprite = Pictures.Load($"Textures/{path}")!;
        return string.Create(CultureInfo.InvariantCulture, $" <quad sprite=Textures/{path} size=1.1 width={(float)sprite.Width / sprite.Height}>");
    }
}
