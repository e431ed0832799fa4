/*
 * Lets the player choose a number of stars and sends him on by that number. UpdateInfo clears the
 * choice and lets the stars pop up one after another; ChooseStar events then set star and open
 * sending. Below Good, OnClickSend opens UIAssessmentTip and closes this window. From Good on it
 * starts the outside review, whose answer goes through OnReviewed and, if done, through the server
 * to OnRated.
 */
using System.Globalization;
using System.Numerics;
using Game;
using Vorna.Engine;

namespace Vorna;

/// <summary>How many stars the player gives the game. With many he is led to where they count; with few we ask what is wrong.</summary>
public sealed class UIAssessmentStar() : RatingWindow("guided_evaluation_popup", "guided_evaluation_exit_click", "100342")
{
    const int Good = 4;
    const float BetweenStars = 0.06f, StarTime = 0.3f;

    [Bind] readonly Node grid = null!;
    [Bind] readonly Button btnSend = null!;
    [Bind("btnSend/btnState")] readonly Button btnState = null!;

    UIStarItem[] items = [];
    int star;
    /// <summary>
    /// True from the start of the outside review until OnReviewed.
    /// </summary>
    bool isLaunching;

    protected override void InitComponent()
    {
        items = [.. grid.GetComponentsInChildren<UIStarItem>()];
        Bind(btnSend, OnClickSend);
    }

    protected override void RegisterEvents() => Hear(EventManager.Inst.ChooseStar, UpdateStar);

    protected override void UpdateInfo()
    {
        (star, isLaunching) = (0, false);
        btnState.Interactable = false;
        var coming = Tweens.Sequence();
        for (var i = 0; i < items.Length; i++)
        {
            items[i].SetState(false);
            items[i].Node.Scale = Vector2.Zero;
            // Star i starts 0.06 s after the one before it: of five, the last starts at 0.24 s and
            // is full at 0.54 s.
            coming.Insert(BetweenStars * i, items[i].Node.ScaleTo(1, StarTime).With(Eases.OutBack));
        }
        coming.On(grid);
    }

    void UpdateStar(int count)
    {
        star = count;
        // A count of 3 lights the stars with an Index up to 3 and darkens the rest, so a lower
        // choice also takes stars back.
        foreach (var item in items)
            item.SetState(item.Index <= count);
        btnState.Interactable = true;
    }

    void OnClickSend()
    {
        if (!btnState.Interactable)
        {
            UIManager.Inst.ToastByID("feedback_select_star", ToastDelayType.LongDelay);
            return;
        }
        // A second press while the review is pending would count the click and ask for the review
        // again.
        if (isLaunching)
            return;
        NoteClick("guided_evaluation_submit_click", "100341", "btn_content", star.ToString(CultureInfo.InvariantCulture));
        // 3 stars lead to the question why, 4 to the outside review.
        if (star < Good)
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIAssessmentTip, star);
            DestroyUIForm();
            return;
        }
        isLaunching = true;
        GameHallMgr.Inst?.GameFeedbackMgr?.ShowTrdReview(OnReviewed);
    }

    void OnReviewed(bool isDone, string reason)
    {
        // The answer may come after the player has closed the window.
        if (IsDestroyed)
            return;
        isLaunching = false;
        NoteShown("thirdparty_pull_popup", isDone ? "thirdparty_pull_success" : "thirdparty_pull_failed");
        if (isDone)
        {
            TellState(Rated, OnRated);
            return;
        }
        UIManager.Inst.ToastByID(reason, ToastDelayType.LongDelay);
        DestroyUIForm();
    }

    /// <summary>
    /// Closes on refusal too; the player isn't asked to send his stars again.
    /// </summary>
    void OnRated(int code, object? _)
    {
        NoteAnswer(code == 1);
        if (code == 1)
        {
            PlayerData.Inst.isGoogleCommented = true;
            UIManager.Inst.ToastByID("thanku_rating", ToastDelayType.LongDelay);
        }
        else
            UIManager.Inst.ToastSocketError(code);
        DestroyUIForm();
    }
}
