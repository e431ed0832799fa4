using Vorna.Engine;

namespace Vorna;

/// <summary>Slows down emojis, quick phrases and greetings: five in a row, then a pause.</summary>
public static class SendMsgCD
{
    const int sendMaxCnt = 5;
    const int sendMin = 2000;
    const int sendCd = 3000;

    static readonly AppStatic<State> state = new(static () => new State());

    /// <summary>Whether a message must wait; otherwise it counts as sent.</summary>
    public static bool CheckSendInCD()
    {
        var current = state.Value;
        var now = TimeHelper.ServerMilliseconds;
        var passed = now - current.LastSendTime;
        if (current.InCd)
        {
            if (passed < sendCd)
                return true;
            current.InCd = false;
        }

        if (current.LastSendTime == 0)
            current.SendCnt++;
        else if (passed < sendMin)
            current.InCd = ++current.SendCnt >= sendMaxCnt;
        else
            current.SendCnt = 1;
        current.LastSendTime = now;
        return false;
    }

    sealed class State
    {
        public long LastSendTime;
        public int SendCnt;
        public bool InCd;
    }
}
