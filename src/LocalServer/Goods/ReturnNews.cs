using System.Globalization;
using GameHall;

namespace Vorna.LocalServer;

/// <summary>What has become of a game while its player was away: he reads it soon after he has come into the hall.</summary>
[Service]
sealed class ReturnNews(OnlinePlayers online, ServerClock clock, ServerOptions options)
{
    static readonly TimeSpan afterArrival = TimeSpan.FromSeconds(4);

    readonly Dictionary<string, Words> texts = DataFile.Read<Dictionary<string, Words>>(options, "Mail/broken-games.json") ?? [];

    /// <param name="news">One of assets/Mail/broken-games.json.</param>
    public void Tell(int player, string news, long coins)
    {
        if (texts.GetValueOrDefault(news) is not { } text)
            return;
        var now = clock.Milliseconds;
        var notice = new SysMessage { Id = (int)(now / 1000 % int.MaxValue), sTime = now, eTime = now + (long)TimeSpan.FromHours(1).TotalMilliseconds };
        notice.Msgs.AddRange(text.All.Select(words => new MessagePacket
        {
            Lid = words.Language,
            Msg = string.Format(CultureInfo.InvariantCulture, words.Text, coins.ToString("N0", CultureInfo.InvariantCulture)),
            Title = "",
        }));
        clock.After(afterArrival, () => online.Send(player, new SystemMessage { Msgs = { notice } }));
    }
}
