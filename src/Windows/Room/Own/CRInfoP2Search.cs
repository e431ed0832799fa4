using System.Globalization;
using Vorna;
using Vorna.Engine;
using Web;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

/// <summary>How many belong to the room, and a member found by his number.</summary>
public sealed class CRInfoP2Search : Component
{
    [Bind] readonly Text count = null!;
    [Bind] readonly Button Que = null!;
    [Bind] readonly InputField input = null!;
    [Bind] readonly Button EmptySearch = null!;

    RoomMember? member;

    static RoomData Room => RoomLogic.Inst.LogicData;

    static bool IsMaster => Room.webRoomInfo.Value?.GetIsHost() == true;

    Node Result => field ??= Node.Parent!.Find("result")!;

    CRInfoMemberItem Row => field ??= Result.Find("found")!.GetComponent<CRInfoMemberItem>()!;

    protected override void OnCreated()
    {
        Que.onClick.Add(() => UIManager.Inst.ShowUIForms(UIDataMgr.UICRMemberTip));
        EmptySearch.onClick.Add(Search);
        input.onSubmit.Add(_ => Search());
        Result.GetComponent<Button>()!.onClick.Add(CloseMask);
    }

    protected override void OnEnabled()
    {
        Room.webRoomInfo.OnValueChanged += OnRoom;
        Room.roomTypeInfo.OnValueChanged += OnTypes;
        ShowCount();
    }

    protected override void OnDisabled()
    {
        Room.webRoomInfo.OnValueChanged -= OnRoom;
        Room.roomTypeInfo.OnValueChanged -= OnTypes;
    }

    void OnRoom(ClientWebRoomInfo? room) => ShowCount();

    void OnTypes(RespRoomTypeInfo? types) => ShowCount();

    public void ShowCount()
    {
        var most = Room.GetRoomMaxMember();
        count.Content = most < 0 ? LocalizationManager.GetLocalizationData("room_members") : $"{LocalizationManager.GetLocalizationData("room_members")} {Room.webRoomInfo.Value?.GetMemberCnt():N0} / {most:N0}";
    }

    void Search()
    {
        if (input.Content.Length == 0)
        {
            UIManager.Inst.ToastByID("emptyInput");
            return;
        }
        var text = input.Content;
        if (long.TryParse(text, CultureInfo.InvariantCulture, out var id))
            RoomLogic.RequestRoomMemberSearch(Room.roomId, id, found => Show(text, found), () => Show(text, null));
        else
            Show(text, null);
    }

    void Show(string asked, RoomMember? found)
    {
        if (IsDestroyed || input.Content != asked)
            return;
        member = found;
        Result.SetActive(true);
        Row.Node.SetActive(found != null);
        Result.Find("none")!.SetActive(found == null);
        if (found != null)
            Row.SetInfo(found, IsMaster);
    }

    public void CloseMask()
    {
        member = null;
        Result.SetActive(false);
        input.SetWithoutEvent("");
    }

    public void ShowRole(long id, UserRoleEnum role)
    {
        if (member?.UserId != id)
            return;
        member.Role = (int)role;
        Show(input.Content, role == UserRoleEnum.Guest ? null : member);
    }
}
