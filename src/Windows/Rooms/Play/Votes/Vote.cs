using System.Globalization;
using Vorna;
using Vorna.Engine;
using Web;
using Xclient;

namespace ChatRoom;

/// <summary>The place of the vote in the bar below the seats. Its panel lies over what is said.</summary>
public sealed class ActivityVote : RoomActivityBase
{
    [Bind] readonly Node place = null!;

    public override RoomActivityType type => RoomActivityType.Vote;

    protected override string Template => "Blueprints/UI/Room/Vote";

    public Node Place => place;

    protected override bool CheckActive() => VoteLogic.Inst.LogicData.IsVisible;

    Vote? Open => GetComponentInChildren<Vote>() is { isMinimize: false } vote ? vote : null;

    public override bool IsOpen => Open != null;

    public override void Fold() => Open?.Minimize();
}

/// <summary>
/// A vote about those who sit there. Whoever prepares it says how long it takes; then everybody taps a face and gives it free votes or gifts. A tap on the sign in the bar makes the
/// panel small.
/// </summary>
public sealed class Vote : BaseBehaviour
{
    /// <summary>Beside the sign lies the way to put it away.</summary>
    const float Small = 184;

    /// <summary>While the panel is open, the other things of the bar stand on its edge.</summary>
    const float Aside = 0.72f;

    const int MostShown = 999_999, ForCoins = 1;

    [Bind] readonly Button btn_icon = null!;
    [Bind] readonly Button btn_close = null!;
    [Bind] readonly Node board = null!;
    [Bind] readonly Button btn_minus = null!;
    [Bind] readonly Button btn_rule = null!;
    [Bind] readonly Button btn_stop = null!;
    [Bind] readonly Text text_time = null!;
    [Bind] readonly Node setting = null!;
    [Bind] readonly Button btn_setting = null!;
    [Bind] readonly Button btn_cancel = null!;
    [Bind] readonly Button btn_start = null!;
    [Bind] readonly Node running = null!;
    [Bind] readonly List view = null!;
    [Bind] readonly Node empty = null!;
    [Bind] readonly Node players = null!;
    [Bind] readonly Button btn_free = null!;
    [Bind] readonly Text text_free = null!;
    [Bind] readonly Button btn_rose = null!;
    [Bind] readonly Image gift_icon = null!;
    [Bind] readonly MoneyComponent gift_price = null!;
    [Bind] readonly Button btn_gift = null!;

    /// <summary>Who gets the next vote; 0 for nobody yet.</summary>
    long chosen;

    /// <summary>The vote for which he has chosen him.</summary>
    string? vote;

    static VoteLogic Logic => VoteLogic.Inst;

    static VoteData Data => Logic.LogicData;

    static RoomMicData Seats => RoomMicLogic.Inst.LogicData;

    static RoomGiftData Gifts => RoomGiftLogic.Inst.LogicData;

    static RecVoteModel? Model => Data.model.Value;

    /// <summary>What can be given at a tap; null while the room hasn't told its gifts.</summary>
    static Prop? Rose => Data.config.Value is { AndroidOn: RespVoteConfig.Status.On } config ? Gifts.GetPropById(config.PropId) : null;

    public bool isMinimize { get; private set; }

    protected override void OnCreated()
    {
        if (Node.GetComponentInParent<ActivityVote>() is { } slot)
            board.SetParent(slot.Place);
        Bind(btn_icon, Toggle);
        Bind(btn_minus, Toggle);
        Bind(btn_close, PutAway);
        Bind(btn_cancel, Logic.EndVote);
        Bind(btn_rule, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.Vote)));
        Bind(btn_setting, static () => UIHelper.ShowInRoom(UIDataMgr.UIVoteCounterTime));
        Bind(btn_start, AskToStart);
        Bind(btn_stop, AskToStop);
        Bind(btn_free, () => Give(static target => Logic.SendVoteFreeTickets(target.GetUserId())));
        Bind(btn_rose, () => Give(GiveRose, isGift: true));
        Bind(btn_gift, () => Give(static target => UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, new CRGiftsData(1, target, 0)), isGift: true));
        view.Rows(static () => Model?.Users, static user => user.userId, static (VoteRow row, VoteRankUser user) => row.Show(user, Model!.Users[0].Score, Util.ToStringClampMax(user.Score, MostShown)));
    }

    protected override void OnEnabled()
    {
        Hear(Data.model, _ => Refresh());
        Hear(EventEnum.ActiveVote, Expand);
        Hear<NotifyVoteRankUpdate>(Enums.Pck.ROOMVoteNotifyUpdate, _ => ShowRanks());
        Hear<SendVoteFreeTicketsRes>(Enums.Pck.ROOMVoteSend, _ => ShowTickets());
        Hear(EventManager.Inst.OnMicUp, _ => ShowSeats());
        Hear(EventManager.Inst.OnMicDown, (_, _) => ShowSeats());
        Hear(Seats.m_roomMicType, _ => ShowSeats());
        Hear(Seats.micList, _ => ShowSeats());
        Hear(Gifts.roomGifts, _ => ShowRose());
        Hear(Data.config, _ => ShowRose());
        Hear(EventEnum.VoteTimeChanged, ShowTime);
        if (vote != Model?.Uuid)
            (vote, chosen) = (Model?.Uuid, 0);
        SetSmall(true);
        board.SetActive(false);
        Refresh();
        // Whoever prepares one goes on with that when he comes back from another page.
        if (!Data.IsRunning)
            Expand();
    }

    protected override void OnDisabled() => Minimize();

    void Refresh()
    {
        // One that is over goes as it was.
        if (!Data.IsVisible)
            return;
        WindowMotion.Show(running, Data.IsRunning);
        WindowMotion.Show(setting, !Data.IsRunning);
        WindowMotion.Show(btn_stop.Node, Data is { IsRunning: true, IsOwner: true }, btn_stop.Node);
        ShowTime();
        ShowRanks();
        ShowSeats();
        ShowTickets();
        ShowRose();
    }

    protected override void OnUpdate()
    {
        if (!isMinimize && Data.IsRunning)
            ShowTime();
    }

    void ShowTime() => text_time.Content = TimerUtil.TimeFormat(Data.IsRunning ? (Model!.beginAt + Model.Duration) * 1000 - TimeHelper.ServerMilliseconds : VoteData.count_down_time * 1000L);

    // Small and large

    void Toggle()
    {
        if (isMinimize)
            Expand();
        else
            Minimize();
    }

    void Expand()
    {
        SetSmall(false);
        WindowMotion.Show(board, true, board);
    }

    public void Minimize()
    {
        SetSmall(true);
        WindowMotion.Show(board, false);
    }

    void SetSmall(bool isSmall)
    {
        isMinimize = isSmall;
        foreach (var sign in (Button[])[btn_icon, btn_close])
            WindowMotion.Show(sign.Node, isSmall && Data.IsVisible, sign.Node);
        var place = Node.Parent!;
        var all = place.Parent!;
        all.ScaleTo(isSmall ? 1 : Aside, WindowMotion.LeaveTime);
        if (place.GetComponent<RoomActivityBase>() is not { } slot)
            return;
        slot.Widen(isSmall ? Small : 0);
        slot.Refreshed?.Invoke();
    }

    /// <summary>Whoever prepares a vote gives it up; one that runs is only out of the player's sight.</summary>
    static void PutAway()
    {
        if (!Data.IsRunning)
            Logic.EndVote();
        else
        {
            Data.isShowing = false;
            VoteLogic.Show();
        }
    }

    static void AskToStart() =>
        UIHelper.ShowUINormalSelect("vote_start_tips", Logic.StartVote, null, MsgValueFrom.Normal, "vote_start", "cancel", Util.ToMMSS(VoteData.count_down_time));

    static void AskToStop() => UIHelper.ShowUINormalSelect("end_round", Logic.EndVote, null, MsgValueFrom.Normal);

    // Who is ahead

    void ShowRanks()
    {
        WindowMotion.Show(empty, Model is not { Users.Count: > 0 });
        view.Refresh();
    }

    // Who sits there

    void ShowSeats()
    {
        if (Seats.GetUserModelByUid(chosen) == null)
            chosen = 0;
        players.ShowRows([.. Enumerable.Range(0, Seats.GetRoomMicNum())], ShowSeat);
    }

    void ShowSeat(Node place, int seat)
    {
        var user = Seats.GetUserModelByMic(seat);
        place.Find("chosen")!.SetActive(user != null && user.GetUserId() == chosen);
        place.Find("number")!.GetComponent<Text>()!.Content = (seat + 1).ToString(CultureInfo.InvariantCulture);
        place.Find("free")!.SetActive(user == null);
        var head = place.Find("frame")!.GetComponent<Button>()!;
        head.Node.SetActive(user != null);
        var face = head.GetComponentInChildren<HeadInfo>(true)!;
        if (face.PlayerId != (int)(user?.GetUserId() ?? 0))
            Surprise.Note(head.Node);
        face.Show(user);
        Bind(head, () => Choose(user), clear: true);
    }

    void Choose(ClientUserMicModel? user)
    {
        chosen = user?.GetUserId() ?? 0;
        ShowSeats();
    }

    // Giving

    void Give(Action<ClientUserModel> give, bool isGift = false)
    {
        if (Seats.GetUserModelByUid(chosen) is not { } target)
            UIHelper.Toast("vote_choose");
        else if (isGift && target.IsMySelf())
            UIHelper.Toast("not_send_self");
        else
            give(target.ToClientUserModel());
    }

    void ShowTickets()
    {
        var left = Model?.freeTickets ?? 0;
        text_free.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("vote_left"), left);
        btn_free.Interactable = left > 0;
    }

    void ShowRose()
    {
        btn_rose.Node.SetActive(Rose != null);
        if (Rose is not { } gift)
            return;
        btn_rose.Repeats = gift.Continuation == 1;
        btn_rose.About = gift.Id;
        gift_icon.LoadUrl(gift.Icon);
        gift_price.Show(gift.GiftType == ForCoins ? SampleCurrencyBalanceType.Coin : SampleCurrencyBalanceType.Diamond, gift.Price.ToString("N0", CultureInfo.InvariantCulture));
    }

    static void GiveRose(ClientUserModel target)
    {
        if (Rose is { } gift)
            QuickGift.Send(target.GetUserId(), gift.Id, gift.Price, gift.GiftType == ForCoins, gift.Continuation == 1);
    }
}
