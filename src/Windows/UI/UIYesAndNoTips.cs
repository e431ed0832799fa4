using Vorna.Engine;

namespace Vorna;

/// <summary>A yes/no question, with optional parts and a yes button that can answer by itself.</summary>
public sealed class UIYesAndNoTips : PopupUIBase, IOpensWith<YesAndNoData>
{
    /// <summary>Where there is nothing to refuse, nothing gets lost either.</summary>
    const string ForNotices = "btn green";

    [Bind] readonly Text text_title = null!;
    [Bind] readonly Text text_emojiContent = null!;
    [Bind] readonly Text text_content = null!;
    [Bind] readonly Text text_content_slot = null!;
    [Bind] readonly Button btn_yes = null!;
    [Bind] readonly Button btn_no = null!;
    [Bind] readonly Button btn_close = null!;
    [Bind] readonly Button? btn_countdown_yes = null;
    [Bind] readonly Node active = null!;
    [Bind] readonly Node below = null!;
    [Bind] readonly Node dontPromptAgain = null!;
    [Bind] readonly Toggle? dontPromptAgainToggle = null;
    [Bind("dontPromptAgain/label")] readonly Text dontPromptAgainLabel = null!;

    YesAndNoData? data;
    string yesStyle = "";

    public Button yesButton => btn_yes;

    protected override void InitComponent()
    {
        base.InitComponent();
        yesStyle = btn_yes.GetComponent<Image>()!.Style;
        Bind(btn_yes, OnYes);
        Bind(btn_countdown_yes, OnYes);
        Bind(btn_no, OnNo);
        Bind(btn_close, OnNo);
        foreach (var field in active.GetComponentsInChildren<InputField>(true))
            field.SubmitWith(btn_yes);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Hear(EventManager.Inst.CloseYesAndNoUI, CloseSelf);
    }

    protected override void OnDisabled()
    {
        Reset();
        base.OnDisabled();
    }

    void Reset()
    {
        foreach (var part in active.Children.Concat(below.Children))
            part.SetActive(false);
        btn_yes.Interactable = true;
    }

    public void Display(YesAndNoData request)
    {
        data = request;
        // It can take the place of one that is still open.
        Reset();
        request.OnUIActive?.Invoke(Node);
        Refresh(request);
    }

    void Refresh(YesAndNoData request)
    {
        var isEmoji = request.contentTextType == YesAndNoData.TextType.EmojiText;
        Show(text_title, request.title);
        Show(text_emojiContent, isEmoji ? request.content : "", request.textAnchor);
        Show(text_content, isEmoji ? "" : request.content, request.textAnchor);
        Show(text_content_slot, request.content_slot, request.textAnchor);
        btn_yes.BeginWith(request);
        Show(btn_yes, request.yes);
        btn_yes.GetComponent<Image>()!.Style = request.yesStyle ?? (request.no.Length > 0 ? yesStyle : ForNotices);
        btn_yes.Node.GetOrAddComponent<KeyTap>().Enabled = request.IsNote;
        Show(btn_no, request.no);
        ShowCountDown(request);

        foreach (var name in request.setActiveName.Split('|', StringSplitOptions.RemoveEmptyEntries))
        {
            if ((active.Find(name) ?? below.Find(name)) is not { } part)
                continue;
            part.SetActive(true);
            request.OnActiveObject?.Invoke(part);
        }
        foreach (var place in (Node[])[active, below])
            place.SetActive(place.Children.Any(static part => part.ActiveSelf));
        dontPromptAgain.SetActive(request.OnDontPromptAgain != null);
        dontPromptAgainToggle?.SetWithoutEvent(request.isOnceByDefault);
        dontPromptAgainLabel.Content = LocalizationManager.GetLocalizationData(request.isForGood ? "rm_dont_again" : "dont_ask_again");
    }

    static void Show(Text label, string text, string? alignment = null)
    {
        label.Node.SetActive(text.Length > 0);
        label.Content = text;
        if (alignment != null)
            label.Alignment = alignment;
    }

    static void Show(Button button, string text)
    {
        button.Node.SetActive(text.Length > 0);
        button.Node.FindBelow("Text")?.GetComponent<Text>()?.Content = text;
    }

    void ShowCountDown(YesAndNoData request)
    {
        if (btn_countdown_yes == null)
            return;
        btn_countdown_yes.Node.SetActive(request.countdown_yes.Length > 0);
        if (request.countdown_yes.Length == 0 || btn_countdown_yes.GetComponent<CountDownTimer>() is not { } timer)
            return;
        timer.OnTimerOverEvent = null;
        timer.localizationFormat = request.countdown_yes;
        timer.Play(request.countdown);
        timer.OnTimerOverEvent = OnYes;
    }

    // The answer may open the next question in this window; only the answered one closes.

    void OnYes()
    {
        var asked = data;
        if (asked?.OnYes != null)
        {
            asked.OnDontPromptAgain?.Invoke(dontPromptAgainToggle?.IsOn ?? false);
            if (!asked.OnYes())
                return;
        }
        if (data == asked)
            CloseUIForm();
    }

    void OnNo()
    {
        var asked = data;
        CloseUIForm();
        asked?.OnNo?.Invoke();
    }

    void CloseSelf(string tag)
    {
        if (!string.IsNullOrEmpty(tag) && tag == data?.tag)
            CloseUIForm();
    }
}
