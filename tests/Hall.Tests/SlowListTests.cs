using System.Reflection;
using System.Text.RegularExpressions;
using ChatRoom;
using Vorna.Engine;
using Vorna.LocalServer;
using VornaSwagger;
using Xclient;

namespace Vorna.Tests;

/// <summary>On a slow line a window that doesn't know yet says nothing, and not that there is nobody and nothing. New windows of the catalogue are looked at by themselves.</summary>
public sealed partial class SlowListTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    /// <summary>So the parts are called that say it.</summary>
    [GeneratedRegex("[Ee]mpty|[Nn]obody|[Nn]othing|[Nn]one|^(m_|go)?[Nn]o[A-Z_]|[Pp]laceholder|NoData|[Nn]oRecord")]
    private static partial Regex SaysNothing { get; }

    static string[] Lines => [.. new[] { typeof(VornaSwaggerProtocal), typeof(RoomApiProtocal) }.SelectMany(static paths => paths.GetFields()).Where(static path => path.IsLiteral).Select(static path => (string)path.GetRawConstantValue()!),
        .. Enum.GetNames<SocketKind>()];

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Nobody_reads_that_there_is_nothing_before_it_is_known(bool isInRoom)
    {
        TestClient.LogIn();
        client.LinkPhone();
        FindCompany();
        if (isInRoom)
        {
            UIHelper.EnterChatRoom(100_001);
            TestApp.Until(static () => RoomLogic.Inst.LogicData.roomLogined.Value);
        }
        TestApp.Run(2);
        var wrong = CoveredPageTests.Openable.Where(page => page.Data.flag == nameof(UIChatRoom) == isInRoom).SelectMany(Wrong).ToArray();
        Assert.True(wrong.Length == 0, string.Join("\n", wrong));
    }

    [Fact]
    public void The_shelves_of_skins_are_not_called_empty_before_the_skins_have_come()
    {
        TestClient.LogIn();
        TestClient.Settle();
        client.Server.Play(static (LateAnswers late) => Array.ForEach(Lines, late.Hold));
        ThemeManager.Inst.ClearThemeData();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGameTheme, (ThemeType.PlayerInfo, null));
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIGameTheme, "goTabs"));
        Assert.False(Hand.Shows(UIDataMgr.UIGameTheme, "nothing"));

        client.Server.Play(static (LateAnswers late) => Array.ForEach(Lines, late.Release));
        TestApp.Until(static () => ThemeManager.Inst.AllSkins.Any());
    }

    /// <summary>No blank row, no day in 1970, no "0 cards", and nobody is alone before his friends are known.</summary>
    [Theory]
    [InlineData(nameof(UIDataMgr.UIDivision), "rewardList")]
    [InlineData(nameof(UIDataMgr.UIPrizeQuiz), "m_nodeStake")]
    [InlineData(nameof(UIDataMgr.UIPrizeQuizRank), "own")]
    [InlineData(nameof(UIDataMgr.UIGoldPassNotice), "when")]
    [InlineData(nameof(UIDataMgr.UISendBarrage), "cards")]
    [InlineData(nameof(UIDataMgr.UIPullNewUsers), "records/recordEmpty")]
    [InlineData(nameof(UIDataMgr.UIPullNewUsersMore), "empty")]
    public void What_is_not_known_yet_is_not_shown(string window, string part)
    {
        TestClient.LogIn();
        client.LinkPhone();
        TestClient.Settle();
        client.Server.Play(static (LateAnswers late) => Array.ForEach(Lines, late.Hold));
        var page = CoveredPageTests.Openable.First(page => page.Data.name == window);
        UIManager.Inst.ShowUIForms(page);
        var end = Clock.RealTime + 1;
        TestApp.Until(() => Clock.RealTime >= end);
        Assert.False(IsShown());
        client.Server.Play(static (LateAnswers late) => Array.ForEach(Lines, late.Release));
        TestApp.Until(IsShown);

        bool IsShown() => Hand.Part(page.Data, part) is { ActiveInHierarchy: true } node && (node.GetComponent<Text>()?.Content.Length > 0 || node.Children.Any(static child => child.ActiveSelf));
    }

    /// <summary>Whoever has friends, letters and medals finds something everywhere.</summary>
    void FindCompany()
    {
        var me = PlayerData.Inst.id;
        var others = client.Server.Play((ComputerPlayers computers) => computers.All().Take(8).Select(static player => player.Id).ToArray());
        client.Server.Play((Friendships friendships) => Array.ForEach(others[..5], friend => friendships.Join(me, friend)));
        client.Server.Play((Friendships friendships) => Array.ForEach(others[5..], stranger => friendships.Ask(stranger, me)));
        client.Server.Play((Mailbox mailbox) => mailbox.Send(me, "first win"));
        client.Server.Play((Purse purse) => _ = purse.Give(me, "company", Reason.Bought, Amount.Coins(500_000), Amount.Diamonds(50_000), new Amount(GoodsKind.Riches, Count: 100_000)));
    }

    IEnumerable<string> Wrong(UIOpening page)
    {
        client.Server.Play(static (LateAnswers late) => Array.ForEach(Lines, late.Hold));
        UIManager.Inst.ShowUIForms(page);
        var end = Clock.RealTime + 1;
        TestApp.Until(() => Clock.RealTime >= end);
        var early = Told(page.Data).ToDictionary(static node => node, static node => node.GetComponentInChildren<Text>()!.Content);
        client.Server.Play(static (LateAnswers late) => Array.ForEach(Lines, late.Release));
        TestApp.Run(1);
        string[] wrong = [.. early.Keys.Except(Told(page.Data)).Select(node => $"{page.Data}: {node.Path[(node.Path.IndexOf(page.Data.name, StringComparison.Ordinal) + page.Data.name.Length)..]} says \"{early[node]}\" before it is known")];
        UIManager.Inst.DestoryUIForms(page.Data, anim: false);
        TestApp.Run(0.1);
        return wrong;
    }

    static IEnumerable<Node> Told(UIData window) => UIManager.Inst.GetUI(window) is { } open
        ? open.Node.All().Where(static node => node.ActiveInHierarchy && SaysNothing.IsMatch(node.Name) && node.GetComponentInChildren<Text>() is { Enabled: true, Content.Length: > 3 }) : [];
}
