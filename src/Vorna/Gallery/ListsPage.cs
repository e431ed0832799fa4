using Vorna.Engine;

namespace Vorna;

/// <summary>Fills the page of the lists: players without end, and something to tap and to hold.</summary>
public sealed class ListsPage : Component
{
    const int Step = 10_000;

    [Bind] readonly List rows = null!;
    [Bind] readonly Node target = null!;
    [Bind] readonly Text told = null!;

    int count = Step, rounds, taps;

    protected override void OnCreated()
    {
        rows.Rows(() => Enumerable.Range(0, count).ToArray(), static number => number, (ListItem row, int number) =>
        {
            row.Node.Find("name")!.GetComponent<ScrollName>()!.Name = SamplePlayers.NameOf(number);
            row.Node.Find("head")!.FindBelow("face")!.GetComponent<CircleImage>()!.texture = SamplePlayers.FaceOf(number)?.Texture;
            row.Node.Find("note")!.GetComponent<Text>()!.Content = $"{(rounds > 0 ? "✨ " : "")}{number + 1:N0}";
        });
        rows.OnPull(Refresh, LoadMore);
        rows.Refresh();

        var touch = EventTriggerListener.Get(target);
        touch.onClick = _ => told.Content = Texts.Say("gallery_tapped", ++taps);
        touch.onDoubleClick = _ => told.Content = Texts.Say("gallery_tapped_twice");
        touch.onLongPress = (_, seconds) => told.Content = Texts.Say("gallery_held", seconds + touch.durationThreshold is var held ? $"{held:0.0}" : "");
    }

    void Refresh(Action<int> done) => After(1.2f, () =>
    {
        (count, rounds) = (Step, rounds + 1);
        done(0);
    });

    void LoadMore(Action<int> done) => After(1.2f, () =>
    {
        count += Step;
        done(0);
    });
}

/// <summary>Cards in an endless row.</summary>
public sealed class SamplePages : BasePageView<string>
{
    static readonly List<string> pictures = ["trophy", "rocket", "guitar", "rose"];

    protected override List<string> GetActiveList() => pictures;

    protected override ListItem? GetItemByIndex(List view, int index)
    {
        var page = view.NewItem("page");
        var real = CaculateRealIndex(index);
        page?.Node.FindBelow("picture")!.GetComponent<Image>()!.Sprite = Pictures.Load($"Textures/Emoji/{pictures[real]}");
        page?.Node.FindBelow("title")!.GetComponent<Text>()!.Content = Texts.Say("gallery_page", real + 1);
        return page;
    }
}

/// <summary>People of many countries, some with long names.</summary>
static class SamplePlayers
{
    static readonly string[] faces = ["lina", "omar", "sara", "zain", "ana", "rui", "maya", "kofi", "nour", "diego", "bela", "tomas"];

    static readonly string[] names =
    [
        "Lina 🌹", "عمر ملك النرد 👑 لا يخسر أبدًا في ليالي رمضان", "Sara", "Zain the Dice Whisperer of the Eastern Lagoon 🎲🎲", "Ana ♥", "★ Rui ★",
        "Maya from the sunny terrace 🌞 who always brings cake 🎂", "Kofi 🦁", "نور 🌙", "Diego Armando Fernández de la Vega y Montenegro 🎸", "Bela", "Tomás 🚀",
    ];

    public static string NameOf(int index) => names[index % names.Length];

    public static Sprite? FaceOf(int index) => Pictures.Load($"Textures/Emoji/face-{faces[index % faces.Length]}");
}
