using System.Globalization;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>
/// Goes the ways without a window, as fast as the machine can, and in Arabic: in a window they are gone in English. VORNA_WAY picks those that have it
/// in their name, VORNA_PART=1/3 every third, VORNA_LANGUAGE another language; VORNA_WALKS is a folder for pictures.
/// </summary>
public sealed class WalkTests
{
    public static TheoryData<string> Lonely { get; } =
        [.. Ways.Lonely.Where(static way => way.Contains(Environment.GetEnvironmentVariable("VORNA_WAY") ?? "", StringComparison.OrdinalIgnoreCase)).Where(IsInPart)];

    /// <summary>Several processes share the ways.</summary>
    static bool IsInPart(string way, int place) =>
        Environment.GetEnvironmentVariable("VORNA_PART")?.Split('/') is not [var part, var parts] || place % int.Parse(parts, CultureInfo.InvariantCulture) == int.Parse(part, CultureInfo.InvariantCulture) - 1;

    [Theory]
    [MemberData(nameof(Lonely))]
    public void Every_way_leads_to_its_end(string way)
    {
        var go = Ways.Find(way)!;
        Hand.Pictures ??= Environment.GetEnvironmentVariable("VORNA_WALKS");
        Launch.Language = Environment.GetEnvironmentVariable("VORNA_LANGUAGE") ?? "ar";
        using var client = new TestClient(isNew: Ways.IsNew(go), isLively: true);
        client.Server.Messages.CodeSent += PhoneMessages.ShowCode;
        client.Open("walker", withStart: true);
        var walker = new Node("Walker", Scene.Current.Root).AddComponent<Walker>();
        walker.Server = client.Server;
        walker.onSeen.Add(screen => Hand.Draw($"{way}-{walker.Seen.Count}-{screen}"));

        var end = go(walker);
        try
        {
            TestApp.Until(() => end.IsCompleted, TestApp.GameSpeed);
        }
        catch (TimeoutException fault)
        {
            Hand.Draw("stuck-in-" + way);
            throw new TimeoutException($"he waits for {walker.Waiting.What} after {string.Join(", ", walker.Seen)}; {fault.Message}", fault);
        }

        Assert.True(end.IsCompletedSuccessfully, end.Exception?.ToString());
        client.AssertNothingFailed();
    }
}
