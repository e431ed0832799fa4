using Vorna;
using Web;

namespace ChatRoom;

// The player's own room.
public sealed partial class CRPlazaLogic
{
    /// <summary>Asks for the own room; the answer is empty for who has none.</summary>
    public void RequestMyRoom(Action<RoomView?>? succs = null, Action? fail = null) =>
        RoomApi.RoomFind(new ReqFindMyRoom()).Then(reply =>
        {
            KeepMyRoom(reply.Room, succs);
            EventManager.Inst.UpdateMyRoom.Invoke(reply.Room);
        }).Catch(x =>
        {
            fail?.Invoke();
            Report($"RequestMyRoom error:{x}");
        });

    public void RequestCreateMyRoom(Action<RoomView?>? succs = null, Action? ended = null) =>
        RoomApi.RoomCreate(new ReqCreateRoom { Name = "", Avatar = "" }).Then(reply => KeepMyRoom(reply.Room, succs)).Catch(static x => Report($"RequestCreateMyRoom error:{x}")).Finally(ended);

    void KeepMyRoom(RoomView? room, Action<RoomView?>? succs)
    {
        LogicData.MyRoom.Value = room;
        LogicData.HaveInitMyRoom = true;
        succs?.Invoke(room);
    }

    // Its settings. The room in which the player is shows them at once.

    enum Setting { Name = 1, Picture = 2, Notice = 3, Label = 4, Dues = 6 }

    public static void RequestUpdateRoomName(string name) => Update(Setting.Name, new ReqUpdateRoomSetting { Name = name }, reply =>
    {
        Show(info => info.SetRoomName(name), view => view.SetName(name));
        EventManager.Inst.OnCrInfoEdit.Invoke(true, reply);
    }, reply => EventManager.Inst.OnCrInfoEdit.Invoke(false, reply), TellFailure);

    public static void RequestUpdateRoomAcc(string acc) => Update(Setting.Notice, new ReqUpdateRoomSetting { Notice = acc }, reply =>
    {
        if (Room.IsOwn)
            Room.OnChangeRoomNotice(acc);
        EventManager.Inst.OnCrInfoEdit.Invoke(true, reply);
    }, reply => EventManager.Inst.OnCrInfoEdit.Invoke(false, reply), TellFailure);

    static void TellFailure(int code) => EventManager.Inst.OnCrInfoEdit.Invoke(false, new RespUpdateRoomSetting { Succ = code });

    public static void RequestUpdateRoomTag(int tag, Action<bool, RespUpdateRoomSetting?>? handler) => Update(Setting.Label, new ReqUpdateRoomSetting { Label = tag }, reply =>
    {
        Show(info => info.SetRoomTag(tag));
        handler?.Invoke(true, reply);
    }, reply => handler?.Invoke(false, reply), _ => handler?.Invoke(false, null));

    public static void RequestUpdateRoomFee(int fee, Action<bool>? hanlder) => Update(Setting.Dues, new ReqUpdateRoomSetting { Dues = fee }, _ =>
    {
        Show(info => info.SetDues(fee));
        hanlder?.Invoke(true);
    }, _ => hanlder?.Invoke(false), _ => hanlder?.Invoke(false));

    /// <param name="localPic">The same picture on this machine: the room shows it at once.</param>
    public static void RequestUpdateRoomPic(string pic, string localPic, Action<bool, RespUpdateRoomSetting?, int>? hanlder) =>
        Update(Setting.Picture, new ReqUpdateRoomSetting { Image = pic }, reply =>
        {
            Show(info => info.SetRoomPic(localPic), view => view.SetRoomPic(localPic));
            // Friends who are sent the room need the server's address, and not a file of this computer.
            if (Room.IsOwn)
                RoomLogic.Inst.RequestRoomInfo(Room.roomId);
            hanlder?.Invoke(true, reply, 0);
        }, reply => hanlder?.Invoke(false, reply, 0), code => hanlder?.Invoke(false, null, code));

    static void Update(Setting setting, ReqUpdateRoomSetting request, Action<RespUpdateRoomSetting> accepted, Action<RespUpdateRoomSetting> refused, Action<int> failed)
    {
        request.UpdateTypes = [(int)setting];
        RoomApi.RoomSettingUp(request).Then(reply => (reply.Succ == 1 ? accepted : refused)(reply)).Catch(x => failed(Util.CRRoomErrorCode(x)));
    }

    /// <summary>Unless he has gone into somebody else's room meanwhile.</summary>
    static void Show(Action<ClientWebRoomInfo> info, Action<ClientRoomView>? view = null)
    {
        if (!Room.IsOwn)
            return;
        if (Room.webRoomInfo.Value is { } page)
        {
            info(page);
            Room.webRoomInfo.ForceUpdate();
        }
        if (view != null && Room.roomModel.Value is { } model)
        {
            view(model);
            Room.roomModel.ForceUpdate();
        }
    }
}
