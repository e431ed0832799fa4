/*
 * Shows the few stars given and offers two ways on: decline, or open UIAssessment to say why.
 */
using Vorna.Engine;

namespace Vorna;

/// <summary>The player has given few stars: would he tell us why?</summary>
public sealed class UIAssessmentTip() : RatingWindow("low_evaluation_popup", "low_evaluation_exit_click", "100345"), IOpensWith<int>
{
    [Bind] readonly Node stars = null!;
    [Bind] readonly Button cancel = null!;
    [Bind] readonly Button send = null!;

    int star;

    protected override void InitComponent()
    {
        Bind(cancel, () =>
        {
            NoteClick("low_evaluation_later_click", "100343");
            Decline();
        });
        Bind(send, () =>
        {
            NoteClick("low_evaluation_feedback_click", "100344");
            // No state is told here: UIAssessment tells Rated once its comment is accepted, or
            // Declined when it is closed.
            UIManager.Inst.ShowUIForms(UIDataMgr.UIAssessment);
            DestroyUIForm();
        });
    }

    public void Display(int arg)
    {
        // An arg of 2 lights children 0 and 1 and darkens the others.
        star = arg;
        for (var i = 0; i < stars.Children.Count; i++)
            stars[i].Find("clickImg")!.SetActive(i < star);
    }
}
