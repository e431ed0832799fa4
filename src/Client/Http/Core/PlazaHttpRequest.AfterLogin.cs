using VornaSwagger;

namespace Vorna;

// What the hall asks for once the player is in.
public sealed partial class PlazaHttpRequest
{
    public void GetAccountIsBuyPass(Action done, bool force)
    {
    }

    public void GetGoldPass()
    {
    }

    /// <summary>Asks whether the next season of the pass is announced.</summary>
    public void GetGoldPassNoticeConfig() => VornaSwaggerApi.GoldPassNoticeConfig().Then(static notice =>
    {
        if (notice == null)
            return;
        var now = TimeHelper.ServerSeconds;
        EventManager.Inst.ShowEventPassNotice.Invoke(notice.isNoticeShow && notice.noticeBeginTimeSpan <= now && now < notice.noticeEndTimeSpan);
    });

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
