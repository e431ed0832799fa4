using Vorna.Engine;

namespace Vorna;

// Who writes is left in peace, and writes on where he was when something has come over him all the same.
public sealed partial class UIManager
{
    /// <summary>Seconds between two looks whether he is ready.</summary>
    const float LookAgain = 1;

    static InputField? FieldWithKeys => Pointer.Selected?.GetComponent<InputField>() is { IsFocused: true } line ? line : null;

    /// <summary>Somebody writes, or has a form before him.</summary>
    public bool IsFillingIn => Keys.IsWriting || Boxes.Any(static box => box.Node.GetComponentsInChildren<InputField>().Any(static line => line is { SendsLines: false, ReadOnly: false }));

    /// <summary>A game goes on before him, whose next move a box would cover.</summary>
    public bool IsPlaying => ExistUIs(UIKind.Game);

    /// <summary>For what comes by itself and can wait, also until he has done with his game. The next player isn't told.</summary>
    public void WhenNotFillingIn(Action show) => WhenNot(() => IsFillingIn || IsPlaying || IsAnswering, show);

    /// <summary>For what waits for him in his room: also until he is back from another page, as long as he doesn't leave.</summary>
    /// <param name="isAnswer">News that are none wait as well until he has closed what he reads.</param>
    public void WhenInRoom(Action show, bool isAnswer = true)
    {
        var room = ChatRoom.RoomLogic.Inst.LogicData;
        WhenNot(() => IsFillingIn || IsPlaying || (isAnswer ? IsAnswering : HasOpenedPopup) || room.roomId != 0 && !ChatRoom.RoomViewHelper.IsSeen, room.WhileHere(show));
    }

    /// <summary>For news that are no answer: they wait as well until he has closed what he reads.</summary>
    public void WhenNotReading(Action show) => WhenNot(() => IsFillingIn || IsPlaying || HasOpenedPopup, show);

    void WhenNot(Func<bool> isBusy, Action show)
    {
        var player = PlayerData.Inst.id;
        Look();

        void Look()
        {
            // A lesson shows him what lies there, and a box would cover it.
            if (isBusy() || ExistUI(UIDataMgr.UITutorial))
                After(LookAgain, Look);
            else if (PlayerData.Inst.id == player)
                Surprise.Follow(0, show);
        }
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
            field.FocusAgain();
    }
}
