using System.Collections;
using System.Globalization;
using System.Numerics;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>Runs over the top of the screen while the account is on hold, and says what has to be paid back.</summary>
public sealed class UIFrozenMarquee : PanelUIBase
{
    const float Speed = 250, Rest = 0.5f, AskAfter = 60;

    [Bind("node_marquee")] readonly Node window = null!;
    [Bind("node_marquee/txt")] readonly Text txtValue = null!;
    [Bind] readonly Button btn_close = null!;

    static bool IsFrozen => PlayerData.Inst.AccountStatus == AccountStatusType.AccountFrozenStatus;

    public override void SetBasicInfo()
    {
        IsStatic = true;
        CurrentUIType.Set(UIFormType.TopFixed, UIFormShowMode.Normal, UIFormLucenyType.None);
    }

    protected override void InitComponent()
    {
        Bind(btn_close, () => OnState(IsFrozen));
        Every(AskAfter, AskAfter, AskDebts);
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.OnAccountFrozenUpdate, Show);
        Hear(EventManager.Inst.OnAccountFrozenStateUpdate, OnState);
    }

    protected override void UpdateInfo()
    {
        Show(PlayerData.Inst.ArrearageGold, PlayerData.Inst.ArrearageDiamond);
        StopRoutines();
        StartRoutine(Run());
        AskDebts();
    }

    void AskDebts()
    {
        if (Node.ActiveInHierarchy)
            HallNet.Inst.SendPlayerAccountRefundNum(static _ => { });
    }

    void OnState(bool isFrozen)
    {
        if (!isFrozen)
            CloseUIForm();
    }

    void Show(int gold, int diamonds)
    {
        var owed = new List<string>();
        if (gold > 0 || diamonds < 1)
            owed.Add(Sum(gold, "golds_low"));
        if (diamonds > 0 || gold < 1)
            owed.Add(Sum(diamonds, "diamonds_low"));
        txtValue.Content = TextFormat.Fill(LocalizationManager.GetLocalizationToastData("ids_toast_frozen_marquee"), string.Join(", ", owed));
    }

    static string Sum(int count, string what) => $"{count.ToString("N0", CultureInfo.InvariantCulture)} {TextFormat.Fill(LocalizationManager.GetLocalizationData(what), count)}";

    IEnumerator Run()
    {
        while (true)
        {
            var way = window.Size.X + txtValue.PreferredWidth;
            txtValue.Node.AnchoredPosition = new Vector2(window.Size.X, 0);
            txtValue.Node.MoveTo(new Vector2(-txtValue.PreferredWidth, 0), way / Speed);
            yield return Wait.Seconds(way / Speed + Rest);
        }
    }
}
