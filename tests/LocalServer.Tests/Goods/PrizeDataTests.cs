using System.Text.Json;
using System.Text.Json.Nodes;

namespace Vorna.LocalServer.Tests;

/// <summary>What places, levels and days bring: a wrong number stands out among its neighbours.</summary>
public sealed class PrizeDataTests
{
    [Theory]
    [InlineData("Events/dailyGifts.json")]
    [InlineData("Events/invitations.json")]
    [InlineData("Events/pass.json")]
    [InlineData("MiniGames/plan.json")]
    [InlineData("Ranks/ranks.json")]
    [InlineData("Rooms/club.json")]
    [InlineData("Store/levels.json")]
    [InlineData("Store/vip.json")]
    [InlineData("Travel/contests.json")]
    public void From_step_to_step_prizes_rise_or_fall_and_never_leap(string file)
    {
        var data = JsonNode.Parse(File.ReadAllText(Path.Combine(new ServerOptions().AssetsFolder, file)), documentOptions: new() { CommentHandling = JsonCommentHandling.Skip });
        var rows = All(data).SelectMany(Rows).ToArray();
        Assert.Contains(rows, static row => row.Counts.Length > 1);
        var wrong = rows.Where(static row => !row.IsSound).ToArray();
        Assert.True(wrong.Length == 0, string.Join<Row>('\n', wrong));
    }

    [Fact]
    public void Whatever_is_given_is_there()
    {
        var goods = GoodsCatalogue.Load(new ServerOptions().AssetsFolder);
        AssertNone(thing => Enum.TryParse<GoodsKind>($"{thing["kind"]}", out var kind) && thing["id"] is JsonValue value && value.TryGetValue<int>(out var id)
            && (kind == GoodsKind.SkinParts ? !goods.All.Any(good => good.Id == id && good.Parts > 1) : goods.Of(kind).Count > 0 && goods.Find(kind, id) == null) ? $"there are no {kind} {id}" : null);
    }

    [Fact]
    public void Whatever_is_said_can_be_read_in_each_language() => AssertNone(static thing =>
        thing.ContainsKey("en") && Languages.Codes.Where(code => $"{thing[code]}".Length == 0).ToArray() is { Length: > 0 } missing ? $"has no text in {string.Join(", ", missing)}" : null);

    /// <summary>Looks at all things in all data files.</summary>
    static void AssertNone(Func<JsonObject, string?> faultOf)
    {
        var assets = new ServerOptions().AssetsFolder;
        var faults = (from file in Directory.EnumerateFiles(assets, "*.json", SearchOption.AllDirectories)
                      from thing in All(JsonNode.Parse(File.ReadAllText(file), documentOptions: new() { CommentHandling = JsonCommentHandling.Skip })).OfType<JsonObject>()
                      let fault = faultOf(thing)
                      where fault != null
                      select $"{Path.GetRelativePath(assets, file)} {thing.GetPath()}: {fault}").ToArray();
        Assert.True(faults.Length == 0, string.Join('\n', faults));
    }

    [Fact]
    public void Nothing_that_is_given_or_sold_holds_parts_of_a_skin_with_which_people_begin()
    {
        var assets = new ServerOptions().AssetsFolder;
        var first = GoodsCatalogue.Load(assets).All.Where(static good => good is { Start: true, Parts: > 1 }).Select(static good => good.Id).ToHashSet();
        var parts = Directory.EnumerateFiles(assets, "*.json", SearchOption.AllDirectories).Select(static file => (Name: Path.GetFileName(file), Text: File.ReadAllText(file))).Where(static file => file.Text.Contains("\"SkinParts\""))
            .SelectMany(static file => All(JsonNode.Parse(file.Text, documentOptions: new() { CommentHandling = JsonCommentHandling.Skip }))
                .Where(static node => node is JsonObject gift && $"{gift["kind"]}" == "SkinParts").Select(gift => (file.Name, Skin: (int?)gift["id"]))).ToArray();
        Assert.NotEmpty(parts);
        Assert.DoesNotContain(parts, part => part.Skin is { } skin && first.Contains(skin));
    }

    sealed record Row(string Place, double[] Counts)
    {
        const double Leap = 5;

        /// <summary>Only the days of a calendar may be better and worse by turns.</summary>
        bool IsCalendar => Place.Contains(".days ");

        public bool IsSound => Counts.Zip(Counts.Skip(1)).ToArray() is var steps
            && steps.All(static step => Math.Max(step.First, step.Second) <= Leap * Math.Min(step.First, step.Second))
            && (IsCalendar || steps.All(static step => step.First <= step.Second) || steps.All(static step => step.First >= step.Second));

        public override string ToString() => $"{Place}: {string.Join(", ", Counts)}";
    }

    static IEnumerable<JsonNode> All(JsonNode? node) => node == null ? [] : Parts(node).SelectMany(static part => All(part.Value)).Prepend(node);

    static IEnumerable<KeyValuePair<string, JsonNode?>> Parts(JsonNode? node) => node switch
    {
        JsonArray list => list.Select(static entry => KeyValuePair.Create("", entry)),
        JsonObject parts => parts,
        _ => [],
    };

    /// <summary>How much of each thing the entries of a list bring one after the other, or places like "1" and "2-3".</summary>
    static IEnumerable<Row> Rows(JsonNode node) => Parts(node).All(static step => step.Key == "" || char.IsAsciiDigit(step.Key[0]))
        ? Parts(node).SelectMany(static step => step.Value is JsonValue number && number.TryGetValue<double>(out var count) ? [("", count)] : Gifts(step.Value, ""))
            .GroupBy(static gift => gift.What, static gift => gift.Count, (what, counts) => new Row($"{node.GetPath()} {what}", [.. counts]))
        : [];

    static IEnumerable<(string What, double Count)> Gifts(JsonNode? node, string part) => node?.GetValueKind() == JsonValueKind.Object && node["kind"] is { } kind
        ? node["count"] is { } count ? [($"{part} {kind} {node["id"]}", (double)count)] : []
        : Parts(node).SelectMany(inner => Gifts(inner.Value, inner.Key == "" ? part : inner.Key));
}
