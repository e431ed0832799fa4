using System.Globalization;
using System.Text.Json;
using Microsoft.Extensions.Logging;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>A letter of the house, from assets/Mail.</summary>
/// <param name="Days">How long it can be read.</param>
/// <param name="After">It comes so many days after the welcome.</param>
/// <param name="Away">It is for whoever comes back after so many days.</param>
/// <param name="Season">It comes when this season begins.</param>
sealed record Letter(string Name, Words Title, Words Text, IReadOnlyList<Gift> Gifts, int Days = 30, bool Important = false, int After = 0, int Away = 0, SeasonOfYear? Season = null)
{
    public bool HasItsDay => After > 0 || Away > 0 || Season != null;
}

/// <summary>
/// Letters to players, with what lies in them. <c>mailbox.Send(player, "first win")</c> sends one of assets/Mail/letters.json; nobody gets the same
/// one twice.
/// </summary>
[Service]
public sealed class Mailbox(Database database, ServerClock clock, Purse purse, Gifts gifts, Accounts accounts, Countries countries, ServerOptions options, ILogger<Mailbox> log)
{
    const int Major = 1;

    /// <summary>Between a letter's name and its number, and before what tells apart those of the same number.</summary>
    const char Separator = '#';

    /// <summary>Seconds.</summary>
    const long Day = 86_400;

    /// <summary>So long before a letter ends its gifts come by themselves; and so long somebody who was away can still read of it.</summary>
    const long LastDays = 3 * Day;

    static readonly Words paid = new()
    {
        ["en"] = "What was in this letter is yours already.",
        ["ar"] = "ما كان في هذه الرسالة أصبح لك.",
        ["es"] = "Lo que había en esta carta ya es tuyo.",
        ["pt"] = "O que havia nesta carta já é seu.",
    };

    /// <summary>The client looks at its letters again then.</summary>
    static readonly Refusal receivedBefore = new(602), gone = new(603);

    readonly Dictionary<string, Letter> letters = (DataFile.Read<List<Letter>>(options, "Mail/letters.json") ?? []).ToDictionary(static letter => letter.Name);

    [SchemaStep(17, "mail")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE mail (id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL, letter TEXT NOT NULL, time INTEGER NOT NULL,
            is_read INTEGER NOT NULL DEFAULT 0, is_received INTEGER NOT NULL DEFAULT 0, is_deleted INTEGER NOT NULL DEFAULT 0, UNIQUE (player, letter));
        """);

    [SchemaStep(36, "letters whose gifts nobody took")]
    static void AddPaid(Database database) => database.Execute($"ALTER TABLE mail ADD COLUMN paid_until INTEGER NOT NULL DEFAULT 0");

    [SchemaStep(41, "letters with prizes of their own")]
    static void AddGifts(Database database) => database.Execute($"ALTER TABLE mail ADD COLUMN gifts TEXT");

    /// <param name="PaidUntil">When nobody had taken what lay in it, it went into his purse, and he can read that until then; otherwise 0.</param>
    sealed record Mail(int Id, Letter Letter, long Time, bool IsRead, bool IsReceived, long PaidUntil)
    {
        public long End => Math.Max(PaidUntil, Time + Letter.Days * Day);
    }

    /// <summary>
    /// A letter about something that happened to him, with what he got there: <c>mailbox.Send(player, "season over", 12, prizes)</c>. For each number he gets one;
    /// it stands as {0} in the letter's words. Chests are opened before.
    /// </summary>
    /// <returns>False when he has had it before.</returns>
    public bool Send(int player, string letter, int number, IReadOnlyList<Gift> prizes) => Write(player, letter, $"{number}", prizes);

    /// <summary>
    /// The same for what nobody took of something that is over. Whoever sends it notes what he has had: it can be over twice, when the machine's clock was ahead, and what he has
    /// reached in between comes in another letter.
    /// </summary>
    public bool SendRest(int player, string letter, int number, IReadOnlyList<Gift> rest) =>
        Write(player, letter, $"{number}{Separator}{database.Number($"SELECT count(*) FROM mail WHERE player = {player}")}", rest);

    bool Write(int player, string letter, string number, IReadOnlyList<Gift> inside) => IsWritten(letter)
        && database.Execute($"INSERT OR IGNORE INTO mail (player, letter, time, gifts) VALUES ({player}, {letter + Separator + number}, {clock.Seconds}, {JsonSerializer.Serialize(inside)})") > 0;

    public void Send(int player, string letter)
    {
        if (IsWritten(letter))
            database.Execute($"INSERT OR IGNORE INTO mail (player, letter, time) VALUES ({player}, {letter}, {clock.Seconds})");
    }

    /// <summary>Nobody would miss another one, nor what should have lain in it.</summary>
    bool IsWritten(string letter)
    {
        if (letters.ContainsKey(letter))
            return true;
        log.LogError("{Fault}", Wiring.FaultOfCaller($"assets/Mail/letters.json has no letter \"{letter}\""));
        return false;
    }

    /// <summary>What came by a clock that was ahead has come now: the letters that follow the first one would wait until then.</summary>
    [Hears]
    void SetRight(CalendarLeapt leapt) => SetRight();

    [Hears]
    void SetRight(ServerBegins begins) => SetRight();

    void SetRight()
    {
        if (!clock.IsYearsBehind)
            database.Execute($"UPDATE mail SET time = {clock.Seconds} WHERE time > {clock.Seconds}");
    }

    /// <summary>Since when somebody has a letter; 0 without it.</summary>
    public long TimeOf(int player, string letter) => database.Number($"SELECT max(time) FROM mail WHERE player = {player} AND letter = {letter}");

    [Hears]
    void Write(Arrived arrival)
    {
        var player = arrival.Player;
        Send(player, "welcome");
        string[] sent = [.. database.Read($"SELECT letter FROM mail WHERE player = {player}", static row => row.GetString(0))];
        // A letter that lies ahead came while the machine's clock was wrong, and keeps no other one back.
        if (Of(player).Exists(mail => mail.Letter.HasItsDay && clock.Seconds - mail.Time is >= 0 and < Day))
            return;
        var open = letters.Values.Where(letter => !sent.Contains(letter.Name)).ToArray();
        var days = (clock.Seconds - TimeOf(player, "welcome")) / 86_400;
        var letter = open.Where(letter => letter.Away > 0 && letter.Away <= arrival.DaysAway).MaxBy(static letter => letter.Away)
            ?? open.Where(letter => letter.After > 0 && letter.After <= days).MinBy(static letter => letter.After)
            ?? (days > 0 && SeasonOf(player) is { } season ? open.FirstOrDefault(letter => letter.Season == season) : null);
        if (letter != null)
            Send(player, letter.Name);
    }

    /// <summary>The season that has just begun where somebody lives.</summary>
    SeasonOfYear? SeasonOf(int player)
    {
        var country = countries.Find(accounts.Find(player)?.Country ?? 0);
        return Seasons.BegunOn(clock.Today, isSouth: country != null && Seasons.IsSouth(country.ShortName));
    }

    [Hears]
    void Congratulate(IAnyGameEnded game)
    {
        if (game.HasWon)
            Send(game.Player, "first win");
    }

    List<Mail> Of(int player) => AllOf(player).FindAll(mail => mail.End > clock.Seconds);

    /// <summary>Also those whose time is over.</summary>
    List<Mail> AllOf(int player) => [.. database.Read(
        $"SELECT id, letter, time, is_read, is_received, paid_until, gifts FROM mail WHERE player = {player} AND is_deleted = 0 ORDER BY id DESC",
        row => Find(row.GetString(1), row.IsDBNull(6) ? null : row.GetString(6)) is { } letter ? new Mail(row.GetInt32(0), letter, row.GetInt64(2), row.GetBoolean(3), row.GetBoolean(4), row.GetInt64(5)) : null)
        .OfType<Mail>().Select(mail => mail with { Letter = mail.Letter with { Gifts = Inside(player, mail) } })];

    /// <summary>What he has taken out of it for ever is his, and stands there as it was.</summary>
    List<Gift> Inside(int player, Mail mail) => [.. mail.Letter.Gifts.Select(gift => mail.IsReceived && gift.Days == 0 ? gift : gifts.For(player, gift))];

    Letter? Find(string name, string? prizes)
    {
        if (prizes == null || name.Split(Separator) is not [var written, var number, ..])
            return letters.GetValueOrDefault(name);
        return letters.GetValueOrDefault(written) is not { } letter ? null : letter with
        {
            Gifts = JsonSerializer.Deserialize<List<Gift>>(prizes)!,
            Title = letter.Title.With(number),
            Text = letter.Text.With(number),
        };
    }

    /// <summary>No gift is lost with its letter, also of whoever leaves the game open.</summary>
    [Hears]
    void Pay(Arrived arrival)
    {
        foreach (var mail in AllOf(arrival.Player).Where(mail => !mail.IsReceived && mail.Letter.Gifts.Count > 0 && mail.End - LastDays <= clock.Seconds))
        {
            Give(arrival.Player, mail);
            database.Execute($"UPDATE mail SET is_received = 1, paid_until = {Math.Max(mail.End, clock.Seconds + LastDays)} WHERE id = {mail.Id}");
        }
    }

    void Give(int player, Mail mail) => _ = purse.Give(player, $"mail {mail.Id}", Reason.Mail, mail.Letter.Gifts.Select(static gift => gift.Amount));

    // What the client asks

    [Post(VornaSwaggerProtocal.MailList)]
    public List<GameMailModel> List(ApiCall call, MailListV2ParamModel request) =>
        [.. Of(call.PlayerId).Take(Math.Clamp(request.limitNum, 1, 99)).Select(mail => Model(mail, request.languageId))];

    GameMailModel Model(Mail mail, int language) => new()
    {
        id = mail.Id,
        languageId = language,
        title = mail.Letter.Title.In(language),
        content = mail.PaidUntil == 0 ? mail.Letter.Text.In(language) : $"{mail.Letter.Text.In(language)}\n\n{paid.In(language)}",
        sendTime = mail.Time.ToString(CultureInfo.InvariantCulture),
        overdueDateTime = mail.End.ToString(CultureInfo.InvariantCulture),
        isRead = mail.IsRead,
        isGet = mail.IsReceived,
        isMajor = mail.Letter.Important ? Major : 0,
        attachmentList = [.. mail.Letter.Gifts.Select(gift => new GameMailAttachmentModel
        {
            type = (int)(GoodsTraits.Of(gift.Kind).Letter ?? 0),
            value = 1,
            count = Gifts.CountOf(gift),
            sourceId = gift.Id,
            sourceUrl = gifts.PictureOf(gift),
            effectiveTime = gift.Days * 24 * 60,
        })],
    };

    /// <summary>Important letters that were not read yet are left alone when several are meant.</summary>
    List<Mail> Meant(ApiCall call, EditMailParamModel request) => Of(call.PlayerId).FindAll(mail =>
        request.mailIds is { } several ? several.Contains(mail.Id) && (mail.IsRead || !mail.Letter.Important) : mail.Id == request.mailId);

    [Post(VornaSwaggerProtocal.ReadMail)]
    public bool Read(ApiCall call, EditMailParamModel request)
    {
        foreach (var mail in Meant(call, request))
            database.Execute($"UPDATE mail SET is_read = 1 WHERE id = {mail.Id}");
        return true;
    }

    [Post(VornaSwaggerProtocal.DeleteMail)]
    public bool Delete(ApiCall call, EditMailParamModel request)
    {
        foreach (var mail in Meant(call, request))
            database.Execute($"UPDATE mail SET is_deleted = 1 WHERE id = {mail.Id}");
        return true;
    }

    [Post(VornaSwaggerProtocal.ReceiveMail)]
    public Answer<bool> Receive(ApiCall call, EditMailParamModel request)
    {
        var meant = Meant(call, request);
        if (request.mailIds == null && meant.Count == 0)
            return gone;
        if (request.mailIds == null && meant[0].IsReceived)
            return receivedBefore;
        database.Transaction(() =>
        {
            foreach (var mail in meant.Where(static mail => !mail.IsReceived))
            {
                Give(call.PlayerId, mail);
                database.Execute($"UPDATE mail SET is_read = 1, is_received = 1 WHERE id = {mail.Id}");
            }
        });
        return true;
    }
}
