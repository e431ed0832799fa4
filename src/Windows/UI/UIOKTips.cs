using Vorna.Engine;

namespace Vorna;

/// <summary>A note with one button. Its texts are set before it opens.</summary>
public sealed class UIOKTips : PopupUIBase
{
    static readonly AppStatic<Request> request = new(() => new Request());

    [Bind] readonly Text text_title = null!;
    [Bind] readonly Text text_content = null!;
    [Bind] readonly Button btn_yes = null!;
    [Bind("btn_yes/Text")] readonly Text text_yes = null!;

    public static string title { get => request.Value.Title; set => request.Value.Title = value; }

    public static string content { get => request.Value.Content; set => request.Value.Content = value; }

    public static string yes { get => request.Value.Yes; set => request.Value.Yes = value; }

    public static Action? OnYes { get => request.Value.OnYes; set => request.Value.OnYes = value; }

    protected override void InitComponent()
    {
        base.InitComponent();
        Bind(btn_yes, () =>
        {
            var answer = OnYes;
            CloseUIForm();
            answer?.Invoke();
        });
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        text_title.Content = title;
        text_content.Content = content;
        text_yes.Content = yes;
    }

    sealed class Request
    {
        public string Title = "";
        public string Content = "";
        public string Yes = "";
        public Action? OnYes;
    }
}
