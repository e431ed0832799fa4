using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Calls the balls of a round by the server's clock, so that everybody hears the same one, whenever he came.</summary>
public sealed class BallStrip : Component
{
    const float Tick = 1 / 6f;

    readonly HashSet<int> called = [];

    int[] balls = [];
    long beginAt;
    int pause = 1, current = -1;

    public IReadOnlySet<int> Called => called;

    /// <summary>Index of the newest ball; −1 before the first.</summary>
    public int Current => current;

    public Listeners<int> onCalled { get; } = new();

    public bool IsSilent { get => rail.IsSilent; set => rail.IsSilent = value; }

    BingoRail rail => field ??= GetComponent<BingoRail>()!;

    int IndexNow => (int)Math.Clamp((TimeHelper.ServerMilliseconds - beginAt + pause) / pause - 1, -1, balls.Length - 1);

    /// <param name="beginAt">When the first is called, in milliseconds.</param>
    /// <param name="pause">Milliseconds from ball to ball.</param>
    public void Show(int[] balls, long beginAt, int pause)
    {
        (this.balls, this.beginAt, this.pause) = (balls, beginAt, pause);
        current = IndexNow;
        called.Clear();
        called.UnionWith(balls.Take(current + 1));
        rail.Show(balls[..(current + 1)]);
    }

    public void Stop() => balls = [];

    protected override void OnEnabled() => Every(0, Tick, Call);

    void Call()
    {
        if (balls.Length == 0 || IndexNow is var now && now <= current)
            return;
        var missed = balls[(current + 1)..(now + 1)];
        current = now;
        called.UnionWith(missed);
        rail.RollIn(missed[^1]);
        foreach (var ball in missed)
            onCalled.Invoke(ball);
    }
}
