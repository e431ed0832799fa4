using System.Globalization;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>
/// What players write to those who run the server, who read it in the log, and there also into which file they can write an answer. Who has not
/// come in yet writes from his device. The first letter of a day is thanked for. Addresses at which somebody wants an answer stand only in the
/// database, and nothing stays for longer than three months.
/// </summary>
sealed class Feedback(Database database, PlayerLog log, Uploads uploads, Accounts accounts, ServerOptions options, ServerClock clock)
{
    const int LongestText = 600, LongestContact = 100, DaysKept = 90, MostKept = 100, MostOnPage = 50;
    static readonly TimeSpan UntilThanks = TimeSpan.FromSeconds(3);

    readonly TriesByPlace letters = new(clock, most: 30, TimeSpan.FromHours(1));

    [SchemaStep(7, "feedback")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE feedback (
            id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL, device BLOB NOT NULL, time INTEGER NOT NULL, text TEXT NOT NULL,
            picture TEXT NOT NULL, contact TEXT NOT NULL, is_answer INTEGER NOT NULL, is_read INTEGER NOT NULL);
        CREATE INDEX feedback_by_writer ON feedback (player, device);
        """);

    /// <summary>A player, or before the login a device, whose name stays secret: it opens an account.</summary>
    readonly record struct Writer(int Player, byte[] Device);

    sealed record Letter(long Id, long Seconds, string Text, string Picture, bool IsAnswer, bool IsRead);

    static Writer WriterOf(ApiCall call) => new(call.PlayerId, []);

    static Writer WriterOf(string? device) => new(0, SecretHash.Of(device ?? ""));

    [Post(VornaSwaggerProtocal.FeedbackMsgAdd)]
    public Answer<bool> Add(ApiCall call, FeedbackAddV2ParamModel request) =>
        Add(call, WriterOf(call), request.content, request.imgUrl, "", accounts.LanguageOf(call.PlayerId));

    [Post(VornaSwaggerProtocal.FeedbackMsgAddByContact, BeforeLogin = true)]
    public Answer<bool> AddByContact(ApiCall call, FeedbackAddV3ParamModel request) =>
        Add(call, WriterOf(request.deviceId), request.content, request.imgUrl, request.contact ?? "", request.languageId);

    [Post(VornaSwaggerProtocal.FeedbackMsgList)]
    public List<FeedbackMsgModel> List(ApiCall call, FeedBackMsgListV2ParamModel request) =>
        [.. Read(WriterOf(call), request.pageIndex, request.pageSize).Select(letter => new FeedbackMsgModel
        {
            msgId = letter.Id,
            accountId = letter.IsAnswer ? 0 : call.PlayerId,
            content = letter.Text,
            isRead = letter.IsRead,
            feedbackTimeSpan = letter.Seconds,
            imgUrl = letter.Picture,
        })];

    [Post(VornaSwaggerProtocal.FeedbackMsgListByDeviceId, BeforeLogin = true)]
    public List<FeedbackMsgListNewModel> ListOfDevice(FeedBackMsgListV3ParamModel request) =>
        [.. Read(WriterOf(request.deviceId), request.pageIndex, request.pageSize).Select(letter => new FeedbackMsgListNewModel
        {
            msgId = letter.Id,
            isOther = letter.IsAnswer,
            content = letter.Text,
            isRead = letter.IsRead,
            feedbackTimeSpan = letter.Seconds,
            imgUrl = letter.Picture,
        })];

    [Post(VornaSwaggerProtocal.FeedbackMsgHasNew)]
    public bool HasNew(ApiCall call) => HasNew(WriterOf(call));

    [Post(VornaSwaggerProtocal.FeedbackMsgHasNewByDeviceId, BeforeLogin = true)]
    public bool HasNewForDevice(FeedbackNewParamModel request) => HasNew(WriterOf(request.deviceId));

    [Post(VornaSwaggerProtocal.GetFeedbackPresignedUrl, BeforeLogin = true)]
    public Answer<FilePresignedUrlModel> PlaceForPicture(ApiCall call) =>
        letters.Take(call.Address) && uploads.PlaceFor(call.PlayerId) is { } place ? place : Refusal.TooOften;

    Answer<bool> Add(ApiCall call, Writer from, string? text, string? picture, string contact, int language)
    {
        text = Cut(text);
        picture = uploads.Has(picture ?? "") ? picture! : "";
        if (text.Length == 0 && picture.Length == 0)
            return Refusal.Failed;
        if (!letters.Take(call.Address))
            return Refusal.TooOften;
        log.Write(call, $"writes to you: {text}{PlayerLog.Picture(picture)}");
        var isThanked = database.Number($"""
            SELECT count(*) FROM feedback WHERE player = {from.Player} AND device = {from.Device} AND is_answer AND time > {clock.Seconds - 86400}
            """) > 0;
        Keep(from, text, picture, contact[..Math.Min(contact.Length, LongestContact)], isAnswer: false);
        log.Write(call, $"reads your answer when it stands in {Path.Combine(Answers, $"{database.Number($"SELECT max(id) FROM feedback")}.txt")}");
        if (!isThanked)
            clock.After(UntilThanks, () => Keep(from, thanks[Math.Clamp(language, 1, thanks.Length) - 1], "", "", isAnswer: true));
        return true;
    }

    static string Cut(string? text) => text?.Trim() is { Length: > 0 } words ? words[..Math.Min(words.Length, LongestText)] : "";

    /// <summary>The newest stay.</summary>
    void Keep(Writer writer, string text, string picture, string contact, bool isAnswer) => database.Transaction(() =>
    {
        database.Execute($"""
            INSERT INTO feedback (player, device, time, text, picture, contact, is_answer, is_read)
            VALUES ({writer.Player}, {writer.Device}, {clock.Seconds}, {text}, {picture}, {contact}, {isAnswer}, {!isAnswer})
            """);
        database.Execute($"""
            DELETE FROM feedback WHERE time < {clock.Seconds - DaysKept * 86400} OR id IN (
                SELECT id FROM feedback WHERE player = {writer.Player} AND device = {writer.Device} ORDER BY id DESC LIMIT -1 OFFSET {MostKept})
            """);
    });

    /// <summary>A page of the conversation, the newest first. Its answers count as read from now on.</summary>
    List<Letter> Read(Writer writer, int number, int size)
    {
        size = Math.Clamp(size, 1, MostOnPage);
        var page = database.Read($"""
            SELECT id, time, text, picture, is_answer, is_read FROM feedback WHERE player = {writer.Player} AND device = {writer.Device}
            ORDER BY id DESC LIMIT {size} OFFSET {Math.Clamp(number, 0, MostKept) * size}
            """, row => new Letter(row.GetInt64(0), row.GetInt64(1), row.GetString(2), uploads.AddressOf(row.GetString(3)), row.GetBoolean(4), row.GetBoolean(5)));
        database.Execute($"UPDATE feedback SET is_read = 1 WHERE player = {writer.Player} AND device = {writer.Device} AND NOT is_read");
        return page;
    }

    bool HasNew(Writer writer)
    {
        Deliver(writer);
        return database.Number($"SELECT count(*) FROM feedback WHERE player = {writer.Player} AND device = {writer.Device} AND NOT is_read") > 0;
    }

    string Answers => Directory.CreateDirectory(Path.Combine(options.DataFolder, "answers")).FullName;

    /// <summary>The answers to his letters. What is delivered stays there under another name.</summary>
    void Deliver(Writer writer)
    {
        foreach (var file in Directory.GetFiles(Answers, "*.txt"))
        {
            if (!long.TryParse(Path.GetFileNameWithoutExtension(file), CultureInfo.InvariantCulture, out var letter)
                || database.Number($"SELECT count(*) FROM feedback WHERE id = {letter} AND player = {writer.Player} AND device = {writer.Device}") == 0
                || Cut(File.ReadAllText(file)) is not { Length: > 0 } answer)
                continue;
            Keep(writer, answer, "", "", isAnswer: true);
            File.Move(file, file + ".sent", overwrite: true);
        }
    }

    /// <summary>In English, Arabic, Spanish and Portuguese.</summary>
    static readonly string[] thanks =
    [
        "Thank you for writing! Whoever looks after this game reads every message.",
        "شكرًا على رسالتك! من يعتني بهذه اللعبة يقرأ كل رسالة.",
        "¡Gracias por escribir! Quien cuida este juego lee todos los mensajes.",
        "Que bom que você escreveu! Quem cuida deste jogo lê todas as mensagens.",
    ];
}
