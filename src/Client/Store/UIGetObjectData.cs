namespace Vorna;

/// <summary>What the window of rewards shows.</summary>
public sealed class UIGetObjectData
{
    public GetObjectTitle titleType;
    public List<GetObjectItem> items = [];
    public Action? ButtonOK;
}

public enum GetObjectTitle
{
    Congratulations = 0,
}

public sealed class GetObjectItem
{
    public LocalAssetType assetType;
    public long num;
}
