/*
 * Holds no state and does nothing; it is only a type to refer to.
 */
namespace Vorna;

public sealed class GoldPassDataMode
{
}
