using Web;

namespace Vorna.LocalServer;

/// <summary>What everybody was ever given in rooms, and who gave the most of it.</summary>
[Service]
sealed class GiftWalls(GoodsCatalogue goods, SkinFiles files, PlayerCards cards, Accounts accounts, Database database)
{
    [SchemaStep(19, "gifts on walls")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE gift_walls (player INTEGER NOT NULL, gift INTEGER NOT NULL, giver INTEGER NOT NULL, count INTEGER NOT NULL,
            PRIMARY KEY (player, gift, giver)) WITHOUT ROWID
        """);

    [Hears]
    void Count(GaveInRoom happening)
    {
        foreach (var receiver in happening.Receivers)
            database.Execute($"""
                INSERT INTO gift_walls VALUES ({receiver.Person.Id}, {happening.Gift.Id}, {happening.Giver.Person.Id}, {happening.Count})
                ON CONFLICT DO UPDATE SET count = count + excluded.count
                """);
    }

    /// <summary>First what he has, the dearest before the others, and then what is still missing.</summary>
    [RoomApi("/room/gift_exhibition")]
    public RespGiftExhibition Tell(int player, ReqGiftExhibition request)
    {
        var answer = new RespGiftExhibition { UserId = request.UserId };
        var language = accounts.LanguageOf(player);
        var given = database.Read($"SELECT gift, giver, count FROM gift_walls WHERE player = {request.UserId}", row => (Gift: row.GetInt32(0), Giver: row.GetInt32(1), Count: row.GetInt64(2)))
            .ToLookup(row => row.Gift);
        answer.GiftExhibitions.AddRange(goods.Of(GoodsKind.RoomGifts).OrderBy(gift => !given.Contains(gift.Id)).ThenByDescending(WorthOf).Select(gift =>
        {
            var most = given[gift.Id].OrderByDescending(row => row.Count).FirstOrDefault();
            return new GiftExhibitionSnap
            {
                PropId = gift.Id,
                Num = given[gift.Id].Sum(row => row.Count),
                Icon = files.PictureOf(gift),
                PropName = gift.Name.In(language),
                titleUserId = most.Giver,
                titleUserHead = most.Giver == 0 ? "" : cards.Of(most.Giver)?.faceUrl ?? "",
                Grade = GradeOf(gift),
                Miss = !given.Contains(gift.Id),
            };
        }));
        return answer;
    }

    /// <summary>In coins.</summary>
    static int WorthOf(Good gift) => gift.Coins > 0 ? gift.Coins : gift.Diamonds * 10;

    static GiftExhibitionCls GradeOf(Good gift) => WorthOf(gift) switch
    {
        >= 10_000 => GiftExhibitionCls.GoldGrade,
        >= 3_000 => GiftExhibitionCls.RoyalGrade,
        >= 500 => GiftExhibitionCls.SilverGrade,
        _ => GiftExhibitionCls.IronGrade,
    };
}
