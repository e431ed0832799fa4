using System.Numerics;
using ChatRoom;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>The room that goes on in small floats over every page, and never over what is tapped there. New pages of the catalogue are looked at by themselves.</summary>
public sealed class SmallRoomPlaceTests : IDisposable
{
    const long House = 100_001;

    /// <summary>Cards and rows are larger, and can be tapped beside it.</summary>
    static readonly Vector2 largest = new(540, 320);

    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static Node Floating => Hand.Part(UIDataMgr.UIRoomMinify, "floating")!;

    [Fact]
    public void It_lies_over_no_control_of_any_page()
    {
        ServerTime.Follow(client);
        TestClient.LogIn();
        var covered = CoveredPageTests.Pages.Where(static page => page.Data.flag != nameof(UIChatRoom)).SelectMany(Covered).ToArray();
        Assert.True(covered.Length == 0, string.Join("\n", covered));
    }

    /// <summary>Some pages lead to a table, and he leaves his room for it.</summary>
    static IEnumerable<string> Covered(UIOpening page)
    {
        if (RoomLogic.Inst.LogicData.roomId == 0)
            UIHelper.ReturnToChatRoom(House);
        UIManager.Inst.ShowUIForms(page);
        TestApp.Run(1, 0.1);
        UIManager.Inst.DestroyPopups();
        TestApp.Run(4, 0.1);
        Hand.Draw($"small-room-over-{page.Data.name}");
        string[] covered = UIManager.Inst.GetUI(page.Data) is { } window && Hand.Shows(UIDataMgr.UIRoomMinify, "floating") ? [.. Under(window.Node).Select(control => $"{page.Data}: it lies over {control.Path}")] : [];
        UIManager.Inst.DestoryUIForms(page.Data, anim: false);
        TestApp.Run(0.1);
        return covered;
    }

    static IEnumerable<Node> Under(Node page) => page.GetComponentsInChildren<Selectable>().Select(static control => control.Node)
        .Where(static control => control.Size.X < largest.X && control.Size.Y < largest.Y && Overlap(control.WorldCorners(), Floating.WorldCorners()));

    static bool Overlap(Vector2[] one, Vector2[] other) => one.Min(static corner => corner.X) < other.Max(static corner => corner.X) && other.Min(static corner => corner.X) < one.Max(static corner => corner.X)
        && one.Min(static corner => corner.Y) < other.Max(static corner => corner.Y) && other.Min(static corner => corner.Y) < one.Max(static corner => corner.Y);

    [Fact]
    public void Where_he_has_put_it_it_stays_unless_a_control_lies_there()
    {
        TestClient.LogIn();
        UIHelper.ReturnToChatRoom(House);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPullNewUsers);
        Hand.See(UIDataMgr.UIPullNewUsers, "btn_invite");
        UIManager.Inst.DestroyPopups();
        TestApp.Run(2);
        var invite = Hand.Part(UIDataMgr.UIPullNewUsers, "btn_invite")!;
        var (from, to) = (Floating.LocalToWorld(Floating.Rect.Centre), invite.LocalToWorld(invite.Rect.Centre));
        Pointer.Down(from);
        Pointer.Move(to);
        Pointer.Up(to);
        TestApp.Run(0.5);
        Assert.Contains(invite, Under(UIManager.Inst.GetUI(UIDataMgr.UIPullNewUsers)!.Node));
        var chosen = Floating.AnchoredPosition;
        TestApp.Run(5);
        Assert.Empty(Under(UIManager.Inst.GetUI(UIDataMgr.UIPullNewUsers)!.Node));

        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatSearch, null);
        TestApp.Run(5);
        Assert.Equal(chosen, Floating.AnchoredPosition);
    }
}
