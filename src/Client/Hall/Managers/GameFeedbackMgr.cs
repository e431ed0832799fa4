using System.Collections;
using Common;
using Game.Proto;
using GameHallV2;
using Vorna;
using Vorna.Engine;

namespace Game.Hall;

/// <summary>Asks for a rating after a good moment, if the hall server agrees. It decides how often that is.</summary>
public sealed class GameFeedbackMgr : Component
{
    const float AfterLogin = 1.5f;

    /// <summary>After a won game the question waits until the player looks at something else.</summary>
    bool isWin;

    bool _isInit;
    Routine? review;

    public void Init()
    {
        if (_isInit)
            return;
        _isInit = true;
        Hear(EventManager.Inst.ShowFeedback, RequestShowFeedback);
    }

    public void Uninit()
    {
        review?.Stop();
        CancelScheduled();
        isWin = false;
        if (!_isInit)
            return;
        _isInit = false;
        StopHearing(EventManager.Inst.ShowFeedback, RequestShowFeedback);
    }

    public void RequestShowFeedback(GoogleCommentType kind)
    {
        if (PlayerData.Inst.isGoogleCommented || kind == GoogleCommentType.RegisterAfterWinNGames && isWin)
            return;
        isWin = false;
        GameProtoUtilsMgr.Inst.RequestData(GameProto.GET_UI_DATA_REVIEW, kind, Node, (code, answer) => OnAnswer(kind, code, answer as CanGoogleCommentResponse), true);
    }

    void OnAnswer(GoogleCommentType kind, int code, CanGoogleCommentResponse? answer)
    {
        if (code != 1)
            UIManager.Inst.ToastSocketError(code);
        else if (answer?.Result == OperateResult.Success)
        {
            if (kind == GoogleCommentType.RegisterAfterWinNGames)
                isWin = true;
            else
                ShowFeedback(kind);
        }
    }

    /// <summary>The main screen shows another tab.</summary>
    public void Show()
    {
        if (!isWin)
            return;
        isWin = false;
        ShowFeedback(GoogleCommentType.RegisterAfterWinNGames);
    }

    public void ShowFeedback(GoogleCommentType kind)
    {
        if (kind == GoogleCommentType.VipAfterReceiveReward)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIAssessmentStar);
        else
            After(AfterLogin, static () => UIManager.Inst.AddLoginPopList(UIDataMgr.UIAssessmentStar, PopIndex.PopLastEvent, checkRepeat: true,
                canShow: static () => !PlayerData.Inst.isGoogleCommented));
    }

    /// <param name="callback">Gets whether it went well, and what to tell the player when it did not.</param>
    public void ShowTrdReview(Action<bool, string> callback) => review = StartRoutine(Review(callback));

    /// <summary>The button is seen to give way before another program comes to the front.</summary>
    static IEnumerator Review(Action<bool, string> callback)
    {
        yield return null;
        var isDone = OSUtils.AskForReview();
        callback(isDone, isDone ? "" : "feedback_google_failed");
    }
}
