using Vorna;
using Vorna.Engine;

namespace Game.Hall;

/// <summary>
/// When a day of the game begins, whatever is open learns what it brings: new marks, new presents, new tasks. So it does when it is an earlier day again, since the clock of the
/// server's computer was put right.
/// </summary>
public sealed class DayBreak : Component
{
    const float Glance = 10;

    GameDay today;

    /// <summary>Known when the server has told the time.</summary>
    DateTime? date;

    protected override void OnStarted()
    {
        today = TimeHelper.Today;
        Every(Glance, Glance, LookOut);
    }

    /// <summary>The server is asked for the time first: without a line, as when the computer has just woken up, all questions would be in vain.</summary>
    void LookOut()
    {
        if (!PlayerData.Inst.IsLogined)
            return;
        var before = date;
        date = TimeHelper.DateNow.Date;
        if (before != null && before != date)
            EventManager.Inst.DateChanged.Invoke();
        // The computer's clock, which counts until the server has told the time, can be days ahead.
        if (before == null && TimeHelper.Today < today)
            today = TimeHelper.Today;
        else if (TimeHelper.Today != today)
            HallNet.Inst.SendTimeSync(Begin);
    }

    void Begin()
    {
        if (IsDestroyed || !PlayerData.Inst.IsLogined || TimeHelper.Today == today)
            return;
        today = TimeHelper.Today;
        StoreLogic.Inst.RequestStoreGifts(true);
        StoreLogic.Inst.RequestUpdateNewplayerPacks();
        MailLogic.Inst.RequestMailList(true);
        SignLogic.Inst.RequestSignInfos(true, false);
        ActivityLogic.Inst.RequestEventActivitys(true);
        PlazaHttpRequest.Inst.GetDayRewardReceiveTime();
        PlazaHttpRequest.Inst.GetNextGoldPass();
        HallNet.Inst.AskForDailyTasks();
        HallNet.Inst.SendGankGameConfigRequest();
        // The first list of a day warns of friendships that are about to suffer, like that of a login.
        RelationLogic.Inst.LoginInit();
        HallNet.Inst.SendFriendList(true);
        MedalLogic.Inst.SendMedalConfigRequestIfNotExist();
        EventManager.Inst.DayBegan.Invoke();
    }
}
