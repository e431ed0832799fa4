/*
 * Gathers chosen labels and free text and sends both in one request. Each change of a label comes
 * in through the ChooseLabel event and alters listLabels, which alone decides whether sending is
 * open; the text may stay empty. UpdateInfo resets labels, text and counter. OnClickSend asks the
 * server, and OnSent closes the window only on code 1.
 */
using System.Globalization;
using EmojiText;
using Game;
using Game.Proto;
using Vorna.Engine;

namespace Vorna;

/// <summary>What the player would like to be better: some of our words, and his own.</summary>
public sealed class UIAssessment() : RatingWindow("feedback_evaluation_popup", "feedback_evaluation_exit_click", "100346")
{
    const int LongestText = 300;

    [Bind] readonly DynamicGridLayout grid = null!;
    [Bind("words/m_inputTxt")] readonly EM_EmojiInputFiled m_inputTxt = null!;
    [Bind("words/m_count")] readonly Text m_count = null!;
    [Bind] readonly Button btnSend = null!;
    [Bind("btnSend/btnState")] readonly Button btnState = null!;

    readonly List<int> listLabels = [];

    protected override void InitComponent()
    {
        m_inputTxt.RegisterChangeAction(OnMsgChanged);
        Bind(btnSend, OnClickSend);
    }

    protected override void RegisterEvents() => Hear(EventManager.Inst.ChooseLabel, UpdateDescription);

    protected override void UpdateInfo()
    {
        listLabels.Clear();
        btnState.Interactable = false;
        grid.InitGridItem(DynamicConfigFSMgr.Inst.GetAllCommentTagData());
        m_inputTxt.ClearText();
        // Writes 0/300 here, without relying on ClearText to raise the change action.
        OnMsgChanged("");
    }

    void UpdateDescription(int tag, bool chosen)
    {
        // Taken out first, so that a tag chosen twice is listed once.
        listLabels.Remove(tag);
        if (chosen)
            listLabels.Add(tag);
        btnState.Interactable = listLabels.Count > 0;
    }

    /// <summary>
    /// Only the number shown is capped: a text of 340 still reads 300/300.
    /// </summary>
    void OnMsgChanged(string text) =>
        m_count.Content = string.Create(CultureInfo.InvariantCulture, $"{Math.Min(KestroHelper.GetEmojiTextLength(text), LongestText)}/{LongestText}");

    void OnClickSend()
    {
        // The handler hangs on btnSend, and btnState only says whether sending is open, so a press
        // without a label can be answered with a toast.
        if (!btnState.Interactable)
        {
            UIManager.Inst.ToastByID("feedback_select_tab", ToastDelayType.LongDelay);
            return;
        }
        NoteClick("feedback_evaluation_submit_click", "100347");
        GameProtoUtilsMgr.Inst.RequestData(GameProto.GET_DATA_REVIEW_COMMENT, (listLabels.ToArray(), m_inputTxt.InputFieldText), Node, OnSent, true);
    }

    /// <summary>What was refused stays, and can be sent again.</summary>
    void OnSent(int code, object? _)
    {
        // Counted for both outcomes, so it stands before the early return.
        NoteAnswer(code == 1);
        if (code != 1)
        {
            UIManager.Inst.ToastSocketError(code);
            return;
        }
        TellState(Rated);
        PlayerData.Inst.isGoogleCommented = true;
        UIManager.Inst.ToastByID("thanku_feedback", ToastDelayType.LongDelay);
        DestroyUIForm();
    }
}
