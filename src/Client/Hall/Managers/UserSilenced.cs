using GameHallV2;
using Vorna;

namespace Game.Hall;

/// <summary>Asks the hall, before the player writes, whether he is muted. One question waits at a time.</summary>
public sealed class UserSilenced
{
    Action<bool, string?>? callBack;

    public void Init()
    {
        UnInit();
        EventManager.Inst.UserSilencedEvent += UserSilencedEvent;
    }

    public void UnInit() => EventManager.Inst.UserSilencedEvent -= UserSilencedEvent;

    public void CheckUserSilenced(Action<bool, string?> callback)
    {
        // Without a line nobody can say, and what he writes waits for one.
        if (!HallNet.Inst.IsOpen())
        {
            // What he has wanted to say before on this line is what he says now.
            callBack = null;
            callback(false, null);
            return;
        }
        callBack = callback;
        HallNet.Inst.AskV2(MessageTypeV2.PlayerBanHall, new PlayerBanHallRequest { Idx = PlayerData.Inst.id });
    }

    void UserSilencedEvent(PlayerBanHallResponse? response)
    {
        var call = callBack;
        callBack = null;
        if (response == null || response.banExpireTime <= TimeHelper.ServerMilliseconds)
            call?.Invoke(false, null);
        else
            call?.Invoke(true, response.toastMultiLanguages.InOwnLanguage());
    }
}
