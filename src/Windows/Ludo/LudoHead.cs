using System.Numerics;
using ChessGame;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>The plate of one seat: face, name, countdown, what the player says, his place and the props he holds.</summary>
public sealed partial class LudoHead : BaseBehaviour
{
    const int LastSeconds = 4;

    /// <summary>The names of two heads, with what stands beside them, share the room between these.</summary>
    const float RoomForName = 306, LeastRoomForName = 100;

    const float PropSize = 48, PropGap = 6, ChatOffWidth = 44;

    /// <summary>The ring warns when so little of the time is left.</summary>
    const float Urgent = 3;

    static readonly SKColor Grey = new(153, 153, 153);
    static readonly SKColor RingColour = StyleSheet.Colour("saffron"), UrgentColour = StyleSheet.Colour("coral"), AutoColour = StyleSheet.Colour("#FFE27C");

    [Bind] int sitId;
    [Bind] bool inChatRoom;
    [Bind] Button m_btnHead = null!;
    [Bind] HeadInfo head = null!;
    [Bind] Image side = null!;
    [Bind("side/sign")] Image sign = null!;
    [Bind] CountdownRing m_imgCount = null!;
    [Bind] Node objRobot = null!;
    [Bind] Node m_autoLoad = null!;
    [Bind] PlayerName m_name = null!;
    [Bind] Node m_left = null!;
    [Bind] Node m_golden = null!;
    [Bind] Image m_imgRank = null!;
    [Bind] Node m_imgCrown = null!;
    [Bind] Text m_txtExp = null!;
    [Bind] Text m_aniFourthTxt = null!;
    [Bind] Node m_propGroup = null!;

    /// <summary>What he holds, in the order in which it stands there.</summary>
    readonly List<(int Id, Node Sign)> props = [];

    SKColor nameColour;
    Tween? count;
    float CutDownTime;

    public int PlayerId { get; private set; } = -1;

    public ChessMapArea chessColor { get; private set; }

    public PlayerShowInfo? PlayerInfo { get; private set; }

    static LDGameManager Game => LDGameManager.Inst;

    bool IsOwn => PlayerId == PlayerData.Inst.id;

    bool IsPlayedFor => WindowMotion.IsShown(objRobot);

    protected override void OnCreated()
    {
        nameColour = m_name.Label.Color;
        ShareRoom();
        bubblePlace = m_dsEmoji.AnchoredPosition;
        m_btnHead.onClick.Add(OnClickHead);
        btnVoice.onClick.Add(() => OnMicValueChange(!isVoiceOn));
        moreText.Unfolded += () => WindowMotion.ShowFor(MoreTextClick.ReadingTime, m_dsEmoji);
        Hear(EventManager.Inst.LudoStartRevert, LudoBack);
    }

    protected override void OnDestroyed() => count?.Kill();

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.OnPlayerThrowStart, OnCurrentPlayerChanged);
        Hear(EventManager.Inst.GameFinish, OnOutGame);
        Hear(EventManager.Inst.QuitLDRoom, OnQuitLdRoom);
        Hear<int>(HeadTurned, OnHeadRotate);
        Hear(EventEnum.PelmarCancelAuto, AutoTogDown);
        Hear<int, bool>(EventEnum.PelmarChatToggle, ChangeChatOff);
        Hear<int, bool>(EventEnum.UpdatePelmarAutoStatus, SetRobotStatus);
        Hear<int, int, int>(EventEnum.PelmarUseProp, OnUseMagicProp);
    }

    // Who sits here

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
        m_name.Show("");
        m_golden.SetActive(false);
        objRobot.SetActive(false);
        m_dsEmoji.SetActive(false);
        m_chatOff.SetActive(false);
        m_txtExp.Node.SetActive(false);
        m_aniFourthTxt.Node.SetActive(false);
        ShowTeam(-1);
        SetTeamDice(false);
        head.Show(null);
        side.Node.SetActive(false);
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
        giftCtrl.SetSitId(seat, PlayerId);
        voiceFloat.SetBasicInfo(PlayerId);
        head.Frame.Plain = $"Textures/Look/frame-{LDTools.PictureName(color)}";
        head.Show(info, IsHidden);
        ShowSide(color);
        ShowName();
        m_golden.SetActive(false);
        ShowLeft(false);
        SetRobotStatus(seat, info.isInSysTrust == 1);
        ShowTeam(Game.RoomInfo.IsTeam ? Game.GetTeamSide(PlayerId) : -1);
        ShowChatOff(info.isInChatOff == 1);
    }

    /// <summary>Somebody whom no server knows. He has the face of his number among the game's own ones.</summary>
    public void SetSimpleBasicInfo(int playerId, string name, ChessMapArea color)
    {
        Node.SetActive(true);
        (PlayerId, chessColor) = (playerId, color);
        head.Frame.Plain = $"Textures/Look/frame-{LDTools.PictureName(color)}";
        if (IsOwn)
            head.ShowMe();
        else
            head.Show(playerId, GameData.Inst.HeadList.Find(face => face.id == playerId)?.serverUrl);
        m_name.Show(name);
    }

    /// <summary>In a chat room some don't want to be known.</summary>
    bool IsHidden => inChatRoom && PlayerInfo?.fPlayerInfo.noBroadcasting == true;

    void ShowName()
    {
        m_name.Label.Color = nameColour;
        if (IsHidden)
            m_name.Show(PlayerInfo!.fPlayerInfo.SensitiveName ?? "");
        else if (PlayerInfo != null)
            m_name.Show(PlayerInfo);
    }

    /// <summary>A frame of the player's own hides the ring in the colour of his side; then a sign tells it.</summary>
    void ShowSide(ChessMapArea color)
    {
        var name = LDTools.PictureName(color);
        side.Node.SetActive(head.Frame.HasFrame);
        side.Stroke = $"5 board-{name}";
        sign.Sprite = Pictures.Load($"Textures/Look/sign-{name}");
    }

    public void PlayerLeft()
    {
        SetRobotStatus(sitId, false);
        ShowLeft(true);
        ClearProps();
        CancelCount();
    }

    void ShowLeft(bool hasLeft)
    {
        head.Face.Color = hasLeft ? Grey : SKColors.White;
        WindowMotion.Show(m_left, hasLeft);
        ShowButtons();
    }

    public void UpdateWinStatus(int index)
    {
        ClearProps();
        m_golden.SetActive(index > 0);
        if (index is < 1 or > 3)
            return;
        m_imgCrown.SetActive(index < 3);
        m_imgRank.Sprite = Pictures.Load($"Textures/Emoji/medal{index}");
        CancelCount();
        m_golden.Scale = new Vector2(0.2f);
        m_golden.ScaleTo(1, 0.35f).With(Eases.OutBack);
    }

    void OnClickHead()
    {
        if (PlayerId == -1 || (IsOwn && IsPlayedFor))
            return;
        if (inChatRoom)
            EventManager.Invoke(EventEnum.ClickGamePlayer, PlayerInfo, chessColor);
        else
            global::Game.GameHallMgr.Inst?.GameInfoMgr?.ShowPlayerInfo(Card(), update: true);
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

    /// <param name="time">With which the ring is full.</param>
    public void StartCount(float time, float left)
    {
        CancelCount();
        CutDownTime = left;
        WindowMotion.Show(m_imgCount.Node, true);
        count = Tweens.Value(left / time, 0, left, part =>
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
            MusicManager.Inst.PlayGameSound(SoundDefine.last_sec);
    }

    public void CancelCount()
    {
        CancelScheduled(nameof(Tick));
        count?.Kill();
        WindowMotion.Show(m_imgCount.Node, false);
    }

    void OnCurrentPlayerChanged(int pId)
    {
        m_dsEmoji.MoveTo(PlaceOfBubble, MoveTime);
        if (pId != PlayerId)
        {
            StopRotate();
            CancelCount();
            return;
        }
        if (IsOwn)
            LDGameManager.CheckMyTurnShake();
        m_btnHead.Node.Scale = Vector2.One;
        m_btnHead.Node.ScaleTo(1.1f, 0.18f).With(Eases.InOutSine).Repeat(4, backAndForth: true);
        RotateHead();
    }

    // The server plays for him

    void SetRobotStatus(int seat, bool isAuto)
    {
        if (seat != sitId)
            return;
        WindowMotion.Show(objRobot, isAuto, objRobot);
        m_autoLoad.SetActive(false);
        if (isAuto && IsOwn)
        {
            m_name.Label.Color = AutoColour;
            m_name.Show(LocalizationManager.GetLocalizationData("ids_ui_table_auto"));
        }
        else
        {
            ShowName();
        }
        ShowButtons();
    }

    /// <summary>The player wants to play himself again; the server's word is still to come.</summary>
    void AutoTogDown() => m_autoLoad.SetActive(IsOwn && IsPlayedFor);

    // Experience and props

    public void ShowExp(int exp) => ShowExp(m_txtExp, exp);

    public void ShowSecondExp(int exp) => ShowExp(m_aniFourthTxt, exp);

    /// <summary>It rises over all signs at the heads.</summary>
    void ShowExp(Text label, int exp)
    {
        const float Rise = 90;
        MusicManager.Inst.PlayGameSound(SoundDefine.expAdd);
        label.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("exp_gained"), exp * Math.Max(1, Game.ExpRate));
        label.Node.SetActive(true);
        label.Node.KillTweens();
        if (GetComponentInParent<LudoBoard>() is { } board)
            label.Node.SetParent(board.OverHeads);
        var from = label.Node.Parent!.WorldToLocal(Node.LocalToWorld(Node.Rect.Centre));
        label.Node.AnchoredPosition = from;
        label.Alpha = 1;
        label.Node.MoveTo(from + new Vector2(0, Rise), 1.2f);
        Tweens.Value(1, 0, 0.4f, alpha => label.Alpha = alpha).After(0.8f).On(label.Node).Then(() => label.Node.SetActive(false));
    }

    /// <summary>However many of his pieces are protected, one sign says it; of golden dice each is one throw.</summary>
    public void UpdatePropStatus(int propId)
    {
        if (propId != LDConfig.Dice && props.Exists(prop => prop.Id == propId))
            return;
        var sign = new Node("prop", m_propGroup) { SizeDelta = new Vector2(0, PropSize) };
        var next = props.FindIndex(prop => prop.Id < propId);
        if (next >= 0)
            sign.SiblingIndex = props[next].Sign.SiblingIndex;
        props.Insert(next < 0 ? props.Count : next, (propId, sign));
        var picture = new Node("picture", sign) { SizeDelta = new Vector2(PropSize), Scale = Vector2.Zero };
        picture.AddComponent<Image>().Sprite = Pictures.Load(MagicPropsManager.PictureOf(propId));
        picture.ScaleTo(1, WindowMotion.EnterTime).With(Eases.OutBack);
        Widen(sign, PropSize + PropGap, WindowMotion.EnterTime);
        ShareRoom();
    }

    void OnUseMagicProp(int seat, int propId, int third)
    {
        if (seat != sitId || props.Count == 0 || PieceManager.Inst is not { } pieces)
            return;
        var isStillWorn = (propId == LDConfig.CLOAK && pieces.CheckAnyCloak(chessColor)) || (propId == LDConfig.SHIELD && pieces.CheckAnyChessShield(chessColor));
        var used = isStillWorn ? -1 : props.FindIndex(prop => prop.Id == propId);
        if (used < 0)
            return;
        var sign = props[used].Sign;
        props.RemoveAt(used);
        sign.Children[0].ScaleTo(0, WindowMotion.LeaveTime).With(Eases.InQuad);
        Widen(sign, 0, WindowMotion.LeaveTime).With(Eases.InQuad).Then(() =>
        {
            sign.DestroyNow();
            ShareRoom();
        });
    }

    /// <summary>What stands beside it glides.</summary>
    static Tween Widen(Node sign, float to, float seconds)
    {
        sign.KillTweens();
        return Tweens.Value(sign.SizeDelta.X, to, seconds, width => sign.SizeDelta = new Vector2(width, PropSize)).On(sign);
    }

    public void ClearProps()
    {
        props.Clear();
        foreach (var sign in m_propGroup.Children.ToArray())
            sign.DestroyNow();
        ShareRoom();
    }

    void ShareRoom() =>
        m_name.Room = Math.Max(LeastRoomForName, RoomForName - m_propGroup.Children.Count * (PropSize + PropGap) - (m_chatOff.ActiveSelf ? ChatOffWidth : 0));

    /// <summary>A shield lights up over the head.</summary>
    public void PlayShieldVfx() => VFXController.Trigger(m_btnHead.Node, new VFXConfig { res = "Blueprints/Vfx/Ludo/HeadShield", Duration = 0.5f }, this);
}
