using System.Numerics;
using System.Text.Json;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// For developers who write lessons: a tap on any control of the screen shows the step as it would be, and its record goes into the clipboard, ready for the
/// lesson's file.
/// </summary>
public sealed class UITutorialRecord : BaseUI
{
    const string Root = "UICanvas", Click = "Click";

    static readonly JsonSerializerOptions format = new() { IncludeFields = true, DefaultIgnoreCondition = System.Text.Json.Serialization.JsonIgnoreCondition.WhenWritingDefault };

    static readonly AppStatic<TutorialStepConfig?> data = new(static () => null);

    [Bind("mask")] readonly Spotlight nodeMask = null!;
    [Bind("dialog")] readonly Node nodeDialog = null!;
    [Bind("txtContent")] readonly Text txtContent = null!;
    [Bind] readonly Node clickToContinue = null!;
    [Bind] readonly Node finger = null!;
    [Bind("btn_capture")] readonly Button btnCapture = null!;
    [Bind("btn_clear")] readonly Button btnClear = null!;
    [Bind("input_stepId")] readonly InputField inputStepId = null!;

    /// <summary>The control that was touched last.</summary>
    Node? lastObject;

    /// <summary>The last step that was captured.</summary>
    public static TutorialStepConfig? Data => data.Value;

    public override void SetBasicInfo()
    {
        IsStatic = true;
        CurrentUIType.Set(UIFormType.Tutorial, UIFormShowMode.Normal, UIFormLucenyType.None);
    }

    protected override void InitComponent()
    {
        nodeMask.CoversAll = true;
        nodeMask.onClick.Add(() => Touch(Below(Pointer.Position)));
        Bind(btnCapture, Capture);
        Bind(btnClear, Clear);
        inputStepId.onChanged.Add(id => txtContent.Content = LocalizationManager.GetTutorialsString(id));
        clickToContinue.SetActive(false);
        Clear();
    }

    protected override void BeforeHide() => Clear();

    public override bool GoBack()
    {
        CloseUIForm();
        return true;
    }

    /// <summary>The control at a point of the screens below.</summary>
    Node? Below(Vector2 point) => Pointer.Under(point).FirstOrDefault(node => !Belongs(node));

    bool Belongs(Node? node) => node != null && (node == Node || Belongs(node.Parent));

    void Touch(Node? control)
    {
        Clear();
        if (control == null)
            return;
        lastObject = control;
        nodeMask.IsDark = true;
        Capture();
    }

    void Capture()
    {
        data.Value = new TutorialStepConfig
        {
            Id = int.TryParse(inputStepId.Content, out var id) ? id : 0,
            NextCondition = Click,
            HighLightObject = lastObject.Alive() is { } control ? [$"UIRoot/{control.GetUIPath(Root)}"] : [],
        };
        Clipboard.Text = JsonSerializer.Serialize(data.Value, format);
    }

    void Clear()
    {
        lastObject = null;
        nodeMask.IsDark = false;
        nodeMask.Light([]);
        nodeDialog.SetActive(false);
        finger.SetActive(false);
    }

    protected override void OnLateUpdate()
    {
        if (lastObject.Alive() is not { ActiveInHierarchy: true } control)
            return;
        nodeMask.Light([control]);
        nodeMask.PutBeside(nodeDialog, control);
        nodeMask.Point(finger, control);
        nodeDialog.SetActive(true);
        finger.SetActive(true);
    }
}
