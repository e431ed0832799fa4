namespace Vorna;

/// <summary>Something that the player has got, as a card shows it.</summary>
public sealed class GetObjectItem
{
    public LocalAssetType assetType;

    /// <summary>Of a frame, a skin or a prop.</summary>
    public int id;

    /// <summary>Hours, of what is counted in time.</summary>
    public long num;

    public string? url;

    /// <summary>From 3 on its card is a golden one.</summary>
    public int quality = 2;

    /// <summary>Stands in the place of the amount, such as "7 days".</summary>
    public string? text;
}
