using Vorna.Engine;

namespace Vorna;

/// <summary>A yes/no question. All texts are shown as they stand; an empty one hides its label or button.</summary>
public sealed class YesAndNoData : IQuestion
{
    string IQuestion.Words => title + content;

    static readonly string[] notes = ["ok", "gotit", "got_it"];

    public enum TextType
    {
        Text = 0,
        EmojiText = 1,
    }

    /// <summary>By this name the dialog can be closed from outside.</summary>
    public string tag = "";

    public string title = "";
    public string content = "";
    public string content_slot = "";

    /// <summary>Optional parts of the dialog to show, separated by "|".</summary>
    public string setActiveName = "";

    public string yes = "";
    public string no = "";

    /// <summary>It has been read, and there is nothing else to say to it.</summary>
    public bool IsNote => no.Length == 0 && countdown_yes.Length == 0 && notes.Any(word => yes == LocalizationManager.GetLocalizationData(word));

    /// <summary>How the yes button looks; as the window has it when nothing is said.</summary>
    public string? yesStyle;

    /// <summary>Text id of a yes button that answers by itself after <see cref="countdown"/> seconds.</summary>
    public string countdown_yes = "";

    public int countdown;

    /// <summary>False keeps the dialog open.</summary>
    public Func<bool>? OnYes;

    public Action? OnNo;
    public Action<Node>? OnActiveObject;
    public Action<Node>? OnUIActive;
    public Action<bool>? OnDontPromptAgain;

    /// <summary>Whoever doesn't want it again never sees it again, also tomorrow.</summary>
    public bool isForGood;

    /// <summary>Whether he has to say that he wants it again, and not that he doesn't.</summary>
    public bool isOnceByDefault;

    public TextType contentTextType;

    /// <summary>Alignment of the content, like "center middle".</summary>
    public string textAnchor = "center middle";
}
