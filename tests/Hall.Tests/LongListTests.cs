using ChatRoom;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>Whoever comes to the end of a list gets more, if there is more, and its owner is asked once. New windows of the catalogue are looked at by themselves.</summary>
public sealed class LongListTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void No_list_asks_twice_what_comes_next(bool isInRoom)
    {
        TestClient.LogIn();
        client.LinkPhone();
        if (isInRoom)
        {
            UIHelper.EnterChatRoom(100_001);
            TestApp.Until(static () => RoomLogic.Inst.LogicData.roomLogined.Value);
        }
        TestApp.Run(2);
        var asked = new List<string>();
        foreach (var page in CoveredPageTests.Openable.Where(page => page.Data.flag == nameof(UIChatRoom) == isInRoom))
        {
            UIManager.Inst.ShowUIForms(page);
            var lists = UIManager.Inst.GetUI(page.Data)?.Node.GetComponentsInChildren<List>(withInactive: true).Where(static list => list.LoadTip.LoadsWhenSeen || list.RefreshTip.LoadsWhenSeen).ToArray() ?? [];
            foreach (var list in lists)
                foreach (var tip in (ListTip[])[list.RefreshTip, list.LoadTip])
                    if (tip is { LoadsWhenSeen: true, Request: { } request })
                        tip.Request = done =>
                        {
                            asked.Add($"{list.Describe()}: {tip.GoesOnAt()}");
                            request(done);
                        };
            if (lists.Length > 0)
                TestApp.Run(1);
            foreach (var list in lists)
            {
                list.MoveTo(list.Count - 1);
                TestApp.Run(1);
            }
            UIManager.Inst.DestoryUIForms(page.Data, anim: false);
            TestApp.Run(0.1);
        }
        Assert.NotEmpty(asked);
        Assert.Equal(asked.Distinct(), asked);
        client.AssertNothingFailed();
    }
}
