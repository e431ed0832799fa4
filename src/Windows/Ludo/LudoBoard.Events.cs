using System.Numerics;
using ChessGame;
using Vorna.Engine;

namespace Vorna;

// What happens on the board between the turns: captures, arrivals, awards, props, places.
public sealed partial class LudoBoard
{
    const float SecondExpDelay = 0.7f;
    const float QuickFinishTime = 1;
    const float GankFinishTime = 2;

    /// <summary>Where doubles sparkle, by seat: over the dice.</summary>
    static readonly Vector2[] DefaultDicePartilePos = [new(-188, -695), new(188, -695), new(188, 670), new(-188, 670)];

    /// <summary>Of the board's half: a notice hides what is nearer to its middle than this.</summary>
    const float NoticeReach = 140;

    int tempExp;

    /// <summary>The piece that has just captured another.</summary>
    int winner;

    void AddBoardEvents()
    {
        Hear<GridEventResponse>(EventEnum.PelmarGridEventRes, OnGridEventRes);
        Hear<GameMapEventResponse>(EventEnum.PelmarMapEvent, OnMapEventRes);
        Hear<GameMapPropChangeResponse>(EventEnum.PelmarMapPropUpdate, res => magicCtrl?.GameMapWeatherChange(res));
        Hear<GameBuffResponse>(EventEnum.PelmarGameBuffRes, OnPelmarBufferRes);
        Hear<int>(EventEnum.PelmarGoldenDicePlayed, OnGoldenGet);
        Hear<Vector2, int>(EventEnum.PlayFightVfx, (place, skin) => ShowEffect("Capture", place, 1.4f, skin));
        Hear<Vector2, int>(EventEnum.PlayHittedVfx, (place, _) => ShowEffect("Return", place, 1.13f));
        Hear<Vector2, int>(EventEnum.PlayBornVfx, (place, skin) => ShowEffect("", place, 1.2f, skin));
        Hear<int>(EventEnum.DoubleDiceNormalPlay, ShowDicePar);
        Hear<ChessMapArea, Vector2, int, int>(EventEnum.PelmarPlayFinalExp, ArriveFinal);
        Hear<ComboNumResponse>("ComboNum", res => ShowCombo(res.comboNum));
        Hear<int>(EventEnum.PlayPelmarCombo, ShowCombo);
        Hear<GamePlayerCompleteResponse>(EventEnum.PelmarCompleteRes, OnPelmarCompleteRes);
    }

    void OnGridEventRes(GridEventResponse res)
    {
        var seat = Game.GetPlayerSitId(res.Idx);
        switch (res.Event)
        {
            case ChessEvent.Fight:
                winner = res.chessId;
                if (pieceCtrl.GetChessById(winner) is { } piece)
                    SetNoEntryStatus(piece.PlayerSitId, false);
                pieceCtrl.ShowPieceEmoji(res.chessId, false);
                if (res.Idx == PlayerData.Inst.id)
                    ShowExp(BoardExperience.Capture);
                break;
            case ChessEvent.Win:
                OnPelmarEntryDest(res.Idx);
                break;
            case ChessEvent.Translocation when res.Prop is Prop.PropRocket or Prop.PropGankRocketChest:
                magicCtrl?.HideMapProp(res);
                break;
            case ChessEvent.GetBuff:
                var handOut = GameNet.Inst.HandOut;
                magicCtrl?.HideMapProp(res);
                if (res.Buff == Buff.DoublleDice && magicCtrl != null)
                    magicCtrl.GetGoldenDice(res.gridPosition, res.Area, seat, () => GameNet.Inst.NextMsg(handOut));
                else
                    GameNet.Inst.NextMsg(handOut);
                break;
            case ChessEvent.ThreeDouble:
                pieceCtrl.PieceFly2Home(res.chessId);
                break;
        }
    }

    void OnMapEventRes(GameMapEventResponse res)
    {
        var seat = Game.GetPlayerSitId(res.Idx);
        var isDone = res.Result == 1;
        var isGentle = Game.RoomInfo.roomType is RoomType.Quick or RoomType.Prop;
        switch (res.Event)
        {
            case MapEvent.ThreeDoublePunish when isDone || isGentle:
                EventManager.Inst.TripleUndoTip.Invoke(false);
                RichToastByID(isDone ? "ids_toast_pelmar_punishement" : "ids_toast_pelmar_punishement_quick_and_porp", res.Idx);
                break;
            case MapEvent.FightAward:
                ShowAward(res, seat, "ids_toast_pelmar_eat_20", 1);
                break;
            case MapEvent.WinAward when isDone:
                ShowAward(res, seat, "ids_toast_pelmar_end_10", 2);
                break;
            case MapEvent.BreakBlock:
                RichToastByID(isDone ? "ids_toast_pelmar_break_blockade" : "ids_toast_pelmar_end_no_token", res.Idx);
                break;
            case MapEvent.ThreeDoubleNoPunish when isDone:
                RichToastByID("ids_toast_pelmar_punishement_quick_and_porp", res.Idx);
                break;
            case MapEvent.GankToEnd:
                RichToastByID(isDone ? "ids_toast_go_to_finish" : "ids_toast_pelmar_end_no_token", res.Idx, Game.GankModeInfo.GotoFinishCombo);
                break;
        }
    }

    void ShowAward(GameMapEventResponse res, int seat, string text, int phrases)
    {
        if (res.Result != 1)
        {
            RichToastByID("ids_toast_pelmar_end_no_token", res.Idx);
            return;
        }
        RichToastByID(text, res.Idx);
        diceCtrl.ShowAddDice(seat, res.awardNum);
        if (res.awardNum >= 1)
            EventManager.Inst.ShowQuickPhrasesEvent.Invoke(res.Idx, phrases);
    }

    /// <summary>News of a player over the board, with his name and a piece of his colour.</summary>
    void RichToastByID(string id, int playerId, params object[] arguments)
    {
        var who = playerId == PlayerData.Inst.id ? LocalizationManager.GetLocalizationData("ids_ui_table_you") : Game.GetPlayerSitInfo(playerId)?.ShowInfo?.fPlayerInfo?.nikeName ?? "";
        var piece = pieceCtrl.GetPictureOf(Game.GetPlayerMapArea(playerId));
        PlaceNotice();
        gameToast.Node.SetAsLastSibling();
        var text = TextFormat.Fill(LocalizationManager.GetLocalizationToastData(id), arguments);
        gameToast.MakeToast(who.Length > 0 ? TextFormat.Fill("{0}: {1}", who, text) : text, piece, null, ToastDelayType.LongDelay);
    }

    /// <summary>At the upper edge of the board, or at the lower one when it would hide a capture.</summary>
    void PlaceNotice()
    {
        var edge = MathF.Abs(gameToast.Node.AnchoredPosition.Y);
        var isHidden = pieceCtrl.GetChessById(winner) is { } piece && piece.DrawnPosition.Y > edge - NoticeReach;
        gameToast.Node.AnchoredPosition = new Vector2(0, isHidden ? -edge : edge);
        winner = 0;
    }

    void OnPelmarBufferRes(GameBuffResponse res)
    {
        if (res.buffOp == BuffOp.List)
        {
            pieceCtrl.RecoveryAllSheild();
            pieceCtrl.EndAllCloaks();
        }
        var isOn = res.buffOp is BuffOp.List or BuffOp.AddBuff;
        foreach (var entry in res.chessBuffDatas)
        {
            if (entry.Buff is not (Buff.BuffInvisibleCloak or Buff.BuffSafeGridShield))
                continue;
            var seat = Game.GetPlayerSitId(entry.Idx);
            var prop = entry.Buff == Buff.BuffInvisibleCloak ? LDConfig.CLOAK : LDConfig.SHIELD;
            if (prop == LDConfig.CLOAK)
                pieceCtrl.SetChessCloakStatus(entry.chessId, isOn, fade: res.buffOp != BuffOp.List);
            else
                pieceCtrl.BindShieldStatus(entry.chessId, isOn);
            if (isOn)
                GetSeat(seat)?.UpdatePropStatus(prop);
            else
                EventManager.Invoke(EventEnum.PelmarUseProp, seat, prop, entry.chessId);
            if (res.buffOp == BuffOp.AddBuff && prop == LDConfig.SHIELD)
                OnGetShiled(seat);
        }
    }

    void OnGetShiled(int sitId)
    {
        GetSeat(sitId)?.PlayShieldVfx();
        MusicManager.Inst.PlayGameSound(SoundDefine.magicShield);
    }

    void OnGoldenGet(int sitId)
    {
        ShowHeadBang(sitId);
        GetSeat(sitId)?.UpdatePropStatus(LDConfig.Dice);
    }

    // Experience

    void ShowExp(int exp)
    {
        if (exp < 1 || (Game.RoomInfo.gameMode == LDRoomInfo.PrivateMode && !Game.RoomInfo.IsTeam))
            return;
        tempExp = exp;
        ShowHeadBang(LDConfig.MyselfSitId);
        m_headList[LDConfig.MyselfSitId].ShowExp(exp);
        if (Game.HasDoubleExp)
            After(SecondExpDelay, ShowSecondExp);
    }

    /// <summary>As much again.</summary>
    void ShowSecondExp()
    {
        if (tempExp != 0)
            m_headList[LDConfig.MyselfSitId].ShowSecondExp(tempExp);
        tempExp = 0;
    }

    // Effects

    /// <param name="usual">What is seen when the player has brought nothing of his own; empty for nothing.</param>
    void ShowEffect(string usual, Vector2 place, float seconds, int skin = 0) => ShowEffect(usual, place, seconds, skinEffects.PathOf(skin));

    void ShowEffect(string usual, Vector2 place, float seconds, string? own)
    {
        var path = own ?? (usual.Length > 0 ? $"Blueprints/Vfx/Ludo/{usual}" : null);
        if (path != null)
            VFXController.Trigger(nodeEffects, new VFXConfig { res = path, position = place, Duration = seconds }, this);
    }

    void ShowHeadBang(int sitId)
    {
        if (IsVaildSit(sitId))
            ShowEffect("HeadBang", nodeEffects.WorldToLocal(GetHeadPos(sitId)), 1);
    }

    void ShowDicePar(int sitId)
    {
        if (!IsVaildSit(sitId))
            return;
        var dice = DiceManager.Inst?.GetDice(sitId);
        ShowEffect("DoubleDice", isInChatRoom && dice != null ? nodeEffects.WorldToLocal(dice.Place) : DefaultDicePartilePos[sitId], 1.5f, dice?.DoubleEffect);
    }

    void ShowCombo(int num)
    {
        if (num > 1)
            combomCtrl?.ShowCombo(num);
    }

    void ArriveFinal(ChessMapArea chessColor, Vector2 pos, int exp, int anim)
    {
        ShowEffect("Arrival", pos, 2.1f, anim);
        ShowExp(exp);
    }

    void OnPelmarEntryDest(int id)
    {
        if (Game.RoomInfo.matchType != MatchType.PUBLIC || Game.RoomInfo.playerNum != 2)
            return;
        After(1, () =>
        {
            foreach (var head in m_headList)
                head.OnEntryDest(id, false);
        });
    }

    // Places

    public void SetTeamDice(int sitId, bool isShow) => GetSeat(sitId)?.SetTeamDice(isShow);

    void UpdateWinStatus(int sitId, int winIndex, bool isNew = false)
    {
        if (!IsVaildSit(sitId))
            return;
        if (!isNew)
            gankCtrl?.ShowFlag(sitId, winIndex, false);
        diceCtrl.SetWinStatus(sitId, winIndex);
        m_headList[sitId].UpdateWinStatus(winIndex);
        if (winIndex < 1)
            return;
        EventManager.Invoke(EventEnum.UpdatePelmarAutoStatus, sitId, false);
        gankCtrl?.HideStanding(sitId);
    }

    void OnPelmarCompleteRes(GamePlayerCompleteResponse res)
    {
        var handOut = GameNet.Inst.HandOut;
        var seat = Game.GetPlayerSitId(res.Idx);
        if (!IsVaildSit(seat))
        {
            GameNet.Inst.NextMsg(handOut);
            return;
        }
        UpdateWinStatus(seat, res.Index, true);
        ShowHeadBang(seat);
        var colour = Game.GetPlayerMapArea(res.Idx);
        switch (Game.RoomInfo.roomType)
        {
            case RoomType.Quick or RoomType.Prop:
                pieceCtrl.AllPieceToFinal(colour);
                ReleaseAfter(QuickFinishTime, handOut);
                break;
            case RoomType.Gank:
                Tweens.Delay(GankFinishTime - 0.5f, () => pieceCtrl.AllPieceToFinal(colour)).On(Node);
                gankCtrl?.LightCorner(seat);
                Tweens.Delay(GankCtrl.LightTime, () => gankCtrl?.ShowFlag(seat, res.Index, true)).On(Node);
                ReleaseAfter(GankFinishTime, handOut);
                OfferEarlySettle(seat, res);
                break;
            default:
                GameNet.Inst.NextMsg(handOut);
                break;
        }
    }

    void ReleaseAfter(float seconds, long handOut) => After(seconds, () => GameNet.Inst.NextMsg(handOut));

    void OfferEarlySettle(int seat, GamePlayerCompleteResponse res)
    {
        if (Game.IsWatching || seat != LDConfig.MyselfSitId || res.Index > 2 || Game.RoomInfo.playerNum < 3 || res.isGameOver)
            return;
        After(1, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIMsgBox, new MsgBoxInfo
        {
            MsgBoxType = MsgBoxType.OK_CANCEL,
            MsgValueFrom = MsgValueFrom.Toast,
            TextValue = "ids_toast_gank_win_tip",
            FuncOK = () => EventManager.Invoke(EventEnum.PelmarEarlySettle),
        }));
    }
}
