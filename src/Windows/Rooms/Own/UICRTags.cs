using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>One choice out of a few: what the room is about, who may sit down, or how a member leaves.</summary>
public sealed class UICRTags : PopupUIBase, IOpensWith<CRTagsPanelType>
{
    const int None = -1;

    [Bind("Title")] readonly Text m_txtTitle = null!;
    [Bind] readonly Node options = null!;
    [Bind] readonly Button btn_save = null!;

    CRTagsPanelType m_panelType;
    List<string> m_tags = [];
    int m_index, m_newIndex;

    static RoomData Room => RoomLogic.Inst.LogicData;

    static CRPlazaData Plaza => CRPlazaLogic.Inst.LogicData;

    protected override void InitComponent() => Bind(btn_save, Save);

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.OnCrTagEdit, OnEdit);
        Hear(Room.roomLogined, OnLine);
    }

    /// <summary>What got lost with the last line can be saved again.</summary>
    void OnLine(bool isIn)
    {
        if (isIn)
            Draw();
    }

    public void Display(CRTagsPanelType arg)
    {
        m_panelType = arg;
        string title;
        (title, m_tags, m_index) = m_panelType switch
        {
            CRTagsPanelType.Join => ("cr_unjoin_title", Texts("cr_unjoin", "cr_unjoinunfollow"), None),
            CRTagsPanelType.WhoSpeak => ("room_who_speaks", Texts("cr_everyone", "cr_memberonly"), Room.roomModel.Value?.GetAllowAllLive() == true ? 0 : 1),
            _ => ("room_tag", Plaza.GetLabelStrs(), Plaza.Labels?.FindIndex(label => label.Id == Room.webRoomInfo.Value?.GetRoomTag()) ?? None),
        };
        m_txtTitle.Content = LocalizationManager.GetLocalizationData(title);
        m_newIndex = m_panelType == CRTagsPanelType.Join ? 0 : m_index;
        Draw();
        // Who hasn't been in the hall of the rooms doesn't know them yet.
        if (m_panelType == CRTagsPanelType.Tag && Plaza.Labels == null)
            CRPlazaLogic.Inst.RequestLabel(this.WhileOpen(() =>
            {
                if (Plaza.Labels != null)
                    Display(m_panelType);
            }));
    }

    static List<string> Texts(params string[] keys) => [.. keys.Select(key => LocalizationManager.GetLocalizationData(key))];

    void Draw()
    {
        btn_save.Interactable = m_newIndex != m_index;
        options.ShowRows(m_tags, (row, text) =>
        {
            var place = m_tags.IndexOf(text);
            row.FindBelow("Text")!.GetComponent<Text>()!.Content = text;
            row.FindBelow("selector")!.SetActive(place == m_newIndex);
            var button = row.GetComponent<Button>()!;
            row.GetComponent<Image>()!.Style = place == m_newIndex ? "row self" : "row";
            button.onClick.Clear();
            button.onClick.Add(() => Choose(place));
        });
    }

    void Choose(int place)
    {
        m_newIndex = place;
        Draw();
    }

    void Save()
    {
        // Whoever is asked first can think better of it, whichever way he closes the question.
        btn_save.Interactable = m_panelType == CRTagsPanelType.Join;
        switch (m_panelType)
        {
            case CRTagsPanelType.WhoSpeak:
                RoomMicLogic.RequestMicAllowGuest(m_newIndex == 0);
                break;
            case CRTagsPanelType.Join:
                var alsoFollow = m_newIndex == 1;
                UIHelper.ShowUINormalSelect(alsoFollow ? "cr_unjoinunfollowtip1" : "cr_unjointip", () =>
                {
                    btn_save.Interactable = false;
                    RoomLogic.RequestMemberUnJoin(alsoFollow);
                }, null, MsgValueFrom.Toast);
                break;
            default:
                if (Plaza.GetLableByName(m_tags[m_newIndex]) is { } label)
                    CRPlazaLogic.RequestUpdateRoomTag((int)label.Id, (success, _) => OnEdit(success));
                break;
        }
    }

    void OnEdit(bool success)
    {
        if (IsDestroyed || !Node.ActiveInHierarchy)
            return;
        if (success)
        {
            UIHelper.Toast(m_panelType == CRTagsPanelType.Join ? "cr_operatesuc" : "savesuccess");
            CloseUIForm();
            return;
        }
        btn_save.Interactable = m_index != m_newIndex;
        // Of the others the room has said why.
        if (m_panelType == CRTagsPanelType.Tag)
            UIHelper.Toast("changeProfileError");
    }
}
