using GameHall;

namespace Vorna.LocalServer.Medals;

/// <summary>Tells who has the most stars from medals.</summary>
sealed class MedalRanking(MedalCase medals, PlayerCards cards)
{
    const int Shown = 100;

    [HallCommand(Command.MedalRank)]
    public void Tell(Connection from, MedalRankRequest request)
    {
        from.Send(new MedalRankResponse { medalRankItems = [.. medals.Ranking().Select(place => LineOf(place.Player, place.Stars)).OfType<MedalRankItem>().Take(Shown)] });
    }

    MedalRankItem? LineOf(int player, int stars)
    {
        if (cards.Of(player) is not { nikeName.Length: > 0 } card)
            return null;
        return new MedalRankItem
        {
            accountId = player,
            faceId = card.faceId,
            faceUrl = card.faceUrl,
            nikeName = card.nikeName,
            vipLevel2 = card.vipLevel2,
            totalHonorValue = stars,
            nationalityID = card.Country,
            gifUrl = card.gifUrl,
            nicknameStatus = card.nicknameStatus,
            nobleLevel = card.nobleLevel,
            dynamicHeaderUrl = card.dynamicHeaderUrl,
            useSkinProto = card.useSkinProto,
            wearedMedalInfoes = [.. medals.WornBy(player).medalInfoes],
        };
    }
}
