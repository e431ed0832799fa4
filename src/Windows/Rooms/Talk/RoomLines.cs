using System.Globalization;
using Enums;
using Vorna;
using Vorna.Engine;
using Xclient;
using static ChatRoom.RoomEnum;
using Label = Vorna.Engine.Text;

namespace ChatRoom;

/// <summary>Puts into words what has happened in a room: a case for each kind of news.</summary>
static class RoomLines
{
    const string MentionColour = "#FFE07A", ValueColour = "#FFD45A";

    /// <summary>An invisible sign: a number runs from the left in every language.</summary>
    const char FromLeft = '\u200E', FromRight = '\u200F';

    /// <summary>Here a gift's picture stands.</summary>
    static readonly Marked giftGap = new("<quad size=1.2 width=1.15>");

    /// <summary>A line that is only an emoji shows it large.</summary>
    const int LargeEmoji = 56;

    static ClientUserModel? Me => RoomLogic.Inst.LogicData.userModel.Value;

    static Marked Time(long milliseconds) => new($"<color={ValueColour}>{TimerUtil.TimeFormat(milliseconds)}</color>");

    /// <summary>The notice, or that there is none.</summary>
    public static string NoticeOf(string? notice) =>
        !string.IsNullOrEmpty(notice) ? notice : Say(Me?.GetUserRole() == UserRoleEnum.Owner ? "cr_accouncementempty" : "cr_notice_empty");

    public static RoomLine Of(RoomMessage message) => message.msg switch
    {
        SayTextRes own => new(Said(own.Text, own.atUsers.Count > 0)) { User = Me, IsSaid = true, Named = [.. own.atUsers.Select(user => user.Name)] },
        NotifySayText said => new(Said(said.Text, said.atUsers.Count > 0)) { User = new ClientUserTinyModel(said.User), IsSaid = true, Named = [.. said.atUsers.Select(user => user.Name)] },
        NotifySendWorldChannelText said => new(Said(said.Text, isForSomebody: false)) { IsSaid = true, User = new ClientUserTinyModel(said.User), Club = said.mgName, Way = WayTo(said.roomId, said.prettyId) },
        NickText line => Told(line),
        ClientUserModel user when message.chatType == ChatType.MangeRebroadcast => new(Say("manager_switch_broadcast")) { User = user },
        ClientUserModel user when message.chatType == ChatType.NewEnterRoomEffect =>
            new(Say("cr_chat_enter")) { User = user, IsFestive = true, Sticker = new(user.GetSkin().entryAnimation) { IsEntrance = true } },
        ClientUserModel user => new($"{Say("cr_chat_enter")} {(message.chatType == ChatType.WeekStarEnter ? "⭐" : "👑")}") { User = user, IsFestive = true },
        UserTipsInfo tip => new(tip.content) { User = tip.userModel, NamesUser = true },
        ClientNoticeGift gift => Given(gift),
        SendStickerRes own => new("") { User = Me, Sticker = OfTheClub(own.sId) },
        NotifySendSticker sent => new("") { User = new ClientUserTinyModel(sent.User), Sticker = OfTheClub(sent.sId) },
        NotifySendRoyalSticker sent => new("") { User = new ClientUserTinyModel(sent.User), Sticker = new(sent.sId) },
        NotifySendSpecSticker sent => new("") { User = new ClientUserTinyModel(sent.User), Club = sent.mgName, Sticker = new(sent.sId), Way = WayTo(sent.roomId, sent.prettyId) },
        NotifySendWorldChannelSticker sent => new("")
        {
            User = new ClientUserTinyModel(sent.User),
            Club = sent.mgName,
            Sticker = message.chatType == ChatType.SplineEmoji ? OfTheClub(sent.sId) : new(sent.sId),
            Way = WayTo(sent.roomId, sent.prettyId),
        },
        SeatSwapInfo swap => new(Say("room_moved", swap.OperatedUserModel.GetName(), swap.From + 1, swap.To + 1)) { User = swap.OperatorUserModel },
        RoomMessageMuteData rule => new(Say($"gc_set{rule.muteLevel + 1}", rule.nickName)) { Picture = "speech" },
        MemberTeamJoin => Invitation(),
        ClientJoyModel { Type: ChatType.Roll } dice => Rolled(dice),
        ClientJoyModel joy => new(Say("room_drew", joy.Value)) { User = joy.User },
        NotifyStartTimer start => new(Say(start.M.T == TimerType.TimerCountdown ? "starts_timer" : "starts_stopwatch", start.M.Owner?.Name)) { Picture = "stopwatch" },
        NotifyStopTimer stop when message.chatType == ChatType.CountdownTimer => Ended(stop),
        NotifyStopTimer stop => new(Say("end_stopwatch", Time(stop.Elapsed))) { Picture = "stopwatch" },
        NotifyVoteStart vote => new(Say("vote_started")) { User = new ClientUserTinyModel(vote.Owner) },
        NotifyEndVote vote => Result(vote),
        LightingGameSummaryRes stars => Result(stars),
        NotifyBingoGameOpeningHope hope => Wished(hope),
        string notice when message.chatType == ChatType.Announce => new(Label.Literal(NoticeOf(notice))) { Way = WayToNotice() },
        string words => new(Label.Literal(words)) { Picture = "shield" },
        _ => new(""),
    };

    /// <summary>What somebody wrote himself, as he wrote it, and to whom.</summary>
    public static string WrittenIn(RoomMessage message) => string.Concat(Of(message).Named.Select(static name => $"@{name} ")) + message.msg switch
    {
        SayTextRes own => own.Text,
        NotifySayText said => said.Text,
        NotifySendWorldChannelText said => said.Text,
        _ => "",
    };

    static LinePicture OfTheClub(int id) => new(0, "Blueprints/Figures/ClubEmoji", EmojiHelper.HorseEmoji(id));

    /// <summary>Whom a line is for stands before its words. On a bubble, which can be light, in the colour of its letters.</summary>
    public static string Mentions(RoomLine line, bool isInBubble) =>
        string.Concat(line.Named.Select(name => isInBubble ? $"<b>{OnItsOwn("@" + name)}</b> " : $"<color={MentionColour}>{OnItsOwn("@" + name)}</color> "));

    static string Said(string? text, bool isForSomebody)
    {
        var written = Label.Literal(text ?? "");
        var pictures = EmojiHelper.ParseEmojiCharSequence(text);
        var isOneEmoji = !isForSomebody && pictures.StartsWith('{') && pictures.IndexOf('}') == pictures.Length - 1;
        return isOneEmoji ? string.Create(CultureInfo.InvariantCulture, $"<size={LargeEmoji}>{written}</size>") : OnItsOwn(text ?? "");
    }

    /// <summary>Read in its own direction, so that an English line ends with its full stop in an Arabic room too.</summary>
    /// <param name="isName">It says nothing beside the name of somebody here.</param>
    public static string OnItsOwn(string words, bool isName = false)
    {
        var isMixed = Direction.IsMixed(words);
        var isFromRight = Direction.IsFromRight(isMixed && !isName ? WithoutNames(words) : words);
        if (isMixed && !(isFromRight && Direction.RightToLeft))
            return $"<way={(isFromRight ? "right" : "left")}>{Label.Literal(words)}</way>";
        var way = isFromRight ? FromRight : FromLeft;
        return $"{way}{Label.Literal(words)}{way}";
    }

    /// <summary>"سلمى! Come in" is an English line, though it begins with her name.</summary>
    static string WithoutNames(string words) =>
        RoomLogic.Inst.LogicData.userList.Value!.Select(static user => user.GetName()).OfType<string>().Where(static name => name.Length > 0)
            .Aggregate(words, static (rest, name) => rest.Replace(name, "", StringComparison.Ordinal));

    static (string, Action)? WayTo(long room, long number) =>
        room == 0 || room == RoomLogic.Inst.LogicData.roomId ? null : ($"{number}", () => UIHelper.JumpChatRoom(room, true));

    /// <summary>Only the owner writes it.</summary>
    static (string, Action)? WayToNotice() => Me?.GetUserRole() == UserRoleEnum.Owner
        ? (Say("room_edit"), static () => UIManager.Inst.ShowUIForms(UIDataMgr.UICRInfoEdit, CRInfoPanelType.ACC)) : null;

    // Gifts

    static Marked Value(string text) => new($"<color={ValueColour}>{text}</color>");

    static RoomLine Given(ClientNoticeGift gift)
    {
        var view = gift.GetGiftView();
        var words = Say(gift.IsBatch ? "cr_gave_all" : "cr_gave", giftGap, Value($"{FromLeft}×{view.GetNum()}{FromLeft}"), gift.GetSendToUser()?.GetName());
        if (gift.totalLottery > 0)
            words += " " + Say("cr_gift_won", Value($"{gift.totalLottery:N0}"), new Marked($"<quad sprite=Textures/Look/{(gift.GetGiftCurrencyType() == RoomEnum.GiftCurrencyType.Coin ? "coin" : "gem")} size=1.1>"));
        return new(words) { User = gift.GetSendFromUser(), Club = gift.GetRoomView().GetMgName(), Gift = view.GetId(), Way = WayTo(gift.GetRoomView().GetRoomId(), gift.GetRoomView().GetRoomId()) ?? WayBack(gift) };
    }

    /// <summary>Whoever has got something can give the same at once.</summary>
    static (string, Action)? WayBack(ClientNoticeGift gift)
    {
        if (gift.IsBatch || gift.GetSendToUser() is not IUserModel { IsMySelf: true } || RoomMessageLogic.Inst.LogicData.messageTabIndex == RoomMessageData.WorldTab)
            return null;
        var id = gift.GetBelongSeriesGiftId() > 0 ? gift.GetBelongSeriesGiftId() : gift.GetGiftView().GetId();
        return (Say("cr_give_back"), () => UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, new CRGiftsData(gift.GetGiftView().GetNum(), gift.GetSendFromUser().ToClientUserModel(), id)));
    }

    // Somebody comes in, or becomes something here

    static RoomLine Told(NickText line)
    {
        var user = line.userModel.Value!;
        if (!line.showWelcomeInit)
        {
            line.showWelcomeInit = true;
            line.showWelcome = line.command == Pck.RoomNoticeJoin && !user.IsMySelf() && RoomLogic.Inst.LogicData.HasJoined;
        }
        return new(Label.Literal($"{line.text1} {line.text2}".Trim()))
        {
            User = user,
            Way = !RoomLogic.Inst.LogicData.MayWrite ? null
                : line is { showWelcome: true, showedWelcome: false } ? (Say("room_greet"), () => Greet(line, "club_new"))
                : user.IsNewUserFlag && !user.IsMySelf() && !line.clickNewUserWelcome ? (Say("room_greet"), () => Greet(line, "welcome_newuser")) : null,
        };
    }

    static void Greet(NickText line, string words)
    {
        var user = line.userModel.Value!;
        (line.showedWelcome, line.clickNewUserWelcome) = (true, true);
        RoomMessageLogic.Inst.RequestChatText(Say(words), [new AtUser { userId = user.GetUserId(), Name = user.GetName() ?? "" }]);
    }

    static RoomLine Invitation() => RoomLogic.Inst.LogicData.HasJoined
        ? new(Say("room_joined")) { Picture = "party" }
        : new(Say("room_join_hint"))
        {
            Picture = "friends",
            Way = (Say("room_join_now"), () =>
            {
                MicOperateHelper.Join();
                TrackEventManager.Tag("1000024", "button_click", "intoroom", 1, "button_name", "room_join2_click", "btn_id", "100041", "current_page_name", "intoroom");
            }
            ),
        };

    // Games

    /// <summary>Whoever would like to play too says so, once.</summary>
    static RoomLine Wished(NotifyBingoGameOpeningHope hope)
    {
        IUserModel user = new ClientUserTinyModel(hope.sendUser);
        return new(Say("bingo_wanted"))
        {
            User = user,
            Way = hope.isFollow || user.IsMySelf ? null : (Say("bingo_me_too"), () =>
            {
                hope.isFollow = true;
                RoomBingoLogic.GameOpeningHope(true);
            }
            ),
        };
    }

    /// <summary>It rolls for whoever sees it fall; later it lies there.</summary>
    static RoomLine Rolled(ClientJoyModel dice)
    {
        const int faces = 6;
        const float rolls = 1;
        dice.StartTime ??= Clock.RealTime;
        return new(Say("room_rolled"))
        {
            User = dice.User,
            Sticker = new(0, "Blueprints/Figures/Dice", $"n{Math.Clamp(dice.Value, 1, faces)}") { First = ("n0", (float)(dice.StartTime.Value + rolls - Clock.RealTime)) },
        };
    }

    static RoomLine Ended(NotifyStopTimer stop)
    {
        var elapsed = Math.Min(stop.Elapsed, stop.Duration);
        return new(Say("end_timer", Time(elapsed), Time(stop.Duration - elapsed))) { Picture = "stopwatch" };
    }

    static RoomLine Result(NotifyEndVote vote) => vote.Users.Count == 0
        ? new(Say("vote_empty")) { Picture = "vote" }
        : new(Say("vote_ended", vote.Users[0].nickName, vote.Users[0].Score.ToString("N0", CultureInfo.InvariantCulture)))
        {
            Picture = "vote",
            Way = (Say("room_details"), () => UIManager.Inst.ShowUIForms(UIDataMgr.UIVoteRankDetails, vote)),
        };

    static RoomLine Result(LightingGameSummaryRes stars) => stars.Ranks.Count == 0
        ? new(Say("stars_empty")) { Picture = "star" }
        : new(Say("stars_ended", stars.Ranks[0].Name, stars.Ranks[0].Count))
        {
            Picture = "star",
            Way = (Say("room_details"), () => UIManager.Inst.ShowUIForms(UIDataMgr.UIStarGiftTips, stars)),
        };
}
