using System.Text.RegularExpressions;
using Vorna.Engine;

namespace Vorna;

/// <summary>The log, and above it a line in which commands are typed.</summary>
public sealed partial class Reporter : BaseBehaviour
{
    const int Kept = 60;

    public const string CommandButtonName = "Excute";

    [Bind] readonly InputField CommandValue = null!;
    [Bind] readonly Button excute = null!;
    [Bind("excute/Text")] readonly Text excuteText = null!;
    [Bind] readonly Button close = null!;
    [Bind] readonly Node imageBlock = null!;
    [Bind] readonly Text lines = null!;

    readonly Queue<string> last = new();
    readonly Lock gate = new();
    volatile bool hasNews;

    protected override void OnCreated()
    {
        Log.Written += Note;
        excuteText.Content = CommandButtonName;
        excute.onClick.Add(Excute);
        CommandValue.onSubmit.Add(_ => Excute());
        close.onClick.Add(() => Node.SetActive(false));
    }

    protected override void OnDestroyed() => Log.Written -= Note;

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.HideBlock, HideBlock);
        CommandValue.Focus();
    }

    void Excute()
    {
        CommandTools.ExcuteCommand(CommandValue.Content.Replace("ExcuteCommand:", "", StringComparison.Ordinal));
        CommandValue.Content = "";
        CommandValue.Focus();
    }

    void HideBlock(bool isShown) => imageBlock.SetActive(isShown);

    /// <summary>Lines come from any thread.</summary>
    void Note(string text, LogType type, string stackTrace)
    {
        lock (gate)
        {
            if (last.Count == Kept)
                last.Dequeue();
            last.Enqueue($"{(type is LogType.Log ? "" : $"{type}: ")}{Tags().Replace(text, "")}");
        }
        hasNews = true;
    }

    protected override void OnUpdate()
    {
        if (!hasNews)
            return;
        hasNews = false;
        lock (gate)
            lines.Content = string.Join('\n', last.Reverse());
    }

    [GeneratedRegex("</?color[^>]*>")]
    private static partial Regex Tags();
}
