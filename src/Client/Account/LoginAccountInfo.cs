namespace Vorna;

/// <summary>The accounts that have logged in on this device.</summary>
public sealed class LoginAccountInfo
{
    public const string Key = "CachePlayersList";

    public List<int> accountID = [];

    public void Add(int id)
    {
        if (!accountID.Contains(id))
            accountID.Add(id);
    }
}
