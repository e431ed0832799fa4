/*
 * Tells gold from diamonds; gold is 0, so an unset field means gold.
 */
namespace Vorna;

public enum MoneyType
{
    GOLD = 0,
    DIAMOND = 1,
}
