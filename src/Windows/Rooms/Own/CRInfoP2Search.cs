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
    [Bind] readonly Button btn_remove = null!;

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
        btn_remove.onClick.Add(AskToClear);
        Result.GetComponent<Button>()!.onClick.Add(CloseMask);
    }

    protected override void OnEnabled()
    {
        Hear(Room.webRoomInfo, OnRoom);
        Hear(Room.roomTypeInfo, OnTypes);
        ShowCount();
    }

    void OnRoom(ClientWebRoomInfo? room) => ShowCount();

    void OnTypes(RespRoomTypeInfo? types) => ShowCount();

    public void ShowCount()
    {
        btn_remove.Node.SetActive(IsMaster);
        var most = Room.GetRoomMaxMember();
        count.Content = most < 0 ? LocalizationManager.GetLocalizationData("room_members") : $"{LocalizationManager.GetLocalizationData("room_members")} {Direction.SignOf(fromRight: false)}{Room.webRoomInfo.Value?.GetMemberCnt():N0} / {most:N0}";
    }

    /// <summary>Only the owner of a castle can clear the list; others learn where they get one.</summary>
    static void AskToClear()
    {
        const int Castle = 5;
        var isCastle = Room.webRoomInfo.Value?.GetRoomType() == Castle;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIYesAndNoTips1, new YesAndNoData
        {
            title = LocalizationManager.GetLocalizationData("note"),
            content = LocalizationManager.GetLocalizationData(isCastle ? "knight_tips3" : "knight_tips4"),
            content_slot = isCastle ? LocalizationManager.GetLocalizationData("knight_tips5") : "",
            yes = LocalizationManager.GetLocalizationData(isCastle ? "eliminate" : "view"),
            no = LocalizationManager.GetLocalizationData("cancel"),
            yesStyle = isCastle ? "btn red" : null,
            OnYes = () =>
            {
                if (isCastle)
                    RoomLogic.Inst.ClearMemberList(1, null);
                else
                    UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomUpgradeKnight);
                return true;
            },
        });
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
            RoomLogic.RequestRoomMemberSearch(Room.roomId, id, found => Show(text, found), () => Forget(text));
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

    /// <summary>Whoever could not be asked for may well be a member.</summary>
    void Forget(string asked)
    {
        if (!IsDestroyed && input.Content == asked)
            HideResult();
    }

    void HideResult()
    {
        member = null;
        Result.SetActive(false);
    }

    public void CloseMask()
    {
        HideResult();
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
