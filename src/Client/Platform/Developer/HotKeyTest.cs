using Vorna.Engine;

namespace Vorna;

/// <summary>Keys for developers, as long as nobody types: F12 opens the console, F2 the slot machine on a day without one.</summary>
public sealed class HotKeyTest : Component
{
    const string Console = "Reporter";
    const int HalfDay = 43_200;

    protected override void OnEnabled() => Keys.Pressed.Add(OnKey);

    protected override void OnDisabled() => Keys.Pressed.Remove(OnKey);

    static bool IsTyping => Pointer.Selected?.GetComponent<InputField>() is { IsFocused: true };

    static void OnKey(KeyPress key)
    {
        if (key.Repeated)
            return;
        if (key.Name == "F12")
            ShowConsole();
        else if (key.Name == "F2" && !IsTyping)
            UIManager.Inst.ShowUIForms(UIDataMgr.UISlotMachine, TimeHelper.ServerSeconds + HalfDay);
    }

    static void ShowConsole()
    {
        if (Scene.Find(Console) is { } open)
            open.SetActive(!open.ActiveSelf);
        else
            Templates.Create("Blueprints/UI/Reporter", Scene.Current.Root)?.Name = Console;
    }
}
