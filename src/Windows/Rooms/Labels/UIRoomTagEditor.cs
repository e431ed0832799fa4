using System.Globalization;
using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>Gives somebody a label, or another one.</summary>
public sealed class UIRoomTagEditor : PopupUIBase, IOpensWith<DeckLabelUser?>
{
    [Bind] readonly InputField _input = null!;
    [Bind] readonly EmojiText.EmojiText _name = null!;
    [Bind] readonly Node labels = null!;
    [Bind] readonly Button _savaBtn = null!;

    /// <summary>Who gets another label. Without him the owner types somebody's number.</summary>
    DeckLabelUser? known;

    int _lastSelectLabelID;

    static BindProperty<ClientDeckLabelList> Known => RoomLogic.Inst.LogicData.deckLabelList;

    IEnumerable<LabelItem> _labelList => labels.GetComponentsInChildren<LabelItem>(true);

    protected override void InitComponent()
    {
        Bind(_savaBtn, Save);
        _input.SubmitWith(_savaBtn);
        _input.onChanged.Add(_ => RefreshSave());
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.SelectLabelID, Select);
        Hear(Known, ShowLabels);
    }

    public void Display(DeckLabelUser? user)
    {
        known = user;
        _input.Node.SetActive(known == null);
        _name.Node.SetActive(known != null);
        _input.Content = "";
        if (known != null)
            _name.OptimizeName(known.User.Name ?? "", 16, maxWidth: 760);
        _lastSelectLabelID = known?.Label ?? 0;
        ShowLabels(Known.Value);
        if (Known.Value == null)
            RoomLogic.Inst.RequestReqDeckLabelList();
    }

    /// <summary>They can come after the window, and anew while somebody chooses.</summary>
    void ShowLabels(ClientDeckLabelList? known)
    {
        var all = known?.Labels ?? [];
        foreach (var (place, item) in _labelList.Index())
            item.Show(all.ElementAtOrDefault(place));
        Select(_lastSelectLabelID != 0 ? _lastSelectLabelID : all.FirstOrDefault()?.Id ?? 0);
    }

    void Select(int id)
    {
        _lastSelectLabelID = id;
        foreach (var item in _labelList)
            item.Mark(item.LabelId == id && id != 0);
        RefreshSave();
    }

    void RefreshSave() => _savaBtn.Interactable = _lastSelectLabelID != 0 && (known != null || _input.Content.Length > 0);

    void Save()
    {
        _ = long.TryParse(_input.Content, CultureInfo.InvariantCulture, out var number);
        if (known == null && number <= 0)
            UIHelper.Toast("cr_deck_error3");
        else
            RoomLogic.Inst.RequestReqDeckLabelEdit(known != null ? [known.User.UserId] : [], known != null ? 0 : number, _lastSelectLabelID);
    }
}

/// <summary>One of the labels to choose from.</summary>
public sealed class LabelItem : Component
{
    [Bind] readonly DeckLabelTag tag = null!;
    [Bind] readonly Node _selectImag = null!;

    public int LabelId { get; private set; }

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(() =>
    {
        if (LabelId != 0 && !_selectImag.ActiveSelf)
            EventManager.Inst.SelectLabelID.Invoke(LabelId);
    });

    public void Show(Web.DeckLabel? label)
    {
        LabelId = label?.Id ?? 0;
        Node.SetActive(label != null);
        tag.Show(label);
    }

    public void Mark(bool isChosen)
    {
        _selectImag.SetActive(isChosen);
        GetComponent<Image>()!.Style = isChosen ? "row self" : "row";
    }
}
