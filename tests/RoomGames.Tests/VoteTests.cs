using ChatRoom;
using Vorna.Engine;
using Xclient;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.Tests;

/// <summary>The owner begins a vote, and people vote for each other until the time is over.</summary>
public sealed class VoteTests : EveningInRoom
{
    static VoteData Votes => VoteLogic.Inst.LogicData;

    static void Prepare()
    {
        Hand.Tap(UIDataMgr.UIChatRoom, "games");
        Hand.Tap(UIDataMgr.UICRJoyCenter, "btn_vote");
        Hand.See(UIDataMgr.UIChatRoom, "btn_start");
    }

    string Start()
    {
        Prepare();
        TestApp.Run(0.5);
        Hand.Draw("prepares");
        Hand.Tap(UIDataMgr.UIChatRoom, "btn_start");
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        var start = Hears<NotifyVoteStart>(Pck.ROOMVoteNotifyStart);
        Assert.Equal((VoteData.count_down_time, 5), (start.Duration, start.freeTickets));
        TestApp.Until(static () => Votes.IsRunning);
        return start.Uuid;
    }

    Code Vote(string vote, long target) => (Code)Asks<SendVoteFreeTicketsRes>(Pck.ROOMVoteSend, new SendVoteFreeTicketsReq { Uuid = vote, Target = target }).Code;

    [Fact]
    public void Everybody_has_five_free_votes_and_gifts_count_too()
    {
        client.LinkPhone();
        var vote = Start();
        for (var given = 0; given < 5; given++)
            Assert.Equal(Code.Succ, Vote(vote, PlayerData.Inst.id));
        Assert.Equal(Code.VoteStateChanged, Vote(vote, PlayerData.Inst.id));
        Hand.Tap(UIDataMgr.UIChatRoom, "btn_free");
        Pointer.Tap(Hand.Part(UIDataMgr.UIChatRoom, "players")![1].Find("frame")!);
        Hand.Tap(UIDataMgr.UIChatRoom, "btn_free");
        TestApp.Until(static () => Votes.model.Value!.freeTickets == 4);
        Hand.Tap(UIDataMgr.UIChatRoom, "btn_rose");
        TestApp.Until(() => Votes.model.Value!.Users.Find(user => user.userId == ben.Id) is { Score: >= 2 });
        TestApp.Run(0.5);
        Hand.Draw("runs");
        client.Server.Advance(TimeSpan.FromSeconds(VoteData.count_down_time));
        var ranks = Hears<NotifyEndVote>(Pck.ROOMVoteNotifyEnd).Users;
        Assert.Equal(ranks.OrderByDescending(static user => user.Score), ranks);
        TestApp.Until(static () => !Votes.IsRunning);
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UIChatRoom, "btn_free"));
        var result = new NotifyEndVote { Uuid = vote };
        result.Users.AddRange(ranks);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIVoteRankDetails, result);
        Hand.See(UIDataMgr.UIVoteRankDetails, "item");
        TestApp.Run(0.5);
        Hand.Draw("result");
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whom_he_has_chosen_is_still_chosen_when_he_comes_back_from_another_page()
    {
        Start();
        TestApp.Run(1);
        Pointer.Tap(Hand.Part(UIDataMgr.UIChatRoom, "players")![1].Find("frame")!);
        ReadAnotherPage();
        Hand.Tap(UIDataMgr.UIChatRoom, "btn_icon");
        Hand.See(UIDataMgr.UIChatRoom, "players");
        Assert.True(Hand.Part(UIDataMgr.UIChatRoom, "players")![1].Find("chosen")!.ActiveSelf);
    }

    [Fact]
    public void Whoever_chooses_who_gets_his_vote_chooses_nobody_who_has_just_sat_down_there()
    {
        Start();
        TestApp.Run(1);
        var place = Hand.Part(UIDataMgr.UIChatRoom, "players")![1].Find("frame")!;
        Assert.False(Surprise.IsAt(place));
        Asks<MicDownRes>(Pck.RoomMicDown, new MicDownReq());
        TestApp.Until(() => !place.ActiveInHierarchy);
        Asks<MicUpRes>(Pck.RoomMicUp, new MicUpReq { micOrder = 1 });
        TestApp.Until(() => place.ActiveInHierarchy);
        Assert.True(Surprise.IsAt(place));
    }

    [Fact]
    public void Only_those_in_charge_begin_one_and_only_those_who_sit_get_votes()
    {
        Assert.Equal(Code.NoRights, (Code)Asks<EnableVoteRes>(Pck.ROOMVoteEnable, new EnableVoteReq()).Code);
        var vote = Start();
        Assert.Equal(Code.NoRights, (Code)Asks<EndVoteRes>(Pck.ROOMVoteEnd, new EndVoteReq { Uuid = vote }).Code);
        Assert.Equal(Code.NoRights, (Code)Asks<ResetVoteRes>(Pck.ROOMVoteReset, new ResetVoteReq()).Code);
        Assert.Equal(Code.Succ, Vote(vote, PlayerData.Inst.id));
        RoomMicLogic.RequestMicDown();
        TestApp.Until(static () => RoomMicLogic.Inst.LogicData.GetMyUserModel() == null);
        Assert.Equal(Code.VoteNotMic, Vote(vote, PlayerData.Inst.id));

        // Whoever closes it finds it again in the list of games.
        Hand.Tap(UIDataMgr.UIChatRoom, "btn_minus");
        Hand.See(UIDataMgr.UIChatRoom, "btn_icon");
        Pointer.Tap(Hand.Part(UIDataMgr.UIChatRoom, "btn_icon")!.Parent!.Find("btn_close")!);
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UIChatRoom, "btn_icon"));
        Hand.Tap(UIDataMgr.UIChatRoom, "games");
        Hand.Tap(UIDataMgr.UICRJoyCenter, "btn_vote");
        Hand.See(UIDataMgr.UIChatRoom, "btn_free");
        Hand.Tap(UIDataMgr.UIChatRoom, "btn_stop");
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        // The guests of the house vote too, so he needn't be the first.
        var ranks = Hears<NotifyEndVote>(Pck.ROOMVoteNotifyEnd).Users;
        Assert.InRange(ranks.Single(static user => user.userId == PlayerData.Inst.id).Score, 1, ranks[0].Score);
        client.AssertNothingFailed();
    }

    /// <summary>Also after the server has been started again.</summary>
    [Fact]
    public void Whoever_has_as_many_votes_as_the_first_stands_behind_him()
    {
        var ranks = client.Server.Play((LocalServer.Rooms rooms) =>
        {
            var (mine, his) = (rooms.GuestOf(PlayerData.Inst.id)!, rooms.GuestOf(ben.Id)!);
            var vote = new LocalServer.RoomVote(mine);
            vote.Add(mine, 1);
            vote.Add(his, 2);
            vote.Add(mine, 1);
            var kept = new LocalServer.RoomVote(mine);
            kept.GoOn(vote.Keep(0), rooms.GuestOf, 0);
            return vote.Ranks.Concat(kept.Ranks).Select(static user => user.userId).ToArray();
        });
        Assert.Equal([ben.Id, PlayerData.Inst.id, ben.Id, PlayerData.Inst.id], ranks);
    }

    [Fact]
    public void Whoever_may_no_longer_begin_one_gives_way_to_the_next()
    {
        Prepare();
        client.Server.Play((LocalServer.Rooms rooms) => (rooms.GuestOf(PlayerData.Inst.id)!.Role, rooms.GuestOf(ben.Id)!.Role) = (LocalServer.RoomRole.Member, LocalServer.RoomRole.Admin));
        Assert.Equal(Code.Succ, (Code)Asks<EnableVoteRes>(Pck.ROOMVoteEnable, new EnableVoteReq()).Code);
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UIChatRoom, "btn_start"));
    }

    [Fact]
    public void Whoever_prepares_one_goes_on_with_it_when_he_comes_back_from_another_page()
    {
        Prepare();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIAuction);
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UIChatRoom, "games"));
        UIManager.Inst.CloseUIForms(UIDataMgr.UIAuction);
        Hand.Tap(UIDataMgr.UIChatRoom, "btn_start");
    }

    [Fact]
    public void Gifts_pass_above_the_open_panel_also_two_at_once()
    {
        Start();
        TestApp.Run(0.5);
        var chat = UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node;
        foreach (var gift in (int[])[1, 2])
        {
            RoomMessageLogic.Inst.LogicData.OnNoticeSendGift(new NotifySendGift
            {
                Gift = new() { Id = gift, Num = 1 },
                Room = new() { Roomid = room },
                User = new() { Userid = ben.Id, Name = "Ben" },
                toUser = new() { Userid = PlayerData.Inst.id, Name = "Ana" },
            });
        }
        TestApp.Until(() => Banners().Length == 2);
        Hand.Draw("gifts over a vote");
        var panel = Hand.Part(UIDataMgr.UIChatRoom, "board")!;
        Assert.All(Banners(), banner => Assert.True(banner.Node.LocalToWorld(banner.Node.Rect.Min).Y >= panel.LocalToWorld(panel.Rect.Max).Y));
        client.AssertNothingFailed();

        RoomMessageGiftBroadcastItem[] Banners() => [.. chat.GetComponentsInChildren<RoomMessageGiftBroadcastItem>()];
    }

    [Fact]
    public void Whoever_comes_back_on_a_new_line_sees_who_sits_there_now()
    {
        Start();
        Assert.True(IsOffered(1));
        RoomNet.Inst.Disconnet();
        TestApp.Until(static () => !RoomLogic.Inst.LogicData.roomLogined.Value);
        // Nobody of the house takes the seat meanwhile.
        TestApp.Server = null;
        Asks<MicDownRes>(Pck.RoomMicDown, new MicDownReq());
        RoomNet.Inst.StartConnect();
        TestApp.Until(static () => RoomLogic.Inst.LogicData.roomLogined.Value, TestApp.Standstill);
        Assert.Equal((true, false), (IsOffered(0), IsOffered(1)));

        static bool IsOffered(int seat) => Hand.Part(UIDataMgr.UIChatRoom, "players")![seat].Find("frame")!.ActiveSelf;
    }
}
