using GameHall;

namespace Vorna.LocalServer.Ludo;

/// <summary>The moving faces beside those that every client has: some are about games and for everybody, the others come with a royal level.</summary>
[Service]
public sealed class TableFaces(GoodsCatalogue goods, Royals royals, SkinFiles files)
{
    const float PlayTime = 2.4f;

    public bool Owns(int player, int face) => goods.Find(GoodsKind.Stickers, face) is { Royal: var level } && level <= royals.LevelOf(player);

    [HallMessage(MessageTypeV2.AccountEmojiList)]
    public void List(Connection from, AccountEmojiListRequest request)
    {
        Good[] faces = [.. goods.Of(GoodsKind.Stickers)];
        from.Send(new AccountEmojiConfigResponse { accountEmojiConfigs = [.. faces.Select(Describe)] });

        var level = royals.LevelOf(from.PlayerId);
        from.Send(new AccountEmojiListResponse
        {
            Result = OperateResult.Success,
            accountEmojiLists = [.. faces.Where(face => face.Royal <= level).Select(static face => face.Id)],
        });
    }

    AccountEmojiConfig Describe(Good face, int place) => new()
    {
        emojiId = face.Id,
        imageUrl = files.PictureOf(face),
        backendName = face.Name["en"],
        Sequence = place,
        emojiBusinessType = face.Royal > 0 ? EmojiBusinessType.EmojiBusinessNoble : EmojiBusinessType.EmojiBusinessOther,
        playTime = PlayTime,
        privilegeLevel = face.Royal,
        accessMultiLanguages = [.. Languages.Codes.Select((language, index) => new MultiLanguageConfig { languageId = (Common.LanguageIdPelmar)(index + 1), Title = face.Name.GetValueOrDefault(language, "") })],
    };
}
