using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>Who has a label in the player's own room. Several can lose theirs at once.</summary>
public sealed class UIRoomTagSetting : PopupUIBase
{
    const int ManyForVip = 2;

    [Bind] readonly Text count = null!;
    [Bind] readonly Button _editBtn = null!;
    [Bind("_editBtn/icon")] readonly Image _editorImg = null!;
    [Bind] readonly Button _deletBtn = null!;
    [Bind] readonly Button _selectAllBtn = null!;
    [Bind] readonly Node _selectAllobj = null!;
    [Bind] readonly Button _addBtn = null!;
    [Bind] readonly List mLoopListView = null!;

    static RoomData Room => RoomLogic.Inst.LogicData;

    List<DeckLabelUser> Users => Room.deckLabelUserList.Value?.Users ?? [];

    protected override void InitComponent()
    {
        mLoopListView.Rows(() => Room.deckLabelUserList.Value?.Users, static user => user.User.UserId, static (DeckItem row, DeckLabelUser user) => row.SetInfo(user));
        Bind(_editBtn, () => SetMode(!Room._isEditor));
        Bind(_selectAllBtn, SelectAll);
        Bind(_deletBtn, () => RoomLogic.Inst.RequestReqDeckLabelEdit(Room.GetDeletUserList(), 0, 0));
        Bind(_addBtn, Add);
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.DeckLabelItemSelect, OnSelection);
        Hear(EventManager.Inst.userListRefresh, OnEdited);
        Hear(EventManager.Inst.UpdateAccountVIPInfo, AskAgain);
        Hear(Room.deckLabelUserList, OnUsers);
    }

    protected override void RemoveEvents() => Room.ClearDataWhenCloseEditor();

    public override void Display()
    {
        base.Display();
        SetMode(true);
        ShowUsers();
    }

    protected override void Ask() => RoomLogic.Inst.RequestReqDeckLabelUserList();

    void OnUsers(ClientDeckLabelUserList? list) => ShowUsers();

    void ShowUsers()
    {
        count.Content = Room.deckLabelUserList.Value is { } list ? TextFormat.Fill(LocalizationManager.GetLocalizationData("labels_count"), Users.Count, list.Max) : "";
        _editBtn.Node.SetActive(Users.Count > 0);
        mLoopListView.Refresh();
    }

    void SetMode(bool isNormal)
    {
        Room._isEditor = isNormal;
        if (isNormal)
            Room.ClearDataWhenCloseEditor();
        _editorImg.Sprite = Pictures.Load(isNormal ? "Textures/Icons/trash-fill" : "Textures/Icons/x-bold");
        _addBtn.Node.SetActive(isNormal);
        _selectAllBtn.Node.SetActive(!isNormal);
        _deletBtn.Node.SetActive(!isNormal);
        OnSelection();
        EventManager.Inst.DeckLabelEidtor.Invoke(isNormal);
    }

    void SelectAll()
    {
        var isAll = !_selectAllobj.ActiveSelf;
        Room.recodeMakeList.Clear();
        if (isAll)
            Room.recodeMakeList.AddRange(Users.Select(user => (long)user.User.UserId));
        OnSelection();
        EventManager.Inst.DeckLabelSelectAll.Invoke(isAll);
    }

    void OnSelection()
    {
        _deletBtn.Interactable = Room.GetRecodeMaskCount() > 0;
        _selectAllobj.SetActive(Users.Count > 0 && Room.GetRecodeMaskCount() >= Users.Count);
    }

    void OnEdited()
    {
        Room.ClearDataWhenDeletSuccsess();
        if (Users.Count == 0 && !Room._isEditor)
            SetMode(true);
        OnSelection();
        ShowUsers();
    }

    void Add()
    {
        if (Room.deckLabelUserList.Value is not { } list || Users.Count < list.Max)
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomTagEditor, null);
            return;
        }
        var hasMost = list.Vip > ManyForVip;
        UIManager.Inst.ShowUIForms(UIDataMgr.UITripleMsgBox, new MsgBoxInfo
        {
            MsgBoxType = MsgBoxType.OK,
            MsgValueFrom = MsgValueFrom.Toast,
            TextTitle = "ids_ui_note",
            TextValue = "deck_full",
            TextOK = hasMost ? "ok" : "blacklist_upgrade_vip",
            FuncOK = hasMost ? null : () => UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new PelmarStore.StoreParam((PelmarStore.VipType)(list.Vip + 1))),
        });
    }
}

/// <summary>Somebody with a label: it can be changed, or he is chosen to lose it.</summary>
public sealed class DeckItem : Component
{
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly EmojiText.EmojiText playerName = null!;
    [Bind] readonly DeckLabelTag label = null!;
    [Bind] readonly Button _deckEditBtn = null!;
    [Bind] readonly Button _gouxuanBtn = null!;
    [Bind] readonly Node _gouxuanObj = null!;

    DeckLabelUser? user;

    static RoomData Room => RoomLogic.Inst.LogicData;

    protected override void OnCreated()
    {
        _deckEditBtn.onClick.Add(() =>
            UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomTagEditor, user));
        _gouxuanBtn.onClick.Add(Choose);
        GetComponent<Button>()!.onClick.Add(Choose);
    }

    void Choose()
    {
        Room.SetStatusByUid(user!.User.UserId, !Room.GetStatusByUid(user.User.UserId));
        ShowMark(false);
        EventManager.Inst.DeckLabelItemSelect.Invoke();
    }

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.DeckLabelEidtor, ShowMode);
        Hear(EventManager.Inst.DeckLabelSelectAll, ShowMark);
    }

    public void SetInfo(DeckLabelUser value)
    {
        user = value;
        head.Show(value.User.UserId, value.User.Avatar, value.User.SkinId);
        playerName.OptimizeName(value.User.Name ?? "", 16, maxWidth: 400);
        label.Show(value.Label);
        ShowMode(Room._isEditor);
    }

    void ShowMode(bool isNormal)
    {
        _deckEditBtn.Node.SetActive(isNormal);
        _gouxuanBtn.Node.SetActive(!isNormal);
        GetComponent<Button>()!.Enabled = !isNormal;
        ShowMark(false);
    }

    void ShowMark(bool all) => _gouxuanObj.SetActive(user != null && Room.GetStatusByUid(user.User.UserId));
}
