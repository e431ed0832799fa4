using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>What a raid has brought.</summary>
public sealed class AttackRewardResult : BaseAutoClosePopup, IOpensWith<AttackRewardResultData>
{
    const int NameWidth = 20;

    [Bind] readonly Text txtNum = null!;
    [Bind] readonly Text txtFrom = null!;
    [Bind] readonly Node imgNormalBg = null!;
    [Bind] readonly Node imgPerfectBg = null!;
    [Bind] readonly Node imgBombNormalTitle = null!;
    [Bind] readonly Node imgBombPerfectTitle = null!;
    [Bind] readonly Node imgStealNormalTitle = null!;
    [Bind] readonly Node imgStealPerfectTitle = null!;
    [Bind] readonly Node perfectEffect = null!;
    [Bind] readonly Node loot = null!;
    [Bind] readonly Node shield = null!;
    [Bind] readonly Node sum = null!;
    [Bind] readonly Text txtOk = null!;

    public void Display(AttackRewardResultData data) => Show(data.RewardEnum, data.IsPerfect, data.GoldNum, data.ShowTime, data.CloseCallback);

    public void Show(AttackRewardEnum rewardEnum, bool isPerfect, long goldNum, float showTime, Action? callback)
    {
        imgNormalBg.SetActive(!isPerfect);
        imgPerfectBg.SetActive(isPerfect);
        var isBomb = rewardEnum == AttackRewardEnum.BombReward;
        imgBombNormalTitle.SetActive(isBomb && !isPerfect);
        imgBombPerfectTitle.SetActive(isBomb && isPerfect);
        imgStealNormalTitle.SetActive(!isBomb && !isPerfect);
        imgStealPerfectTitle.SetActive(!isBomb && isPerfect);
        perfectEffect.SetActive(isPerfect);
        // Only a shield keeps a bomb from its car, and then there is nothing to collect.
        var isStopped = isBomb && !isPerfect;
        shield.SetActive(isStopped);
        loot.SetActive(!isStopped);
        sum.SetActive(!isStopped);
        txtOk.Key = isStopped ? "travel_drive_on" : "travel_collect";
        txtNum.Content = goldNum.ToString("#,0", CultureInfo.InvariantCulture);
        txtFrom.Content = UITravel.Current?.Controller.GetTargetPlayer()?.simpleAccountInfo is { } who
            ? TextFormat.Fill(LocalizationManager.GetLocalizationData(isStopped ? "travel_shield_held" : "travel_from_car"), KestroHelper.OptimizeName(who.Name, NameWidth)) : "";
        ShowAutoClose(showTime, callback);
    }

    /// <summary>Whoever looks on from a raid has to get back to his own car: the X and Escape collect too.</summary>
    protected override void OnCloseBtnDown() => OnClickOK();
}
