using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>A film that is watched for a reward. It closes by itself when it is over; whoever closes it before gets nothing.</summary>
public sealed class UIFilm : TopUIBase, IOpensWith<AdInfo>
{
    const float Tick = 0.1f;

    [Bind] readonly Text left = null!;
    [Bind] readonly Image bar = null!;

    AdInfo? film;
    double end;

    public UIFilm() => IsStatic = true;

    public void Display(AdInfo arg)
    {
        End(false);
        film = arg;
        end = Clock.RealTime + arg.seconds;
        Every(0, Tick, Run);
        Tweens.Kill(this);
        Tweens.Value(0, 1, arg.seconds, done => bar.FillAmount = done).With(Eases.Linear).On(Node).Named(this);
    }

    void Run()
    {
        var rest = Math.Max(0, end - Clock.RealTime);
        left.Content = Math.Ceiling(rest).ToString(CultureInfo.InvariantCulture);
        if (rest > 0)
            return;
        End(true);
        CloseUIForm();
    }

    protected override void RemoveEvents() => End(false);

    void End(bool isOver)
    {
        CancelScheduled(nameof(Run));
        var shown = film;
        film = null;
        if (shown != null)
            AdMobSDKUtils.Inst.OnAdClose(shown, isOver);
    }
}
