using Vorna.Engine;

namespace Vorna;

/// <summary>A box in which the player changes something about himself. It is said to be saved when the server has taken it; until then it stays open, with what he has chosen.</summary>
public abstract class ProfileBox : PopupUIBase
{
    [Bind] readonly Button btn_save = null!;

    protected Button SaveButton => btn_save;

    /// <summary>There is something new to save.</summary>
    protected abstract bool IsChanged { get; }

    protected abstract void Save();

    protected override void InitComponent() => Bind(btn_save, Save);

    protected override void RegisterEvents()
    {
        btn_save.IsBusy = false;
        Hear(EventManager.Inst.EditPlayerResult, OnPlayerEdit);
        // The answer was lost with the line: he can save again.
        Hear(HallNet.Inst.OnReconnectEvent, () => Wait(false));
    }

    protected void OfferToSave() => btn_save.Interactable = IsChanged;

    /// <summary>Nothing more can be sent until the answer has come.</summary>
    protected void Wait() => Wait(true);

    void Wait(bool isOn)
    {
        btn_save.IsBusy = isOn;
        OfferToSave();
    }

    void OnPlayerEdit(bool isSuccess)
    {
        // It is about something that he has changed elsewhere, and what he writes here stays.
        if (!btn_save.IsBusy)
            return;
        Wait(false);
        if (!isSuccess)
            return;
        UIManager.Inst.MakeSpecifyToast("savesuccess");
        CloseUIForm();
    }
}
