namespace Vorna;

/// <summary>One thing that a pack holds.</summary>
public sealed class RewardConfig
{
    public int type;
    public string? imgUrl;
    public int value;
    public int count;
    public int sort;
}

/// <summary>Something that exists once for each language.</summary>
public abstract class MultiLangConfig
{
    public int languageId;
}
