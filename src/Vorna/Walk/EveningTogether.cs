using ChatRoom;
using Vorna.Engine;
using Xclient;

namespace Vorna;

/// <summary>Two people in one room: a red pack drops, both open it, and then the room votes. Both see the same.</summary>
static class EveningTogether
{
    const string RedPack = "/redpack 800", Ready = "Shall we vote?", Done = "I have voted!";

    static RoomData Room => RoomLogic.Inst.LogicData;

    static VoteData Votes => VoteLogic.Inst.LogicData;

    [Way(HasCompany = true, InRealTime = true)]
    public static async Task Owner(Walker me)
    {
        await OwnRoom.Open(me);
        await RoomVisit.TakeSeat(me);
        me.Bring(Visitor, Room.webRoomInfo.Value!.GetName());
        await me.Until("the visitor on a seat", static () => RoomMicLogic.Inst.LogicData.GetUserModelByUid(PlayerData.Inst.id + 1) != null);
        // One of the house's people gives it, so somebody has to be there.
        await me.Until("company", static () => Room.onlineCnt.Value > 2);
        RoomMessageLogic.Inst.RequestChatText(RedPack, []);
        await OpenPack(me);

        await Hear(me, Ready);
        await me.Tap("games");
        await me.See(UIDataMgr.UICRJoyCenter);
        await me.Tap("btn_vote");
        await me.Tap("btn_start");
        await me.Tap("btn_ok");
        await Vote(me, PlayerData.Inst.id + 1);
        await Hear(me, Done);
        me.Pace = me.Speed;
        await me.Until("the result", static () => !Votes.IsRunning && Result != null);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIVoteRankDetails, Result!);
        await me.See(UIDataMgr.UIVoteRankDetails);
    }

    static async Task Visitor(Walker me)
    {
        await me.Go("hall");
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatSearch, null);
        await me.Type("input", me.Words[0]);
        Keys.Press("Return");
        await me.See(UIDataMgr.UIChatSearch, "the room", static () => Scene.Current.Root.GetComponentInChildren<CRSearchWidget>() != null);
        await me.Tap("the room", static () => Scene.Current.Root.GetComponentInChildren<CRSearchWidget>()?.Node);
        await RoomTogether.IsIn(me);
        await RoomVisit.TakeSeat(me);
        await OpenPack(me);
        RoomMessageLogic.Inst.RequestChatText(Ready, []);
        await Vote(me, PlayerData.Inst.id - 1);
        RoomMessageLogic.Inst.RequestChatText(Done, []);
        await me.Until("the result", static () => Result != null);
        await me.See("the room has voted");
    }

    static Task Hear(Walker me, string words) =>
        me.Until($"\"{words}\"", () => RoomMessageLogic.Inst.LogicData.roomMessages.Exists(line => line.msg is NotifySayText said && said.Text == words));

    static NotifyEndVote? Result => RoomMessageLogic.Inst.LogicData.roomMessages.Select(static line => line.msg).OfType<NotifyEndVote>().LastOrDefault();

    /// <summary>Some win the race, some lose it, even with the finger over the button.</summary>
    static async Task OpenPack(Walker me)
    {
        await me.Tap("btn_mail");
        await me.See(UIDataMgr.UIRedPack);
        await me.Tap("btn_open", static () => Shows("Empty"));
        await me.Until("what is in it", static () => Shows("OpenDetails") || Shows("Empty"));
        await me.Pause(3);
        await me.See("opened");
        await me.Tap("btn_details", static () => Scene.Current.Root.All().FirstOrDefault(static node => node.Name is "btn_details" or "btn_details2" && node.ActiveInHierarchy));
        await me.See("who got what");
        UIManager.Inst.CloseUIForms(UIDataMgr.UIRedPack);

        static bool Shows(string face) => UIManager.Inst.GetUI(UIDataMgr.UIRedPack)?.Node.FindBelow(face) is { ActiveInHierarchy: true };
    }

    static async Task Vote(Walker me, int other)
    {
        await me.Until("a vote that runs", static () => Votes.IsRunning);
        await me.Tap("the other's face", () => FaceOf(other));
        await me.Tap("btn_free");
        await me.Until("his vote", static () => Votes.model.Value is { freeTickets: < 5 });
        await me.See("voting");
    }

    static Node? FaceOf(int player) => Scene.Current.Root.FindBelow("players")?.All().FirstOrDefault(node => node.Name == "frame" && node.GetComponentInChildren<HeadInfo>()?.PlayerId == player);
}
