/*
 * Keeps whether the pass is bought and for which season; plain fields raise nothing, so whoever
 * changes them must invoke OnBaseDataValueChanged.
 */
namespace Vorna;

public sealed class GoldPassBought
{
    public bool isBuy;

    public EventManager.CustomAction<object> OnBaseDataValueChanged = new();

    public int seasonId;
}
