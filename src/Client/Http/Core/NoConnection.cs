using Vorna.Engine;

namespace Vorna;

/// <summary>Whoever taps something for which no server answers reads that there is no connection: once, however many requests the tap has sent.</summary>
public static class NoConnection
{
    /// <summary>So long the words stand there.</summary>
    const double Reading = 3;

    static readonly AppStatic<double> told = new(static () => -Reading);

    /// <summary>Takes the failure of a request that begins now, and tells of it before the request's own way of failing does.</summary>
    public static Action<string> Tells(Action<string> fail)
    {
        var isAskedFor = Pointer.HasClicked;
        return error =>
        {
            if (HttpTransport.IsUnanswered(error) && (isAskedFor || HttpTransport.IsTimeout(error)))
                Tell();
            fail(error);
        };
    }

    static void Tell()
    {
        if (Clock.RealTime < told.Value + Reading)
            return;
        told.Value = Clock.RealTime;
        UIManager.Inst.ToastByID("ids_toast_noNetError", ToastDelayType.ShortDelay);
    }
}
