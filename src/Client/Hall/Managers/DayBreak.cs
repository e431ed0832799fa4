using Vorna;
using Vorna.Engine;

namespace Game.Hall;

/// <summary>When a day of the game begins, whatever is open learns what it brings: new marks, new presents, new tasks.</summary>
public sealed class DayBreak : Component
{
    const float Glance = 10;

    GameDay today;
    DateTime date;

    protected override void OnStarted()
    {
        (today, date) = (TimeHelper.Today, TimeHelper.DateNow.Date);
        Every(Glance, Glance, LookOut);
    }

    void LookOut()
    {
        if (!PlayerData.Inst.IsLogined)
            return;
        var isOtherDate = TimeHelper.DateNow.Date != date;
        date = TimeHelper.DateNow.Date;
        if (isOtherDate)
            EventManager.Inst.DateChanged.Invoke();
        // The computer's clock, which counts until the server has told the time, can be days ahead.
        var isNew = TimeHelper.Today > today;
        today = TimeHelper.Today;
        if (!isNew)
            return;
        StoreLogic.Inst.RequestStoreGifts(true);
        StoreLogic.Inst.RequestUpdateNewplayerPacks();
        MailLogic.Inst.RequestMailList(true);
        SignLogic.Inst.RequestSignInfos(true, false);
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
