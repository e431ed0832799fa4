using System.Globalization;
using System.Numerics;
using Vorna;
using Vorna.Engine;
using Xclient;
using Text = Vorna.Engine.Text;

namespace ChatRoom;

/// <summary>The lucky spin: whoever runs the room opens it, people put their names on the wheel, and it picks one after the other.</summary>
public sealed class UICRTurntable : MovePopup
{
    const int SHOW_MAX_PLAYER = 100, rollTimes = 10;
    const float Tick = 1 / 6f;

    /// <summary>Where the names stand, and from how many on they are smaller.</summary>
    const float CIRCLE_RADIUS = 300, LargestName = 40, SmallestName = 16;

    /// <summary>Names end before the golden rim, and before the next field.</summary>
    const float Rim = 368, NameGap = 12;

    /// <summary>The fields take as many colours in turn.</summary>
    const int Colours = 8, YellowField = 4;

    [Bind] readonly Node table = null!;
    [Bind] readonly RainbowCircle disc = null!;
    [Bind] readonly Node node_name = null!;
    [Bind] readonly Node node_table = null!;
    [Bind] readonly Node node_setting = null!;
    [Bind] readonly Node node_empty = null!;
    [Bind] readonly Button btn_rule = null!;
    [Bind] readonly Button btn_winer = null!;
    [Bind] readonly Button btn_roll = null!;
    [Bind] readonly Button btn_sign_up = null!;
    [Bind] readonly Button btn_finish = null!;
    [Bind] readonly Text txt_joined = null!;
    [Bind] readonly Text txt_deadline = null!;
    [Bind] readonly Text waitText = null!;
    [Bind] readonly TabGroup identity = null!;
    [Bind] readonly Text durationText = null!;
    [Bind] readonly Text playersText = null!;
    [Bind] readonly Button durationLess = null!;
    [Bind] readonly Button durationMore = null!;
    [Bind] readonly Button playersLess = null!;
    [Bind] readonly Button playersMore = null!;
    [Bind] readonly Button btn_comfirm = null!;

    int duration = LuckySpin.ShortestTime, players = LuckySpin.UsualNames;

    static CRTurntableLogic Logic => CRTurntableLogic.Inst;

    static CRTurntableData Data => Logic.LogicData;

    protected override void InitComponent()
    {
        Bind(btn_rule, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.CRTurntable)));
        Bind(btn_winer, Logic.OpenTableResult);
        Bind(btn_roll, Logic.RequestLottery);
        Bind(btn_sign_up, SignUp);
        Bind(btn_finish, AskToFinish);
        Bind(durationLess, () => Set(duration - 1, players));
        Bind(durationMore, () => Set(duration + 1, players));
        Bind(playersLess, () => Set(duration, players - 1));
        Bind(playersMore, () => Set(duration, players + 1));
        durationLess.Repeats = durationMore.Repeats = playersLess.Repeats = playersMore.Repeats = true;
        Bind(btn_comfirm, () =>
        {
            PlayerPrefsUtil.SetIntWithID(PPDefine.CR_TURNTABLE_TYPE, identity.index, "_");
            CRTurntableLogic.RequestTableNew((TurntablePlayerType)identity.index, players, duration);
        });
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.OnCRTableView, _ => Show());
        Hear(EventManager.Inst.OnCRTableSignUp, _ => Show());
        Hear(EventManager.Inst.OnCRTableLotteryStart, Spin);
        Every(0, Tick, FollowClock);
        Hear(EventManager.Inst.OnCRTableFinish, _ => Show());
        Hear(EventManager.Inst.OnRoomJoin, Show);
        Hear(EventManager.Inst.RoomRoleChanged, Show);
    }

    protected override void Ask() => CRTurntableLogic.RequestTableView();

    protected override void UpdateInfo()
    {
        Set(duration, players);
        foreach (var part in (Node[])[node_table, node_setting, node_empty])
            part.SetActive(false);
        After(0, () => identity.index = PlayerPrefsUtil.GetIntWithID(PPDefine.CR_TURNTABLE_TYPE, (int)TurntablePlayerType.All, "_"));
        Show();
        // Whoever comes while it turns finds it where it will stop.
        Rest();
    }

    void Set(int minutes, int names)
    {
        (duration, players) = (Math.Clamp(minutes, LuckySpin.ShortestTime, LuckySpin.LongestTime), Math.Clamp(names, LuckySpin.FewestNames, LuckySpin.MostNames));
        durationText.Content = Say("spin_minutes", duration);
        playersText.Content = players.ToString(CultureInfo.InvariantCulture);
    }

    // The wheel

    static List<TurntableSignUpModel> AllNames => Data.Turntable?.signUpUsers ?? [];

    /// <summary>Those on the wheel. The player and whoever was drawn last are always among them: who finds no room has the place of somebody else.</summary>
    static List<TurntableSignUpModel> Names
    {
        get
        {
            var (all, shown) = (AllNames, AllNames.Take(SHOW_MAX_PLAYER).ToList());
            foreach (var id in (long?[])[PlayerData.Inst.id, Data.LastLotteryUser?.Userid])
                if (all.FindIndex(name => name.userId == id) is >= SHOW_MAX_PLAYER and var place)
                    shown[place % SHOW_MAX_PLAYER] = all[place];
            return shown;
        }
    }

    void Show()
    {
        var game = Data.Turntable;
        WindowMotion.Show(node_table, game != null);
        WindowMotion.Show(node_setting, game == null && RoomLogic.Inst.LogicData.isOwnerOrAdmin);
        WindowMotion.Show(node_empty, game == null && !RoomLogic.Inst.LogicData.isOwnerOrAdmin);
        ShowNames();
        if (!Data.IsRolling)
            Rest();
        ShowState();
    }

    /// <summary>With the name that was drawn last on top.</summary>
    void Rest() => table.Angle = AngleOf(Data.LastLotteryUser) ?? 0;

    void ShowNames()
    {
        var names = Names;
        disc.Segements = Math.Max(1, names.Count);
        var size = names.Count <= 8 ? LargestName : Math.Max(SmallestName, LargestName * 14 / (names.Count + 6));
        node_name.ShowRows([.. names.Index()], (node, name) =>
        {
            var turn = name.Index * MathF.Tau / names.Count;
            // Many names stand along the spokes.
            var isSpoke = names.Count > 10;
            node.Angle = turn * 180 / MathF.PI + (isSpoke ? 90 : 0);
            var text = node.GetComponent<EmojiText.EmojiText>()!;
            var isOwn = name.Item.userId == PlayerData.Inst.id;
            // On the coloured fields white letters are read, and his own in yellow where the field isn't.
            var isOnColour = name.Index % 2 == 0 && names.Count > 1 && !(isOwn && name.Index % Colours == YellowField);
            text.Style = isOnColour ? "title" : "heading";
            text.FontSize = size;
            text.OptimizeName(name.Item.userName ?? "", 16, maxWidth: isSpoke ? 200 : 260);
            if (!isSpoke)
                text.FontSize *= Math.Min(1, RoomAcross(names.Count, size) / text.PreferredWidth);
            node.AnchoredPosition = new Vector2(-MathF.Sin(turn), MathF.Cos(turn)) * (isSpoke ? Math.Min(CIRCLE_RADIUS, Rim - text.PreferredWidth / 2) : CIRCLE_RADIUS);
            text.Color = StyleSheet.Colour(isOwn ? isOnColour ? "saffron-light" : "coral-deep" : isOnColour ? "white" : "ink");
        });
    }

    /// <summary>How wide a field is at the lower edge of its name. Up to six are wide enough for every name.</summary>
    static float RoomAcross(int fields, float height) => fields > 6 ? 2 * (CIRCLE_RADIUS - height / 2) * MathF.Tan(MathF.PI / fields) - NameGap : float.MaxValue;

    /// <summary>At which his name stands on top.</summary>
    static float? AngleOf(UserTinyModel? user)
    {
        var all = AllNames;
        return all.FindIndex(name => name.userId == user?.Userid) is >= 0 and var place
            ? -360f * (place % SHOW_MAX_PLAYER) / Math.Min(all.Count, SHOW_MAX_PLAYER) : null;
    }

    void Spin(UserTinyModel user)
    {
        ShowState();
        if (AngleOf(user) is not { } end)
            return;
        table.KillTweens();
        Tweens.Value(table.Angle % 360, end - 360 * rollTimes, LuckySpin.Turn, angle => table.Angle = angle).With(Eases.OutQuad).On(table).Then(() =>
        {
            table.Angle = end;
            ShowState();
        });
        // While it turns too fast to be read, the name that it stops at takes its place.
        if (AllNames.Count > SHOW_MAX_PLAYER)
            After(LuckySpin.Turn / 2f, ShowNames);
    }

    // What can be done now

    void FollowClock()
    {
        if (node_table.ActiveSelf)
            ShowState();
    }

    void ShowState()
    {
        if (Data.Turntable is not { } game)
            return;
        var (state, end) = TurntableModel.CheckTurntableState(game);
        var isSigningUp = state == TurntableState.Signup;
        // Nobody knows the next name while the wheel turns.
        var drawn = game.resultNum - (Data.IsRolling ? 1 : 0);
        txt_joined.Content = isSigningUp || drawn == 0 ? Say("bingo_joined", game.signUpNum, game.maxPlayers) : Say("spin_drawn", drawn);
        txt_deadline.Content = Util.ToMMSS(Math.Max(0, end - TimeHelper.ServerSeconds));
        var (canSignUp, canRoll) = (isSigningUp && !Data.IsIn, !isSigningUp && Data.IsOwn);
        WindowMotion.Show(btn_sign_up.Node, canSignUp);
        btn_finish.Node.SetActive(Data.IsOwn);
        btn_finish.Interactable = !Data.IsRolling;
        btn_roll.About = game.resultNum;
        WindowMotion.Show(btn_roll.Node, canRoll);
        btn_roll.Interactable = !Data.IsRolling && game.resultNum < game.signUpNum;
        WindowMotion.Show(waitText.Node, !canSignUp && !canRoll);
        if (!canSignUp && !canRoll)
            waitText.Key = isSigningUp ? "spin_you_are_on" : "spin_watch";
    }

    static void SignUp()
    {
        var mustJoin = Data.Turntable?.playType == TurntablePlayerType.Member && RoomLogic.Inst.LogicData.userModel.Value?.GetUserRole() is RoomEnum.UserRoleEnum.Guest or RoomEnum.UserRoleEnum.GuestSystem;
        if (mustJoin)
            MicOperateHelper.Join();
        else
            Logic.RequestSignUp();
    }

    static void AskToFinish() => UIManager.Inst.ShowMsgBox(new MsgBoxInfo { TextValue = "spin_finish_ask", TextOK = "spin_finish", FuncOK = Logic.RequestTableFinish });
}
