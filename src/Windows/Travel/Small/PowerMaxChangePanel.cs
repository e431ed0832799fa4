using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>From this stop on, the board game and bingo may bring more energy a day.</summary>
public sealed class PowerMaxChangePanel : PopupUIBase, IOpensWith<PowerMaxChangeData>
{
    [Bind] readonly PowerMaxItem oldPowerItem = null!;
    [Bind] readonly PowerMaxItem newPowerItem = null!;

    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.PopUp, UIFormShowMode.Normal, UIFormLucenyType.None);

    public void Display(PowerMaxChangeData data)
    {
        oldPowerItem.Load(data.CurrentPower, data.OldMax);
        newPowerItem.Load(data.CurrentPower, data.NewMax);
    }
}

/// <summary>How much energy of a day's most is there.</summary>
public sealed class PowerMaxItem : Component
{
    [Bind] readonly Text txtCur = null!;
    [Bind] readonly Text txtMax = null!;
    [Bind] readonly Slider sProgress = null!;

    public void Load(int curPower, int curMax)
    {
        (sProgress.Max, sProgress.Value) = (curMax, curPower);
        txtCur.Content = string.Create(CultureInfo.InvariantCulture, $"{curPower}/");
        txtMax.Content = curMax.ToString(CultureInfo.InvariantCulture);
    }
}
