using GameHall;
using VornaSwagger;

namespace Vorna;

public sealed class HomeActivity : IUserData<List<HomeActivityInfoModel>>;

public sealed class EventActivity : IUserData<List<ActivityDetailInfoModel>>
{
    public bool ExistEvent(ActType type) => Value?.Exists(activity => activity.type == (int)type) == true;
}

/// <summary>Which pages have something new.</summary>
public sealed class H5RedDotModel : IUserData<Dictionary<int, H5ActivityRedDotModel>>
{
    public bool HasNew(int id) => Value?.GetValueOrDefault(id)?.isHasNew == true;
}

/// <summary>What is on now.</summary>
public sealed class ActivityLogicData
{
    public HomeActivity HomeActivity { get; } = new();

    public EventActivity EventActivity { get; } = new();

    public H5RedDotModel H5RedDotModel { get; } = new();

    /// <summary>The pictures of the season.</summary>
    public BackgroundImageCache background { get; } = new();

    /// <summary>Games that are open for some days.</summary>
    public List<GameEntranceModel> listGameEntranceConfig { get; set; } = [];

    static bool AreOpen => NewModuelLogic.Inst.IsModuleActive(AccountAnimationType.ActivityOpenAnimation);

    public bool ThemeBackgroundStarted => background.Value is { } season && season.beginTimeSpan <= TimeHelper.ServerSeconds && TimeHelper.ServerSeconds <= season.endTimeSpan;

    public List<HomeActivityInfoModel>? GetActiveActivities() =>
        AreOpen ? HomeActivity.Value?.FindAll(static activity => activity.IsValid && IsFor(activity.showLevel, activity.minShowGold)) : null;

    /// <summary>As long as events are closed to the player, only those that the game draws itself.</summary>
    public List<ActivityDetailInfoModel>? GetActiveEvents() =>
        EventActivity.Value?.FindAll(static activity => (activity.isLocal || AreOpen) && IsFor(activity.showLevel, activity.minShowGold));

    static bool IsFor(int level, int gold) => PlayerData.Inst.level >= level && (gold == 0 || PlayerData.Inst.gold >= gold);
}
