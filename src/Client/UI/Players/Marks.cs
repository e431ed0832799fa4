using Net.Message.Handle.Hall;
using Vorna.Engine;

namespace Vorna;

/// <summary>A small sign beside a name, as high as its node and as wide as its picture; hidden for those who have none.</summary>
public abstract class NameMark : Component
{
    Image Picture => field ??= Node.GetOrAddComponent<Image>();

    protected virtual void Show(string? picture)
    {
        Node.SetActive(picture != null);
        if (picture == null)
            return;
        var sprite = Pictures.Load($"Textures/Marks/{picture}")!;
        Picture.Sprite = sprite;
        Node.SizeDelta = Node.SizeDelta with { X = Node.SizeDelta.Y * sprite.Width / sprite.Height };
    }
}

public class VIPShow : NameMark
{
    /// <summary>The last one shown.</summary>
    public VIPLevel Level { get; private set; }

    public void Show(VIPLevel level)
    {
        Level = level;
        Show(level is >= VIPLevel.VIP1 and <= VIPLevel.VIP10 ? $"vip-{(int)level}" : null);
    }
}

public sealed class RoyalLevelShow : NameMark
{
    const int Highest = 9;

    /// <summary>Those without a royal level have a grey sign.</summary>
    [Bind] readonly bool keep_showing;

    public void Show(int level) => Show(level > 0 ? $"royal-{Math.Min(level, Highest)}" : keep_showing ? "royal-off" : null);
}

/// <summary>The cup of a player's league.</summary>
public sealed class LeagueMark : NameMark
{
    static readonly string[] leagues = ["wood", "bronze", "silver", "gold", "sapphire", "legend"];

    /// <summary>From 1. Beginners are in none yet.</summary>
    public static int LeagueOf(IPlayerInfo player) => player.GetLevel() is > 0 and < RankHandler.LeagueLevel ? 0 : player.GetSegId();

    /// <param name="segId">From 1; 0 for none.</param>
    public void Show(int segId) => Show(segId > 0 ? $"league-{leagues[Math.Min(segId, leagues.Length) - 1]}" : null);
}

/// <summary>What somebody is in a chat room.</summary>
public sealed class RoleMark : NameMark
{
    static readonly string?[] roles = [null, "owner", "admin", "member", null];

    /// <param name="role">As the rooms number it: guest, owner, admin, member, guest of the system.</param>
    /// <param name="isOfficial">He belongs to the house, which goes before all roles.</param>
    public void Show(int role, bool isOfficial = false) =>
        Show(isOfficial ? "role-official" : roles.ElementAtOrDefault(role) is { } name ? $"role-{name}" : null);
}
