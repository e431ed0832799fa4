using System.Text.Json;
using System.Text.Json.Nodes;
using GameHall;

namespace Vorna.LocalServer.Tests;

/// <summary>Each list of prizes numbers the kinds of goods anew, and clients know these numbers.</summary>
public sealed class GoodsTraitsTests
{
    [Theory]
    [InlineData(GoodsKind.Coins, 1, 1)]
    [InlineData(GoodsKind.Diamonds, 2, 2)]
    [InlineData(GoodsKind.Dice, 15, 7, 13)]
    [InlineData(GoodsKind.Boards, 15, 7, 13)]
    [InlineData(GoodsKind.SkinParts, 13, 13, 15)]
    [InlineData(GoodsKind.Frames, 3, 3, 3)]
    [InlineData(GoodsKind.Chests, 21, null)]
    [InlineData(GoodsKind.BingoHelpers, 17, 10)]
    [InlineData(GoodsKind.DoubleExperience, 14, 6)]
    [InlineData(GoodsKind.GuestTickets, 12, 12)]
    [InlineData(GoodsKind.TravelCrystals, 200, 200)]
    [InlineData(GoodsKind.TravelEnergy, 201, 201)]
    [InlineData(GoodsKind.TravelShields, 99999, 20)]
    [InlineData(GoodsKind.TravelStars, 99999, 20)]
    [InlineData(GoodsKind.RoomGifts, 111, 11, 111)]
    [InlineData(GoodsKind.RoomBackgrounds, 110, 20, 110)]
    [InlineData(GoodsKind.RoomCars, 112, 20, 112)]
    [InlineData(GoodsKind.MicRipples, 112, 20, 112)]
    public void The_numbers_of_goods_stay(GoodsKind kind, int reward, int? letter, int? exchange = null)
    {
        var traits = GoodsTraits.Of(kind);
        Assert.Equal((reward, letter, exchange), ((int)traits.Reward!, (int?)traits.Letter, (int?)traits.Exchange));
    }

    [Theory]
    [InlineData(LocalAssetType.Coin, ItemType.Coin)]
    [InlineData(LocalAssetType.Diamond, ItemType.Jewel)]
    [InlineData(LocalAssetType.HeadFrame, ItemType.Prop)]
    [InlineData(LocalAssetType.Frag, ItemType.SkinFragment)]
    [InlineData(LocalAssetType.DoubleExp, ItemType.ExpCapsule)]
    [InlineData(LocalAssetType.Bingo, ItemType.BingoProp)]
    [InlineData(LocalAssetType.Chest3, null)]
    public void The_hall_has_older_words_for_some(LocalAssetType reward, ItemType? hall) => Assert.Equal(hall, GoodsTraits.HallOf(reward));

    /// <summary>Letters also bring what somebody has won and not fetched.</summary>
    [Fact]
    public void Whatever_the_data_give_has_a_word_in_the_lists_that_tell_of_it()
    {
        var assets = new ServerOptions().AssetsFolder;
        var given = ((string[])["Bingo", "Events", "Mail", "MiniGames", "Ranks", "Store", "Travel"]).SelectMany(folder => Directory.EnumerateFiles(Path.Combine(assets, folder), "*.json"))
            .SelectMany(static file => KindsIn(JsonNode.Parse(File.ReadAllText(file), documentOptions: new() { CommentHandling = JsonCommentHandling.Skip }))
                .Distinct().Select(kind => (File: Path.GetFileName(file), Kind: kind, Traits: GoodsTraits.Of(kind)))).ToArray();
        Assert.Contains(given, static gift => gift is { File: "letters.json", Kind: GoodsKind.Coins });
        var wordless = given.Where(static gift => gift.Traits.Reward == null
            || gift.Traits.Letter == null && gift.Kind != GoodsKind.Chests
            || gift.Traits.Exchange == null && gift.File == "royal.json"
            || gift.Traits.Hall == null && gift.File == "ranks.json" && gift.Kind != GoodsKind.Chests).Select(static gift => $"{gift.File} gives {gift.Kind}, for which its row in GoodsTraits has no word").ToArray();
        Assert.True(wordless.Length == 0, string.Join('\n', wordless));
    }

    [Fact]
    public void Whatever_lies_in_the_bag_has_its_place_there()
    {
        var goods = GoodsCatalogue.Load(new ServerOptions().AssetsFolder);
        Assert.All(((GoodsKind[])[GoodsKind.RoomGifts, GoodsKind.RoomCards, GoodsKind.RoomPieces, GoodsKind.FlyingMessages]).SelectMany(goods.Of), static good => Assert.NotEqual(0, Backpack.TypeOf(good)));
    }

    static IEnumerable<GoodsKind> KindsIn(JsonNode? node) => node switch
    {
        JsonArray list => list.SelectMany(KindsIn),
        JsonObject parts => parts.SelectMany(static part => part is { Key: "kind", Value: JsonValue value } && Enum.TryParse<GoodsKind>(value.ToString(), out var kind) ? [kind] : KindsIn(part.Value)),
        _ => [],
    };
}
