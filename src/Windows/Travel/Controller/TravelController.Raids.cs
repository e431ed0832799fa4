using Common;
using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

// Bombs and thefts, the player's own and those of others.
public sealed partial class TravelController
{
    const int AttackTimeoutDuration = 600;
    const float RaidTimeout = 15;

    TravelSimpleAccountInfo? _targetPlayer, _randomPlayer;
    UseMascotResponse? _useMascotRes;
    BombType _bombType;
    int mascotOutIndex, tempStealReward;

    /// <summary>The bomb could not be thrown, or the theft not be tried.</summary>
    public bool PvpError { get; private set; }

    /// <summary>When the raid ends by itself, in seconds of the server; −1 while none waits for the player.</summary>
    public long CurrentAttackTimeoutTimestamp { get; private set; } = -1;

    public UseBombResponse? useBombResponse { get; private set; }

    /// <summary>The friends were asked for in this visit, so that they can be invited.</summary>
    public bool IsRequestedInviteFriend { get; set; }

    /// <summary>The player would rather drive on.</summary>
    public bool HasLetRaidBe { get; private set; }

    public void SetCurrentAttackTimeout() => (CurrentAttackTimeoutTimestamp, HasLetRaidBe) = (TimeHelper.ServerSeconds + AttackTimeoutDuration, false);

    /// <summary>It ends as if its time were up. What is thrown is thrown.</summary>
    public void LetRaidBe()
    {
        if (CurrentAttackTimeoutTimestamp < 0 || WebsocketRequestManager.HasRequest(WebsocketRequestEnum.UseBomb) || WebsocketRequestManager.HasRequest(WebsocketRequestEnum.UseMascot))
            return;
        (CurrentAttackTimeoutTimestamp, HasLetRaidBe) = (TimeHelper.ServerSeconds, true);
    }

    public void CancelAttackTimeout() => CurrentAttackTimeoutTimestamp = -1;

    // Whom

    public void SetOtherPlayerInfo(TravelSimpleAccountInfo? npc) => _targetPlayer = npc;

    public TravelSimpleAccountInfo? GetTargetPlayer() => _targetPlayer;

    public void SetRandomPlayer(TravelSimpleAccountInfo? npc) => _randomPlayer = npc;

    public TravelSimpleAccountInfo? GetRandomPlayer() => _randomPlayer;

    public int GetTargetCurrentCarId() => _targetPlayer?.carConfigId ?? 0;

    public int GetTargetFaultLv() => _targetPlayer?.carFaulLevel ?? 0;

    /// <summary>The press with which he has thrown, or groped last. What it has brought he reads only after a while.</summary>
    public long RaidCause { get; private set; }

    void Fail(ErrorCode reason)
    {
        PvpError = true;
        UIManager.Inst.ToastSocketError(reason);
    }

    // Bombs

    public void SetBombInfo(BombType type, TravelSimpleAccountInfo? npc) => (_bombType, _targetPlayer) = (type, npc);

    public BombType GetCurrentBombType() => _bombType;

    public void SetBombResult(UseBombResponse? res) => useBombResponse = res;

    public UseBombResponse? GetBombResult() => useBombResponse;

    /// <summary>Nothing stopped the bomb.</summary>
    public bool IsPerfectBomb => useBombResponse is { shieldResist: false };

    public void SwitchBoomPlayer(BombType type, TravelSimpleAccountInfo npc)
    {
        SetBombInfo(type, npc);
        uiTravel.OtherRoad.Bomb.SwitchBoomPlayer();
    }

    public void ClickBombCrosshair(Action timeoutAction)
    {
        if (_targetPlayer?.simpleAccountInfo is not { } target || PvpError || WebsocketRequestManager.HasRequest(WebsocketRequestEnum.UseBomb))
            return;
        WebsocketRequestManager.AddRequest(WebsocketRequestEnum.UseBomb, timeoutAction, RaidTimeout);
        Logic.RequestUseBomb(target.Id, _bombType);
    }

    public void OnUseBombRes(UseBombResponse reply)
    {
        CancelAttackTimeout();
        WebsocketRequestManager.ConfirmRequest(WebsocketRequestEnum.UseBomb);
        if (reply.Result != OperateResult.Success)
        {
            Fail(reply.Code);
            return;
        }
        uiTravel.AttackList.CloseAttackList();
        (useBombResponse, RaidCause) = (reply, Surprise.Cause);
    }

    // Thefts: one answer, of which each tap shows a part

    public void SetStealInfo(TravelSimpleAccountInfo npc) => (_useMascotRes, tempStealReward, _targetPlayer) = (null, 0, npc);

    public bool IsPerfectSteal => _useMascotRes?.onceMascotOutputs.TrueForAll(static once => once.isSuccessMascot) == true;

    public List<CommonReward>? GetCurrentStealRewards() => _useMascotRes == null ? null : ConvertSlotToRewards(_useMascotRes.itemInfo);

    public void ClickStealCrosshair(Action timeoutAction)
    {
        if (_useMascotRes != null)
            ShowMascotRes(mascotOutIndex++);
        else
            SendUseMascot(timeoutAction);
    }

    void SendUseMascot(Action timeoutAction)
    {
        if (_targetPlayer?.simpleAccountInfo is not { } target || PvpError || WebsocketRequestManager.HasRequest(WebsocketRequestEnum.UseMascot))
            return;
        WebsocketRequestManager.AddRequest(WebsocketRequestEnum.UseMascot, timeoutAction, RaidTimeout);
        Logic.RequestUseMascot(target.Id);
        mascotOutIndex = 0;
    }

    public void OnUseMascotRes(UseMascotResponse reply)
    {
        CancelAttackTimeout();
        WebsocketRequestManager.ConfirmRequest(WebsocketRequestEnum.UseMascot);
        if (reply.Result != OperateResult.Success)
        {
            Fail(reply.Code);
            return;
        }
        _useMascotRes = reply;
        ShowMascotRes(0);
        mascotOutIndex = 1;
    }

    void ShowMascotRes(int index)
    {
        if (pvpState != TravelPvpState.WaitingSteal || _useMascotRes is not { } reply || reply.onceMascotOutputs.ElementAtOrDefault(index) is not { } once)
            return;
        RaidCause = Surprise.Cause;
        uiTravel.Theft.PlayMascotRes(index + 1, reply.onceMascotOutputs.Count - index - 1, tempStealReward, once.addCrystal, reply.Rate);
        tempStealReward += once.addCrystal;
    }

    // By others

    public void OnAttackedOrStealByOther(BombAndMascotInfoResponse news)
    {
        if (news.Result != OperateResult.Success || news.attackType != AttackType.AttackTypeBomb)
            return;
        if (travelState == TravelState.WaitingClock)
            uiTravel.Shields.OnRefreshShield();
        else
            uiTravel.Me.PlayBombAttackedByOther(news.Perfect, Logic.RequestTravelInfo);
    }
}
