using System.Globalization;
using ChatRoom;

namespace Vorna;

/// <summary>Two sit in a chat room, and one sings: the other hears him and sees the waves round his head.</summary>
static class Singing
{
    [Way(HasCompany = true)]
    public static async Task Listen(Walker me)
    {
        await Enter(me, 100_001);
        HashSet<string> heard = [];
        EventManager.Inst.onPlayerTalking.AddListener((player, volume) => heard.Add(player));
        me.Bring(Sing, RoomLogic.Inst.LogicData.roomId.ToString(CultureInfo.InvariantCulture));
        await me.Until("a voice", () => heard.Count > 0);
        await me.See("voice");
    }

    /// <summary>In a room of his own, whose seats have cameras, he switches his on.</summary>
    [Way]
    public static async Task Camera(Walker me)
    {
        await OwnRoom.Open(me);
        RoomLogic.RequestChangeRoomMode(Xclient.RoomModeType.ModeSixVideo);
        await me.Until("seats with cameras", RoomLogic.IsVideoMode);
        await RoomVisit.TakeSeat(me);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomMineCard, null);
        await me.See(UIDataMgr.UIRoomMineCard);
        await me.Tap("btn_OpenVideo");
        await me.Until("his camera", () => VideoFactory.Inst.LogicData.myVideoEnable.Value);
        await me.See("camera");
        await me.Tap("Close");
        await me.See("sign");
    }

    static async Task Sing(Walker me)
    {
        VoiceLink.OpenInput = static () => new Tone();
        await Enter(me, long.Parse(me.Words[0], CultureInfo.InvariantCulture));
        await RoomVisit.SitDown(me);
        if (!VideoFactory.Inst.LogicData.myAudioEnable.Value)
            await me.Tap("mic");
        await me.Pause(15);
    }

    static async Task Enter(Walker me, long room)
    {
        await me.Go("hall");
        UIHelper.EnterChatRoom(room);
        await me.See(UIDataMgr.UIChatRoom);
        await me.Until("the people of the room", () => RoomLogic.Inst.LogicData.roomLogined.Value);
    }
}
