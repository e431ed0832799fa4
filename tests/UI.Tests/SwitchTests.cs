using ChatRoom;
using Vorna.Engine;
using Xclient;

namespace Vorna.Tests;

public sealed class SwitchTests : IDisposable
{
    readonly OwnTemplates templates = new();

    public void Dispose() => templates.Dispose();

    static string Shown(Node parent) => string.Concat(parent.Children.Where(child => child.ActiveSelf).Select(child => child.Name));

    [Theory]
    [InlineData("", 1, "b")]
    [InlineData("""containLess="true" """, 1, "ab")]
    [InlineData("""otherwise="d" """, 7, "d")]
    [InlineData("""otherwise="d" """, 2, "c")]
    public void A_number_chooses_what_is_seen(string attributes, int index, string expected)
    {
        var chooser = templates.Make($"""<Node><ActiveSceneNodeByIndex sceneNodes="a b c" {attributes}/><Node name="a"/><Node name="b"/><Node name="c"/><Node name="d" active="false"/></Node>""")
            .GetComponentInChildren<ActiveSceneNodeByIndex>()!;
        chooser.Show(index);
        Assert.Equal(expected, Shown(chooser.Node));
    }

    [Fact]
    public void A_number_without_a_node_hides_all_until_another_comes()
    {
        var chooser = templates.Make("""<Node><ActiveSceneNodeByIndex sceneNodes="a"/><Node name="a"/></Node>""").GetComponentInChildren<ActiveSceneNodeByIndex>()!;
        chooser.Show(-1);
        Assert.False(chooser.Node.ActiveSelf);
        chooser.Show(0);
        Assert.True(chooser.Node.ActiveSelf);
    }

    [Theory]
    [InlineData("false", "a", "c")]
    [InlineData("true", "b", "bc")]
    public void Only_one_side_is_there(string weightA, string shown, string expectedAfterC)
    {
        var page = templates.Make($"""<Node name="sides"><ActiveSceneNodeByMutex objectA="a" objectB="c" weightA="{weightA}"/><Node name="a" active="false"/><Node name="b"/><Node name="c"/></Node>""");
        var sides = page.Find("sides")!;
        sides.Find("b")!.SetActive(shown == "b");
        sides.Find("a")!.SetActive(true);
        Assert.DoesNotContain("c", Shown(sides));
        sides.Find("a")!.SetActive(false);
        Assert.Equal(expectedAfterC, Shown(sides));
    }

    [Fact]
    public void Some_things_are_there_for_one_arrangement_of_seats_only()
    {
        var place = templates.Make("""<Node><Node name="stage"><ActiveSceneNodeByRoomMode target="MainVideo"/></Node><Node name="usual"><ActiveSceneNodeByRoomMode target="MainVideo" isSetActive="false"/></Node></Node>""");
        Assert.Equal("usual", Shown(place.FindBelow("stage")!.Parent!));
        RoomMicLogic.Inst.LogicData.SetRoomMicType(RoomMicType.MainVideo, isInit: true);
        Assert.Equal("stage", Shown(place.FindBelow("stage")!.Parent!));
    }

    [Fact]
    public void A_menu_goes_when_somebody_presses_beside_it()
    {
        var page = templates.Make("""<Node at="stretch"><Image name="menu" fill="white" size="200,200"><EmptyClickClose/><Button name="choice" fill="leaf" size="80,80"/></Image></Node>""");
        var menu = page.FindBelow("menu")!;
        TestApp.Run(0.2);
        Pointer.Tap(page.FindBelow("choice")!);
        Assert.True(menu.ActiveSelf);
        Pointer.Tap(menu.LocalToWorld(new(menu.Rect.Max.X + 50, 0)));
        TestApp.Run(0.5);
        Assert.False(menu.ActiveSelf);
    }

    [Theory]
    [InlineData(90_061, "1\u00A0day 01:01:01")]
    [InlineData(3_600, "01:00:00")]
    [InlineData(180_000, "2\u00A0days 02:00:00")]
    public void Days_are_counted_in_words(int seconds, string expected)
    {
        var clock = templates.Make("""<Node><TimeDisplay text="left"/><Text name="left"/></Node>""").GetComponentInChildren<TimeDisplay>()!;
        clock.time = TimeHelper.ServerSeconds + seconds;
        clock.PlayCountDown();
        Assert.Equal(expected, clock.Node.FindBelow("left")!.GetComponent<Text>()!.Content);
    }

    [Fact]
    public void A_node_follows_another_one_by_its_key()
    {
        var page = templates.Make("""<Node><Node name="purse" pos="30,40"><SceneNodeSet/></Node><Node name="coin"><SceneNodeUpdatePosition updateKey="purse"/></Node></Node>""");
        Assert.Equal(page.FindBelow("purse")!.Position, page.FindBelow("coin")!.Position);
        page.FindBelow("purse")!.Destroy();
        TestApp.Run(0.1);
        Assert.Null(SceneNodeFinder.Inst.Find("purse"));
    }

    [Fact]
    public void What_is_seen_now_and_then_comes_so_often_and_goes_by_itself()
    {
        var offer = templates.Make("""<Node name="offer" active="false"><ActiveSceneNodeByPlayerPrefs key="offer" inAppShowCount="2"/></Node>""").Find("offer")!;
        var rule = offer.GetComponent<ActiveSceneNodeByPlayerPrefs>()!;
        Assert.True(rule.Refresh());
        TestApp.Run(6);
        Assert.False(offer.ActiveSelf);
        Assert.True(rule.Refresh());
        Assert.False(rule.Refresh());
        Assert.False(offer.ActiveSelf);
    }

    [Fact]
    public void What_was_seen_within_hours_does_not_come_again()
    {
        var rule = templates.Make("""<Node><ActiveSceneNodeByPlayerPrefs key="hint" showTimeHourInterval="24"/></Node>""").GetComponentInChildren<ActiveSceneNodeByPlayerPrefs>()!;
        Assert.True(rule.Refresh());
        Assert.False(rule.Refresh());
    }

    [Theory]
    [InlineData(RoomEnum.UserRoleEnum.Owner, "ac")]
    [InlineData(RoomEnum.UserRoleEnum.Member, "bc")]
    [InlineData(RoomEnum.UserRoleEnum.Guest, "b")]
    public void Some_things_are_only_for_some_people_in_a_room(RoomEnum.UserRoleEnum role, string expected)
    {
        RoomLogic.Inst.LogicData.userModel.SilentValue = new ClientUserModel(new UserModel { Userid = 7, userRole = (int)role, memberLevel = 12 });
        var page = templates.Make("""
            <Node name="page">
              <Node name="a"><ActiveSceneNodeByRole userRole="Owner,Admin"/></Node>
              <Node name="b"><ActiveSceneNodeByRole userRole="Owner,Admin" isSetActive="false"/></Node>
              <Node name="c"><ActiveSceneNodeByClubLevel level="10"/></Node>
            </Node>
            """);
        Assert.Equal(expected, Shown(page.Find("page")!));
    }

    [Theory]
    [InlineData("false", "c")]
    [InlineData("true", "abc")]
    public void Some_things_come_and_go_together(string any, string expected)
    {
        RoomLogic.Inst.LogicData.userModel.SilentValue = new ClientUserModel(new UserModel { Userid = 7, userRole = (int)RoomEnum.UserRoleEnum.Owner });
        var page = templates.Make($"""
            <Node name="page">
              <Node name="a"><ActiveSceneNodeByRole userRole="Owner" group="c"/></Node>
              <Node name="b"><ActiveSceneNodeByRole userRole="Guest" group="c"/></Node>
              <Node name="c"><ActiveGroup any="{any}"/></Node>
            </Node>
            """);
        Assert.Equal(expected, Shown(page.Find("page")!));
    }
}
