using Vorna.Engine;

namespace Vorna;

/// <summary>Asks whether something is to be bought. Its texts are set before it opens.</summary>
public sealed class UIConfirmPurchaseTips : PopupUIBase
{
    static readonly AppStatic<Request> request = new(static () => new Request());

    [Bind] readonly Text text_title = null!;
    [Bind] readonly Text text_content = null!;
    [Bind] readonly Button btn_yes = null!;
    [Bind] readonly Button btn_no = null!;
    [Bind] readonly Node active = null!;

    public static string Title { get => request.Value.Title; set => request.Value.Title = value; }

    public static string Content { get => request.Value.Content; set => request.Value.Content = value; }

    /// <summary>What is shown of the pictures that the window has, with | between their names.</summary>
    public static string Active { get => request.Value.Active; set => request.Value.Active = value; }

    public Action? OnYes { get; set; }

    public Action? OnNo { get; set; }

    protected override void InitComponent()
    {
        base.InitComponent();
        Bind(btn_yes, () => Answer(OnYes));
        Bind(btn_no, () => Answer(OnNo));
    }

    void Answer(Action? answer)
    {
        CloseUIForm();
        answer?.Invoke();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        (text_title.Content, text_content.Content) = (Title, Content);
        foreach (var name in Active.Split('|'))
            active.Children.FirstOrDefault(child => child.Name == name)?.SetActive(true);
    }

    protected override void RemoveEvents()
    {
        foreach (var child in active.Children)
            child.SetActive(false);
    }

    sealed class Request
    {
        public string Title = "", Content = "", Active = "";
    }
}
