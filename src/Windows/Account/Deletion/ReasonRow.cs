using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>A reason to choose. Where the player can use his own words, the row opens for them.</summary>
public sealed class ReasonRow : Component
{
    public const int Other = 11;

    const float Closed = 100, Open = 352;

    [Bind] readonly Button toggle = null!;
    [Bind("toggle/Text")] readonly Text reason = null!;
    [Bind] readonly Image box = null!;
    [Bind] readonly Node tick = null!;
    [Bind] readonly InputField InputField = null!;
    [Bind] readonly Text count = null!;

    bool isChosen, takesWords;

    public new int Id { get; private set; }

    /// <summary>Whether the player can write before he has chosen.</summary>
    public bool StaysOpen { get; set; }

    public void Show(int id, string text, bool takesWords, Action<int> onChosen, Action<string> onTyped)
    {
        (Id, this.takesWords) = (id, takesWords);
        reason.Content = text;
        toggle.onClick.Add(() => onChosen(id));
        InputField.onChanged.Add(words =>
        {
            count.Content = $"{words.Length}/{InputField.CharacterLimit}";
            onTyped(words);
        });
    }

    public bool IsChosen
    {
        get => isChosen;
        set
        {
            isChosen = value;
            var isOpen = takesWords && (value || StaysOpen);
            GetComponent<Image>()!.Style = value ? "row self" : "row";
            box.Style = value ? "check on" : "check";
            tick.SetActive(value);
            if (!value)
                InputField.SetWithoutEvent("");
            InputField.Node.SetActive(isOpen);
            count.Content = $"{InputField.Content.Length}/{InputField.CharacterLimit}";
            Node.SizeDelta = new Vector2(Node.SizeDelta.X, isOpen ? Open : Closed);
        }
    }
}
