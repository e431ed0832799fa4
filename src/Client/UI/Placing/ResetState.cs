using Vorna.Engine;

namespace Vorna;

public sealed class SceneNodeSave
{
    [Bind] public Node sceneNode = null!;
    [Bind] public bool active = false;
}

public sealed class TextSave
{
    [Bind] public Text text = null!;
    [Bind] public string data = "";
}

public sealed class InputFieldSave
{
    [Bind] public InputField inputField = null!;
    [Bind] public string data = "";
}

public sealed class DropdownSave
{
    [Bind] public Dropdown dropdown = null!;
    [Bind] public int value = 0;
}

public sealed class ToggleSave
{
    [Bind] public Toggle toggle = null!;
    [Bind] public bool isOn = false;
}

/// <summary>Puts things back to how the template has them, so that a panel that is used again opens clean.</summary>
public abstract class ResetState : Component
{
    [Bind] readonly List<SceneNodeSave> sceneNodes = [];
    [Bind] readonly List<TextSave> texts = [];
    [Bind] readonly List<InputFieldSave> inputFields = [];
    [Bind] readonly List<DropdownSave> dropdowns = [];
    [Bind] readonly List<ToggleSave> toggles = [];

    /// <summary>A screen can change to what they go back.</summary>
    public IReadOnlyList<ToggleSave> Toggles => toggles;

    protected void Reset(bool withTexts)
    {
        sceneNodes.ForEach(static save => save.sceneNode.SetActive(save.active));
        if (withTexts)
            texts.ForEach(static save => save.text.Content = save.data);
        inputFields.ForEach(static save => save.inputField.Content = save.data);
        dropdowns.ForEach(static save => save.dropdown.Value = save.value);
        toggles.ForEach(static save => save.toggle.IsOn = save.isOn);
    }
}

/// <summary>Each time its node is shown.</summary>
public sealed class ResetOnEnable : ResetState
{
    protected override void OnEnabled() => Reset(withTexts: true);
}

/// <summary>Each time its node is hidden. Texts stay, they are still seen while a window leaves.</summary>
public sealed class ResetOnDisable : ResetState
{
    protected override void OnDisabled() => Reset(withTexts: false);
}
