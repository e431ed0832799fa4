namespace Vorna;

/// <summary>The head frames on discount that the player has seen.</summary>
public sealed class DiscountFrameDisplayCache() : CacheWithID<Dictionary<int, int>>(PPDefine.DiscountFrameDisplayCache, "{}")
{
    static IEnumerable<int> Discounted => (GameData.Inst.GetFrameList() ?? []).Where(frame => frame.IsDisccount).Select(frame => frame.FId);

    public bool NeedRedDotShow() => Discounted.Any(id => Value?.ContainsKey(id) != true);

    public void AddAllDisplayed() => Value = Discounted.Distinct().ToDictionary(id => id, _ => 1);
}
