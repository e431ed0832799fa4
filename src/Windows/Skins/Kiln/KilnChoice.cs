using GameHall;

namespace Vorna;

/// <summary>Chooses what to melt for players who don't want to.</summary>
public static class KilnChoice
{
    /// <summary>The plain ones first, one of each quality before a second one, and parts of locked skins only when the others aren't enough.</summary>
    public static List<SkinItem> Of(IEnumerable<SkinItem> parts, int count)
    {
        var chosen = new List<SkinItem>();
        foreach (var group in parts.Where(static skin => skin.SkinConfig != null).GroupBy(static skin => skin.isUnlock).OrderByDescending(static group => group.Key))
        {
            var qualities = group.GroupBy(static skin => skin.SkinConfig!.skinQuality).OrderBy(static quality => quality.Key).ToArray();
            for (var round = 0; round < count; round++)
                chosen.AddRange(qualities.Select(Next).OfType<SkinItem>().Take(count - chosen.Count));
        }
        return [.. chosen.OrderBy(static skin => skin.SkinConfig!.skinQuality)];

        SkinItem? Next(IEnumerable<SkinItem> skins) => skins.Where(skin => Taken(skin) < skin.currentFragmentCount).MinBy(Taken);

        int Taken(SkinItem skin) => chosen.Count(other => other == skin);
    }
}
