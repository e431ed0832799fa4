using System.Buffers.Binary;
using ChatRoom;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// The owner furnishes his room and plays a tone while somebody else is there, who finds the room by its name, drives in, and sees and hears it all.
/// </summary>
static class RoomTogether
{
    const int Cafe = 5, SixSeats = 0;

    const string NewName = "Moon harbour";

    static RoomData Room => RoomLogic.Inst.LogicData;

    [Way(HasCompany = true)]
    public static async Task Owner(Walker me)
    {
        await OwnRoom.Open(me);
        await RoomVisit.TakeSeat(me);
        me.Bring(Visitor, Room.webRoomInfo.Value!.GetName());
        // The server's own people drive in too; whoever he has brought along has the next number.
        await me.Until("the visitor, who drives in", static () => Room.GetUserModelByUid(PlayerData.Inst.id + 1) != null && Scene.Current.Root.GetComponentInChildren<RoomCarShow>() != null);
        await me.Pause(1.6f);
        me.Keep("somebody drives in");

        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomInfoSet);
        await me.See(UIDataMgr.UIChatRoomInfoSet);
        await me.Tap("RoomName");
        await me.See(UIDataMgr.UICRInfoEdit);
        Scene.Current.Root.GetComponentsInChildren<InputField>().Last().Content = NewName;
        await me.Tap("btnSave");
        await me.Until("the new name", static () => Room.webRoomInfo.Value?.GetName() == NewName);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIChatRoomInfoSet);

        var bought = false;
        RoomApi.BuyRoomBackground(new Web.ReqBuyRoomBackground { BackgroundId = Cafe }).Then(_ => bought = true);
        await me.Until("a wall of his own", () => bought);
        BackgroundLogic.Inst.UseSkin(new Web.RoomBackground { Id = Cafe });
        await me.Until("the new wall", static () => BackgroundLogic.Inst.LogicData.ShownHere == Cafe);
        RoomLogic.RequestChangeRoomMode((Xclient.RoomModeType)SixSeats);
        await me.Until("other seats", static () => RoomMicLogic.Inst.LogicData.GetRoomMicNum() == 6);
        await me.See("furnished");

        await PlayTone(me);
        await me.Until("the visitor, who has heard it", static () => Room.onlineCnt.Value <= 1 || RoomMessageLogic.Inst.LogicData.roomMessages.Exists(static line => line.msg is Xclient.NotifySayText { Text: "I hear it!" }));
        await me.See("heard");
    }

    /// <summary>From now on he drives into rooms.</summary>
    public static async Task UseVehicle(Walker me)
    {
        RoomLogic.Inst.RequestRoomCars();
        await me.Until("a vehicle of his own", static () => Room.roomTransportations.Value is { Lists.Count: > 0 });
        RoomLogic.Inst.RequestRoomCarUse(Room.roomTransportations.Value!.Lists[0].CarId);
        await me.Until("the one that he uses", static () => Room.roomTransportations.Value!.CurrentCarId != 0);
    }

    static async Task Visitor(Walker me)
    {
        await me.Go("hall");
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRDecorateCenter, null);
        await me.See(UIDataMgr.UICRDecorateCenter);
        await me.Until("his vehicles", static () => Room.roomTransportations.Value is { Lists.Count: > 0 });
        await me.See("vehicles");
        await UseVehicle(me);
        UIManager.Inst.CloseUIForms(UIDataMgr.UICRDecorateCenter);

        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatSearch, null);
        await me.Type("input", me.Words[0]);
        Keys.Press("Return");
        await me.See(UIDataMgr.UIChatSearch, "the room", static () => Scene.Current.Root.GetComponentInChildren<CRSearchWidget>() != null);
        await me.Tap("the room", static () => Scene.Current.Root.GetComponentInChildren<CRSearchWidget>()?.Node);
        await IsIn(me);
        await me.See("visiting");

        var isHeard = false;
        EventManager.Inst.onPlayerTalking.AddListener((id, volume) => isHeard |= volume > 0 && id != PlayerData.Inst.IDStr);
        await me.Until("the new name, wall and seats", static () => Room.roomModel.Value?.GetName() == NewName && BackgroundLogic.Inst.LogicData.ShownHere == Cafe && RoomMicLogic.Inst.LogicData.GetRoomMicNum() == 6);
        await me.Pause(1);
        await me.See("what the visitor sees");
        await me.Until("the tone", () => isHeard);
        RoomMessageLogic.Inst.RequestChatText("I hear it!", []);
        await me.See("what the visitor hears");
    }

    internal static async Task IsIn(Walker me)
    {
        await me.See(UIDataMgr.UIChatRoom);
        await me.Until("the room", static () => Room is { roomLogined.Value: true, webRoomInfo.Value: not null });
    }

    static async Task PlayTone(Walker me)
    {
        var file = Path.Combine(Directory.CreateTempSubdirectory("vorna-songs").FullName, "Harbour bell.wav");
        File.WriteAllBytes(file, Tone(seconds: 30));
        var song = MusicFolder.Read(file)!;
        RoomMusicLogic.Inst.InsertSong(song);
        RoomMusicLogic.Inst.PlayMusic(song);
        await me.Until("music", static () => RoomMusicLogic.Inst.Data.PlayState == PlayState.Playing);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMusicPlayer);
        await me.See(UIDataMgr.UIMusicPlayer);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMusicPlayer);
    }

    static byte[] Tone(int seconds)
    {
        const int rate = 8000, head = 44, height = 440, loud = 12_000;
        var data = new byte[head + seconds * rate * 2];
        "RIFF"u8.CopyTo(data);
        "WAVEfmt "u8.CopyTo(data.AsSpan(8));
        BinaryPrimitives.WriteInt32LittleEndian(data.AsSpan(4), data.Length - 8);
        BinaryPrimitives.WriteInt32LittleEndian(data.AsSpan(16), 16);
        foreach (var (place, number) in ((int, short)[])[(20, 1), (22, 1), (32, 2), (34, 16)])
            BinaryPrimitives.WriteInt16LittleEndian(data.AsSpan(place), number);
        BinaryPrimitives.WriteInt32LittleEndian(data.AsSpan(24), rate);
        BinaryPrimitives.WriteInt32LittleEndian(data.AsSpan(28), rate * 2);
        "data"u8.CopyTo(data.AsSpan(36));
        BinaryPrimitives.WriteInt32LittleEndian(data.AsSpan(40), data.Length - head);
        for (var i = 0; i < seconds * rate; i++)
            BinaryPrimitives.WriteInt16LittleEndian(data.AsSpan(head + i * 2), (short)(loud * Math.Sin(i * 2 * Math.PI * height / rate)));
        return data;
    }
}
