using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Something that others see of the player in rooms.</summary>
/// <param name="Until">Server seconds; 0 for ever.</param>
public sealed record OwnThing(long Id, string Name, string About, string Url, long Until)
{
    public bool IsOver => Until != 0 && Until <= TimeHelper.ServerSeconds;
}

/// <summary>
/// His things of one kind, six on a page. A tap shows one on the stage, and the button below puts it on or takes it off. What has ended is told once.
/// </summary>
public abstract class ThingsPage : Component
{
    const int PageSize = 6;

    /// <summary>How often it is looked whether something has ended, and the pause between two notes about it.</summary>
    const float Beat = 1, Breath = 0.5f;

    [Bind] readonly List view = null!;
    [Bind] readonly Node emptyObject = null!;
    [Bind] readonly Button btn_seeGetIt = null!;
    [Bind] readonly Node stage = null!;
    [Bind] readonly Image picture = null!;
    [Bind] readonly Text itemName = null!;
    [Bind] readonly Text about = null!;
    [Bind] readonly Text left = null!;
    [Bind] readonly Button btn_use = null!;
    [Bind("btn_use/Text")] readonly Text useText = null!;

    readonly OneByOne<OwnThing> byOne = new();
    readonly HashSet<(long, long)> told = [];
    OwnThing? shown;
    bool isOrientation = true;

    public List View => view;

    protected IReadOnlyList<OwnThing> Things { get; private set; } = [];

    /// <summary>The one in use; 0 for none.</summary>
    protected abstract long Current { get; }

    /// <summary>The one on the stage.</summary>
    protected abstract long Selected { get; set; }

    protected abstract void Ask();

    protected abstract void Use(long id);

    /// <summary>Those that have ended since he last looked.</summary>
    protected abstract IEnumerable<OwnThing> TakeEnded();

    protected override void OnCreated()
    {
        view.Tiles(PageSize, () => Things, static thing => thing.Id, (UseShowItem cell, OwnThing thing) =>
        {
            cell.Show(thing.Id, thing.Name, thing.Url, thing.Until, thing.Id == Current, thing.Id == shown?.Id);
            cell.onSelect.Clear();
            cell.onSelect.Add(Select);
        });
        btn_seeGetIt.onClick.Add(() => GetComponentInParent<DecorationCentre>()!.ShowRules());
        btn_use.onClick.Add(() =>
        {
            if (shown != null)
                Use(shown.Id == Current ? 0 : shown.Id);
        });
    }

    protected override void OnEnabled()
    {
        shown = null;
        // What he has seen here stands there until he hears more.
        Redraw();
        Every(Beat, Beat, FollowTime);
    }

    /// <summary>The page is seen now.</summary>
    public void Open() => Ask();

    protected void Show(IEnumerable<OwnThing>? things)
    {
        Things = things?.Where(static thing => !thing.IsOver).ToArray() ?? [];
        // What didn't come is not empty; why it didn't has been said.
        emptyObject.SetActive(things != null && Things.Count == 0);
        view.Node.SetActive(Things.Count > 0);
        Redraw();
        if (!isOrientation || Things.Count == 0)
            return;
        isOrientation = false;
        view.MoveTo(Math.Max(0, Things.Select(static thing => thing.Id).ToList().IndexOf(Selected)) / PageSize);
    }

    protected void Redraw()
    {
        // What he has taken off stays there, so that another tap puts the same on again.
        shown = Find(Selected) ?? Find(Current) ?? Find(shown?.Id) ?? Things.FirstOrDefault();
        view.Refresh();
        stage.SetActive(shown != null);
        btn_use.Node.SetActive(shown != null);
        if (shown == null)
            return;
        picture.LoadUrl(shown.Url);
        itemName.Content = Text.Literal(shown.Name);
        about.Content = Text.Literal(shown.About);
        left.Content = TimeLeft(shown);
        var isUsed = shown.Id == Current;
        btn_use.About = (shown.Id, isUsed);
        useText.Content = LocalizationManager.GetLocalizationData(isUsed ? "things_take_off" : "things_use");
        btn_use.GetComponent<Image>()!.Style = isUsed ? "btn white" : "btn saffron";
    }

    OwnThing? Find(long? id) => Things.FirstOrDefault(thing => thing.Id == id);

    static string TimeLeft(OwnThing thing) => thing.Until == 0 ? LocalizationManager.GetLocalizationData("for_ever") : RoomData.AvailableUtilString(thing.Until);

    void Select(long id)
    {
        if (shown?.Id == id)
            return;
        Selected = id;
        Redraw();
    }

    // What has ended

    void FollowTime()
    {
        if (shown != null)
            left.Content = TimeLeft(shown);
        TellEnded();
    }

    protected void TellEnded()
    {
        var ended = TakeEnded().Where(thing => told.Add((thing.Id, thing.Until))).OrderBy(static thing => thing.Until).ToArray();
        if (ended.Length == 0)
            return;
        Ask();
        byOne.Set(ended, Tell);
        byOne.Execute();
    }

    void Tell(OwnThing thing, Action next) => UIManager.Inst.ShowUIForms(UIDataMgr.UIYesAndNoTips2, new YesAndNoData
    {
        title = LocalizationManager.GetLocalizationData("note"),
        content = TextFormat.Fill(LocalizationManager.GetLocalizationData("things_ended"), thing.Name),
        yes = LocalizationManager.GetLocalizationData("ok"),
        setActiveName = "Thing",
        OnActiveObject = part => ShowEnded(thing, part.GetComponent<Image>()!),
        OnYes = () =>
        {
            RoutineManager.WaitForSeconds(Breath, next);
            return true;
        },
        // The X is an answer too.
        OnNo = () => RoutineManager.WaitForSeconds(Breath, next),
    });

    protected virtual void ShowEnded(OwnThing thing, Image image) => image.LoadUrl(thing.Url);
}
