using System.Globalization;
using ChessGame;
using Common;
using GameHall;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>Throws the own dice once more: what it costs, and how long the server waits for it.</summary>
public sealed class UndoMode : BaseBehaviour
{
    const float HintDelay = 0.5f;
    const int FewCards = 4, FewMinutes = 10;

    static readonly SKColor Plain = SKColors.White, Scarce = StyleSheet.Colour("coral-light");

    [Bind] readonly Node nodeUndo = null!;
    [Bind] readonly Node tripleTip = null!;
    [Bind] readonly Node nodeCost = null!;
    [Bind] readonly Node gem = null!;
    [Bind] readonly Text txtCost = null!;
    [Bind] readonly Text txtTip = null!;
    [Bind] readonly Node nodeUndoCard = null!;
    [Bind] readonly Text txtUndocardLeftTimes = null!;
    [Bind] readonly Text txtUndocardTimeRemain = null!;
    [Bind] readonly CountdownRing imageRefresh = null!;
    [Bind] readonly Button btnRefresh = null!;
    [Bind("btnRefresh")] readonly Image face = null!;

    bool myTurn;

    /// <summary>The player's entrance goes on where the dice will be.</summary>
    bool isEntering;

    /// <summary>A tap is sent only while the ring runs out.</summary>
    bool counting;

    static LDGameManager Game => LDGameManager.Inst;

    static UndoInfo Undo => Game.UndoInfo;

    static bool IsOffered => !Game.IsWatching && !Game.RoomInfo.IgnoreUndo;

    bool CanThrowAgain => myTurn && Game.IsUndoOn && Undo.undoTurnRemain > 0 && Undo.undoTotalRemain > 0;

    protected override void OnCreated()
    {
        Bind(btnRefresh, OnUndoClick);
        StopRethrowCount();
        tripleTip.SetActive(false);
        nodeUndo.SetActive(false);
    }

    protected override void OnEnabled()
    {
        isEntering = false;
        Hear(EventManager.Inst.UseUndo, OnUseUndo);
        Hear(EventManager.Inst.TripleUndoTip, OnTripleUndoTip);
        Hear(EventManager.Inst.LudoStartRevert, StopRethrowCount);
        Hear<QuickEnterRoomResponse>(EventEnum.PelmarQuickStart, OnPelmarQuickStart);
        Hear(EventEnum.PelmarPlayEntryVfx, OnPelmarPlayEntryVfx);
        Hear<int>(EventEnum.PelmarFinishEntryVfx, OnPelmarFinishEntryVfx);
        Hear<GamePlayerStatusResponse, int, bool>(EventEnum.PelmarPlayerStatusChange, PlayerStatusChange);
        Hear<ChessMoveResponse>(EventEnum.ChessMoveStart, _ => OnChessStartMove());
        Hear(EventEnum.UndoInfoUpdate, OnUndoInfoUpdateRes);
        Hear<int, int>(EventEnum.UpdatePelmarWinStatus, UpdateWinStatus);
    }

    protected override void OnDisabled() => StopRethrowCount();

    // Whether it is there

    void ActiveNode(bool active) => WindowMotion.Show(nodeUndo, active && !isEntering && IsOffered && !Game.IsFinish(PlayerData.Inst.id));

    void OnPelmarQuickStart(QuickEnterRoomResponse reply)
    {
        if (reply.Gamedata != null)
            myTurn = reply.Gamedata.currentPlayId == PlayerData.Inst.id;
        ActiveNode(true);
        UpdateUndoStatusNew();
    }

    void OnPelmarPlayEntryVfx()
    {
        isEntering = true;
        nodeUndo.SetActive(false);
    }

    void OnPelmarFinishEntryVfx(int seat)
    {
        if (seat != LDConfig.MyselfSitId)
            return;
        isEntering = false;
        ActiveNode(true);
    }

    void UpdateWinStatus(int seat, int place)
    {
        if (place > 0 && seat == LDConfig.MyselfSitId)
            ActiveNode(false);
    }

    // What it says

    void UpdateUndoStatusNew()
    {
        if (!IsOffered)
            return;
        var type = Undo.undoType;
        var isLeft = Game.IsUndoOn && Undo.undoTotalRemain > 0;
        nodeCost.SetActive(isLeft && type is UndoType.Free or UndoType.Cost);
        nodeUndoCard.SetActive(isLeft && type == UndoType.UndoCard);
        txtTip.Node.SetActive(!isLeft || type == UndoType.Ad);
        if (!isLeft)
            txtTip.Content = LocalizationManager.GetLocalizationData(Game.IsUndoOn ? "lack_undo_num" : "off");
        else if (type == UndoType.Ad)
            ShowFilms();
        else if (type == UndoType.UndoCard)
            ShowCards(Undo.undoCardInfo!);
        else
            ShowPrice(type == UndoType.Free || Undo.undoCost == 0);
    }

    /// <summary>Throws that were earned by watching films.</summary>
    void ShowFilms()
    {
        txtTip.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData(Undo.adUndoNum < 2 ? "undo_num" : "undo_nums"), Undo.adUndoNum);
        Explain(AccountAnimationType.FirstAdUndoAnimation);
    }

    /// <summary>A bubble tells it the first time.</summary>
    static void Explain(AccountAnimationType news)
    {
        if (NewModuelLogic.Inst.IsModuleRemind(news))
            EventManager.Invoke(EventEnum.NewModuleNotice, news);
    }

    void ShowPrice(bool isFree)
    {
        gem.SetActive(!isFree);
        txtCost.Content = isFree ? LocalizationManager.GetLocalizationData("free") : Undo.undoCost.ToString(CultureInfo.InvariantCulture);
        txtCost.Color = isFree || PlayerData.Inst.diamond >= Undo.undoCost ? Plain : Scarce;
    }

    // Cards

    void ShowCards(UndoCardInfo card)
    {
        txtUndocardLeftTimes.Content = $"{card.undoCardNum}/{card.undoCardTotalNum}";
        txtUndocardLeftTimes.Color = card.undoCardNum < FewCards ? Scarce : Plain;
        Every(TimeHelper.TimeSecondDValue, 1, CheckTimeSpan);
        UpdateTimebackward(card);
    }

    void CheckTimeSpan()
    {
        if (Undo.undoCardInfo is { undoCardNum: > 0 } card && card.undoCardEndTime > TimeHelper.ServerMilliseconds)
        {
            UpdateTimebackward(card);
            return;
        }
        // It still pays for the throw to which it was offered.
        if (counting)
            return;
        CancelScheduled(nameof(CheckTimeSpan));
        UpdateUndoStatusNew();
    }

    void UpdateTimebackward(UndoCardInfo card)
    {
        txtUndocardTimeRemain.Content = TimeHelper.Timebackward(card.undoCardEndTime, true, false, "");
        txtUndocardTimeRemain.Color = card.undoCardEndTime - TimeHelper.ServerMilliseconds < FewMinutes * 60_000 ? Scarce : Plain;
    }

    // The tap

    void OnUseUndo()
    {
        if (WindowMotion.IsShown(nodeUndo))
            OnUndoClick();
    }

    void OnUndoClick()
    {
        if (!IsOffered || Game.isGuide)
            return;
        NewModuelLogic.Inst.RequestRemindNewModuel(AccountAnimationType.Undo2TimesAnimation);
        if (!CanThrowAgain || !counting)
        {
            EventManager.Invoke(EventEnum.OpenUndoInfo, true);
            return;
        }
        if (Undo.undoType == UndoType.Cost && !nodeUndoCard.ActiveSelf)
        {
            if (PlayerData.Inst.diamond < Undo.undoCost)
            {
                OfferDiamonds();
                return;
            }
            if (Undo.undoCost > 0)
                Game.AddDiamondUndoNum();
        }
        WindowMotion.Show(tripleTip, false);
        GameNet.Inst.SendThrow(true);
        EventManager.Invoke(EventEnum.OpenUndoInfo, false);
    }

    static void OfferDiamonds() => UIManager.Inst.ShowUIForms(UIDataMgr.UIGameStore, GameStoreType.DIAMOND);

    // The ring

    void PlayerStatusChange(GamePlayerStatusResponse status, int seat, bool isNew)
    {
        if (!IsOffered)
            return;
        var isOwn = status.Idx == PlayerData.Inst.id;
        switch (status.Status)
        {
            case PlayerTurnStatus.ThrowStart:
                myTurn = isOwn;
                UpdateUndoStatusNew();
                if (isOwn)
                    StopRethrowCount();
                break;
            case PlayerTurnStatus.RethrowStart when isOwn:
                StartRethrowCount();
                break;
            case PlayerTurnStatus.RethrowEnd when isOwn:
                OnChessStartMove();
                break;
        }
    }

    void StartRethrowCount()
    {
        if (!nodeUndo.ActiveSelf || Game.IsAuto || !CanThrowAgain)
            return;
        StopRethrowCount();
        counting = true;
        face.Style = "btn purple";
        imageRefresh.Node.SetActive(true);
        Explain(Undo is { undoType: UndoType.Cost, undoCost: > 0 } ? AccountAnimationType.FirstDiamondsUndoAnimation : AccountAnimationType.Undo2TimesAnimation);
        Tweens.Value(1, 0, LDConfig.rethrowCountTime, left => imageRefresh.Amount = left).With(Eases.Linear).On(imageRefresh.Node).Then(StopRethrowCount);
    }

    void StopRethrowCount()
    {
        counting = false;
        face.Style = "btn grey";
        imageRefresh.Node.KillTweens();
        imageRefresh.Node.SetActive(false);
    }

    void OnChessStartMove()
    {
        StopRethrowCount();
        HideTripleTip();
    }

    void OnUndoInfoUpdateRes()
    {
        UpdateUndoStatusNew();
        StopRethrowCount();
    }

    // A third double in a row costs a piece

    void OnTripleUndoTip(bool isDue)
    {
        if (!isDue)
        {
            HideTripleTip();
        }
        else if (myTurn && Undo.undoTurnRemain > 0)
        {
            After(HintDelay, OnPlayUndoAnim);
        }
    }

    void HideTripleTip()
    {
        CancelScheduled(nameof(OnPlayUndoAnim));
        WindowMotion.Show(tripleTip, false);
    }

    void OnPlayUndoAnim()
    {
        if (!nodeUndo.ActiveSelf)
            return;
        // It says what the bubbles of the first time say, and they would lie over its words.
        NewModuelLogic.Inst.RequestRemindNewModuel(AccountAnimationType.Undo2TimesAnimation);
        if (Undo.undoType == UndoType.Ad)
            NewModuelLogic.Inst.RequestRemindNewModuel(AccountAnimationType.FirstAdUndoAnimation);
        WindowMotion.Show(tripleTip, true);
    }
}
