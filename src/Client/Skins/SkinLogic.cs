namespace Vorna;

/// <summary>The skins that the player wears, one of each type.</summary>
public sealed class SkinLogic : SingletonTemplate<SkinLogic>
{
    readonly Dictionary<int, int> weared = [];

    public int GetWearedSkinId(int skinType) => weared.GetValueOrDefault(skinType);

    public bool IsSkinWeared(int skinType, int skinId) => weared.TryGetValue(skinType, out var worn) && worn == skinId;

    public void SetWeared(int skinType, int skinId) => weared[skinType] = skinId;

    public void ClearWeared() => weared.Clear();

    /// <summary>Asks the hall about head frames: to list, wear, take off or buy them.</summary>
    public void SendOrnamentsRequest(int op, int id, Action<GameHall.OrnamentsResponse>? success)
    {
    }

    public void SendSkinRequest()
    {
    }
}
