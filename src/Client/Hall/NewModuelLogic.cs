using GameHall;
using GameHallV2;

namespace Vorna;

/// <summary>From which level on the features of the hall are open, and which of them the player has been told of.</summary>
public sealed class NewModuelLogic : SingletonLogic<NewModuelLogic, NewModelData>
{
    /// <summary>What was said to the hall since it last told what it knows. On a broken line it has not heard it.</summary>
    readonly HashSet<(int Player, AccountAnimationType Type)> said = [];

    protected override void Init()
    {
        base.Init();
        if (Utils.ReadBytesFromCache(PersistPathFile.NewModuleConfig) is { Length: > 0 } known)
            Apply(Utils.Deserialize<AccountAnimationConfigResponse>(known));
    }

    /// <summary>From which level on something is open is the same for everybody.</summary>
    protected override NewModelData ForNextPlayer(NewModelData last) => new() { Configs = last.Configs };

    AccountAnimationConfig? Find(AccountAnimationType type) => LogicData.Configs?.Find(config => config.accountAnimationType == type);

    /// <summary>As long as nothing is known of levels, everything is closed.</summary>
    public bool IsModuleActive(AccountAnimationType type) => LogicData.Configs != null && PlayerData.Inst.level >= ModuleConfig(type);

    public int GetModuleUnlockLevel(AccountAnimationType type) => Find(type)?.needLevel ?? int.MaxValue;

    public int ModuleConfig(AccountAnimationType type) => Find(type)?.needLevel ?? 0;

    /// <summary>Whether the player is to be told that a feature has opened.</summary>
    public bool IsModuleRemind(AccountAnimationType type) => IsModuleActive(type) && !LogicData.Remindeds.IsRemained(type);

    /// <summary>Notes that the player has been told.</summary>
    public void RequestRemindNewModuel(AccountAnimationType type)
    {
        if (LogicData.Remindeds.Contains(type))
            return;
        HallNet.Inst.SendMsgV2(MessageTypeV2.AccountPlayAnimation, new AccountPlayAnimationRequest { Idx = PlayerData.Inst.id, accountAnimationType = type });
        said.Add((PlayerData.Inst.id, type));
        LogicData.Remindeds.Add(type);
        EventManager.Invoke(EventEnum.NewModuelUpdate);
    }

    public void RequestHallSuspensionInfo() => HallNet.Inst.AskV2(MessageTypeV2.HallSuspensionInfoCmd, new HallSuspensionInfoRequest());

    public void RequestFunctionOpenConfig() => HallNet.Inst.AskV2(MessageTypeV2.FunctionOpenConfig, new FunctionOpenConfigRequest());

    // What the hall tells

    public void AccountAnimationConfigResponse(AccountAnimationConfigResponse res)
    {
        Apply(res);
        Utils.WriteBytesToCache(PersistPathFile.NewModuleConfig, Messages.Encode(res));
    }

    void Apply(AccountAnimationConfigResponse res)
    {
        LogicData.Configs = res.accountAnimationConfigs;
        EventManager.Invoke(EventEnum.NewModuelConfigUpdate);
    }

    public void AccountAnimationRecordResponse(AccountAnimationRecordResponse res)
    {
        LogicData.Remindeds.Value = [.. res.accountAnimationTypes];
        var unheard = said.Where(static news => news.Player == PlayerData.Inst.id).ToArray();
        said.ExceptWith(unheard);
        foreach (var (_, type) in unheard)
            RequestRemindNewModuel(type);
        EventManager.Invoke(EventEnum.NewModuelUpdate);
    }

    public void OnHallSuspensionInfoResponse(HallSuspensionInfoResponse res) => EventManager.Invoke(EventEnum.TopEntranceShow, res);
}

public sealed class NewModelData
{
    /// <summary>Missing until the hall, or an earlier login, has told it.</summary>
    public List<AccountAnimationConfig>? Configs;

    public NewModuleRemained Remindeds { get; } = new();

    /// <summary>For how long he has had the hint at royal levels before him.</summary>
    public IUserData<HintTime> RoyalHint { get; } = new();

    public bool BottomTravelEntryToggleOn;
}

public sealed class HintTime
{
    public int Seconds;
}

/// <summary>The features that one player has been told of. Before the hall has named them, all of them count as told.</summary>
public sealed class NewModuleRemained : IUserData<HashSet<AccountAnimationType>>
{
    public bool Contains(AccountAnimationType type) => Value?.Contains(type) == true;

    public bool IsRemained(AccountAnimationType type) => Value?.Contains(type) != false;

    public void Add(AccountAnimationType type) => New().Add(type);
}
