using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>Who may not come into the room. Those who are marked can be let in again.</summary>
public sealed class UIBlacklist : PopupUIBase
{
    const float Tallest = 624, RowHeight = 156;

    [Bind] readonly Text count = null!;
    [Bind] readonly Button btn_search = null!;
    [Bind] readonly Button btn_editor = null!;
    [Bind] readonly Node Bottom = null!;
    [Bind] readonly Toggle m_SelectAll = null!;
    [Bind] readonly Button btn_cancel = null!;
    [Bind] readonly Button btn_delete = null!;
    [Bind("btn_delete/Label/Text")] readonly Text delete = null!;
    [Bind] readonly List view = null!;

    bool isEdit, isKnown;

    static BlacklistData Data => BlacklistLogic.Inst.LogicData;

    protected override void InitComponent()
    {
        Bind(btn_search, () =>
        {
            CloseUIForm();
            UIManager.Inst.ShowUIForms(UIDataMgr.UIBlacklistSearch);
        });
        Bind(btn_editor, () => Edit(true));
        Bind(btn_cancel, () => Edit(false));
        Bind(btn_delete, () => BlacklistLogic.Inst.RemoveBlacklist(Refresh));
        Bind(m_SelectAll, isOn =>
        {
            BlacklistLogic.Inst.SelectAll(isOn);
            ShowMarks();
        });
        view.Rows(() => isKnown || Data.datas.Count > 0 ? Data.datas : null, static entry => entry.User.UserId, (BlacklistItem row, BlackListMemberV2 entry) => row.Show(entry, isEdit, Data.Has(entry.User.UserId), () =>
        {
            if (Data.Has(entry.User.UserId))
                Data.Remove(entry.User.UserId);
            else
                Data[entry.User.UserId] = entry;
            ShowMarks();
        }));
    }

    protected override void RegisterEvents() => Hear(EventManager.Inst.DateChanged, view.Refresh);

    protected override void UpdateInfo()
    {
        (isEdit, isKnown) = (false, false);
        Data.Clear();
        BlacklistLogic.Inst.RequestBlacklist(() =>
        {
            isKnown = true;
            Refresh();
        });
        Refresh();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Data.Clear();
    }

    void Edit(bool isOn)
    {
        isEdit = isOn;
        Refresh();
    }

    void Refresh()
    {
        if (IsDestroyed)
            return;
        var people = Data.datas.Count;
        isEdit &= people > 0;
        count.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("room_barred_count"), people);
        count.Node.SetActive(people > 0);
        view.Node.SetActive(people > 0);
        view.Node.SizeDelta = view.Node.SizeDelta with { Y = Math.Min(Tallest, people * RowHeight) };
        btn_editor.Node.SetActive(people > 0 && !isEdit);
        Bottom.SetActive(isEdit);
        ShowMarks();
    }

    void ShowMarks()
    {
        var marked = Data.GetKeys.Count;
        m_SelectAll.SetWithoutEvent(marked > 0 && marked == Data.datas.Count);
        btn_delete.Interactable = marked > 0;
        delete.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("room_barred_remove"), marked);
        view.Refresh();
    }
}

/// <summary>Somebody who was kept out, by whom and when.</summary>
public sealed class BlacklistItem : Component
{
    const int LongestName = 12;

    [Bind] readonly Toggle m_Toggle = null!;

    Action? select;

    PlayerDataShow Line => field ??= GetComponent<PlayerDataShow>()!;

    protected override void OnCreated()
    {
        m_Toggle.onChanged.Add(_ => select?.Invoke());
        Node.GetOrAddComponent<Button>().onClick.Add(() =>
        {
            if (m_Toggle.Node.ActiveSelf)
                m_Toggle.IsOn ^= true;
            else
                GetComponentInChildren<HeadInfo>()!.OpenCard();
        });
    }

    public void Show(BlackListMemberV2 entry, bool canSelect, bool isSelected, Action onSelect)
    {
        Line.Show(entry.User, About(entry.OpUser, entry.OpTimestamp));
        m_Toggle.Node.SetActive(canSelect);
        m_Toggle.SetWithoutEvent(isSelected);
        GetComponent<Image>()!.Style = canSelect && isSelected ? "row self" : "row";
        select = onSelect;
    }

    internal static string NameOf(RoomMember? by) => KestroHelper.OptimizeName(by?.Name ?? "", LongestName, true);

    /// <summary>Who did it, and when.</summary>
    internal static string About(RoomMember? by, long seconds) => TextFormat.Fill(LocalizationManager.GetLocalizationData("room_barred_by"),
        NameOf(by), TimeHelper.DayWithTime(seconds * 1000));
}
