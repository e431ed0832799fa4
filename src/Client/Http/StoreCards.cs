using Vorna;

namespace VornaSwagger;

public partial class AccountUndocardModel
{
    /// <summary>The player can take moves back with the card.</summary>
    public bool Available => infoModel is { num: >= 1 } && TimeHelper.ServerSeconds < infoModel.endTimeSpan;

    public bool Purchased => infoModel is { endTimeSpan: > 0 };

    public int LeftPurchaseTimes => configModel != null && infoModel != null ? configModel.limitNum - infoModel.buyNum : 0;

    public bool Visible => IsOnSale || Available;

    public bool CanPop =>
        configModel is { isPopup: true } && TimeHelper.ServerSeconds < configModel.endTimeSpan && LeftPurchaseTimes > 0 && !Available;

    bool IsOnSale => configModel is { isEnabled: true } && TimeHelper.ServerSeconds < configModel.endTimeSpan;
}

public partial class AccountWeekcardModel
{
    public bool Purchased => infoModel != null && TimeHelper.ServerSeconds <= infoModel.endTimeSpan;

    public bool AllCollected => Purchased && infoModel!.num >= infoModel.totalNum;

    /// <summary>Today's reward is taken.</summary>
    public bool Collected => Purchased && infoModel!.isReceived;

    public bool Visible => IsOnSale || (Purchased && !AllCollected);

    bool IsOnSale => configModel is { isEnabled: true } && TimeHelper.ServerSeconds < configModel.endTimeSpan;
}
