/*
 * Brings the season's data, the bought state and a change event together in one shared instance;
 * data and isBuyPass are readonly, so only their contents can change.
 */
using Vorna.Engine;

namespace Vorna;

/// <summary>The player's pass.</summary>
public sealed class GoldPassMode
{
    static readonly AppStatic<GoldPassMode> instance = new(static () => new GoldPassMode());

    public static GoldPassMode Instance => instance.Value;

    public readonly GoldPassModeData data = new();

    public readonly GoldPassBought isBuyPass = new();

    public EventManager.CustomAction<object> OnBaseDataValueChanged = new();

    public void ClearData()
    {
    }
}
