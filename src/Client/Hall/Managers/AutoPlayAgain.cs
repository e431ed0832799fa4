using Common;
using GameHall;
using GameHallV2;
using Vorna;

namespace Game.Hall;

/// <summary>Starts the next game by itself after a while, if the server wants that.</summary>
public sealed class AutoPlayAgain
{
    AutoPlayAgainConfigResponse? _data;
    bool updateData;

    static bool IsOpen => DynamicConfigFSMgr.Inst.GetFunctionOpenType(FunctionOpenType.AutoPlayAgain);

    public void Init()
    {
        UnInit();
        EventManager.Inst.PlayAgainCountEvent += PlayAgainCountEvent;
        updateData = false;
    }

    public void UnInit()
    {
        EventManager.Inst.PlayAgainCountEvent -= PlayAgainCountEvent;
        if (!updateData)
            _data = null;
    }

    void PlayAgainCountEvent(AutoPlayAgainConfigResponse? res)
    {
        if (res != null)
            (_data, updateData) = (res, true);
    }

    /// <summary>The seconds to wait, or 0 when the player decides alone.</summary>
    public int GetCountTime() => IsOpen ? _data?.waitingTime ?? 0 : 0;

    /// <summary>Offers the tip that explains it.</summary>
    public void CheckAutoPlayAgain()
    {
        if (IsOpen)
            EventManager.Invoke(EventEnum.NewModuleNotice, AccountAnimationType.PlayAgainGuideAnimation);
    }
}
