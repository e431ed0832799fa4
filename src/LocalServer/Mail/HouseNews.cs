namespace Vorna.LocalServer;

/// <summary>
/// News of the house, from assets/Mail/news.json. They come as private messages, each once, and can lead somewhere.
/// </summary>
sealed class HouseNews(Database database, ServerClock clock, PrivateMessages messages, Mailbox mailbox, LuckyDraws luckyDraws, DeploymentSettings settings, ServerOptions options)
{
    const int House = 0, Page = 2, LuckyDraw = 5;

    static readonly TimeSpan Pause = TimeSpan.FromSeconds(5);

    readonly List<News> all = options.QuietHouse ? [] : DataFile.Read<List<News>>(options, "Mail/news.json") ?? [];

    /// <param name="After">So many days after somebody's welcome.</param>
    /// <param name="Kind">Where it leads: 2 a page of the game, 3 a room, 4 the royal levels, 5 the lucky draw.</param>
    sealed record News(string Name, Words Title, Words Text, int After = 0, int Kind = 0, string Link = "", int Room = 0);

    [SchemaStep(17, "news that were told")]
    static void CreateTable(Database database) =>
        database.Execute($"CREATE TABLE told_news (player INTEGER NOT NULL, news TEXT NOT NULL, PRIMARY KEY (player, news)) WITHOUT ROWID");

    [Hears]
    void Tell(Arrived arrival) => clock.After(Pause, () =>
    {
        var days = (clock.Seconds - mailbox.TimeOf(arrival.Player, "welcome")) / 86_400;
        foreach (var news in all.Where(news => news.After <= days && LeadsSomewhere(news)))
            if (database.Execute($"INSERT OR IGNORE INTO told_news VALUES ({arrival.Player}, {news.Name})") > 0)
                messages.Say(House, arrival.Player, ChatMessageType.SYSTEM, Message(news));
    });

    /// <summary>Nobody is called to a lucky draw that is closed; he hears of it when it is open.</summary>
    bool LeadsSomewhere(News news) => news.Kind != LuckyDraw || luckyDraws.IsOpen;

    ChatMessageSysRecord Message(News news) => new()
    {
        content = new MessageSysContent
        {
            data = [.. news.Title.All.Select(title => new MessageSysData { lang = title.Language, title = title.Text, msg = news.Text.In(title.Language) })],
            linkType = news.Kind,
            link = news.Kind == Page ? settings.PageUrl + news.Link : news.Link,
            linkRoom = news.Room,
        },
    };
}
