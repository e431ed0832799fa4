namespace Vorna.LocalServer;

/// <summary>Tells everybody in the hall when nothing can be kept any more; whoever sits at this computer can make room.</summary>
[Service]
sealed class DiskNews
{
    static readonly TimeSpan Pause = TimeSpan.FromMinutes(2);

    /// <summary>In English, Arabic, Spanish and Portuguese.</summary>
    static readonly string[] full =
    [
        "The disk is full. Coins that you win now come when there is room again.",
        "القرص ممتلئ. ستصلك العملات التي تربحها الآن عندما تتوفر مساحة.",
        "El disco está lleno. Las monedas que ganes ahora llegarán cuando haya espacio.",
        "O disco está cheio. As moedas que você ganhar agora chegam quando houver espaço.",
    ],
    held =
    [
        "Another program is busy with the game's file. Coins that you win now come in a moment.",
        "يستخدم برنامج آخر ملف اللعبة. ستصلك العملات التي تربحها الآن بعد قليل.",
        "Otro programa está usando el archivo del juego. Las monedas que ganes ahora llegarán en un momento.",
        "Outro programa está usando o arquivo do jogo. As moedas que você ganhar agora chegam daqui a pouco.",
    ];

    public DiskNews(Database database, OnlinePlayers online, ReturnNews news, PlayThread play, ServerClock clock)
    {
        var next = TimeSpan.Zero;
        database.DiskFull += refusal =>
        {
            if (clock.Elapsed < next)
                return;
            next = clock.Elapsed + Pause;
            var toast = Toast.Of(refusal.IsHeld ? held : full);
            foreach (var player in online.Ids)
                online.Send(player, toast);
        };
        database.Spoilt += () => play.Run(() =>
        {
            foreach (var player in online.Ids)
                news.Tell(player, "damaged", 0, static () => true);
        });
    }
}
