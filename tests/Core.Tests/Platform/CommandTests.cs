/*
 * Feeds lines to CommandTools.ExcuteCommand and checks what they lead to: the verdict in the log,
 * raised events, server addresses and the stored device id. The constructor starts the program and
 * then listens to its log, from which Run takes the answer to a command.
 */
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>The developer's console.</summary>
public sealed class CommandTests
{
    readonly List<(LogType Type, string Text)> log;

    public CommandTests()
    {
        TestApp.Start();
        log = TestApp.ListenToLog();
    }

    string Run(string line)
    {
        CommandTools.ExcuteCommand(line);
        // Takes the newest entry as the answer, so a command must log its verdict before it
        // returns and log nothing after it.
        return log[^1].Text;
    }

    [Theory]
    [InlineData("", "failno command")]
    [InlineData("levelUp", "failno command")]
    [InlineData("send letter", "failno command")]
    [InlineData("addchest", "ExcuteCommand fail")]
    [InlineData("guest perhaps", "ExcuteCommand fail")]
    [InlineData("guest False", "Success")]
    public void A_line_says_what_became_of_it(string line, string answer) => Assert.Contains(answer, Run(line));

    [Fact]
    public void A_seat_beyond_the_last_dresses_three()
    {
        List<(int, int)> dressed = [];
        EventManager.AddEvent<int, int>(EventEnum.SetPlayerBubble, this, (seat, skin) => dressed.Add((seat, skin)));
        // Seat 7 does not exist, so seats 0, 1 and 2 all get skin 3; seat 1 in the next line is
        // dressed alone.
        Run("skin 2 7 3");
        Run("skin 2 1 3");
        Assert.Equal([(0, 3), (1, 3), (2, 3), (1, 3)], dressed);
    }

    [Fact]
    public void Another_server_and_another_device_are_there_at_the_next_start()
    {
        Run("ip 10.0.0.5");
        Assert.Equal(("ws://10.0.0.5:9003", "ws://10.0.0.5:9012", "ws://10.0.0.5:9004"), (GameDefine.HallIpPort, GameDefine.GameIpPort, GatewayDefine.GatewayUrl));
        Run("setdevice somebody");
        Assert.Equal("somebody", Utils.ReadFileTextFromCache(PersistPathFile.DeviceId));
        Run("dkey");
        // "somebody" has only eight characters, so a match proves that dkey stored a new id.
        Assert.Matches("^[0-9a-zA-Z]{14}$", Utils.ReadFileTextFromCache(PersistPathFile.DeviceId));
    }
}
