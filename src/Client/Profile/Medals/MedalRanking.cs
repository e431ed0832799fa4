using GameHall;

namespace Vorna;

/// <summary>Who has the most stars from medals, the first one first.</summary>
public sealed class MedalRanking
{
    IReadOnlyList<MedalRankItem> ranking = [];

    /// <summary>When the server told it, on the clock of this run; long ago when it never has.</summary>
    public double UpdateTime { get; private set; } = double.MinValue;

    public int Count => ranking.Count;

    public MedalRankItem? this[int index] => ranking.ElementAtOrDefault(index);

    public IReadOnlyList<MedalRankItem> From(int place) => [.. ranking.Skip(place)];

    public int IndexOf(Func<MedalRankItem, bool> isWanted) => ranking.Index().FirstOrDefault(entry => isWanted(entry.Item), (-1, null!)).Index;

    /// <summary>He has changed his medals since the ranking was told.</summary>
    public void Dress(int player, IEnumerable<WearedMedalInfo> worn)
    {
        if (this[IndexOf(line => line.accountId == player)] is not { } line)
            return;
        line.wearedMedalInfoes = [.. worn];
    }

    public void InitRanking(IReadOnlyList<MedalRankItem> list, double updateTime) => (ranking, UpdateTime) = (list, updateTime);
}
