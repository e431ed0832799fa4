namespace Vorna;

public sealed class MedalRanking
{
}
