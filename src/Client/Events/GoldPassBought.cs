namespace Vorna;

public sealed class GoldPassBought
{
    public bool isBuy;

    public Action<object>? OnBaseDataValueChanged;

    public int seasonId;
}
