namespace Vorna;

/// <summary>The stakes that the player has seen open.</summary>
public sealed class BingoDegreeUnlockState() : CacheWithID<Dictionary<int, bool>>(PPDefine.BINGO_DEGREE_STATE, "{}")
{
    public bool IsUnlock(int degree) => Value?.GetValueOrDefault(degree) == true;

    public void Unlock(int degree) => Value = new(Value ?? []) { [degree] = true };
}
