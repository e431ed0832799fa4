namespace Vorna.LocalServer;

/// <summary>Tells everybody in the hall when nothing can be kept any more; whoever sits at this computer can make room.</summary>
[Service]
sealed class DiskNews
{
    static readonly TimeSpan Pause = TimeSpan.FromMinutes(2);

    /// <summary>In English, Arabic, Spanish and Portuguese.</summary>
    static readonly string[] texts =
    [
        "The disk is full. Coins that you win now come when there is room again.",
        "القرص ممتلئ. ستصلك العملات التي تربحها الآن عندما تتوفر مساحة.",
        "El disco está lleno. Las monedas que ganes ahora llegarán cuando haya espacio.",
        "O disco está cheio. As moedas que você ganhar agora chegam quando houver espaço.",
    ];

    public DiskNews(Database database, OnlinePlayers online, ServerClock clock)
    {
        var next = TimeSpan.Zero;
        database.DiskFull += () =>
        {
            if (clock.Elapsed < next)
                return;
            next = clock.Elapsed + Pause;
            var toast = Toast.Of(texts);
            foreach (var player in online.Ids)
                online.Send(player, toast);
        };
    }
}
