using System.Numerics;
using ChessGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// One board game on the screen: board, seats, dice, pieces and effects. It knows no rules; it turns what the session tells into what is seen.
/// </summary>
public sealed partial class LudoBoard : BaseBehaviour
{
    const int Seats = 4;
    const string LoginFail = "pelmar_login_fail";

    static readonly HashSet<string> EventRemoveOnDestroy = [LoginFail];

    /// <summary>This board is the copy inside a chat room.</summary>
    [Bind] bool isInChatRoom;
    [Bind] MagicPropsManager? magicCtrl;
    [Bind] ActPropsCtrl? actPropCtrl;
    [Bind] ComboCtrl? combomCtrl;
    [Bind] GankCtrl? gankCtrl;
    [Bind] DiceManager diceCtrl = null!;
    [Bind] PieceManager pieceCtrl = null!;
    [Bind] StepSelectCtrl stepSelectCtrl = null!;
    [Bind] Button chessBoard = null!;
    [Bind("table")] ThemeSkinItem theme = null!;
    [Bind("nodeEffects")] SkinEffects skinEffects = null!;
    [Bind] LudoHead[] m_headList = [];
    [Bind] Node[] m_noEntry = [];
    [Bind] PlayerEnterVfx[] enterVfxs = [];
    [Bind] RichToast gameToast = null!;
    [Bind] Node nodeEffects = null!;
    [Bind] Node nodeFlight = null!;

    bool FirstTurnFlag = true;

    public bool CanSendGift { get; private set; }

    static LDGameManager Game => LDGameManager.Inst;

    protected override void OnCreated()
    {
        Hear(EventManager.Inst.QuitLDRoom, OnLdQuit);
        Hear(EventManager.Inst.PelmarStartSelectColor, OnPelmarStartSelectColor);
        Hear(LoginFail, OnLoginFail);
        chessBoard.onClick.Add(OnClickChessBoard);
    }

    protected override void OnStarted()
    {
        if (Game.GameState != GameState.None)
            return;
        ResetHeads();
        diceCtrl.HideAllDices();
        ClearNoEntry();
    }

    protected override void OnDestroyed() => Node.KillTweens();

    protected override void OnEnabled()
    {
        CheckSetGift();
        Hear<int, bool>(EventEnum.PelmarVoiceUpdate, UpdateVoiceStatus);
        Hear(EventEnum.PelmarMicroUpdate, UpdateMicroStatus);
        Hear<int, int>(EventEnum.SetPlayerBubble, (seat, skin) => GetSeat(seat)?.SetBubble(skin));
        Hear<int, PlayerColorSelect, string>(EventEnum.PelmarColorSelectedLocal, OnLocalColorSelect);
        AddTurnEvents();
        AddBoardEvents();
        AddGiftEvents();
        GameNet.Inst.ManaualResume();
    }

    protected override void OnDisabled()
    {
        StopRoutines();
        // A board that only shows somebody else's game doesn't hold up the player's own.
        if (!isInChatRoom || GameNet.Inst?.watchGameType == Common.WatchGameType.ChatRoom)
            GameNet.Inst?.ManaualPause();
    }

    /// <summary>Lies over pieces and heads.</summary>
    public Node OverHeads => nodeFlight;

    // Seats

    public static bool IsVaildSit(int? sit) => sit is >= 0 and < Seats;

    public LudoHead? GetSeat(int sitId) => IsVaildSit(sitId) ? m_headList[sitId] : null;

    /// <summary>The middle of a seat's head.</summary>
    public Vector2 GetHeadPos(int sitId) => GetSeat(sitId) is { Node: var head } ? head.LocalToWorld(head.Rect.Centre) : Vector2.Zero;

    /// <summary>The middle of the head that plays this colour; null when nobody does.</summary>
    public Vector2? HeadOf(ChessMapArea side) => Array.Find(m_headList, head => head.PlayerId > 0 && head.chessColor == side) is { Node: var head } ? head.LocalToWorld(head.Rect.Centre) : null;

    void ResetHeads()
    {
        for (var seat = 0; seat < m_headList.Length; seat++)
        {
            m_headList[seat].Init(seat);
            m_headList[seat].Node.SetActive(isInChatRoom);
        }
    }

    void ShowHead(int sitId, PlayerShowInfo info, ChessMapArea color)
    {
        if (GetSeat(sitId) is not { } head)
        {
            Debuger.LogError($"ShowHead IndexOutOfRangeException sitId: {sitId}");
            return;
        }
        head.SetBasicInfo(info, sitId, color);
        head.SetGiftButton(CanSendGift);
        head.InitVoiceToggle();
    }

    public void SetNoEntryStatus(int sitId, bool isOn)
    {
        if (IsVaildSit(sitId) && Game.RoomInfo.roomType == RoomType.Quick)
            m_noEntry[sitId].SetActive(isOn);
    }

    void ClearNoEntry()
    {
        foreach (var mark in m_noEntry)
            mark.SetActive(false);
    }

    void UpdateVoiceStatus(int sitId, bool isOn) => GetSeat(sitId)?.InitVoiceToggle(isOn);

    void UpdateMicroStatus()
    {
        var isOn = !Game.IsBan && !Game.IsWatching && PlayerPrefsUtil.GetBool(PPDefine.UserVoiceOn, true) && OSUtils.CheckMicPermission();
        if (!Game.IsWatching)
            UpdateVoiceStatus(LDConfig.MyselfSitId, isOn);
        VoiceFactory.Inst.EnableMic(isOn, true);
    }

    public void HideIfGuide(bool isGuide)
    {
        foreach (var head in m_headList)
            head.HideIfGuide(isGuide);
    }

    public void MicShow(bool isMicrophone)
    {
        foreach (var head in m_headList)
            head.MicShow(isMicrophone);
    }

    // The start of a game

    void OnPelmarStartSelectColor(GamePlayerColorSelectResponse res)
    {
        foreach (var head in m_headList)
            head.Node.SetActive(false);
        try
        {
            foreach (var color in res.Pcolors)
                OnColorSelected(color);
        }
        catch (Exception x)
        {
            Debuger.LogException($"OnPelmarStartSelectColor res.PColor == null: {res.Pcolors == null}, Exception:{x}");
        }
        if (res.isEntryAnimation && Node.ActiveInHierarchy)
            Guard.Run("entrances", ShowEntrances, res);
    }

    /// <summary>Whoever has an entrance makes it in place of his head, and of the dice beside it.</summary>
    void ShowEntrances(GamePlayerColorSelectResponse res)
    {
        foreach (var color in res.Pcolors)
        {
            var seat = Game.GetPlayerSitId(color.Idx);
            if (GetSeat(seat) is not { } head || Game.GetPlayerSitInfo(color.Idx)?.ShowInfo is not { fPlayerInfo.useSkinProto.entryAnimation: > 0 } info)
                continue;
            head.Node.SetActive(false);
            diceCtrl.HideDice(seat);
            if (seat == LDConfig.MyselfSitId)
                GameNet.Inst.OnPlayGameEnterVfx();
            enterVfxs[seat].Display(info, () =>
            {
                WindowMotion.Show(head.Node, true);
                diceCtrl.GetDice(seat)?.ShowOwn();
                EventManager.Invoke(EventEnum.PelmarFinishEntryVfx, seat);
            });
        }
    }

    void OnColorSelected(PlayerColorSelect color)
    {
        if (Game.GetPlayerSitInfo(color.Idx) is not { } player)
            return;
        var seat = player.SitId;
        var skin = player.ShowInfo?.fPlayerInfo.useSkinProto;
        if (player.ShowInfo is { } info)
        {
            ShowHead(seat, info, color.Color);
            GetSeat(seat)?.SetBubble(info.talkSkinId);
            SetNoEntryStatus(seat, info.isFighted != 1);
        }
        pieceCtrl.InitPieces(color, seat, skin);
        diceCtrl.SetDiceInfo(seat, color.Idx, skin?.diceSkinId, color.Idx == PlayerData.Inst.id);
        if (seat == LDConfig.MyselfSitId)
            theme.Turn(color.Color);
    }

    void OnLocalColorSelect(int seat, PlayerColorSelect color, string name)
    {
        if (seat == LDConfig.MyselfSitId)
        {
            theme.Turn(color.Color);
        }
        GetSeat(seat)?.SetSimpleBasicInfo(color.Idx, name, color.Color);
        SetNoEntryStatus(seat, true);
        pieceCtrl.InitPieces(color, seat, new Common.UseSkinProto());
        diceCtrl.SetDiceInfo(seat, color.Idx, DiceManager.DefaultSkin, seat == LDConfig.MyselfSitId);
    }

    void OnClickChessBoard() => EventManager.Invoke(EventEnum.PelmarTouchBoard, Pointer.Position);

    // The end

    void OnLdQuit(bool isChatRoom)
    {
        if (isChatRoom && UIManager.Inst.ExistUI(UIDataMgr.UILudo))
            return;
        ResetHeads();
        BeforeClose();
    }

    public void BeforeClose()
    {
        StopRoutines();
        CancelScheduled();
        Node.KillTweens();
        ClearStepTip();
        ClearNoEntry();
        ClearGifts();
        diceCtrl.HideAllDices();
        magicCtrl?.RecoverProps();
        actPropCtrl?.BeforeClose();
        pieceCtrl.BeforeClose();
    }

    static void OnLoginFail()
    {
        if (GuideManager.Inst.HasGuide(GuideType.SKIN_GUIDE) || Game.WatchType == Common.WatchGameType.ChatRoom)
            return;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMsgBox, new MsgBoxInfo
        {
            MsgBoxType = MsgBoxType.OK,
            MsgValueFrom = MsgValueFrom.Toast,
            TextValue = "ids_toast_gamefinish",
            FuncOK = () =>
            {
                SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
                EventManager.Inst.QuitLDRoom.Invoke(false);
            },
        });
    }
}
