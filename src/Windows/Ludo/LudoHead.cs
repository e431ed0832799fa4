using System.Numerics;
using ChessGame;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>The plate of one seat: face, name, countdown, what the player says, his place and the props he holds.</summary>
public sealed partial class LudoHead : Component
{
    const int LastSeconds = 4;
    const float BubbleTextWidth = 270;
    const float BubblePadding = 36;
    const int LongestName = 12;

    static readonly SKColor Grey = new(153, 153, 153);
    static readonly string[] backs = ["head-saffron", "head-sky", "head-rose", "head-leaf", "head-plum", "head-coral", "head-lagoon"];
    static readonly SKColor RingColour = StyleSheet.Colour("saffron");

    [Bind] int sitId;
    [Bind] bool inChatRoom;
    [Bind] Button m_btnHead = null!;
    [Bind] CircleImage headImage = null!;
    [Bind] Image circle = null!;
    [Bind] Image frame = null!;
    [Bind] CountdownRing m_imgCount = null!;
    [Bind] Node objRobot = null!;
    [Bind] Node m_autoLoad = null!;
    [Bind] Text m_name = null!;
    [Bind] Node vip = null!;
    [Bind("vip/Text")] Text vipText = null!;
    [Bind] Node m_left = null!;
    [Bind] Node m_golden = null!;
    [Bind] Image m_imgRank = null!;
    [Bind] Node m_imgCrown = null!;
    [Bind] Text m_txtExp = null!;
    [Bind] Node m_dsEmoji = null!;
    [Bind] Text m_txtMsg = null!;
    [Bind] Image m_emoji = null!;
    [Bind] Node m_chatOff = null!;
    [Bind] Node voice = null!;
    [Bind("voice")] Button btnVoice = null!;
    [Bind("voice/icon")] Image voiceIcon = null!;
    [Bind("voice")] Image voiceBack = null!;
    [Bind] Node gift = null!;
    [Bind("gift")] Button btnGift = null!;
    [Bind] Node m_propGroup = null!;

    readonly List<int> ExitProps = [];
    Tween? count;
    float CutDownTime;
    bool isVoiceOn;

    public int PlayerId { get; private set; } = -1;

    public ChessMapArea chessColor { get; private set; }

    public PlayerShowInfo? PlayerInfo { get; private set; }

    static LDGameManager Game => LDGameManager.Inst;

    bool IsOwn => PlayerId == PlayerData.Inst.id;

    protected override void OnCreated()
    {
        m_btnHead.onClick.Add(OnClickHead);
        btnVoice.onClick.Add(() => OnMicValueChange(!isVoiceOn));
        btnGift.onClick.Add(() => UIManager.Inst.NotOpenYet());
        EventManager.Inst.LudoStartRevert += CancelCount;
    }

    protected override void OnDestroyed()
    {
        count?.Kill();
        EventManager.Inst.LudoStartRevert -= CancelCount;
    }

    protected override void OnEnabled()
    {
        EventManager.Inst.OnPlayerThrowStart += OnCurrentPlayerChanged;
        EventManager.Inst.GameFinish += CancelCount;
        EventManager.AddEvent("pelmar_cancel_auto", this, AutoTogDown);
        EventManager.AddEvent<int, bool>("pelmar_chat_toggle", this, ChangeChatOff);
        EventManager.AddEvent<int, bool>("update_pelmar_auto_status", this, SetRobotStatus);
        EventManager.AddEvent<int, int, int>("pelmar_use_prop", this, OnUseMagicProp);
    }

    protected override void OnDisabled()
    {
        EventManager.Inst.OnPlayerThrowStart -= OnCurrentPlayerChanged;
        EventManager.Inst.GameFinish -= CancelCount;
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
        m_name.Content = "";
        vip.SetActive(false);
        m_golden.SetActive(false);
        m_left.SetActive(false);
        objRobot.SetActive(false);
        m_dsEmoji.SetActive(false);
        m_chatOff.SetActive(false);
        m_txtExp.Node.SetActive(false);
        headImage.LoadDefault();
        headImage.Color = SKColors.White;
        CancelCount();
    }

    public void SetBasicInfo(PlayerShowInfo info, int seat, ChessMapArea color)
    {
        Node.SetActive(true);
        sitId = seat;
        PlayerInfo = info;
        PlayerId = info.fPlayerInfo.Idx;
        chessColor = color;
        frame.Sprite = Pictures.Load($"Textures/Look/frame-{LDTools.PictureName(color)}");
        headImage.Color = SKColors.White;
        headImage.LoadOther(info.fPlayerInfo);
        m_left.SetActive(false);
        m_golden.SetActive(false);
        m_name.Content = KestroHelper.OptimizeName(info.fPlayerInfo.nikeName, LongestName);
        vip.SetActive(info.fPlayerInfo.vipLevel2 > 0);
        vipText.Content = $"VIP {info.fPlayerInfo.vipLevel2}";
        circle.Fill = BackOf(PlayerId);
        SetRobotStatus(seat, seat == LDConfig.MyselfSitId && info.isInSysTrust == 1 && !Game.IsWatching);
        m_chatOff.SetActive(info.isInChatOff == 1 && !inChatRoom);
    }

    public void SetSimpleBasicInfo(int playerId, string name)
    {
        Node.SetActive(true);
        PlayerId = playerId;
        headImage.LoadDefault();
        m_name.Content = KestroHelper.OptimizeName(name, LongestName);
        vip.SetActive(false);
    }

    public void PlayerLeft()
    {
        headImage.Color = Grey;
        m_left.SetActive(true);
        gift.SetActive(false);
        voice.SetActive(false);
        ClearProps();
        CancelCount();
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
    }

    void OnClickHead()
    {
        if (PlayerId == -1 || (IsOwn && objRobot.ActiveSelf))
            return;
        UIManager.Inst.NotOpenYet();
    }

    // The countdown

    public void StartCount(float time)
    {
        CancelCount();
        CutDownTime = time;
        m_imgCount.Node.SetActive(true);
        m_imgCount.Color = RingColour;
        count = Tweens.Value(1, 0, time, part => m_imgCount.Amount = part).With(Eases.Linear).On(Node).Then(CancelCount);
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
            CancelCount();
            return;
        }
        if (IsOwn)
            LDGameManager.CheckMyTurnShake();
        m_btnHead.Node.KillTweens();
        m_btnHead.Node.Scale = Vector2.One;
        m_btnHead.Node.ScaleTo(1.1f, 0.18f).With(Eases.InOutSine).Repeat(4, backAndForth: true);
    }

    // The server plays for him

    void SetRobotStatus(int seat, bool isAuto)
    {
        if (seat != sitId)
            return;
        objRobot.SetActive(isAuto);
        m_autoLoad.SetActive(false);
        voice.SetActive(!isAuto);
        gift.SetActive(!isAuto);
    }

    void AutoTogDown() => m_autoLoad.SetActive(objRobot.ActiveSelf);

    // Talking

    public void SetBubble(int skinId)
    {
    }

    void ChangeChatOff(int playerId, bool value)
    {
        if (playerId == PlayerId)
            m_chatOff.SetActive(value && !inChatRoom);
    }

    public void ShowChat(GameRoomPlayerChatToAllRequestAndResponse msg, bool isTeam)
    {
        const string EmojiPrefix = "icon_emoji_";
        if (msg.emojiId < 1 && !msg.Msg.StartsWith(EmojiPrefix, StringComparison.Ordinal))
            ShowMsg(msg.Msg);
        else
            ShowEmoji(msg.Msg.Replace(EmojiPrefix, ""));
    }

    void ShowMsg(string text)
    {
        if (LudoDefine.chatWords.Contains(text))
            text = LocalizationManager.GetLocalizationData(text);
        m_emoji.Node.SetActive(false);
        m_txtMsg.Node.SetActive(true);
        m_txtMsg.Rich = false;
        m_txtMsg.Content = text;
        ShowBubble(Math.Min(BubbleTextWidth, TextMeasure.Width(text, m_txtMsg.FontSize, m_txtMsg.FontWeight) + 1));
        EventManager.Inst.ChatMoreMsg.Invoke(sitId, text);
    }

    void ShowEmoji(string name)
    {
        m_txtMsg.Node.SetActive(false);
        m_emoji.Node.SetActive(true);
        m_emoji.Sprite = Pictures.Load($"Textures/Emoji/{name}");
        ShowBubble(70);
    }

    void ShowBubble(float width)
    {
        m_dsEmoji.SetActive(true);
        m_dsEmoji.SizeDelta = new Vector2(width + BubblePadding * 2, m_dsEmoji.SizeDelta.Y);
        m_dsEmoji.KillTweens();
        m_dsEmoji.Scale = new Vector2(0.4f);
        m_dsEmoji.ScaleTo(1, 0.22f).With(Eases.OutBack);
        CancelScheduled(nameof(HideBubble));
        After(LDConfig.MsgDelayTime, HideBubble);
    }

    void HideBubble() => m_dsEmoji.SetActive(false);

    /// <summary>A piece has reached the goal: its owner laughs, the others cry.</summary>
    public void OnEntryDest(int id, bool isTeam)
    {
        var keepsQuiet = PlayerId < 1 || IsOwn || GameData.Inst.IsInMuteList(PlayerId) || !GameData.Inst.LudoArriveMsgToggle
            || PlayerPrefsUtil.GetBoolWithID("gameChatOff", false, "") || Game.IsPlayerLeft(PlayerId) || (Game.IsFinish(PlayerId) && id != PlayerId);
        if (!keepsQuiet)
            ShowEmoji(id == PlayerId ? "laugh" : "cry");
    }

    // Voice and gifts

    public void InitVoiceToggle(bool isOn)
    {
        isVoiceOn = isOn;
        voiceBack.Style = isOn ? "btn green" : "btn grey";
        voiceIcon.Sprite = Pictures.Load(isOn ? "Textures/Icons/microphone-fill" : "Textures/Icons/microphone-slash-fill");
    }

    public void InitVoiceToggle()
    {
        if (IsOwn)
            return;
        var isMuted = GameData.Inst.IsInMuteList(PlayerId);
        LDGameManager.SetMuteStatus(PlayerId, isMuted);
        InitVoiceToggle(!isMuted);
    }

    void OnMicValueChange(bool value)
    {
        if (PlayerId == -1)
            return;
        if (!IsOwn)
        {
            LDGameManager.SetMuteStatus(PlayerId, !value);
            InitVoiceToggle(value);
            return;
        }
        if (value && Game.IsBan)
        {
            UIManager.Inst.MakeToast(Game.BanToast, ToastDelayType.ShortDelay);
            return;
        }
        var isOn = value && OSUtils.CheckMicPermission();
        VoiceFactory.Inst.EnableMic(isOn, true);
        PlayerPrefsUtil.SetBool("UserVoiceOn", isOn);
        InitVoiceToggle(isOn);
    }

    public void SetGiftButton(bool canSendGift) => gift.SetActive(!objRobot.ActiveSelf);

    public void SetGiftItem(int propId)
    {
    }

    public void HideIfGuide(bool isGuide)
    {
        voice.SetActive(!isGuide);
        gift.SetActive(!isGuide);
    }

    public void MicShow(bool isMicrophone) => voice.SetActive(isMicrophone || !IsOwn);

    public void SetTeamDice(bool isShow)
    {
    }

    // Experience and props

    public void ShowExp(int exp)
    {
        MusicManager.Inst.PlayGameSound("Sound/exp_add");
        m_txtExp.Content = $"Exp+{exp * Math.Max(1, Game.ExpRate)}";
        m_txtExp.Node.SetActive(true);
        m_txtExp.Node.KillTweens();
        m_txtExp.Node.AnchoredPosition = Vector2.Zero;
        m_txtExp.Alpha = 1;
        m_txtExp.Node.MoveTo(new Vector2(0, 90), 1.2f);
        Tweens.Value(1, 0, 0.4f, alpha => m_txtExp.Alpha = alpha).After(0.8f).On(m_txtExp.Node).Then(() => m_txtExp.Node.SetActive(false));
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
            icon.AddComponent<Image>().Sprite = Pictures.Load(PictureOf(prop));
        }
    }

    static string PictureOf(int prop) => prop switch
    {
        LDConfig.Dice => "Textures/Look/dice-6-gold",
        LDConfig.Rocket => "Textures/Emoji/rocket",
        LDConfig.CLOAK => "Textures/Emoji/ghost",
        _ => "Textures/Emoji/shield",
    };
}
