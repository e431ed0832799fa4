namespace Vorna;

public sealed class UIVipBingoSearch : HostedSearch
{
    protected override bool IsBingo => true;
}
