using System.Globalization;
using GameHall;

namespace Vorna.LocalServer;

/// <summary>Whoever was in a game that ended with the server reads what has become of his stake when he is in the hall again.</summary>
[Service]
sealed class BrokenGameNews
{
    static readonly TimeSpan afterArrival = TimeSpan.FromSeconds(4);

    readonly OnlinePlayers online;
    readonly ServerClock clock;
    readonly List<(int Player, string Text, long Stake)> untold;
    readonly Dictionary<string, Words> texts;

    public BrokenGameNews(Pots pots, OnlinePlayers online, ServerClock clock, ServerOptions options)
    {
        (this.online, this.clock, untold) = (online, clock, [.. pots.Broken.Select(static game => (game.Player, KeyOf(game), game.Stake))]);
        texts = StoreFile.Read<Dictionary<string, Words>>(options, "broken-games.json", "Mail") ?? [];
    }

    /// <param name="text">Its name among the texts.</param>
    public void Add(int player, string text) => untold.Add((player, text, 0));

    /// <summary>Among friends there are no stakes.</summary>
    static string KeyOf(BrokenGame game) => (game.IsHis, game.Stake) switch
    {
        (true, 0) => "left for nothing",
        (true, _) => "left",
        (_, 0) => "broken",
        _ => "stake back",
    };

    [Hears]
    void Tell(CameOnline arrival)
    {
        var game = untold.Find(game => game.Player == arrival.Player);
        if (!untold.Remove(game) || texts.GetValueOrDefault(game.Text) is not { } text)
            return;
        var now = clock.Milliseconds;
        var notice = new SysMessage { Id = (int)(now / 1000 % int.MaxValue), sTime = now, eTime = now + (long)TimeSpan.FromHours(1).TotalMilliseconds };
        notice.Msgs.AddRange(text.All.Select(words => new MessagePacket
        {
            Lid = words.Language,
            Msg = string.Format(CultureInfo.InvariantCulture, words.Text, game.Stake.ToString("N0", CultureInfo.InvariantCulture)),
            Title = "",
        }));
        clock.After(afterArrival, () => online.Send(game.Player, new SystemMessage { Msgs = { notice } }));
    }
}
