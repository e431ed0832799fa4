using Vorna.Engine;

namespace Vorna;

/// <summary>One of the pictures that everybody can have.</summary>
public sealed class HeadItem : Button
{
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly Node select = null!;

    public string Url { get; private set; } = "";

    public void Show(Head shown)
    {
        Url = shown.serverUrl;
        head.Show(shown.id, Url);
    }

    public bool IsChosen
    {
        set
        {
            select.SetActive(value);
            GetComponent<Image>()!.Style = value ? "row self" : "card";
        }
    }
}
