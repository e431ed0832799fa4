using MiniGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>The result has not reached the server yet: send it again, or give it up?</summary>
public sealed class UIEndRequestTips : TopUIBase, IOpensWith<EndRequestTipsData>
{
    [Bind] readonly Button btnConfirm = null!;
    [Bind] readonly Button btnCancel = null!;

    EndRequestTipsData? asked;

    protected override void InitComponent()
    {
        Bind(btnConfirm, () => Answer(asked?.ConfirmAction));
        Bind(btnCancel, () => Answer(asked?.CancelAction));
    }

    public void Display(EndRequestTipsData data) => asked = data;

    void Answer(Action? next)
    {
        CloseUIForm();
        next?.Invoke();
    }
}
