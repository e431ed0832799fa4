/*
 * Shares one instance through AppStatic; goldPassConfig is readonly and keeps its default, so
 * seasonNo and level both read as 0.
 */
using Vorna.Engine;

namespace Vorna;

/// <summary>The running season of the pass.</summary>
public sealed class GoldPassInfoModel
{
    static readonly AppStatic<GoldPassInfoModel> instance = new(static () => new GoldPassInfoModel());

    public static GoldPassInfoModel Instance => instance.Value;

    public readonly (int seasonNo, int level) goldPassConfig = default;

    public EventManager.CustomAction<object> OnBaseDataValueChanged = new();

    public void ClearData()
    {
    }
}
