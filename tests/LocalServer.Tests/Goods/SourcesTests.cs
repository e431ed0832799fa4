using System.Reflection;
using System.Text.Json;
using System.Text.Json.Nodes;
using GameHall;
using Vorna.LocalServer.Ludo;
using Web;

namespace Vorna.LocalServer.Tests;

using Medals;

/// <summary>What others wear, a page shows or a medal asks for can be had, and what is used up comes again.</summary>
public sealed class SourcesTests : ServerTests
{
    [Fact]
    public async Task There_is_nothing_that_nobody_can_get()
    {
        using var ann = await RoomClient.Open(host, "device A");
        var (sold, given) = (await SoldTo(ann), Given());
        host.Play((RoomWardrobe things) => things.Welcome(ann.Id));
        host.Play((LeagueBook leagues) => leagues.Set(ann.Id, Crowd.Leagues, 0));
        Assert.True(host.Play((Purse purse) => purse.Give(ann.Id, "everything", Reason.Welcome,
            [new(GoodsKind.Vip, 3), new(GoodsKind.Riches, Count: int.MaxValue), .. sold.Select(static thing => new Amount(thing.Kind, thing.Id))])));

        // Tags are nobody's, and chests are won at the tables.
        var goods = host.Play((GoodsCatalogue all) => all.All.Where(static good => good.Kind is not (GoodsKind.Tags or GoodsKind.Chests)).ToArray());
        var made = goods.Where(good => given.Contains((good.Kind, good.Id))).Select(static good => (good.Makes?.Kind ?? default, good.Makes?.Id ?? 0)).ToHashSet();
        string[] missing =
        [
            .. goods.Where(good => !given.Contains((good.Kind, good.Id)) && !made.Contains((good.Kind, good.Id)) && (IsUsedUp(good) || !host.Play((Wardrobe wardrobe) => wardrobe.Has(ann.Id, good.Kind, good.Id))))
                .Select(static good => $"nobody can get {good.Kind} {good.Id}, {good.Name["en"]}"),
            .. host.Play((MedalPlan plan) => plan.All).Select(medal => (Medal: medal, Most: MostOf(medal.Deed, ann.Id))).Where(static row => row.Most < row.Medal.Levels[^1])
                .Select(static row => $"nobody can get the medal {row.Medal.Names[0]}: {row.Most} of {row.Medal.Levels[^1]}"),
        ];
        Assert.True(missing.Length == 0, string.Join('\n', missing));
    }

    /// <summary>On a wall they have no names.</summary>
    [Fact]
    public void No_gift_looks_like_another_one() =>
        Assert.Empty(host.Play((GoodsCatalogue goods) => goods.Of(GoodsKind.RoomGifts)).GroupBy(static gift => gift.Picture).Where(static alike => alike.Count() > 1).Select(static alike => alike.Key));

    static bool IsUsedUp(Good good) => good.Kind is GoodsKind.RoomPieces or GoodsKind.RoomCards or GoodsKind.FlyingMessages;

    /// <summary>Most deeds can be done for ever.</summary>
    long MostOf(Deed deed, int owner) => deed switch
    {
        Deed.Frames or Deed.Looks => host.Play((Deeds deeds) => deeds.CountOf(owner, deed)),
        Deed.BestPrize => Prizes.Of(Stakes.Ladder[^1], GameRules.MaxPlayers)[0],
        _ => long.MaxValue,
    };

    /// <summary>What the shops offer him.</summary>
    async Task<HashSet<(GoodsKind Kind, int Id)>> SoldTo(RoomClient ann)
    {
        ann.Hall.Send(new OrnamentsRequest());
        var frames = await ann.Hall.Next<OrnamentsResponse>();
        ann.Hall.Send(new PropRequest());
        var throws = await ann.Hall.Next<PropResponse>();
        var backgrounds = (await ann.Ask<RespBackgroundShop>(RoomApiProtocal.GetBackgroundShop, new ReqBackgroundShop()))!;
        var gifts = (await ann.Ask<RespPropList>(RoomApiProtocal.RoomProp, new ReqPropList()))!;
        return
        [
            .. host.Play((Skins skins) => skins.List()).Where(static skin => skin.isCanBuy).Select(static skin => ((GoodsKind)skin.skinType, skin.id)),
            .. frames.Ornamentslists.Where(static frame => frame.FGotSpendCount > 0).Select(static frame => (GoodsKind.Frames, frame.FId)),
            .. throws.Configs.Where(static thing => thing.currencyPrice + thing.diamondPrice > 0).Select(static thing => (GoodsKind.Throws, thing.Id)),
            .. backgrounds.Lists.Where(static background => background.Available).Select(static background => (GoodsKind.RoomBackgrounds, GoodsCatalogue.FirstBackground + (int)background.Id)),
            .. gifts.PropLists.Concat(gifts.MemberPropLists).Concat(gifts.NoblePropLists).Concat(gifts.BoxPropLists).Select(static gift => (GoodsKind.RoomGifts, (int)gift.Id)),
            .. gifts.boxConfs.SelectMany(static box => box.Cells).Select(static prize => (GoodsKind.RoomGifts, (int)prize.propId)),
        ];
    }

    /// <summary>All prizes and presents in the server's data, and in its code but for those with which everybody begins.</summary>
    static HashSet<(GoodsKind, int)> Given() =>
    [
        .. Directory.EnumerateFiles(new ServerOptions().AssetsFolder, "*.json", SearchOption.AllDirectories).Where(static file => Path.GetFileName(file) != "goods.json")
            .Select(File.ReadAllText).Where(static text => text.Contains("\"kind\"")).SelectMany(static text => In(JsonNode.Parse(text, documentOptions: new() { CommentHandling = JsonCommentHandling.Skip }))),
        .. typeof(ServerHost).Assembly.GetTypes().Where(static type => type != typeof(RoomWardrobe)).SelectMany(static type => type.GetFields(BindingFlags.Static | BindingFlags.NonPublic))
            .Where(static field => field.FieldType == typeof(Amount[])).SelectMany(static field => (Amount[])field.GetValue(null)!).Select(static amount => (amount.Kind, amount.Id)),
    ];

    static IEnumerable<(GoodsKind, int)> In(JsonNode? node) => node switch
    {
        JsonArray list => list.SelectMany(In),
        JsonObject parts => parts.SelectMany(static part => In(part.Value)).Concat(Enum.TryParse<GoodsKind>($"{parts["kind"]}", out var kind) ? [(kind, (int?)parts["id"] ?? 0)] : []),
        _ => [],
    };
}
