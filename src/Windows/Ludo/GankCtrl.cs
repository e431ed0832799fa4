using System.Globalization;
using System.Numerics;
using ChessGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>What a game of a few rounds shows beside the board: the rounds left, who is ahead, the rules of the stage, and the portals.</summary>
public sealed class GankCtrl : BaseBehaviour
{
    const float RoundTime = 0.5f;
    const float ReadyDelay = 0.6f;
    const float ReadyTime = 2;
    const float StageTime = 2.4f;
    const float TipTime = 3;
    const float UsePortalTime = 1.5f;
    const float SupplyTime = 1;
    public const float LightTime = 1;
    const int LastRounds = 3, LateStage = 3, Stages = 4, Places = 3, LastSeatBelow = 1;

    /// <summary>Whoever came later than the others, in seconds, doesn't see the start again.</summary>
    const float LateForStart = 2, LateForStage = 4;

    /// <summary>From the middle of a head to the mark of its place. The own head is larger.</summary>
    static readonly Vector2 toMark = new(44, 72), toOwnMark = new(46, 80);

    /// <summary>From the middle of the board to that of a player's corner.</summary>
    const float Corner = 345;

    [Bind] Node nodeGank = null!;
    [Bind] Node nodeFly = null!;
    [Bind] Button btnRound = null!;
    [Bind] Text txtRound = null!;
    [Bind] Node vfxRoundBackward = null!;
    [Bind] Node readyGo = null!;
    [Bind] Node nodeRoundTip = null!;
    [Bind] Text txtStage = null!;
    [Bind] Text txtRules = null!;
    [Bind] Text txtRoundHeader = null!;
    [Bind] Node stageTip = null!;
    [Bind("stageTip/rules")] Node tipRules = null!;
    [Bind("stageTip/rules/Portal/picture")] Image tipPortal = null!;
    [Bind("stageTip/stage")] Text tipStage = null!;
    [Bind] Node nodeFlags = null!;
    [Bind] Node[] gankPlayingRank = [];

    /// <summary>The flags of those who have finished, by their places.</summary>
    readonly Dictionary<int, Node> WinFlagInBoards = [];

    bool isTipTurned, isTipDue;

    static LDGameManager Game => LDGameManager.Inst;

    static GankModeInfo Mode => Game.GankModeInfo;

    protected override void OnCreated() => btnRound.onClick.Add(OnClickRound);

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.PelmarStartSelectColor, Begin);
        Hear(EventManager.Inst.QuitLDRoom, Close);
        Hear(EventManager.Inst.OnPlayerThrowStart, OnTurn);
        Hear<GankLeftRoundResponse, bool[]>("GankLeftRound", (res, changed) =>
            UpdateGankRound(res.isGankLeftRoundFirstSend, (res.currentPlayerEnterTime - res.firstPlayerEnterTime) / 1000f, changed));
        Hear<GankOvertimeStateResponse, bool[]>("GankOvertimeState", (_, changed) => UpdateGankRound(false, LateForStage, changed));
        Hear<List<GankRankItem>>(EventEnum.UpdateGankRank, UpdateNativeRank);
        Hear<ChessMapArea>(EventEnum.PelmarUsePortal, OnUsePortal);
        Hear<Vector2, int>(EventEnum.PelmarUseSupply, OnUseSupply);
        UpdateGankElement();
    }

    void Begin(GamePlayerColorSelectResponse res) => UpdateGankElement();

    void Close(bool toChatRoom)
    {
        CancelScheduled();
        isTipDue = false;
        nodeGank.SetActive(false);
        HidePortals();
        HideFlags();
    }

    /// <summary>The board never turns round, but what stands above it goes with the bar up there.</summary>
    void FollowBar()
    {
        btnRound.Node.AnchoredPosition = btnRound.Node.AnchoredPosition with { X = Math.Abs(btnRound.Node.AnchoredPosition.X) * (Direction.RightToLeft ? 1 : -1) };
        if (Direction.RightToLeft)
            txtRoundHeader.Node.SetAsLastSibling();
        else
            txtRoundHeader.Node.SetAsFirstSibling();
        if (isTipTurned != Direction.RightToLeft)
            TurnTip();
    }

    /// <summary>Nothing turns round by itself on the board, but the tip is there to be read.</summary>
    void TurnTip()
    {
        isTipTurned = Direction.RightToLeft;
        foreach (var node in stageTip.All().Where(node => node != stageTip))
        {
            (node.AnchorMin, node.AnchorMax) = (node.AnchorMin with { X = 1 - node.AnchorMax.X }, node.AnchorMax with { X = 1 - node.AnchorMin.X });
            node.Pivot = node.Pivot with { X = 1 - node.Pivot.X };
            node.AnchoredPosition = node.AnchoredPosition with { X = -node.AnchoredPosition.X };
            if (node.GetComponent<Text>() is { } text)
                text.Alignment = isTipTurned ? "right middle" : "left middle";
        }
    }

    public void UpdateGankElement()
    {
        FollowBar();
        nodeGank.SetActive(Game.RoomInfo.roomType == RoomType.Gank && Game.GameState != GameState.None);
        readyGo.SetActive(false);
        nodeRoundTip.SetActive(false);
        stageTip.SetActive(false);
        InitGankRound();
        UpdateNativeRank(Mode.gankRankings);
    }

    void InitGankRound() => ShowRound(Mode.leftRound <= 0 && Mode.totalRound > 0);

    void ShowRound(bool isOvertime)
    {
        txtRoundHeader.Key = isOvertime ? "race_overtime" : "gank_rounds";
        txtRound.Content = Mode.leftRound.ToString();
        txtRound.Node.SetActive(!isOvertime);
        btnRound.Node.SetActive(Mode.totalRound > 0);
        vfxRoundBackward.SetActive(Mode.leftRound > 0 && Mode.currentStage >= LateStage);
    }

    /// <summary>The next message waits until the news has been seen.</summary>
    void UpdateGankRound(bool isFirstRound, float passTime, bool[] changed)
    {
        var handOut = GameNet.Inst.HandOut;
        var time = 0f;
        if (changed[0])
        {
            // After the last round the game is over, unless the server says that it goes on. Whoever comes back then hears only of the stage.
            ShowRound(Mode.currentStage > Stages);
            if (Mode.leftRound is > 0 and <= LastRounds)
                MusicManager.Inst.PlayGameSound(SoundDefine.RACE_COUNT_DOWN);
            txtRound.Node.Scale = new Vector2(1.7f);
            txtRound.Node.ScaleTo(1, RoundTime).With(Eases.OutBack);
            time = RoundTime;
        }
        else
        {
            InitGankRound();
        }
        if (isFirstRound && passTime < LateForStart)
        {
            After(ReadyDelay, ShowReadyGo);
            time += ReadyDelay + ReadyTime;
        }
        if (changed[1] && (passTime < LateForStage || Mode.totalRound > Mode.leftRound))
        {
            After(time, () =>
            {
                MusicManager.Inst.PlayGameSound(SoundDefine.RACE_CUT_SCENE);
                ShowStage();
            });
            time += StageTime;
        }
        if (changed[1])
            isTipDue = true;
        ShowPortals();
        if (time > 0)
            After(time, () => GameNet.Inst.NextMsg(handOut));
        else
            GameNet.Inst.NextMsg(handOut);
    }

    void ShowReadyGo()
    {
        UIManager.Inst.CloseUIForms(UIDataMgr.UILDRoomInfo);
        MusicManager.Inst.PlayGameSound(SoundDefine.READY_GO);
        Pop(readyGo);
        After(ReadyTime, () => WindowMotion.Show(readyGo, false));
    }

    /// <summary>The rule that the stage has brought.</summary>
    void ShowStage()
    {
        txtStage.Content = StageName("gank_stage");
        txtRules.Content = string.Join("\n", NewRules.Select(TextOf));
        UIManager.Inst.CloseUIForms(UIDataMgr.UILDRoomInfo);
        readyGo.SetActive(false);
        Pop(nodeRoundTip);
        After(StageTime, HideTip);
    }

    /// <summary>After the last stage comes overtime.</summary>
    static string StageName(string key) => Mode.currentStage > Stages
        ? LocalizationManager.GetLocalizationData("race_overtime") : TextFormat.Fill(LocalizationManager.GetLocalizationData(key), Mode.currentStage, Stages);

    /// <summary>What the stage has brought.</summary>
    static IEnumerable<GankRoundStrategyType> NewRules => Mode.gankBufferConfigs.Where(static rule => rule.needStage == Mode.currentStage).Select(static rule => rule.gankRoundStrategyType);

    /// <summary>Each player is told the rules of a stage once; later they come on a tap.</summary>
    void AutoShowGankRoundTip()
    {
        var seen = string.Format(CultureInfo.InvariantCulture, PPDefine.GANK_STAGE_TIP, Mode.currentStage);
        if (Game.IsWatching || PlayerPrefsUtil.GetBoolWithID(seen, false, "_"))
            return;
        PlayerPrefsUtil.SetBoolWithID(seen, true, "_");
        ShowGankRoundTip();
    }

    /// <summary>Up there the tip hides the dice of whoever throws: it comes in the turn of somebody below, and leaves with it.</summary>
    void OnTurn(int playerId)
    {
        if (Game.GetPlayerSitId(playerId) > LastSeatBelow)
            HideStageTip();
        else if (isTipDue)
        {
            isTipDue = false;
            AutoShowGankRoundTip();
        }
    }

    void OnClickRound()
    {
        if (WindowMotion.IsShown(stageTip))
            HideStageTip();
        else
            ShowGankRoundTip();
    }

    void ShowGankRoundTip()
    {
        UIManager.Inst.CloseUIForms(UIDataMgr.UILDRoomInfo);
        var news = NewRules.Select(static rule => $"{rule}").FirstOrDefault("");
        foreach (var rule in tipRules.Children)
            rule.SetActive(news.EndsWith(rule.Name, StringComparison.Ordinal));
        tipPortal.Sprite = PortalPicture(Game.FirstPersonArea);
        tipStage.Content = StageName("race_stage_of");
        Pop(stageTip);
        After(TipTime, HideStageTip);
    }

    void HideStageTip() => WindowMotion.Show(stageTip, false);

    static string TextOf(GankRoundStrategyType rule) => LocalizationManager.GetLocalizationData(rule switch
    {
        GankRoundStrategyType.GankRoundStrategyNoBlock => "gank_rule_no_blocks",
        GankRoundStrategyType.GankRoundStrategyPortal => "gank_rule_portals",
        GankRoundStrategyType.GankRoundStrategyAddSumNum => "gank_rule_sums",
        GankRoundStrategyType.GankRoundStrategyChest => "gank_rule_chests",
        GankRoundStrategyType.GankRoundStrategyOvertime => "gank_rule_overtime",
        _ => "gank_rule_captures",
    });

    void HideTip() => WindowMotion.Show(nodeRoundTip, false);

    static void Pop(Node node)
    {
        node.KillTweens(complete: true);
        WindowMotion.Show(node, true);
        node.Scale = new Vector2(0.4f);
        node.ScaleTo(1, 0.3f).With(Eases.OutBack);
    }

    // Who is ahead

    void UpdateNativeRank(List<GankRankItem>? players)
    {
        foreach (var mark in gankPlayingRank)
            mark.SetActive(false);
        foreach (var item in players ?? [])
            UpdateGankRank(item.Idx, item.Rank);
    }

    void UpdateGankRank(int playerId, int rank)
    {
        var seat = Game.GetPlayerSitId(playerId);
        if (!LudoBoard.IsVaildSit(seat) || Game.IsFinish(playerId) || GetComponentInParent<LudoBoard>() is not { } board)
            return;
        var mark = gankPlayingRank[seat];
        mark.Position = board.GetHeadPos(seat);
        mark.AnchoredPosition += (seat == LDConfig.MyselfSitId ? toOwnMark : toMark) * new Vector2(seat is 0 or 3 ? 1 : -1, 1);
        foreach (var place in mark.Children)
            place.SetActive(place.Name == rank.ToString());
        if (Mode.lastGankRanking?.Find(item => item.Idx == playerId) is { } before && before.Rank != rank)
            Pop(mark);
        else
            mark.SetActive(true);
    }

    /// <summary>Whoever has finished races no more.</summary>
    public void HideStanding(int seat) => gankPlayingRank[seat].SetActive(false);

    // Portals

    void ShowPortals()
    {
        if (!Mode.IsPortal)
        {
            HidePortals();
            return;
        }
        foreach (var player in Game.GamePlayers.Where(player => nodeFly.Find($"{player.MapArea}") == null))
        {
            var portal = Templates.Create("Blueprints/Vfx/Gank/Portal", nodeFly)!;
            portal.Name = player.MapArea.ToString();
            portal.AnchoredPosition = PortalOf(player.MapArea);
            portal.Find("core")!.GetComponent<Image>()!.Sprite = PortalPicture(player.MapArea);
            Pop(portal);
        }
    }

    static Sprite? PortalPicture(ChessMapArea area) => Pictures.Load($"Textures/Look/portal-{LDTools.PictureName(area)}");

    void HidePortals()
    {
        foreach (var portal in nodeFly.Children.ToArray())
            portal.Destroy();
    }

    /// <summary>Each colour's portal lies on the side after its own.</summary>
    static Vector2 PortalOf(ChessMapArea area) => LDConfig.LD_MAP_POS[LDConfig.GetCorrectPos(10, (ChessMapArea)(((int)area + 1) % 4))];

    void OnUsePortal(ChessMapArea area)
    {
        MusicManager.Inst.PlayGameSound(SoundDefine.USE_PORTAL);
        VFXController.Trigger(nodeFly, new VFXConfig { res = AssetDefine.PelmarPropDropVdx, position = PortalOf(area), Duration = UsePortalTime }, this);
    }

    // Supplies

    void OnUseSupply(Vector2 place, int num)
    {
        MusicManager.Inst.PlayGameSound(SoundDefine.USE_SUPPLY);
        VFXController.Trigger(nodeFly, new VFXConfig
        {
            res = "Blueprints/Vfx/Gank/Supply",
            position = place,
            Duration = SupplyTime,
            startPlay = effect => effect.Find("Num")!.GetComponent<Text>()!.Content = $"+{num}",
        }, this);
    }

    // Who has finished

    static Vector2 CornerOf(int seat) => new(seat is 0 or 3 ? -Corner : Corner, seat is 0 or 1 ? -Corner : Corner);

    public void LightCorner(int seat) =>
        VFXController.Trigger(nodeFlags, new VFXConfig { res = "Blueprints/Vfx/Gank/CornerLight", position = CornerOf(seat), Duration = LightTime }, this);

    /// <summary>A flag with his place stands in the player's corner.</summary>
    public void ShowFlag(int seat, int place, bool isNew)
    {
        if (Game.RoomInfo.roomType != RoomType.Gank || place is < 1 or > Places)
            return;
        if (!WinFlagInBoards.TryGetValue(place, out var flag))
            WinFlagInBoards[place] = flag = Templates.Create("Blueprints/Vfx/Gank/PlaceFlag", nodeFlags)!;
        flag.AnchoredPosition = CornerOf(seat);
        flag.Find("medal")!.GetComponent<Image>()!.Sprite = Pictures.Load($"Textures/Emoji/medal{place}");
        if (isNew)
            Pop(flag);
    }

    void HideFlags()
    {
        foreach (var flag in WinFlagInBoards.Values)
            flag.Destroy();
        WinFlagInBoards.Clear();
    }
}
