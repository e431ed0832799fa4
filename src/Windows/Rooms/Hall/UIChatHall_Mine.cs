using Vorna;
using Vorna.Engine;
using VornaSwagger;
using Web;

namespace ChatRoom;

/// <summary>The player's own room, and those that he visited, follows or belongs to.</summary>
public sealed class UIChatHall_Mine : UIChatTabBase
{
    const int LongestName = 24, AnyCountry = 1;

    /// <summary>From where the tabs stand under the own room to the upper edge.</summary>
    protected override float EndY => 404;

    [Bind] readonly Node own = null!;
    [Bind] readonly Node none = null!;
    [Bind] readonly Button btnCreate = null!;
    [Bind] readonly Button btnMyRoom = null!;
    [Bind] readonly Image imgHead = null!;
    [Bind] readonly Image imgFlag = null!;
    [Bind("own/txtName")] readonly EmojiText.EmojiText txtName = null!;
    [Bind] readonly CRLabelWidget roomTag = null!;
    [Bind] readonly CRTypeWidget roomType = null!;
    [Bind] readonly CRHotWidget roomHot = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        btnCreate.onClick.Add(CreateMyRoom);
        btnMyRoom.onClick.Add(EnterMyRoom);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Hear(EventManager.Inst.UpdateMyRoom, UpdateMyselfRoom);
        Hear(EventManager.Inst.countryChange, _ => AskAgain());
        Hear<LeaveRoomReason>(EventEnum.ExitChatRoom, _ => AskAgain());
        UpdateMyselfRoom(Data.MyRoom.Value);
    }

    protected override void Ask()
    {
        base.Ask();
        if (Hall.IsShown)
            CRPlazaLogic.Inst.RequestMyRoom();
    }

    /// <summary>He has turned to this page.</summary>
    public override void UpdateView(RoomTab tab)
    {
        base.UpdateView(tab);
        CRPlazaLogic.Inst.RequestMyRoom();
    }

    void UpdateMyselfRoom(RoomView? room)
    {
        own.SetActive(room != null);
        none.SetActive(room == null);
        if (room == null)
        {
            if (Data.HaveInitMyRoom)
                GuideManager.Inst.StartGuide(GuideType.WEAK_GUIDE_CREATE_ROOM, 1);
            return;
        }
        txtName.OptimizeName(room.Name, LongestName);
        roomTag.SetLabel(room.Tag);
        roomType.SetType(room.Type);
        roomHot.SetHot(room.OnlineCnt);
        AssetLoader.GetCountryPic(PlayerData.Inst.GetCountryData(room.Country, AnyCountry)?.flagUrl, imgFlag);
        imgHead.LoadInPlace(room.Image, ResEnum.RoomPic);
    }

    void CreateMyRoom()
    {
        GuideManager.Inst.WeakGuideFinish(GuideType.WEAK_GUIDE_CREATE_ROOM);
        CRPlazaLogic.Inst.RequestCreateMyRoom(room =>
        {
            TrackEventManager.TagClickRoom("create_my_room", "100330", "room_id", $"{room?.RoomId}");
            if (IsDestroyed)
                return;
            UpdateMyselfRoom(room);
            // He finds it here when he comes back.
            if (IsLive)
                EnterMyRoom();
        }, btnCreate.AwaitAnswer());
    }

    static void EnterMyRoom()
    {
        if (Data.MyRoom.Value is { } room)
            UIHelper.EnterChatRoom(room.RoomId, "Mine");
    }
}
