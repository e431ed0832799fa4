using System.Collections;
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Nodes;
using Vorna.LocalServer.Tests.Travel;
using Xclient;

namespace Vorna.LocalServer.Tests;

/// <summary>
/// Somebody has written a client of his own. It asks for everything that the server answers, with the numbers of others, counts that make no sense
/// and things that he doesn't own. Nobody else may be worse off; what the server throws fails the test too.
/// </summary>
public sealed class StrangerTests : ServerTests
{
    const int Rounds = 12;

    /// <summary>With these he would only put himself out.</summary>
    static readonly string[] farewells = ["Logout", "Authentication", "Login", "LogOut", "DeleteAccount", "RoomGoto", "AccountRelation"];

    static readonly JsonSerializerOptions json = new() { IncludeFields = true };

    readonly Random random = new(7);
    long[] numbers = [];

    protected override ServerOptions Options => base.Options with { Speed = 0 };

    static bool IsFarewell(string name) => farewells.Any(name.Contains);

    /// <summary>What the server answers, with the kind of message that it takes.</summary>
    static List<(TMark Mark, Type Message)> Marked<TMark>(Func<Type, bool> isMessage) where TMark : Attribute =>
    [
        .. from type in ServiceTypes.In([typeof(ServerHost).Assembly])
           from method in ServiceTypes.MethodsOf(type)
           from mark in method.GetCustomAttributes<TMark>()
           from parameter in method.GetParameters()
           where isMessage(parameter.ParameterType) && !IsFarewell(parameter.ParameterType.Name)
           select (mark, parameter.ParameterType),
    ];

    object? Lie(Type type, int depth = 0)
    {
        var number = numbers[random.Next(numbers.Length)];
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(string))
            return number == 0 ? "" : number < 0 ? "%' <b>\0\u202E😀" : $"{number}";
        if (type.IsEnum)
            return Enum.ToObject(type, (int)number);
        if (type.IsPrimitive)
            return type == typeof(long) ? number : type == typeof(int) ? (int)number : Convert.ChangeType(random.Next(2), type);
        if (type.IsArray || depth > 3 || type.GetConstructor(Type.EmptyTypes) == null)
            return null;

        var made = Activator.CreateInstance(type)!;
        if (made is IList list)
            list.Add(Lie(type.GenericTypeArguments[0], depth));
        foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public))
            field.SetValue(made, Lie(field.FieldType, depth + 1));
        foreach (var property in type.GetProperties().Where(property => made is not IList && property.CanWrite && property.GetIndexParameters().Length == 0))
            property.SetValue(made, Lie(property.PropertyType, depth + 1));
        return made;
    }

    Balance BalanceOf(int player) => host.Play((Purse purse) => purse.BalanceOf(player));

    [Fact]
    public async Task Whoever_lies_in_a_room_harms_nobody()
    {
        using var ana = await RoomClient.Open(host, "device A");
        using var liar = await RoomClient.Open(host, "device B");
        var own = (await ana.Ask<Web.RespCreateRoom>("/room/create", new Web.ReqCreateRoom()))!.Room.RoomId;
        await ana.Ask<LogInRes>(Enums.Pck.RoomLogin, new LogInReq { roomId = own });
        await ana.Ask<MicUpRes>(Enums.Pck.RoomMicUp, new MicUpReq { micOrder = 1 });
        numbers = [ana.Id, own, 100_001, 80_001, 0, 1, 2, 10, -1, int.MinValue, int.MaxValue];
        var before = BalanceOf(ana.Id);
        var answered = Marked<RoomCommandAttribute>(static _ => true).Select(static command => command.Mark.Pck).ToHashSet();

        for (var round = 0; round < Rounds; round++)
        {
            await liar.Ask<LogInRes>(Enums.Pck.RoomLogin, new LogInReq { roomId = own });
            foreach (var row in RoomCommands.Table.Rows.Where(row => row.Request != null && answered.Contains(row.Command) && !IsFarewell($"{row.Command}")))
            {
                await liar.Send(row.Command, Lie(row.Request!)!);
                host.Advance(TimeSpan.FromMilliseconds(50));
            }
        }
        await liar.Ask<LogInRes>(Enums.Pck.RoomLogin, new LogInReq { roomId = own });
        var guest = host.Play((Rooms rooms) => rooms.GuestOf(ana.Id))!;
        Assert.Equal((own, 1, false, false, RoomRole.Owner), (guest.Room.Id, guest.Seat, guest.IsMuted, guest.IsSilenced, guest.Role));
        Assert.Equal(before, BalanceOf(ana.Id));
    }

    [Fact]
    public async Task Whoever_lies_in_the_smaller_games_harms_nobody()
    {
        await host.DisposeAsync();
        File.WriteAllText(Path.Combine(folder.Options.DataFolder, "hall.json"), """{ "games": { "2029": 7 } }""");
        host = await ServerHost.StartAsync(Options);
        using var ana = await TravelLine.Enter(host, "device A");
        using var liar = await TravelLine.Enter(host, "device B");
        ana.Send(new MiniBetGame.LoginRequest { Roomid = 1 });
        await ana.Next<MiniBetGame.QuickEnterRoomResponse>();
        numbers = [ana.Id, 0, 1, 2, 10, 100, -1, int.MinValue, int.MaxValue];
        var before = BalanceOf(ana.Id);

        var messages = Marked<GatewayMessageAttribute>(static type => type != typeof(Connection));
        for (var round = 0; round < Rounds; round++)
        {
            await liar.Connect(host);
            liar.Send(new MiniBetGame.LoginRequest { Roomid = 1 });
            await liar.Next<MiniBetGame.QuickEnterRoomResponse>();
            foreach (var (mark, message) in messages)
            {
                liar.Send(Lie(message)!, type: mark.Command);
                host.Advance(TimeSpan.FromMilliseconds(200));
            }
        }
        Assert.Equal(before, BalanceOf(ana.Id));
    }

    [Fact]
    public async Task Whoever_lies_to_the_web_services_and_in_the_hall_harms_nobody()
    {
        using var ana = (await TestClient.InHall(host, "device A")).Client;
        using var liar = (await TestClient.InHall(host, "device B")).Client;
        numbers = [ana.Id, 0, 1, 2, 10, -1, int.MinValue, int.MaxValue];
        var before = BalanceOf(ana.Id);

        var endpoints = Marked<PostAttribute>(type => type != typeof(ApiCall) && !type.IsAssignableTo(typeof(JsonNode)));
        var handlers = Marked<HandlerAttribute>(type => type != typeof(Connection)).Where(handler => handler.Mark.Socket == SocketKind.Hall).ToList();
        for (var round = 0; round < Rounds; round++)
        {
            foreach (var (mark, model) in endpoints.Where(endpoint => !IsFarewell(endpoint.Mark.Path)))
                await liar.Post(mark.Path, JsonSerializer.SerializeToNode(Lie(model), model, json) as JsonObject ?? []);
            foreach (var (mark, message) in handlers)
            {
                liar.Send(mark, Lie(message)!);
                host.Advance(TimeSpan.FromMilliseconds(50));
            }
        }
        Assert.Equal(before, BalanceOf(ana.Id));
    }
}
