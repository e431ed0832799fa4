using Vorna.Engine;

namespace Vorna;

// The boxes that ask anything.
public sealed partial class UIManager
{
    /// <summary>Over them another one has come by itself into the same box.</summary>
    readonly List<(BaseUI Box, UIOpening Question, string? Page)> interrupted = [];

    /// <summary>He is asked something. The next question would come over it, perhaps just as he says yes.</summary>
    bool IsAnswering => ExistUIs(UIKind.Question);

    /// <summary>What is no answer to what he has pressed there lies over it, also when both have the same box: he goes on with the first one afterwards.</summary>
    void KeepQuestion(BaseUI box, UIOpening next)
    {
        if (!next.Data.Is(UIKind.Question) || next.Arg is not IQuestion later || box.OpenedWith is not IQuestion asked || Surprise.Cause > box.Came.Press)
            return;
        interrupted.RemoveAll(former => former.Box == box && ((IQuestion)former.Question.Arg!).Words == later.Words);
        if (asked.Words != later.Words)
            interrupted.Add((box, new UIOpening(next.Data, asked), box.Came.Page));
    }

    /// <summary>Whatever closes the box in another way ends what was asked there before, too.</summary>
    internal void CloseAnswered(BaseUI box)
    {
        if (interrupted.FindAll(former => former.Box == box) is { Count: > 0 } before)
            After(0, () => AskOn(box, before));
        CloseUIForms(box.OwnerUIData!);
    }

    /// <summary>On another page it means nothing.</summary>
    void AskOn(BaseUI box, List<(BaseUI Box, UIOpening Question, string? Page)> before)
    {
        interrupted.AddRange(before);
        interrupted.RemoveAll(former => former.Box.Alive() == null || former.Page != CurrentUI);
        var last = interrupted.FindLastIndex(former => former.Box == box);
        if (last < 0 || open.Contains(box))
            return;
        var question = interrupted[last].Question;
        interrupted.RemoveAt(last);
        Surprise.Follow(0, () => ShowUIForms(question));
    }

    void ForgetQuestion(string tag) => interrupted.RemoveAll(former => former.Question.Arg is YesAndNoData asked && asked.tag == tag && tag.Length > 0);

    /// <summary>Whether he has this question before him, and can have seen it.</summary>
    public bool IsAsking(MsgBoxInfo question) => open.Exists(box => box.OpenedWith == question && !Surprise.IsAt(box.Node));

    /// <summary>What the general box asks now.</summary>
    public MsgBoxInfo? Question => GetUI(UIDataMgr.UIMsgBox)?.OpenedWith as MsgBoxInfo;

    /// <summary>A question in the general box.</summary>
    public void ShowMsgBox(MsgBoxInfo info) => ShowUIForms(UIDataMgr.UIMsgBox, info);

    /// <summary>The choice dialog. The information and the buttons are text ids.</summary>
    public void ShowUISpecifySelect(SelectType type, ReturnType returnType, string info, Action? confrimFunc, Action? cancelFunc,
        string confrimTxt, string cancelTxt, string gotTxt, SelectMoneyType moneyType = SelectMoneyType.NULL, string money = "")
    {
        // The servers may have moved.
        if (info == "ids_toast_noNetError")
            LoginHttpRequest.Inst.RequestGatewayUrl();
        var text = LocalizationManager.GetLocalizationToastData(info);
        ShowUIForms(UIDataMgr.UISelect, new SelectInfo(returnType, type, text, confrimFunc, cancelFunc, confrimTxt, cancelTxt, gotTxt, moneyType, money));
    }
}
