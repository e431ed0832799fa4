using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>A calendar of gifts.</summary>
public abstract class DailyBonus : PopupUIBase
{
    [Bind] protected readonly Node grid = null!;
    [Bind("Panel/loading")] readonly Node loading = null!;

    /// <summary>Where his calendar had its place when this window opened.</summary>
    UIData? place;

    protected static PlayerSignInfo? Own => SignLogic.Inst.LogicData.PlayerInfos;

    protected override void RegisterEvents()
    {
        AdRewardLogic.Inst.Register(AdType.Resign);
        Hear(EventManager.Inst.onAccountSignInTimeInfo, OnDays);
    }

    protected override void Ask() => SignLogic.Inst.RequestSignInfos(true, false);

    protected override void RemoveEvents() => AdRewardLogic.Inst.Unregister(AdType.Resign);

    protected override void UpdateInfo()
    {
        place = SignLogic.Inst.Window;
        Show();
        PlayerPrefsUtil.SetBoolWithID(PPDefine.NewPlayerSignShow, true, "_");
    }

    /// <summary>When a calendar is over, the next one begins, and that can be a longer one.</summary>
    void OnDays()
    {
        if (SignLogic.Inst.Window is { } next && next != place && next != OwnerUIData)
        {
            CloseUIForm();
            UIManager.Inst.ShowUIForms(next);
        }
        else
            Show();
    }

    void Show()
    {
        var days = Own?.rewardInfos ?? [];
        WindowMotion.Show(grid, days.Count > 0);
        loading.SetActive(days.Count == 0);
        if (days.Count > 0)
            UpdateGrid(days);
    }

    protected abstract void UpdateGrid(IReadOnlyList<SignInRewardInfoModel> days);

    protected override void BeforeClose()
    {
        base.BeforeClose();
        EventManager.Inst.OnSignFlagChange.Invoke();
    }

    protected static string Left => TextFormat.Fill(LocalizationManager.GetLocalizationData("resign_day_left"), Math.Max(0, Own?.LeftResignTimes ?? 0), Own?.ResignLimit ?? 0);
}

public sealed class UIDailyBonus_7 : DailyBonus
{
    protected override void UpdateGrid(IReadOnlyList<SignInRewardInfoModel> days)
    {
        foreach (var (item, day) in grid.Children.Zip(days))
            item.GetComponent<SignItem>()!.SetSignInfo(day);
    }
}

public sealed class UIDailyBonus_14 : DailyBonus
{
    [Bind] readonly Text txt_resign_day = null!;
    [Bind("rewards")] readonly CumulationRewards cumulation = null!;

    protected override void RegisterEvents()
    {
        base.RegisterEvents();
        Hear(EventManager.Inst.onAccountCumulationSignInTimeInfo, cumulation.UpdateRewardState);
    }

    protected override void UpdateGrid(IReadOnlyList<SignInRewardInfoModel> days)
    {
        foreach (var (item, day) in grid.Children.Zip(days))
            item.GetComponent<SignItem>()!.SetSignInfo(day);
        txt_resign_day.Content = Left;
        cumulation.UpdateRewardState();
    }
}

public sealed class UIDailyBonus_30 : DailyBonus
{
    [Bind] readonly Text txt_left_day = null!;
    [Bind] readonly Text txt_resign_day = null!;

    protected override void UpdateGrid(IReadOnlyList<SignInRewardInfoModel> days)
    {
        grid.ShowRows(days, static (item, day) => item.GetComponent<SignItem>()!.SetSignInfo(day));
        var left = days.Count - Own!.CurSignDay;
        txt_left_day.Content = left > 0 ? TextFormat.Fill(LocalizationManager.GetLocalizationData("30DaysLeft"), left) : LocalizationManager.GetLocalizationData("calendar_last_day");
        txt_resign_day.Content = Left;
        txt_resign_day.Color = StyleSheet.Colour(Own.CanResign ? "ink-soft" : "coral-deep");
    }
}
