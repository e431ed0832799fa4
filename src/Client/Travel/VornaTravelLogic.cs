using System.Globalization;
using Net.Message.Handle;
using TravelFunGame;
using VornaSwagger;

namespace Vorna;

/// <summary>Plays the journey with the travel server: it asks for what the player does, and keeps <see cref="VornaTravelData"/> up to date.</summary>
public sealed partial class VornaTravelLogic : SingletonLogic<VornaTravelLogic, VornaTravelData>, IBaseHandler
{
    /// <summary>Whose stars and places are asked for.</summary>
    public enum RequestTravelFriendParam
    {
        All = 0,
        Joined = 2,
    }

    /// <summary>The screen hears of the line by itself.</summary>
    readonly GatewayOwner line = new();

    /// <summary>The travel screen is open.</summary>
    public bool IsInTravel { get; private set; }

    static int OwnId => PlayerData.Inst.id;

    // A visit

    public void StartTravel()
    {
        IsInTravel = true;
        Connect();
    }

    /// <summary>The login is signed with the server's time, which is asked for on the way.</summary>
    public void Connect()
    {
        HallNet.Inst.SendTimeSync();
        GatewayNet.Inst.StartConnect(line);
    }

    public void EndTravel()
    {
        IsInTravel = false;
        LogicData.TravelState = TravelState.None;
        Disconnect();
        UIManager.Inst.HideTopNotice();
    }

    public void Disconnect() => GatewayNet.Inst.Disconnet(line);

    static void SendMsg(MessageTypeV2 command, object message) => GatewayNet.Inst.SendMsg(command, message, Gateway.ServerTypeEnum.ServerTypeNone, 0);

    public void RequestTravelLogin()
    {
        var time = TimeHelper.ServerSeconds.ToString(CultureInfo.InvariantCulture);
        SendMsg(MessageTypeV2.LoginTravelFun, new LoginRequest
        {
            // The login of every game of the gateway says this inside; the envelope tells which game it is.
            messageTypeV2 = MessageTypeV2.Login,
            Idx = OwnId,
            Time = time,
            Sign = KestroHelper.GetSign([OwnId.ToString(CultureInfo.InvariantCulture)], time),
            clientVersion = GameConfigs.InsideVersion,
            versionNum = GameConfigs.InsideVersion.Replace(".", "0").ToInt(),
        });
    }

    // On the road

    public void RequestTravelInfo() => SendMsg(MessageTypeV2.FlushCurrentTravel, new FlushCurrentTravelRequest { messageTypeV2 = MessageTypeV2.FlushCurrentTravel, Idx = OwnId });

    public void RequestTravelClock() => SendMsg(MessageTypeV2.ClockIn, new ClockInRequest { messageTypeV2 = MessageTypeV2.ClockIn, Idx = OwnId });

    public void RequestTurnSlot() => SendMsg(MessageTypeV2.TurnSlotMachine, Spin());

    TurnSlotMachineRequest Spin() => new() { messageTypeV2 = MessageTypeV2.TurnSlotMachine, Idx = OwnId, Rate = LogicData.CurrentRate };

    /// <summary>For tests: a server that allows it lets the wished things drop.</summary>
    public void RequestTurnSlotTest(bool isOpen, IReadOnlyCollection<SlotMachineItemType> wantTypes, IReadOnlyCollection<SlotMachineItemType> defaultTypes)
    {
        var spin = Spin();
        if (isOpen)
        {
            var isImpossible = wantTypes.Contains(SlotMachineItemType.ActivityProps) && !(LogicData.HasRunningActivity && LogicData.currentFunActivityStageConfig.Value != null);
            spin.outItemTypes.AddRange(isImpossible ? defaultTypes : wantTypes);
        }
        SendMsg(MessageTypeV2.TurnSlotMachine, spin);
    }

    public void RequestUpdateSlotRate(int rate) => SendMsg(MessageTypeV2.UpdateSlotMachineRateCmd, new UpdateSlotMachineRateRequest { Idx = OwnId, Rate = rate });

    public void RequestRestoreStrength() => SendMsg(MessageTypeV2.RestoreStrength, new RestoreStrengthRequest { Idx = OwnId });

    // The car

    public void RequestCarUpgrade() => SendMsg(MessageTypeV2.UpdateCar, new UpdateCarRequest { Idx = OwnId });

    public void RequestTravelFunRepairCar() => SendMsg(MessageTypeV2.RepairCarCmd, new BombAndMascotListRequest { messageTypeV2 = MessageTypeV2.RepairCarCmd });

    public void RequestCarReward(int car) => SendMsg(MessageTypeV2.TravelFunClaimCarRewardsCmd, new TravelFunClaimCarRewardsRequest { Idx = OwnId, claimCarConfigId = car });

    // Raids

    public void RequestRevengeList() => SendMsg(MessageTypeV2.RevengeListCmd, new RevengeListRequest { Idx = OwnId });

    public void RequestAttackFriendList() => SendMsg(MessageTypeV2.AttackFriendListCmd, new AttackFriendListRequest { Idx = OwnId });

    public void RequestUseBomb(int attackId, BombType bombType) =>
        SendMsg(MessageTypeV2.UseBomb, new UseBombRequest { attackIdx = OwnId, attackedIdx = attackId, bombType = bombType });

    public void RequestUseMascot(int attackId) => SendMsg(MessageTypeV2.UseMascot, new UseMascotRequest { attackIdx = OwnId, attackedIdx = attackId });

    public void CancelMascotOrBombRequest() =>
        SendMsg(MessageTypeV2.CancelMascotOrBombCmd, new CancelMascotOrBombRequest { messageTypeV2 = MessageTypeV2.CancelMascotOrBombCmd });

    public void RequestBombAndMascotList() =>
        SendMsg(MessageTypeV2.BombAndMascotListCmd, new BombAndMascotListRequest { messageTypeV2 = MessageTypeV2.BombAndMascotListCmd });

    // Company

    public void RequestTravelFunFriendList(RequestTravelFriendParam who) =>
        SendMsg(MessageTypeV2.TravelFunFriendlistCmd, new TravelFunFriendListRequest { messageTypeV2 = MessageTypeV2.TravelFunFriendlistCmd, Type = (int)who });

    public void RequestInvitedFriendCmd(int friend) =>
        SendMsg(MessageTypeV2.InvitedFriendCmd, new TravelFunInvitedFriendRequest { messageTypeV2 = MessageTypeV2.InvitedFriendCmd, invitedIdx = friend });

    public void SpotSignedInTimeRequest(int spot) =>
        SendMsg(MessageTypeV2.SpotSignedInTimeCmd, new SpotSignedInTimeRequest { messageTypeV2 = MessageTypeV2.SpotSignedInTimeCmd, spotId = spot });

    public void RequestTravelFunActivity() => SendMsg(MessageTypeV2.ProgressConfig, new TravelFunActivityRequest { messageTypeV2 = MessageTypeV2.ProgressConfig });

    /// <summary>Loads the pictures of the packs before one of them opens.</summary>
    public void RequestTravelPackPicture() => VornaSwaggerApi.TravelFunGiftPackImageModels().Then(static reply =>
        PictureDownloader.Inst.PreDownload(ResEnum.Preload, reply?.imageModels?.ToArray()));

    // Rates

    public (int Rate, bool IsTop) SlotRateIncrease() => LogicData.SlotRateIncrease();

    public bool EnoughToTurnSlot() => LogicData.EnoughToTurnSlot;
}
