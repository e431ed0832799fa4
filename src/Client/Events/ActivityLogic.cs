using VornaSwagger;

namespace Vorna;

public sealed class ActivityData
{
    /// <summary>The pictures of the season.</summary>
    public BackgroundImageCache background { get; } = new();

    /// <summary>Games that are open for some days.</summary>
    public List<GameEntranceModel> listGameEntranceConfig { get; set; } = [];
}

/// <summary>Events, and what they change in the hall.</summary>
public sealed class ActivityLogic : SingletonLogic<ActivityLogic, ActivityData>
{
    public void RequestBackgroundImage() => VornaSwaggerApi.BackgroundImageConfig().Then(model =>
    {
        LogicData.background.Value = model;
        IconSwitcher.UpdateIcon(model?.ValidIconId ?? 0);
    });

    public void RequestEventActivitys(bool forceUpdate)
    {
    }

    public void RequestHomeActivity(bool forceUpdate)
    {
    }

    /// <summary>The hall hears of the answer by the name of its path.</summary>
    public void GetGameEntranceNew() => VornaSwaggerApi.GetGameEntranceNew(new GameEntranceNewParamModel
    {
        plate = (int)GameData.Inst.m_deviceType,
        version = GameConfigs.InsideVersion,
    }).Then(games => LogicData.listGameEntranceConfig = games ?? []);
}
