using VornaSwagger;

namespace Vorna;

/// <summary>Where a chest stands.</summary>
public enum BoxItemStatus
{
    EMPTY = 0,
    CANQUEUE = 1,
    QUEUEDD = 2,
    COUNTINGDOWN = 3,
    COMPLETED = 4,
    CANTQUEUE = 5,
    HIDECANQUEUE = 6,
}

/// <summary>The skin chests of the player.</summary>
public sealed class SkinBoxLogic : SingletonLogic<SkinBoxLogic, SkinBoxData>
{
    IEnumerable<SkinChestModel> Started => LogicData.Chests.Where(static chest => chest.startTimeBool);

    /// <summary>A chest whose time has run out. One that was started by hand goes before those of the queue.</summary>
    public SkinChestModel? GetCanOpenChest()
    {
        var ready = Started.Where(static chest => chest.GetLeftTime() < 0).ToList();
        return ready.FindLast(static chest => !chest.isQueue) ?? ready.FindLast(static chest => chest.isQueue);
    }

    /// <summary>The chest whose time the hall shows: the one started by hand, else the best of the queue that is ready, else the one that counts.</summary>
    public SkinChestModel? GetUnLockedChest()
    {
        var running = Started.Where(static chest => chest is { isQueue: true, endTimeBool: true } && chest.GetStartTime() >= 0).ToLookup(static chest => chest.GetLeftTime() <= 0);
        return Started.LastOrDefault(static chest => !chest.isQueue)
            ?? running[true].MaxBy(static chest => chest.type)
            ?? running[false].LastOrDefault();
    }

    /// <summary>Chests that wait to be started.</summary>
    public List<SkinChestModel> GetLockedList() => LogicData.Chests.FindAll(static chest => !chest.startTimeBool);

    /// <summary>The one that stands in front: it was started by hand, or has come up from the line.</summary>
    public SkinChestModel? GetTopChest() => Started.FirstOrDefault(static chest => !chest.isQueue);

    /// <summary>Diamonds to open it at once.</summary>
    public static int CalculateCostDiamond(SkinChestModel chest) => SkinChestModel.CostOf(chest.GetLeftTime(), chest.TimeSeconds, chest.unitSpends);

    /// <summary>Why a chest of this state can't be started: 1 when another one is opening, 2 when one of the line is ready, 3 when one of the line is opening; else 0.</summary>
    public int AnyIsQueueChest_Has_IsCompletedOrCompletedState(BoxItemStatus status)
    {
        if (status is not (BoxItemStatus.COMPLETED or BoxItemStatus.COUNTINGDOWN or BoxItemStatus.EMPTY))
            return 0;
        if (Started.Any(static chest => !chest.isQueue))
            return 1;
        var line = Started.Where(static chest => chest is { isQueue: true, endTimeBool: true }).ToArray();
        if (status != BoxItemStatus.COMPLETED && Array.Exists(line, static chest => chest.GetLeftTime() < 0))
            return 2;
        return status == BoxItemStatus.EMPTY && Array.Exists(line, static chest => chest.GetStartTime() > 0 && chest.GetLeftTime() > 0) ? 3 : 0;
    }

    // Asking

    public void RequestSkinChests(Action? success = null, Action? fail = null) => VornaSwaggerApi.SkinChestModelsV2().Then(reply =>
    {
        LogicData.Chests = reply?.skinChestModels ?? [];
        LogicData.HelperRemainTime = reply?.remainTime ?? 0;
        EventManager.Inst.ChestDataChange.Invoke();
        success?.Invoke();
    }).Catch(_ => fail?.Invoke());

    public void RequestSkinChestSlot(Action? success = null, Action? fail = null) => VornaSwaggerApi.SkinChestSlot().Then(reply =>
    {
        LogicData.ChestSlotIsExpired = reply?.isExpired ?? true;
        LogicData.ChestSlotExpireTimeSpan = reply?.expireTimeSpan ?? 0;
        success?.Invoke();
    }).Catch(_ => fail?.Invoke());

    public void RequestPass(Action? done = null) => VornaSwaggerApi.AccountIsBuyPass().Then(reply =>
    {
        LogicData.PassEnd = reply is { isBuy: true } ? reply.endTimeSpan : 0;
        done?.Invoke();
    }).Catch(_ => done?.Invoke());

    public void RequestSkinChestStartTiming(long id) =>
        VornaSwaggerApi.SkinChestStartTiming(new SkinChestStartTimingParamModel { skinChestId = (int)id, version = GameConfigs.InsideVersion }).Then(Take).Catch(OnRefused);

    public void RequestSkinChestQueueUp(long id) => VornaSwaggerApi.SkinChestQueueUp(new SkinChestQueueUpParamModel { skinChestId = (int)id }).Then(Take).Catch(OnRefused);

    /// <summary>For developers, whose server gives chests away.</summary>
    public void AddSkinChestForTest(int type)
    {
        if (GameConfigs.EnvType != ServerType.RELEASE)
            VornaSwaggerApi.AddSkinChest(new AddSkinChestParamModel { type = type }).Then(_ => RequestSkinChests());
    }

    /// <summary>What was in it arrives as the event of the request, a refusal as one of its own.</summary>
    public static void RequestSkinChestOpened(long id, bool useDia) =>
        VornaSwaggerApi.SkinChestOpened(new SkinChestOpenedParamModel { skinChestId = (int)id, isCostDiamond = useDia })
            .Catch(static error =>
            {
                EventManager.Invoke(EventEnum.SkinChestOpenFail, error.Message);
                TellNoNet(error);
            });

    /// <summary>Diamonds make one of the line ready at once.</summary>
    public static void AddSkinChestSpeed(long id, Action done, Action fail) =>
        VornaSwaggerApi.AddSkinChestSpeed(new AccountSkinChestParamModel { skinChestId = (int)id }).Then(_ =>
        {
            HallNet.Inst.SendFlushCurrency();
            done();
        }).Catch(error =>
        {
            fail();
            TellNoNet(error);
        });

    /// <summary>Parts that lay in a chest come once more.</summary>
    /// <param name="film">The film that was watched for it; without one it costs diamonds.</param>
    public static void SendSkinChestRewardRaise(TreasureInfoModel reward, string? film) => VornaSwaggerApi.SkinChestRewardRaise(new()
    {
        skinChestId = reward.rewardSourceId,
        rewardId = reward.rewardId,
        rewardType = reward.rewardType,
        isAd = film != null,
        adUuid = film,
    }).Then(static more =>
    {
        EventManager.Inst.OnDoubleSkinChest.Invoke(more?.rewardCount ?? 0, more?.rewardId ?? 0);
        SkinLogic.Inst.SendSkinRequest();
        HallNet.Inst.SendFlushCurrency();
    }).Catch(TellNoNet);

    /// <summary>Whether a film can shorten the wait now.</summary>
    public static void AccountAdChestSpeed(long id) => VornaSwaggerApi.AccountAdChestSpeed()
        .Then(state => EventManager.Inst.OnSkinBoxAdStatus.Invoke(state, true, id))
        .Catch(error =>
        {
            EventManager.Inst.OnSkinBoxAdStatus.Invoke(null, true, id);
            TellNoNet(error);
        });

    /// <summary>A watched film takes time off a chest.</summary>
    public void AddAdChestSpeed(string uuId, long id) => VornaSwaggerApi.AddAdChestSpeed(new AddAdChestSpeedParamModel { uuId = uuId, skinChestId = id })
        .Then(state =>
        {
            EventManager.Inst.OnSkinBoxAdStatus.Invoke(state, false, id);
            RequestSkinChests();
        })
        .Catch(error =>
        {
            EventManager.Inst.OnSkinBoxAdStatus.Invoke(null, false, id);
            TellNoNet(error);
        });

    static void TellNoNet(Exception error)
    {
        if (!int.TryParse(error.Message, out _))
            UIManager.Inst.ToastByID("ids_toast_noNetError");
    }

    /// <summary>The player was shown something else than what the server knows.</summary>
    void OnRefused(Exception error)
    {
        RequestSkinChests();
        TellNoNet(error);
    }

    void Take(SkinChestModel? chest)
    {
        if (chest != null)
            UpdateChest(chest);
        RequestSkinChests();
    }

    public void UpdateChest(SkinChestModel model)
    {
        var place = LogicData.Chests.FindIndex(chest => chest.id == model.id);
        if (place < 0)
            return;
        LogicData.Chests[place] = model;
        EventManager.Inst.ChestDataChange.Invoke();
    }
}
