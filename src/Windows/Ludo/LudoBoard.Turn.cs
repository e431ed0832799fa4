using ChessGame;
using Vorna.Engine;

namespace Vorna;

// Whose turn it is, the choice of steps, and the whole board after a reconnect.
public sealed partial class LudoBoard
{
    void AddTurnEvents()
    {
        Hear<List<ChessInfo>>(EventEnum.ShowSpecialTip, stepSelectCtrl.SetSpecailTip);
        Hear<ChessInfo, Action<int>, Action>(EventEnum.SelectChess, SelectChess);
        Hear<GamePlayerStatusResponse, int, bool>(EventEnum.PelmarPlayerStatusChange, PlayerStatusChange);
        Hear<QuickEnterRoomResponse>(EventEnum.PelmarQuickStart, OnPelmarQuickStart);
        Hear<GameOperateResponse>(EventEnum.PelmarOperatorRes, OnGameOperateResponse);
        Hear<GameChessCanMoveListResponse>(EventEnum.PelmarUpdateMoveList, _ => stepSelectCtrl.Deselect());
        Hear<int, bool>(EventEnum.PelmarPlayerLeave, OnPelmarPlayerLeave);
        Hear<GameRoomPlayerChatToAllRequestAndResponse>(EventEnum.PelmarChatRes, OnPelmarChatRes);
        Hear<GameResults>(EventEnum.PelmarGameResult, _ => EventManager.Invoke(EventEnum.UpdatePelmarAutoStatus, 0, false));
        Hear<int, bool>(EventEnum.UpdatePelmarAutoStatus, SetAutoStatus);
        Hear<ChessMoveResponse>(EventEnum.ChessMoveStart, _ => ClearStepTip());
        Hear<bool>(EventEnum.ChessHintToggleChange, OnChessToggleChange);
    }

    void PlayerStatusChange(GamePlayerStatusResponse res, int sitId, bool isNetCommand)
    {
        if (Game.GameState != GameState.Playing)
            return;
        var hasLeft = Game.IsPlayerLeft(res.Idx);
        switch (res.Status)
        {
            case PlayerTurnStatus.ThrowStart when !hasLeft:
                BeginTurn(res.Idx, sitId);
                if (isNetCommand)
                    StartCount(sitId, LDConfig.headCountTime, res.secondsLeft);
                diceCtrl.ActiveDice(sitId);
                break;
            case PlayerTurnStatus.ThrowEnd:
                GetSeat(sitId)?.CancelCount();
                diceCtrl.DisInteractable(sitId);
                break;
            case PlayerTurnStatus.ChoosechessStart when !hasLeft:
                if (res.Idx == PlayerData.Inst.id)
                    UpdateCanmoveList();
                if (isNetCommand)
                    StartCount(sitId, LDConfig.chessCountTime, res.secondsLeft);
                break;
            case PlayerTurnStatus.ChoosechessEnd:
                GetSeat(sitId)?.CancelCount();
                break;
        }
    }

    /// <param name="left">0 for all of them.</param>
    void StartCount(int sitId, float seconds, int left = 0)
    {
        if (sitId != LDConfig.MyselfSitId || !Game.IsUnhurried)
            GetSeat(sitId)?.StartCount(seconds, left > 0 ? Math.Min(left, seconds) : seconds);
    }

    void BeginTurn(int playerId, int sitId)
    {
        if (sitId == Game.FocusSitId)
            return;
        if (sitId != LDConfig.MyselfSitId)
            pieceCtrl.OnPlayerSelected(Game.FirstPersonArea, -1);
        if (!FirstTurnFlag)
            MusicManager.Inst.PlayGameSound(sitId == LDConfig.MyselfSitId ? SoundDefine.MyTurn : SoundDefine.OppTurn);
        FirstTurnFlag = false;
        EventManager.Inst.OnPlayerThrowStart.Invoke(playerId);
        if (playerId == PlayerData.Inst.id && Game.RoomInfo.roomType == RoomType.Prop)
            magicCtrl?.CheckMagicProps();
    }

    /// <summary>Movable pieces that came too early are shown now.</summary>
    void UpdateCanmoveList()
    {
        if (Game.RevertChessMoveList is not { } list)
            return;
        Game.RevertChessMoveList = null;
        pieceCtrl.UpdateCanMoveList(list);
    }

    void ClearStepTip()
    {
        stepSelectCtrl.Deselect();
        stepSelectCtrl.HideSpecialTip();
    }

    public bool PutQuestionAway() => stepSelectCtrl.PutAway();

    void SelectChess(ChessInfo tipInfo, Action<int> selected, Action deselected)
    {
        stepSelectCtrl.HideSpecialTip();
        stepSelectCtrl.ShowSteps(tipInfo, selected, deselected);
    }

    void OnChessToggleChange(bool isOn)
    {
        if (!isOn)
            ClearStepTip();
    }

    void SetAutoStatus(int sitId, bool isShow)
    {
        if (isShow && sitId == LDConfig.MyselfSitId)
            ClearStepTip();
    }

    void OnGameOperateResponse(GameOperateResponse res)
    {
        if (res.Operate != GameOperate.ResetThrow)
            return;
        pieceCtrl.OnPlayerSelected(Game.FirstPersonArea, -1);
        if (Game.RoomInfo.IsTeam)
            pieceCtrl.OnPlayerSelected(LDGameManager.GetTeamArea(Game.FirstPersonArea), -1);
        ClearStepTip();
    }

    void OnPelmarPlayerLeave(int playerId, bool init)
    {
        if (!init)
            MusicManager.Inst.PlayGameSound(SoundDefine.pLeft);
        if (!Game.IsPlayerExist(playerId))
            return;
        PlayerLeft(Game.GetPlayerSitId(playerId));
        if (!Game.IsFinish(playerId))
            pieceCtrl.OnPlayerLeft(Game.GetPlayerMapArea(playerId));
    }

    void PlayerLeft(int sitId)
    {
        GetSeat(sitId)?.PlayerLeft();
        diceCtrl.FadeAway(sitId);
    }

    void OnPelmarChatRes(GameRoomPlayerChatToAllRequestAndResponse res)
    {
        if (Game.GetPlayerSitInfo(res.Idx) is { } sender)
            GetSeat(sender.SitId)?.ShowChat(res, res.teamId > 0);
    }

    // The whole board as the server has it

    /// <summary>At once: a frame later, what can be chosen may have come already, and its marks would go.</summary>
    void OnPelmarQuickStart(QuickEnterRoomResponse result)
    {
        if (result.Result != OperateResult.Success || result.Gamedata == null)
            return;
        ClearStepTip();
        pieceCtrl.NetRevert(result.Gamedata.Chesses);
        pieceCtrl.CheckPieceEndRevert();
        UpdateCanmoveList();
        foreach (var head in m_headList)
            head.ClearProps();
        foreach (var player in result.Player.Players.Where(player => player.sitNum != LDConfig.InvaildSitId && Game.IsPlayerExist(player.fPlayerInfo.Idx)))
            Guard.Run("restoring a seat", _ => RestoreSeat(player, result.Gamedata.currentPlayId), player);
    }

    void RestoreSeat(PlayerShowInfo player, int currentPlayId)
    {
        var id = player.fPlayerInfo.Idx;
        var seat = Game.GetPlayerSitId(id);
        if (player is { isLeft: 1, winIndex: < 1 } && !Game.RoomInfo.IsTeam)
            pieceCtrl.SetPieceHomeLeft(Game.GetPlayerMapArea(id));
        if (!IsVaildSit(seat))
            return;

        UpdateWinStatus(seat, player.winIndex);
        GetSeat(seat)!.SetGiftItem(player.propId);
        SetNoEntryStatus(seat, player.isFighted != 1);
        var golden = player.isLeft == 1 ? 0 : player.Buffs.Count(buff => buff == Buff.DoublleDice);
        for (var i = 0; i < golden; i++)
            GetSeat(seat)!.UpdatePropStatus(LDConfig.Dice);
        // Numbers that golden dice threw are restored first: these keep their looks until they are walked.
        if (id == currentPlayId)
            diceCtrl.RevertDiceNums(player.diceInfoes, seat);
        Game.UpdateGoldenNum(seat, golden);

        if (id != currentPlayId)
        {
            GetSeat(seat)!.CancelCount();
            diceCtrl.DisActiveDice(seat);
            return;
        }
        StartCount(seat, LDConfig.headCountTime);
        if (seat != LDConfig.MyselfSitId)
            pieceCtrl.OnPlayerSelected(Game.FirstPersonArea, -1);
    }
}
