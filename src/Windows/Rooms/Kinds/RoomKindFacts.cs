using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>How many people, admins and members a kind of rooms holds, and how far it moves up in the lists.</summary>
public sealed class RoomKindFacts : Component
{
    [Bind("Capacity/Text")] readonly Text capacity = null!;
    [Bind("Capacity/word")] readonly Text people = null!;
    [Bind("Admin/Text")] readonly Text admins = null!;
    [Bind("Admin/word")] readonly Text adminsWord = null!;
    [Bind("Member/Text")] readonly Text members = null!;
    [Bind("Member/word")] readonly Text membersWord = null!;
    [Bind("Rank/Text")] readonly Text ranking = null!;
    [Bind("Capacity/more")] readonly Node morePeople = null!;
    [Bind("Admin/more")] readonly Node moreAdmins = null!;
    [Bind("Member/more")] readonly Node moreMembers = null!;

    /// <summary>Rooms for good stand this much higher than their number says.</summary>
    public const int RankOfRooms = 100;

    /// <param name="now">The kind that the room has, with which it is compared.</param>
    /// <param name="rank">In hundredths of an ordinary room.</param>
    public void Show(RoomManage kind, RoomManage? now, int rank)
    {
        capacity.Content = Fill("cr_maxroomusers_desc", kind.MaxLine);
        admins.Content = Fill("cr_maxroomadmins_desc", kind.MaxManager);
        members.Content = Fill("cr_maxroommembers_desc", kind.MaxMember);
        ranking.Content = Fill("cr_maxroomrank_desc", rank);
        people.Content = Fill("kind_people", kind.MaxLine);
        adminsWord.Content = Fill("kind_admins", kind.MaxManager);
        membersWord.Content = Fill("kind_members", kind.MaxMember);
        ShowMore(morePeople, kind.MaxLine - (now?.MaxLine ?? kind.MaxLine));
        ShowMore(moreAdmins, kind.MaxManager - (now?.MaxManager ?? kind.MaxManager));
        ShowMore(moreMembers, kind.MaxMember - (now?.MaxMember ?? kind.MaxMember));
    }

    static string Fill(string key, int value) => TextFormat.Fill(LocalizationManager.GetLocalizationData(key), $"{value:N0}");

    static void ShowMore(Node more, int difference)
    {
        more.SetActive(difference > 0);
        more.FindBelow("sum")!.GetComponent<Text>()!.Content = $"{difference:N0}";
    }
}

/// <summary>A kind of rooms to choose.</summary>
public sealed class RoomUpgradeLevel : Component
{
    [Bind("Selected")] readonly Node m_selected = null!;
    [Bind("MyRoom")] readonly Node m_myRoom = null!;

    Action<RoomUpgradeLevel>? m_click;

    public int GetLevel { get; private set; }

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(() => m_click?.Invoke(this));

    public void InitMyRoom(int level, bool show)
    {
        GetLevel = level;
        m_myRoom.SetActive(show);
    }

    public void SelectLevel(bool select) => m_selected.SetActive(select);

    public void RegisterClick(Action<RoomUpgradeLevel> action) => m_click = action;
}

/// <summary>A thing that comes with a payment: its picture, how many there are or how many days it lasts, and at a tap what it is for.</summary>
public sealed class ItemShow : Component
{
    [Bind] readonly RawImage picture = null!;
    [Bind] readonly Text text = null!;

    string about = "";

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(() =>
    {
        if (about.Length > 0)
            UIHelper.ToastStr(about);
    });

    public void Show(ItemsShowData? item)
    {
        const int day = 24 * 3600;
        Node.SetActive(item != null);
        if (item == null)
            return;
        text.Content = item.time < 1 ? $"×{item.count}" : LocalizationHelper.ToDayText((int)(item.time / day));
        picture.LoadUrl(item.url);
        about = item.item?.Desc ?? "";
    }
}
