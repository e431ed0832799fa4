using System.Numerics;
using System.Text;
using Vorna.Engine;
using Vorna.LocalServer;
using Xclient;

namespace Vorna.Benchmarks;

/// <summary>Somebody who has written to everybody for years.</summary>
static class Chats
{
    const int Conversations = 2000, Lines = 50_000, Portion = 50, Missed = 500;
    const int Friend = 900_000_001;

    static PMessage Line(int writer, int number) => new()
    {
        Head = (int)ChatMessageType.TEXT,
        fromId = writer,
        Time = TimeHelper.ServerMilliseconds - 10_000_000_000 + number * 100_000L,
        Body = Encoding.UTF8.GetBytes(new ChatMessageRecord_Text
        {
            msgId = $"{writer}_{number}",
            from = new MessagePlayer { idx = writer, name = $"Friend {writer % 10_000}", level = writer % 60 },
            content = new MessageContent_Text { msg = number % 4 == 0 ? $"Line {number}: and then he threw a six, and another one, and took both of my pieces. Can you believe it? 😂" : $"Line {number}" },
        }.Write()),
    };

    static void Fill(Stage stage)
    {
        stage.EnterGame("hall").Node.Destroy();
        stage.Until(static () => RoomNet.Inst.Authed);
        for (var number = 0; number < Conversations; number += Portion)
            ChatMsgManager.Inst.ReceiveMessage([.. Enumerable.Range(number, Portion).Select(static place => Line(Friend + 1 + place, place))]);
        for (var number = 0; number < Lines; number += Portion)
            ChatMsgManager.Inst.ReceiveMessage([.. Enumerable.Range(number, Portion).Select(static place => Line(Friend, place))]);
        stage.Wait(1);
    }

    static void Open() => UIManager.Inst.ShowUIForms(UIDataMgr.UIPrivateChatSession,
        new PrivateChatData(new ChatSessionRecord { sessionId = ChatMsgManager.MakeSessionId(Friend) }, new MessagePlayer { idx = Friend, name = "Friend 1" }));

    static double SlowestOf(Stage stage, double seconds, Func<bool>? isDone = null)
    {
        var slowest = 0.0;
        for (var end = Clock.Time + seconds; Clock.Time < end || isDone?.Invoke() == false; Thread.Sleep(1))
            slowest = Math.Max(slowest, stage.Frame().Milliseconds);
        return Math.Round(slowest, 1);
    }

    [Measured("2,000 conversations and one of 50,000 messages open; 500 messages arrive")]
    static IEnumerable<Figure> Opening()
    {
        using var stage = new Stage();
        Fill(stage);
        UIManager.Inst.ShowUIForms(UIDataMgr.UINavBar, MainType.SOCIAL);
        yield return new Figure("slowest frame while the conversations open", SlowestOf(stage, 2), 50);
        Open();
        yield return new Figure("slowest frame while the long one opens", SlowestOf(stage, 2), 50);

        var known = ChatMsgManager.Inst.GetSessionMsgList(ChatMsgManager.MakeSessionId(Friend), 0, 1)[0].seqId;
        var me = PlayerData.Inst.id;
        stage.Play((PrivateMessages messages) =>
        {
            for (var number = 0; number < Missed; number++)
                messages.Say(Friend, me, ChatMessageType.TEXT, new ChatMessageRecord_Text { from = new MessagePlayer { idx = Friend }, content = new MessageContent_Text { msg = $"Where are you? {number}" } });
            return 0;
        });
        yield return new Figure("slowest frame while 500 messages arrive", SlowestOf(stage, 1,
            () => ChatMsgManager.Inst.GetSessionMsgList(ChatMsgManager.MakeSessionId(Friend), 0, 1)[0].seqId >= known + Missed), 50);
    }

    [Moving("a conversation of 50,000 messages scrolls", HasNews = true, IsLong = true)]
    static void Scrolling(Stage stage)
    {
        Fill(stage);
        Open();
        stage.Wait(2);
        var view = Stage.Root.FindBelow("mLoopListView")!.GetComponent<ScrollView>()!;
        var speed = -2500;
        stage.EachFrame = () =>
        {
            if (view.VerticalPosition is <= 0.05f or >= 0.95f)
                speed = view.VerticalPosition >= 0.95f ? 2500 : -2500;
            view.Velocity = new Vector2(0, speed);
        };
    }

    [Moving("a list of conversations scrolls", HasNews = true, IsLong = true)]
    static void Conversing(Stage stage)
    {
        Fill(stage);
        UIManager.Inst.ShowUIForms(UIDataMgr.UINavBar, MainType.SOCIAL);
        stage.Wait(2);
        var view = Stage.Root.FindBelow("m_listView")!.GetComponent<ScrollView>()!;
        var speed = 2500;
        stage.EachFrame = () =>
        {
            if (view.VerticalPosition is <= 0.05f or >= 0.95f)
                speed = view.VerticalPosition >= 0.95f ? 2500 : -2500;
            view.Velocity = new Vector2(0, speed);
        };
    }
}
