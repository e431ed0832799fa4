namespace Vorna;

/// <summary>The VIP subscription.</summary>
public sealed class SkinScribeVIPModel : SingletonTemplate<SkinScribeVIPModel>
{
    public AccountVIPInfo vipInfo = new();
}
