using Vorna.Engine;

namespace Vorna;

// Who writes is left in peace, and writes on where he was when something has come over him all the same.
public sealed partial class UIManager
{
    /// <summary>Seconds between two looks whether he is ready.</summary>
    const float LookAgain = 1;

    static InputField? FieldWithKeys => Pointer.Selected?.GetComponent<InputField>() is { IsFocused: true } line ? line : null;

    /// <summary>Somebody writes, or has a form before him.</summary>
    public bool IsFillingIn => Keys.IsWriting || popupLayers.SelectMany(Shown).Any(static box => box.Node.GetComponentsInChildren<InputField>().Any(static line => line is { SendsLines: false, ReadOnly: false }));

    /// <summary>For what comes by itself and can wait.</summary>
    public void WhenNotFillingIn(Action show)
    {
        if (IsFillingIn)
            After(LookAgain, () => WhenNotFillingIn(show));
        else
            show();
    }

    /// <summary>Whoever has opened the window with Enter has done with the field: the keyboard leaves it at once.</summary>
    void NoteField(BaseUI window)
    {
        if (FieldWithKeys is not { } field || field.GetComponentInParent<BaseUI>() == window)
            return;
        window.CoveredField = field;
        After(0, () =>
        {
            if (field is { IsActiveAndEnabled: true, IsFocused: false })
                window.CoveredField = null;
        });
    }

    static void GiveKeysBack(BaseUI window)
    {
        var field = window.CoveredField;
        window.CoveredField = null;
        if (field is { IsActiveAndEnabled: true } && FieldWithKeys == null)
            field.Focus();
    }
}
