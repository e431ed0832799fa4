using System.Diagnostics;
using ChatRoom;
using Vorna.Engine;

namespace Vorna.Benchmarks;

/// <summary>A folder full of songs opens at once, and its list fills while it is read.</summary>
static class Songs
{
    const int Count = 20_000;

    static Node Window => UIManager.Inst.GetUI(UIDataMgr.UIMusicList)!.Node;

    [Measured("a folder of 20,000 songs", IsLong = true)]
    static IEnumerable<Figure> Folder()
    {
        using var folder = new PlayerFolder();
        MusicFolder.Path = folder.Path;
        foreach (var number in Enumerable.Range(0, Count))
            File.WriteAllBytes(Path.Combine(folder.Path, $"Los Faroles - Song {number}.wav"), "RIFF\0\0\0\0WAVE"u8);
        using var stage = new Stage();
        stage.EnterGame("hall").Node.Destroy();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMusicList);
        stage.Wait(2);
        var found = Window.FindBelow("found")!.GetComponent<List>()!;
        Pointer.Tap(Window.FindBelow("btnAddMusic")!);
        var start = Stopwatch.GetTimestamp();
        double first = 0, slowest = 0;
        for (var end = DateTime.UtcNow.AddMinutes(1); found.Count < Count && DateTime.UtcNow < end;)
        {
            slowest = Math.Max(slowest, stage.Frame().Milliseconds);
            if (first == 0 && found.Count > 0)
                first = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        return [new Figure("songs that are missing", Count - found.Count, 0, ""), new Figure("milliseconds to the first songs", Math.Round(first), 500), new Figure("slowest frame while it is read", Math.Round(slowest, 1), 50)];
    }
}
