namespace Vorna;

// What the hall asks for once the player is in.
public sealed partial class PlazaHttpRequest
{
    public void FeedbackMsgHasNew()
    {
    }

    public void GetAccountIsBuyPass(Action done, bool force)
    {
    }

    public void GetGoldPass()
    {
    }

    public void UserLostPushModel()
    {
    }

    public void GetDayRewardReceiveTime()
    {
    }

    public void GetGoldPassShowRewardConfig()
    {
    }

    public void RequestGetNewAccountSkinChestInfo()
    {
    }

    public void SendStoreAccountVipInfo()
    {
    }
}
