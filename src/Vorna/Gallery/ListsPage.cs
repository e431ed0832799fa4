using Vorna.Engine;

namespace Vorna;

/// <summary>Fills the page of the lists: players without end, and something to tap and to hold.</summary>
public sealed class ListsPage : Component
{
    const int Step = 10_000;

    [Bind] readonly LoopViewRefresh rows = null!;
    [Bind] readonly Node target = null!;
    [Bind] readonly Text told = null!;

    int count = Step, rounds, taps;

    protected override void OnCreated()
    {
        rows.RegisterRequestHandler(Refresh, LoadMore, (list, index) => MakeRow(list, index - 1));
        rows.InitView(count);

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

    /// <summary>The first time the next rows don't come.</summary>
    void LoadMore(Action<int> done) => After(1.2f, () =>
    {
        done(0);
        count += Step;
        rows.RefreshView(count);
    });

    ListItem? MakeRow(List list, int index)
    {
        var row = list.NewItem("row");
        if (row == null)
            return null;
        row.Node.Find("name")!.GetComponent<ScrollName>()!.Name = SamplePlayers.NameOf(index);
        row.Node.Find("head")!.FindBelow("face")!.GetComponent<CircleImage>()!.texture = SamplePlayers.FaceOf(index)?.Texture;
        row.Node.Find("note")!.GetComponent<Text>()!.Content = $"{(rounds > 0 ? "✨ " : "")}{index + 1:N0}";
        return row;
    }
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
