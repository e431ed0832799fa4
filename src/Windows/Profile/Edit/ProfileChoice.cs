using Vorna.Engine;

namespace Vorna;

/// <summary>A list from which the player chooses one thing that his page shows.</summary>
public abstract class ProfileChoice<T> : ProfileBox where T : class
{
    [Bind] readonly List Scroll = null!;

    IReadOnlyList<T> all = [];
    int current, chosen;

    protected abstract IReadOnlyList<T> All();

    protected abstract bool IsCurrent(T thing);

    protected abstract void Show(ChoiceRow row, T thing);

    protected abstract void Save(T thing);

    protected override void InitComponent()
    {
        base.InitComponent();
        Scroll.Rows(() => all, static choice => choice, (ChoiceRow row, T choice, int place) =>
        {
            row.Begin(place, place == chosen, Choose);
            Show(row, choice);
        });
    }

    protected override bool IsChanged => chosen != current;

    protected override void Save()
    {
        Wait();
        Save(all[chosen]);
    }

    protected override void UpdateInfo()
    {
        all = All();
        current = chosen = Math.Max(0, all.Index().FirstOrDefault(entry => IsCurrent(entry.Item), (0, null!)).Index);
        OfferToSave();
        Scroll.Refresh();
        Scroll.MoveTo(Math.Max(0, current - 2));
    }

    void Choose(int index)
    {
        chosen = index;
        OfferToSave();
        Scroll.Refresh();
    }
}

/// <summary>One of the things to choose: its picture, its name, and what more there is to say.</summary>
public sealed class ChoiceRow : Component
{
    [Bind] readonly Image picture = null!;
    [Bind] readonly Text label = null!;
    [Bind] readonly Text detail = null!;
    [Bind] readonly Node select = null!;

    int place;
    Action<int> choose = null!;

    public Image Picture => picture;

    public Text Label => label;

    public Text Detail => detail;

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(() => choose(place));

    public void Begin(int place, bool isChosen, Action<int> choose)
    {
        (this.place, this.choose) = (place, choose);
        select.SetActive(isChosen);
        detail.Node.SetActive(!isChosen);
        GetComponent<Image>()!.Style = isChosen ? "row self" : "row";
    }
}
