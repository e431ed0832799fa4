using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>The player's own helpers for bingo. What is new among them is seen for a second.</summary>
public sealed class MyPropsPanel : UIToggleBase
{
    const int Hints = 10;
    const float SeenAfter = 1;

    [Bind] readonly Node rows = null!;
    [Bind] readonly Text tip = null!;
    [Bind] readonly Text tipText = null!;
    [Bind] readonly Text tipTime = null!;
    [Bind] readonly Button more = null!;

    public Action? OnMore { get; set; }

    protected override void OnCreated() => more.onClick.Add(() => OnMore?.Invoke());

    protected override void OnEnabled() => Hear(EventEnum.TIMEPASS, ShowTime);

    public override void OnTogValueChanged(bool isOn)
    {
        if (!isOn)
            return;
        BingoLogic.Inst.RequestBingoProp();
        SetPropsInfo();
    }

    public void SetPropsInfo()
    {
        var data = BingoLogic.Inst.LogicData;
        rows.ShowRows(BingoMatchData.Rows, (row, prop) =>
        {
            row.Find<Image>("icon")!.Sprite = OfflineIconLoader.LoadIcon(OfflineIconType.BingoProp, prop);
            row.Find<Text>("Title")!.Content = data.NameOf(prop) ?? "";
            row.Find<Text>("Tip")!.Content = data.GetPropDes(prop) ?? "";
            row.Find<Text>("LeftCount")!.Content = KestroHelper.OptimizeMoney(PlayerData.Inst.GetBingoPropLeftCount(prop));
            var isNew = BingoMatchData.NewIn(Array.IndexOf(BingoMatchData.Rows, prop));
            row.Find("AddPropNum")!.SetActive(isNew > 0);
            row.Find<Text>("AddPropNum/text")!.Content = string.Create(CultureInfo.InvariantCulture, $"+{isNew}");
        });
        tip.Content = data.NameOf(Hints) ?? "";
        tipText.Content = data.GetPropDes(Hints) ?? "";
        ShowTime();
        if (!Node.ActiveInHierarchy)
            return;
        After(SeenAfter, Forget);
    }

    void Forget()
    {
        BingoMatchData.ForgetNew();
        BingoMatchLogic.Inst.LogicData.SetBingoMyPropRedDotStatus(false);
        foreach (var row in rows.Children)
            row.Find("AddPropNum")!.SetActive(false);
    }

    void ShowTime() => tipTime.Content = TimeHelper.TimeBackwardOld(PlayerData.Inst.BingoTipLeftTime(), zeroText: "0");
}
