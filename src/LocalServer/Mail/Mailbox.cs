using System.Globalization;
using VornaSwagger;
using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer;

/// <summary>A letter of the house, from assets/Mail.</summary>
/// <param name="Days">How long it can be read.</param>
sealed record Letter(string Name, Words Title, Words Text, IReadOnlyList<Gift> Gifts, int Days = 30, bool Important = false);

/// <summary>
/// Letters to players, with what lies in them. <c>mailbox.Send(player, "first win")</c> sends one of assets/Mail/letters.json; nobody gets the same
/// one twice.
/// </summary>
[Service]
public sealed class Mailbox
{
    const int Major = 1;

    /// <summary>How the client knows what lies in a letter.</summary>
    const int Coins = 1, Diamonds = 2, Frame = 3, Skin = 7, Other = 13;

    /// <summary>The client looks at its letters again then.</summary>
    static readonly Refusal receivedBefore = new(602), gone = new(603);

    readonly Database database;
    readonly ServerClock clock;
    readonly Purse purse;
    readonly Gifts gifts;
    readonly Dictionary<string, Letter> letters;

    public Mailbox(Database database, ServerClock clock, Purse purse, Gifts gifts, ServerOptions options)
    {
        (this.database, this.clock, this.purse, this.gifts) = (database, clock, purse, gifts);
        letters = (StoreFile.Read<List<Letter>>(options, "letters.json", "Mail") ?? []).ToDictionary(letter => letter.Name);
    }

    [SchemaStep(17, "mail")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE mail (id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL, letter TEXT NOT NULL, time INTEGER NOT NULL,
            is_read INTEGER NOT NULL DEFAULT 0, is_received INTEGER NOT NULL DEFAULT 0, is_deleted INTEGER NOT NULL DEFAULT 0, UNIQUE (player, letter));
        """);

    sealed record Mail(int Id, Letter Letter, long Time, bool IsRead, bool IsReceived)
    {
        public long End => Time + Letter.Days * 86_400L;
    }

    public void Send(int player, string letter)
    {
        if (letters.ContainsKey(letter))
            database.Execute($"INSERT OR IGNORE INTO mail (player, letter, time) VALUES ({player}, {letter}, {clock.Seconds})");
    }

    /// <summary>Since when somebody has a letter; 0 without it.</summary>
    public long TimeOf(int player, string letter) => database.Number($"SELECT max(time) FROM mail WHERE player = {player} AND letter = {letter}");

    [Hears]
    void Welcome(CameOnline arrival) => Send(arrival.Player, "welcome");

    [Hears]
    void Congratulate(GameEnded game)
    {
        if (game.HasWon)
            Send(game.Player, "first win");
    }

    List<Mail> Of(int player) => [.. database.Read(
        $"SELECT id, letter, time, is_read, is_received FROM mail WHERE player = {player} AND is_deleted = 0 ORDER BY id DESC",
        row => letters.GetValueOrDefault(row.GetString(1)) is { } letter ? new Mail(row.GetInt32(0), letter, row.GetInt64(2), row.GetBoolean(3), row.GetBoolean(4)) : null)
        .OfType<Mail>().Where(mail => mail.End > clock.Seconds)];

    // What the client asks

    [Post(VornaSwaggerProtocal.MailList)]
    public List<GameMailModel> List(ApiCall call, MailListV2ParamModel request) =>
        [.. Of(call.PlayerId).Take(Math.Clamp(request.limitNum, 1, 99)).Select(mail => Model(mail, request.languageId))];

    GameMailModel Model(Mail mail, int language) => new()
    {
        id = mail.Id,
        languageId = language,
        title = mail.Letter.Title.In(language),
        content = mail.Letter.Text.In(language),
        sendTime = mail.Time.ToString(CultureInfo.InvariantCulture),
        overdueDateTime = mail.End.ToString(CultureInfo.InvariantCulture),
        isRead = mail.IsRead,
        isGet = mail.IsReceived,
        isMajor = mail.Letter.Important ? Major : 0,
        attachmentList = [.. mail.Letter.Gifts.Select(gift => new GameMailAttachmentModel
        {
            type = gift.Kind switch { GoodsKind.Coins => Coins, GoodsKind.Diamonds => Diamonds, GoodsKind.Frames => Frame, GoodsKind.SkinParts => Other, _ => Skin },
            value = 1,
            count = gift.Count,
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
                _ = purse.Give(call.PlayerId, $"mail {mail.Id}", Reason.Mail, mail.Letter.Gifts.Select(static gift => gift.Amount));
                database.Execute($"UPDATE mail SET is_read = 1, is_received = 1 WHERE id = {mail.Id}");
            }
        });
        return true;
    }
}
