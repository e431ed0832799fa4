using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>What the journey is about, in a few pages, for the first visit.</summary>
public sealed class UIWelcomeTravel : PopupUIBase
{
    [Bind] readonly Button btnLeft = null!;
    [Bind] readonly Button btnRight = null!;
    [Bind] readonly Node nodeStep = null!;
    [Bind] readonly Text txtPage = null!;

    int page;

    int MaxPage => nodeStep.Children.Count;

    protected override void InitComponent()
    {
        Bind(btnLeft, () => Turn(-1));
        Bind(btnRight, () => Turn(1));
    }

    protected override void UpdateInfo()
    {
        page = 0;
        UpdatePage();
    }

    /// <summary>After the last page it goes.</summary>
    void Turn(int by)
    {
        if (page + by >= MaxPage)
        {
            CloseUIForm();
            return;
        }
        page = Math.Max(0, page + by);
        UpdatePage();
    }

    void UpdatePage()
    {
        txtPage.Content = (page + 1).ToString(CultureInfo.InvariantCulture);
        btnLeft.Interactable = page > 0;
        btnLeft.GetComponent<Image>()!.Style = page > 0 ? "btn saffron" : "btn grey";
        // The words of two pages would lie on each other.
        foreach (var step in nodeStep.Children.Where((_, index) => index != page))
            step.SetActive(false);
        WindowMotion.Show(nodeStep.Children[page], true);
    }

    protected override void BeforeHide()
    {
        EventManager.Invoke(EventEnum.TutorialStepFinish, "travel_enter_initial_click_initial");
        TutorialController.Inst.FinishTutorialDirectly(TutorialEnum.NewTravel);
        if (!TutorialController.Inst.StartTutorial(TutorialEnum.EnergyShow))
            UITravel.Current?.Energy.ShowEnergyFirst();
    }
}
