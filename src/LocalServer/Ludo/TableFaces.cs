using GameHall;

namespace Vorna.LocalServer.Ludo;

/// <summary>The moving faces at the table that come with a royal level.</summary>
sealed class TableFaces(GoodsCatalogue goods, Royals royals, SkinFiles files)
{
    const float PlayTime = 2.4f;

    [HallMessage(MessageTypeV2.AccountEmojiList)]
    public void List(Connection from, AccountEmojiListRequest request)
    {
        var faces = goods.Of(GoodsKind.Stickers).Where(static face => face.Royal > 0).ToArray();
        var all = new AccountEmojiConfigResponse();
        all.accountEmojiConfigs.AddRange(faces.Select((face, place) => new AccountEmojiConfig
        {
            emojiId = face.Id,
            imageUrl = files.PictureOf(face),
            backendName = face.Name["en"],
            Sequence = place,
            emojiBusinessType = EmojiBusinessType.EmojiBusinessNoble,
            playTime = PlayTime,
            privilegeLevel = face.Royal,
        }));
        from.Send(all);

        var level = royals.LevelOf(from.PlayerId);
        from.Send(new AccountEmojiListResponse
        {
            Result = OperateResult.Success,
            accountEmojiLists = [.. faces.Where(face => face.Royal <= level).Select(static face => face.Id)],
        });
    }
}
