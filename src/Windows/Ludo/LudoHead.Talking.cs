using System.Numerics;
using ChessGame;
using Vorna.Engine;

namespace Vorna;

// What a player says and sends, with letters, faces, voice and gifts.
public sealed partial class LudoHead
{
    const float BubbleTextWidth = 270;
    const float BubblePadding = 36, BubbleHeight = 96, BubbleEdge = 12;
    const float MoveTime = 0.2f;
    const float EmojiSize = 70;
    const float EmojiTime = 2.4f;

    [Bind] Node m_dsEmoji = null!;
    [Bind("m_dsEmoji")] BubbleSkinItem bubbleSkin = null!;
    [Bind] EmojiText.EmojiText m_txtMsg = null!;
    [Bind] VornaEmojiSpine m_emoji = null!;
    [Bind] Node m_teamObj = null!;
    [Bind] Node m_chatOff = null!;
    [Bind] Node voice = null!;
    [Bind("voice")] Button btnVoice = null!;
    [Bind("voice/icon")] Image voiceIcon = null!;
    [Bind("voice")] Image voiceBack = null!;
    [Bind("m_dsEmoji")] MoreTextClick moreText = null!;
    VoiceFloatCtrl voiceFloat => field ??= GetComponent<VoiceFloatCtrl>()!;
    HeadGiftCtrl giftCtrl => field ??= GetComponent<HeadGiftCtrl>()!;
    [Bind] Image m_team = null!;
    [Bind("m_team/Text")] Text m_teamName = null!;
    [Bind] Node m_dice = null!;

    /// <summary>In his turn dice lie where the bubble would be, and it gives way to them.</summary>
    [Bind] Vector2 besideDice;

    Vector2 bubblePlace;
    bool isVoiceOn;
    bool hasVoice = true, hasGifts, isInGuide;

    // Words and faces

    public void SetBubble(int skinId) => bubbleSkin.Load(skinId);

    void ChangeChatOff(int playerId, bool value)
    {
        if (playerId == PlayerId)
            ShowChatOff(value);
    }

    void ShowChatOff(bool isOff)
    {
        m_chatOff.SetActive(isOff && !inChatRoom);
        ShareRoom();
    }

    public void ShowChat(GameRoomPlayerChatToAllRequestAndResponse msg, bool isTeam)
    {
        if (msg.emojiId < 1 && !msg.Msg.StartsWith(EmojiItem.Prefix, StringComparison.Ordinal))
            ShowMsg(msg.Msg, isTeam);
        else
            ShowEmoji(msg.Msg, isTeam, msg.emojiId);
    }

    void ShowMsg(string text, bool isTeam)
    {
        if (LudoDefine.chatWords.Contains(text))
            text = LocalizationManager.GetLocalizationData(text);
        m_emoji.Node.SetActive(false);
        m_txtMsg.Node.SetActive(true);
        ShowBubble(Math.Min(BubbleTextWidth, m_txtMsg.GetTextWidth(text) + 1), LDConfig.MsgDelayTime, isTeam);
        moreText.SetMsg(text);
        m_dsEmoji.SizeDelta = m_dsEmoji.SizeDelta with { Y = Math.Max(BubbleHeight, moreText.ShownHeight + BubbleEdge) };
        EventManager.Inst.ChatMoreMsg.Invoke(sitId, text);
    }

    void ShowEmoji(string name, bool isTeam, int emojiId = 0)
    {
        moreText.Hide();
        m_txtMsg.Node.SetActive(false);
        m_emoji.Node.SetActive(true);
        m_emoji.PlayEmoji(emojiId, name);
        ShowBubble(EmojiSize, EmojiTime, isTeam);
    }

    void ShowBubble(float width, float seconds, bool isTeam)
    {
        m_teamObj.SetActive(isTeam);
        m_dsEmoji.KillTweens(complete: true);
        WindowMotion.ShowFor(seconds, m_dsEmoji);
        m_dsEmoji.AnchoredPosition = PlaceOfBubble;
        m_dsEmoji.SizeDelta = new Vector2(width + BubblePadding * 2, BubbleHeight);
        m_dsEmoji.Scale = new Vector2(0.4f);
        m_dsEmoji.ScaleTo(1, 0.22f).With(Eases.OutBack);
    }

    Vector2 PlaceOfBubble => Game.FocusPlayerId == PlayerId ? bubblePlace + besideDice : bubblePlace;

    /// <summary>A piece has reached the goal: its owner laughs, the others cry.</summary>
    public void OnEntryDest(int id, bool isTeam)
    {
        var keepsQuiet = PlayerId < 1 || IsOwn || GameData.Inst.IsInMuteList(PlayerId) || !GameData.Inst.LudoArriveMsgToggle
            || PlayerPrefsUtil.GetBoolWithID(PPDefine.GameChatoff, false, "") || Game.IsPlayerLeft(PlayerId) || (Game.IsFinish(PlayerId) && id != PlayerId);
        if (!keepsQuiet)
            ShowEmoji(id == PlayerId ? "laugh" : "cry", isTeam);
    }

    // Teams

    /// <param name="side">0 and 1 are the teams; any other number is none.</param>
    void ShowTeam(int side)
    {
        m_team.Node.SetActive(side is 0 or 1);
        m_team.Style = side == 0 ? "tag blue" : "tag pink";
        m_teamName.Content = side == 0 ? "A" : "B";
    }

    /// <summary>All his pieces are home: he throws for his partner from now on.</summary>
    public void SetTeamDice(bool isShow) => m_dice.SetActive(isShow && Game.GetTeamSide(PlayerId) is 0 or 1);

    // Voice

    /// <summary>Whoever has left or lets the server play has no buttons. Whoever has finished is still one of the party.</summary>
    void ShowButtons()
    {
        var isBusy = isInGuide || IsPlayedFor || WindowMotion.IsShown(m_left);
        WindowMotion.Show(voice, hasVoice && !isBusy && !inChatRoom);
        giftCtrl.SetGiftBtn(hasGifts, isBusy);
    }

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
        TrackEventManager.TagClick("battle_pelmar", "microphone_click", "100520");
        if (value && Game.IsBan)
        {
            UIManager.Inst.MakeToast(Game.BanToast, ToastDelayType.ShortDelay);
            return;
        }
        if (value)
            TrackEventManager.TagClick("battle_pelmar", "microphone_click_open", "100521");
        else
            TrackEventManager.TagClick("battle_pelmar", "microphone_click_close", "100522");
        if (value)
            _ = OSUtils.RequestMicPermission();
        VoiceFactory.Inst.EnableMic(value, true);
        PlayerPrefsUtil.SetBool(PPDefine.UserVoiceOn, value);
        PostVoiceInfo(value);
        InitVoiceToggle(value);
    }

    /// <summary>Tells the statistics whether the player can be heard at this table.</summary>
    public static void PostVoiceInfo(bool isVoiceOn)
    {
        var room = Game.RoomInfo;
        PlazaHttpRequest.Inst.SetVoiceStatistic((int)GameID.LUDO, room.gameType, (int)room.roomType, room.roomId, room.playerNum, room.cost, isVoiceOn ? 1 : 0);
    }

    public void MicShow(bool isMicrophone)
    {
        hasVoice = isMicrophone || !IsOwn;
        ShowButtons();
    }

    // Gifts

    public void SetGiftButton(bool canSendGift)
    {
        hasGifts = canSendGift;
        ShowButtons();
    }

    public void SetGiftItem(int propId) => giftCtrl.SetGiftItem(propId);

    public void PlayGift(int giftId, bool showSound) => giftCtrl.Play(giftId, showSound);

    public bool IsMirrored => giftCtrl.IsMirrored;

    public void HideIfGuide(bool isGuide)
    {
        isInGuide = isGuide;
        ShowButtons();
    }
}
