namespace Vorna;

public sealed class UIVipSearch : HostedSearch
{
    protected override bool IsBingo => false;
}
