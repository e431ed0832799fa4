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

    void Turn(int by)
    {
        page += by;
        UpdatePage();
    }

    void UpdatePage()
    {
        txtPage.Content = (page + 1).ToString(CultureInfo.InvariantCulture);
        Light(btnLeft, page > 0);
        Light(btnRight, page < nodeStep.Children.Count - 1);
        // The words of two pages would lie on each other.
        foreach (var step in nodeStep.Children.Where((_, index) => index != page))
            step.SetActive(false);
        WindowMotion.Show(nodeStep.Children[page], true);
    }

    static void Light(Button arrow, bool leadsOn)
    {
        arrow.Interactable = leadsOn;
        arrow.GetComponent<Image>()!.Style = leadsOn ? "btn saffron" : "btn grey";
    }

    protected override void BeforeHide()
    {
        EventManager.Invoke(EventEnum.TutorialStepFinish, "travel_enter_initial_click_initial");
        TutorialController.Inst.FinishTutorialDirectly(TutorialEnum.NewTravel);
        if (!TutorialController.Inst.StartTutorial(TutorialEnum.EnergyShow))
            UITravel.Current?.Energy.ShowEnergyFirst();
    }
}
