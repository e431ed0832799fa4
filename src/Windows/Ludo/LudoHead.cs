using System.Numerics;
using ChessGame;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>The plate of one seat: face, name, countdown, what the player says, his place and the props he holds.</summary>
public sealed partial class LudoHead : Component
{
    const int LastSeconds = 4;
    const int LongestName = 12;
    const float NameWidth = 215;
    const float NameWidthWithBadges = 129;

    /// <summary>The ring warns when so little of the time is left.</summary>
    const float Urgent = 3;

    static readonly SKColor Grey = new(153, 153, 153);
    static readonly string[] backs = ["head-saffron", "head-sky", "head-rose", "head-leaf", "head-plum", "head-coral", "head-lagoon"];
    static readonly SKColor RingColour = StyleSheet.Colour("saffron"), UrgentColour = StyleSheet.Colour("coral"), AutoColour = StyleSheet.Colour("#FFE27C");

    [Bind] int sitId;
    [Bind] bool inChatRoom;
    [Bind] Button m_btnHead = null!;
    [Bind] CircleImage headImage = null!;
    [Bind] Image circle = null!;
    [Bind] Image frame = null!;
    [Bind] CountdownRing m_imgCount = null!;
    [Bind] Node objRobot = null!;
    [Bind] Node m_autoLoad = null!;
    [Bind] EmojiText.EmojiText m_name = null!;
    [Bind] Node vip = null!;
    [Bind("vip/Text")] Text vipText = null!;
    [Bind] Node royal_level = null!;
    [Bind] Node m_left = null!;
    [Bind] Node m_golden = null!;
    [Bind] Image m_imgRank = null!;
    [Bind] Node m_imgCrown = null!;
    [Bind] Text m_txtExp = null!;
    [Bind] Text m_aniFourthTxt = null!;
    [Bind] Node m_propGroup = null!;

    readonly List<int> ExitProps = [];
    SKColor nameColour;
    string shownName = "";
    Tween? count;
    float CutDownTime;

    public int PlayerId { get; private set; } = -1;

    public ChessMapArea chessColor { get; private set; }

    public PlayerShowInfo? PlayerInfo { get; private set; }

    static LDGameManager Game => LDGameManager.Inst;

    bool IsOwn => PlayerId == PlayerData.Inst.id;

    protected override void OnCreated()
    {
        nameColour = m_name.Color;
        bubblePlace = m_dsEmoji.AnchoredPosition;
        m_btnHead.onClick.Add(OnClickHead);
        btnVoice.onClick.Add(() => OnMicValueChange(!isVoiceOn));
        btnGift.onClick.Add(() => UIManager.Inst.NotOpenYet());
        EventManager.Inst.LudoStartRevert += LudoBack;
    }

    protected override void OnDestroyed()
    {
        count?.Kill();
        EventManager.Inst.LudoStartRevert -= LudoBack;
    }

    protected override void OnEnabled()
    {
        EventManager.Inst.OnPlayerThrowStart += OnCurrentPlayerChanged;
        EventManager.Inst.GameFinish += OnOutGame;
        EventManager.Inst.QuitLDRoom += OnQuitLdRoom;
        EventManager.AddEvent<int>(HeadTurned, this, OnHeadRotate);
        EventManager.AddEvent(EventEnum.PelmarCancelAuto, this, AutoTogDown);
        EventManager.AddEvent<int, bool>(EventEnum.PelmarChatToggle, this, ChangeChatOff);
        EventManager.AddEvent<int, bool>(EventEnum.UpdatePelmarAutoStatus, this, SetRobotStatus);
        EventManager.AddEvent<int, int, int>(EventEnum.PelmarUseProp, this, OnUseMagicProp);
    }

    protected override void OnDisabled()
    {
        EventManager.Inst.OnPlayerThrowStart -= OnCurrentPlayerChanged;
        EventManager.Inst.GameFinish -= OnOutGame;
        EventManager.Inst.QuitLDRoom -= OnQuitLdRoom;
        EventManager.RemoveEventObserver(this, null);
        CancelScheduled(nameof(Tick));
    }

    // Who sits here

    /// <summary>Each player keeps the colour behind his head.</summary>
    public static string BackOf(int playerId) => backs[(uint)playerId % backs.Length];

    public void Init(int seat)
    {
        sitId = seat;
        SetDefaultBasic();
    }

    public void SetDefaultBasic()
    {
        ClearProps();
        PlayerInfo = null;
        PlayerId = -1;
        ShowName("", NameWidth);
        vip.SetActive(false);
        royal_level.SetActive(false);
        m_golden.SetActive(false);
        objRobot.SetActive(false);
        HideBubble();
        m_chatOff.SetActive(false);
        m_txtExp.Node.SetActive(false);
        m_aniFourthTxt.Node.SetActive(false);
        ShowTeam(-1);
        SetTeamDice(false);
        headImage.LoadDefault();
        ShowLeft(false);
        StopRotate();
        CancelCount();
    }

    public void SetBasicInfo(PlayerShowInfo info, int seat, ChessMapArea color)
    {
        var player = info.fPlayerInfo;
        Node.SetActive(true);
        sitId = seat;
        PlayerInfo = info;
        PlayerId = player.Idx;
        chessColor = color;
        circle.Fill = BackOf(PlayerId);
        frame.Sprite = Pictures.Load($"Textures/Look/frame-{LDTools.PictureName(color)}");
        if (inChatRoom && player.noBroadcasting)
            headImage.texture = AssetLoader.GetMysteryMan();
        else
            headImage.LoadOther(player);

        var hasBadges = player.vipLevel2 > 0 && player.nobleLevel > 0;
        ShowName((inChatRoom ? player.SensitiveName : player.nikeName) ?? "", hasBadges ? NameWidthWithBadges : NameWidth);
        vipText.Content = $"VIP {player.vipLevel2}";
        m_golden.SetActive(false);
        ShowLeft(false);
        SetRobotStatus(seat, seat == LDConfig.MyselfSitId && info.isInSysTrust == 1 && !Game.IsWatching);
        ShowTeam(Game.RoomInfo.IsTeam ? Game.GetTeamSide(PlayerId) : -1);
        m_chatOff.SetActive(info.isInChatOff == 1 && !inChatRoom);
    }

    public void SetSimpleBasicInfo(int playerId, string name)
    {
        Node.SetActive(true);
        PlayerId = playerId;
        headImage.LoadDefault();
        ShowName(name, NameWidth);
        vip.SetActive(false);
        royal_level.SetActive(false);
    }

    void ShowName(string name, float width)
    {
        m_name.Color = nameColour;
        shownName = m_name.OptimizeName(name, LongestName, true, width);
    }

    public void PlayerLeft()
    {
        ShowLeft(true);
        ClearProps();
        CancelCount();
    }

    void ShowLeft(bool hasLeft)
    {
        headImage.Color = hasLeft ? Grey : SKColors.White;
        m_left.SetActive(hasLeft);
        ShowButtons();
    }

    public void UpdateWinStatus(int index)
    {
        ClearProps();
        m_golden.SetActive(index > 0);
        ShowButtons();
        if (index is < 1 or > 3)
            return;
        m_imgCrown.SetActive(index < 3);
        m_imgRank.Sprite = Pictures.Load($"Textures/Emoji/medal{index}");
        CancelCount();
        m_golden.KillTweens();
        m_golden.Scale = new Vector2(0.2f);
        m_golden.ScaleTo(1, 0.35f).With(Eases.OutBack);
    }

    void OnClickHead()
    {
        if (PlayerId == -1 || (IsOwn && objRobot.ActiveSelf))
            return;
        if (inChatRoom)
            EventManager.Invoke(EventEnum.ClickGamePlayer, PlayerInfo, chessColor);
        else
            global::Game.GameHallMgr.Inst?.GameInfoMgr?.ShowPlayerInfo(Card(), false);
    }

    BasicPlayerInfoData Card()
    {
        var isPlaying = IsOwn && !Game.IsWatching;
        return new BasicPlayerInfoData
        {
            PlayerId = PlayerId,
            PlayerInfo = isPlaying ? Game.m_playerInfo?.playerShowInfo : PlayerInfo,
            basicInfo = [true, true, true, isPlaying, isPlaying],
            isShowMute = !isPlaying,
            isShowAddFriendBtn = !isPlaying,
            rModule = ReportModule.GAME,
            PlayerInfoStyle = PlayerInfoStyle.Game,
        };
    }

    // The countdown

    public void StartCount(float time)
    {
        CancelCount();
        CutDownTime = time;
        m_imgCount.Node.SetActive(true);
        count = Tweens.Value(1, 0, time, part =>
        {
            m_imgCount.Amount = part;
            m_imgCount.Color = part * time > Urgent ? RingColour : UrgentColour;
        }).With(Eases.Linear).On(Node).Then(CancelCount);
        Every(0.1f, 1, Tick);
    }

    /// <summary>The last seconds can be heard.</summary>
    void Tick()
    {
        CutDownTime--;
        if (CutDownTime < 0)
            CancelScheduled(nameof(Tick));
        else if (CutDownTime < LastSeconds)
            MusicManager.Inst.PlayGameSound("Sound/last_sec");
    }

    public void CancelCount()
    {
        CancelScheduled(nameof(Tick));
        count?.Kill();
        m_imgCount.Node.SetActive(false);
    }

    void OnCurrentPlayerChanged(int pId)
    {
        if (pId != PlayerId)
        {
            StopRotate();
            CancelCount();
            return;
        }
        if (IsOwn)
            LDGameManager.CheckMyTurnShake();
        m_btnHead.Node.KillTweens();
        m_btnHead.Node.Scale = Vector2.One;
        m_btnHead.Node.ScaleTo(1.1f, 0.18f).With(Eases.InOutSine).Repeat(4, backAndForth: true);
        RotateHead();
    }

    // The server plays for him

    void SetRobotStatus(int seat, bool isAuto)
    {
        if (seat != sitId)
            return;
        objRobot.SetActive(isAuto);
        m_autoLoad.SetActive(false);
        m_name.Content = isAuto ? LocalizationManager.GetLocalizationData("ids_ui_table_auto") : shownName;
        m_name.Color = isAuto ? AutoColour : nameColour;
        vip.SetActive(!isAuto && PlayerInfo?.fPlayerInfo.vipLevel2 > 0);
        royal_level.SetActive(!isAuto && PlayerInfo?.fPlayerInfo.nobleLevel > 0);
        ShowButtons();
    }

    /// <summary>The player wants to play himself again; the server's word is still to come.</summary>
    void AutoTogDown() => m_autoLoad.SetActive(objRobot.ActiveSelf);

    // Experience and props

    public void ShowExp(int exp) => ShowExp(m_txtExp, exp);

    public void ShowFourth(int exp) => ShowExp(m_aniFourthTxt, exp);

    static void ShowExp(Text label, int exp)
    {
        const float Rise = 90;
        MusicManager.Inst.PlayGameSound("Sound/exp_add");
        label.Content = $"Exp+{exp * Math.Max(1, Game.ExpRate)}";
        label.Node.SetActive(true);
        label.Node.KillTweens();
        label.Node.AnchoredPosition = default;
        label.Alpha = 1;
        label.Node.MoveTo(new Vector2(0, Rise), 1.2f);
        Tweens.Value(1, 0, 0.4f, alpha => label.Alpha = alpha).After(0.8f).On(label.Node).Then(() => label.Node.SetActive(false));
    }

    public void UpdatePropStatus(int propId)
    {
        if (propId == LDConfig.SHIELD && ExitProps.Contains(propId))
            return;
        ExitProps.Add(propId);
        ExitProps.Sort((a, b) => b.CompareTo(a));
        UpdateProps();
    }

    void OnUseMagicProp(int seat, int propId, int third)
    {
        if (seat != sitId || ExitProps.Count == 0 || PieceManager.Inst is not { } pieces)
            return;
        var isStillWorn = (propId == LDConfig.CLOAK && pieces.CheckAnyCloak(chessColor)) || (propId == LDConfig.SHIELD && pieces.CheckAnyChessShield(chessColor));
        if (!isStillWorn && ExitProps.Remove(propId))
            UpdateProps();
    }

    public void ClearProps()
    {
        ExitProps.Clear();
        UpdateProps();
    }

    void UpdateProps()
    {
        foreach (var icon in m_propGroup.Children.ToArray())
            icon.DestroyNow();
        foreach (var prop in ExitProps)
        {
            var icon = new Node("prop", m_propGroup) { SizeDelta = new Vector2(48) };
            icon.AddComponent<Image>().Sprite = Pictures.Load(MagicPropsManager.PictureOf(prop));
        }
    }

    /// <summary>A shield lights up over the head.</summary>
    public void PlayShieldVfx() => VFXController.Trigger(m_btnHead.Node, new VFXConfig { res = "Blueprints/Vfx/Ludo/HeadShield", Duration = 0.5f }, this);
}
