namespace VornaSwagger;

public partial class AccountNobleModel
{
    /// <summary>The share that the player gets back of what he pays.</summary>
    public double payRatio => Math.Max(configModel?.Find(config => config.level == level)?.backRatio ?? 0, 0);
}

public partial class AccountNobleRecordModel : IComparable<AccountNobleRecordModel>
{
    /// <summary>The newest comes first.</summary>
    public int CompareTo(AccountNobleRecordModel? other) => (other?.createTimeSpan ?? 0).CompareTo(createTimeSpan);
}
