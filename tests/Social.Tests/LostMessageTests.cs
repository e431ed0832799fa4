using Vorna.Engine;
using Vorna.LocalServer;
using Xclient;
using Friend = Vorna.LocalServer.Tests.RoomClient;
using Pck = Enums.Pck;

namespace Vorna.Tests;

/// <summary>Something is killed while a message is on its way. It arrives all the same, and once.</summary>
public sealed class LostMessageTests : IDisposable
{
    const double LongestWait = 66;

    readonly TestClient client = new();
    readonly int me, ben;

    public LostMessageTests()
    {
        TestClient.LogIn();
        me = PlayerData.Inst.id;
        client.LinkPhone();
        using (var friend = Ben())
            ben = friend.Id;
        client.Server.Play((Friendships friendships) => friendships.Join(me, ben));
        TestApp.Until(() => GameData.Inst.IsFriend(ben, false) && RoomNet.Inst.Authed);
    }

    public void Dispose() => client.Dispose();

    Friend Ben() => Task.Run(() => Friend.Open(client.Server, "device of Ben")).GetAwaiter().GetResult();

    List<ChatMsgRecord> Conversation => ChatMsgManager.Inst.GetSessionMsgList(ChatMsgManager.MakeSessionId(ben), 0, 50);

    void OpenConversation() => UIManager.Inst.ShowUIForms(UIDataMgr.UIPrivateChatSession, PrivateChatData.With(GameData.Inst.GetGameFriendById(ben)!));

    void Write(string text)
    {
        Hand.Type(UIDataMgr.UIPrivateChatSession, "msgContent", text);
        Hand.Tap(UIDataMgr.UIPrivateChatSession, "btn_send");
    }

    void ComeBack()
    {
        client.Open("first");
        TestClient.LogIn();
        client.LinkPhone();
        TestApp.Until(() => RoomNet.Inst.Authed && GameData.Inst.IsFriend(ben, false));
    }

    void AssertArrivedOnce()
    {
        using var friend = Ben();
        var messages = Task.Run(() => friend.Ask<PullPrivateChatRes>(Pck.PCHATPullMsg, new PullPrivateChatReq { maxTime = 1 })).GetAwaiter().GetResult().Messages;
        Assert.Single(messages, message => message.fromId == me);
    }

    void Receive(string text) => client.Server.Play((PrivateMessages messages) => messages.Say(ben, me, ChatMessageType.TEXT,
        new ChatMessageRecord_Text { from = new MessagePlayer { idx = ben }, content = new MessageContent_Text { msg = text } }));

    [Fact]
    public void Without_a_server_it_waits_as_failed_and_one_tap_sends_it_again()
    {
        OpenConversation();
        client.StopServer();
        TestApp.Until(() => !RoomNet.Inst.Authed);
        Write("Are you there?");
        Assert.Equal("1", Conversation.Single().status);
        TestApp.Run(LongestWait);
        Assert.Equal("-100", Conversation.Single().status);
        Assert.True(Hand.Shows(UIDataMgr.UIPrivateChatSession, "sendStatus/fail"));

        client.StartServer();
        ComeBack();
        OpenConversation();
        Hand.Tap(UIDataMgr.UIPrivateChatSession, "sendStatus/fail");
        TestApp.Until(() => Conversation.Single().status == "0");
        AssertArrivedOnce();
    }

    [Fact]
    public void What_is_written_while_a_new_line_opens_leaves_on_it()
    {
        OpenConversation();
        RoomNet.Inst.Reconnect();
        Write("On my way");
        TestApp.Until(() => Conversation is [{ status: "0" }]);
        AssertArrivedOnce();
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_writer_who_is_killed_before_the_answer_does_not_send_it_twice()
    {
        OpenConversation();
        Hand.Type(UIDataMgr.UIPrivateChatSession, "msgContent", "See you at eight");
        Pointer.Tap(Hand.Part(UIDataMgr.UIPrivateChatSession, "btn_send")!);
        TestApp.Until(() => Conversation.Count == 1, TestApp.Standstill);
        var message = Conversation.Single();
        ChatMsgManager.Inst.SendMsgOverTime(message.msgId);

        ComeBack();
        OpenConversation();
        Hand.Tap(UIDataMgr.UIPrivateChatSession, "sendStatus/fail");
        TestApp.Until(() => Conversation.Single().status == "0");
        AssertArrivedOnce();
    }

    [Fact]
    public void A_reader_without_his_database_gets_it_with_the_next_start()
    {
        SQLiteHelper.Inst.CloseConnection();
        Receive("first");
        TestApp.Run(1);
        ComeBack();
        TestApp.Until(() => Conversation.Count == 1);
        Receive("second");
        TestApp.Until(() => Conversation.Count == 2);
        ComeBack();
        TestApp.Run(1);
        Assert.Equal(2, Conversation.Count);
    }

    [Fact]
    public void A_friend_who_leaves_while_the_conversation_is_open_gets_nothing_and_can_be_asked_again()
    {
        OpenConversation();
        Write("Hello");
        TestApp.Until(() => Conversation is [{ status: "0" }]);
        Assert.False(Hand.Shows(UIDataMgr.UIPrivateChatSession, "btn_add_friend"));
        client.Server.Play((Friendships friendships) => friendships.Part(ben, me));
        client.Server.Play((OnlinePlayers online) => online.Send(me, new GameHall.DelFriendResponse { Player = GameData.Inst.GetGameFriendById(ben) }));
        TestApp.Until(() => Hand.Shows(UIDataMgr.UIPrivateChatSession, "btn_add_friend"));
        Write("Why?");
        TestApp.Until(() => Conversation is [_, { status: "-100" }]);
        Assert.True(Hand.Shows(UIDataMgr.UIPrivateChatSession, "sendStatus/fail"));
        AssertArrivedOnce();
        client.AssertNothingFailed();
    }
}
