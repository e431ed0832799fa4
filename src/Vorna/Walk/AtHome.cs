using System.Diagnostics;
using ChatRoom;
using Vorna.Engine;
using Vorna.LocalServer;
using Xclient;

namespace Vorna;

/// <summary>
/// An evening of two people at one computer, in the windows and on the server that `play` opens. They meet in a room. Ben, whose window runs the server, closes it;
/// Ana stays, until her window is killed. When she comes back, she is who she was.
/// </summary>
static class AtHome
{
    public const string Name = "home";

    const string Hello = "Here I am, Ben!", Farewell = "Good night, Ana!", Later = "I stay for a while.";

    static readonly TimeSpan glance = TimeSpan.FromMilliseconds(100);

    static RoomMessageData Talk => RoomMessageLogic.Inst.LogicData;

    /// <summary>Opens the windows, one after the other, and says whether all went well.</summary>
    public static async Task<int> Spend(string folder, Arguments arguments)
    {
        var files = Directory.CreateTempSubdirectory("vorna-home-");
        var server = files.CreateSubdirectory("server").FullName;
        var ben = Open(Ben, "ben");
        while (!ben.IsCompleted && !File.Exists(Path.Combine(server, "running.json")))
            await Task.Delay(glance);
        var ana = Open(Ana, "ana");
        string?[] faults =
        [
            await ben == 0 ? null : "Ben's window did not end well",
            await ana is 0 or Trip.Failed ? "Ana did not come to the end of her evening" : null,
            await Open(Return, "ana") == 0 ? null : "Ana did not find herself again",
            Directory.GetFiles(server, "copies/*.db").Length > 0 ? null : "there is no copy of the players",
        ];
        foreach (var fault in faults.OfType<string>())
            Console.Error.WriteLine($"{Name}: {fault}. The logs lie beside the pictures in {folder}.");
        var hasFailed = faults.Any(static fault => fault != null);
        string[] places = [files.FullName, .. new[] { "ben", "ana" }.Select(player => Game.FolderOf(ProfileOf(player)))];
        foreach (var place in places.Where(Directory.Exists))
        {
            if (hasFailed)
                KeepLogs(place, folder);
            Workers.CleanUp(place);
        }
        return hasFailed ? Trip.Failed : 0;

        Task<int> Open(Func<Walker, Task> way, string player) =>
            Walk.Start(Ways.NameOf(way.Method), ["--profile", ProfileOf(player), "--data", server], folder, arguments);

        string ProfileOf(string player) => $"{files.Name}-{player}";
    }

    static void KeepLogs(string from, string to)
    {
        foreach (var log in Directory.GetFiles(from, "*", SearchOption.AllDirectories).Where(static file => Path.GetExtension(file) is ".txt" or ".log"))
            File.Copy(log, Path.Combine(to, $"{Path.GetFileName(from)}-{Path.GetFileName(log)}"), overwrite: true);
    }

    static async Task Ben(Walker me)
    {
        await Enter(me);
        await Hear(me, Hello);
        RoomMessageLogic.Inst.RequestChatText(Farewell, []);
        await me.See("both are here");
    }

    static async Task Ana(Walker me)
    {
        await Enter(me);
        // His window also starts the server, so she can be there first, and he reads nothing that was said before he came.
        await me.Until("Ben", static () => RoomLogic.Inst.LogicData.UsersWithoutMe.Exists(static guest => guest.GetUserId() < ComputerPlayers.FirstId));
        RoomMessageLogic.Inst.RequestChatText(Hello, []);
        await Hear(me, Farewell);
        await me.Until("the server in this window", static () => Game.RunsServer);
        await me.Until("the room on it", static () => RoomNet.Inst.Authed && RoomLogic.Inst.LogicData.roomLogined.Value);
        RoomMessageLogic.Inst.RequestChatText(Later, []);
        await me.Until("her own line", static () => Talk.roomMessages.Exists(static line => line.msg is SayTextRes { Text: Later }));
        HallNet.Inst.SendPlayerSet("", signature: Later);
        await me.Until("her new words about herself", static () => PlayerData.Inst.Signature == Later);
        await me.See("she goes on");
        Workers.Await(TimeSpan.FromSeconds(10));
        Process.GetCurrentProcess().Kill();
    }

    static async Task Return(Walker me)
    {
        await me.Go("hall");
        await me.Until("her words about herself", static () => PlayerData.Inst.Signature == Later);
        await me.See("she is back");
    }

    static async Task Enter(Walker me)
    {
        await me.Go("hall");
        UIHelper.EnterChatRoom(RoomVisit.House);
        await RoomTogether.IsIn(me);
    }

    static Task Hear(Walker me, string words) => me.Until($"\"{words}\"", () => Talk.roomMessages.Exists(line => line.msg is NotifySayText said && said.Text == words));
}
