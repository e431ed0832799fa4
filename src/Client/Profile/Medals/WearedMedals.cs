using GameHall;

namespace Vorna;

/// <summary>The medals that one player wears.</summary>
public sealed class WearedMedals
{
    public const int Sites = 3;

    public IReadOnlyList<WearedMedalInfo> WearedList { get; private set; } = [];

    /// <summary>When the server told them, on the clock of this run.</summary>
    public double UpdateTime { get; private set; }

    public int Count => WearedList.Count;

    public void InitWearedList(IReadOnlyList<WearedMedalInfo> list, double updateTime) => (WearedList, UpdateTime) = (list, updateTime);

    public WearedMedalInfo? Find(Func<WearedMedalInfo, bool> isWanted) => WearedList.FirstOrDefault(isWanted);

    public bool IsWeared(int id) => Find(medal => medal.medalConfigId == id) != null;
}
