using System.Reflection;

namespace Vorna.Tests.Protocol;

public class MessageTableTests
{
    [Fact]
    public void NewMessagesCarryTheNumberOfTheirCommand()
    {
        Check(HallCommands.Table, "Command");
        Check(GameCommands.Table, "Command");
        Check(PackagedMessages.Table, "messageTypeV2");
    }

    static void Check<TCommand>(MessageTable<TCommand> table, string property) where TCommand : struct, Enum
    {
        foreach (var row in table.Rows)
            foreach (var type in row.Types)
                Assert.Equal((type, (object)row.Command), (type, type.GetProperty(property)!.GetValue(Messages.Create(type))!));
    }

    [Fact]
    public void FindsMessagesByNumberAndName()
    {
        Assert.Equal(typeof(GameHall.LoginRequest), HallCommands.Table[10]?.Request);
        Assert.Equal(typeof(ChessGame.TicketLoginRequest), GameCommands.Table["TicketLogin"]?.Request);
        Assert.Equal(typeof(Xclient.RecCenterRollReq), RoomCommands.Table[4078]?.Request);
        Assert.Equal(typeof(GameHall.SyncTimeResponse), PackagedMessages.Table[MessageTypeV2.SyncTime]?.Reply);
        Assert.Null(HallCommands.Table[4]);
        Assert.Equal(typeof(Web.ReqRoomInfo), Messages.TypeOf("Web.ReqRoomInfo"));
    }

    [Fact]
    public void EveryPathOfTheRoomApiHasItsMessages()
    {
        var paths = typeof(RoomApiProtocal).GetFields().Select(field => (string)field.GetRawConstantValue()!).ToHashSet();
        Assert.Equal(paths, RoomCalls.All.Select(call => call.Path).ToHashSet());
        Assert.Equal("/room/mic_swap_config", RoomCalls.Find(Web.ReqId.MethodMicSwapConfig)?.Path);
        Assert.Null(RoomCalls.Find("/room/unknown"));
        foreach (var method in typeof(RoomApi).GetMethods(BindingFlags.Public | BindingFlags.Static | BindingFlags.DeclaredOnly))
            Assert.Contains(RoomCalls.All, call =>
                (call.Request, call.Reply) == (method.GetParameters()[0].ParameterType, method.ReturnType.GenericTypeArguments[0]));
    }
}
