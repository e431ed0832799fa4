using Vorna.Engine;

namespace Vorna;

/// <summary>Answers to what is written: the name is shown as others see it, and return sends a line.</summary>
public sealed class WritingPage : Component
{
    const int People = 6, MostLines = 3;

    [Bind("nameField")] readonly EmojiText.EM_EmojiInputFiled nameField = null!;
    [Bind("sayField")] readonly EmojiText.EM_EmojiInputFiled sayField = null!;
    [Bind("sayField")] readonly InputField say = null!;
    [Bind] readonly Text left = null!;
    [Bind("name")] readonly Text shownName = null!;
    [Bind] readonly Node faces = null!;
    [Bind] readonly Node lines = null!;
    [Bind] readonly Node longNames = null!;

    readonly List<string> said = [];

    protected override void OnStarted()
    {
        nameField.RegisterChangeAction(ShowName);
        nameField.SetInputText("Lina 🌹 لينا");
        for (var i = 0; i < People; i++)
            AddFace(i);
        say.onSubmit.Add(_ => Send());
        Show("<color=#1C9DB0>@Omar</color> 🎲🎲!");
        longNames.AddChildsMtp(null, 4, static (row, i) => row.GetComponentInChildren<ScrollName>(withInactive: true)!.Name = SamplePlayers.NameOf(i * 2 + 1));
    }

    void ShowName(string name)
    {
        shownName.Content = name;
        left.Content = $"{KestroHelper.GetEmojiTextLength(name)}/{nameField.MaxCharLength}";
    }

    void AddFace(int index)
    {
        var head = Templates.Create("Blueprints/Widgets/Head", faces)!;
        head.FindBelow("face")!.GetComponent<CircleImage>()!.texture = SamplePlayers.FaceOf(index)?.Texture;
        EventTriggerListener.Get(head).onClick = _ =>
        {
            sayField.m_atUser = $"@{SamplePlayers.NameOf(index)} ";
            say.Focus();
        };
    }

    void Send()
    {
        if (sayField.InputFieldText.Trim().Length > 0)
            Show(sayField.InputFieldText);
        sayField.ClearText();
    }

    void Show(string line)
    {
        said.Add(line);
        lines.AddChildsMtp(null, said.TakeLast(MostLines).ToList(), static (bubble, text, _) => bubble.GetComponentInChildren<Text>(withInactive: true)!.Content = text);
    }
}
