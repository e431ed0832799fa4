namespace Vorna.Tests;

/// <summary>Whoever listens to an event and is hidden must not go on listening: opened again, it would hear twice.</summary>
public sealed class LeakTests : IDisposable
{
    /// <summary>The screens on which everything else lies: ScreenTests goes there as a player does.</summary>
    static readonly UIData[] screens = [UIDataMgr.UILudo, UIDataMgr.UIStart, UIDataMgr.UIMain, UIDataMgr.UIChatRoom];

    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void Windows_leave_no_listeners()
    {
        TestClient.LogIn();
        TestApp.Run(2);
        var windows = typeof(UIDataMgr).GetFields().Select(field => field.GetValue(null)).OfType<UIData>()
            .Where(data => UIManager.HasTemplate(data) && !screens.Contains(data)).DistinctBy(data => data.name).ToList();
        var staying = new List<string>();
        foreach (var data in windows)
            staying.AddRange(Listening.After(data.name, () => Cycle(data)));
        // Without what they are opened with, some say that they have nothing to show.
        WiringCheckAttribute.Take();
        Assert.True(staying.Count == 0, string.Join("\n", staying));
    }

    static void Cycle(UIData data)
    {
        try
        {
            UIManager.Inst.ShowUIForms(data);
        }
        catch (Exception nothing) when (nothing is NullReferenceException or ArgumentNullException)
        {
            // It is about something, and there is nothing here. It listens all the same.
        }
        TestApp.Run(0.4);
        UIManager.Inst.CloseUIForms(data, null, false);
        TestApp.Run(0.1);
    }
}
