using Vorna.Engine;

namespace Vorna;

/// <summary>A tip with a title, and with those of its optional parts that are asked for.</summary>
public sealed class UIActiveTips : PopupUIBase
{
    [Bind] readonly Button btn_close = null!;
    [Bind] readonly Text text_title = null!;
    [Bind] readonly Node active = null!;

    ActiveTipsData? data;

    protected override void OnAwake()
    {
        base.OnAwake();
        Bind(btn_close, () =>
        {
            data?.OnClose?.Invoke();
            DestroyUIForm();
        });
    }

    public override void Display(object? arg)
    {
        base.Display(arg);
        if (arg is not ActiveTipsData tips)
            return;
        data = tips;
        foreach (var name in tips.setActiveName.Split('|', StringSplitOptions.RemoveEmptyEntries))
        {
            if (active.Find(name) is not { } part)
                continue;
            part.SetActive(true);
            tips.OnActiveObject?.Invoke(part);
        }
        text_title.Content = tips.title;
    }
}
