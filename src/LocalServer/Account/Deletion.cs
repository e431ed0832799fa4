using System.Text.Json;
using GameHall;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>The way out, and back for those who change their mind.</summary>
sealed class Deletion(Accounts accounts, Friendships friendships, Purse purse, Contacts contacts, VerificationCodes codes, StoppedAccounts stopped, DeletionPage page, PlayerLog log, ServerClock clock)
{
    const int Other = 11;

    /// <summary>Each in English, Arabic, Spanish and Portuguese.</summary>
    static readonly (int Id, string[] Texts)[] reasons =
    [
        (1, ["I have another account", "لدي حساب آخر", "Tengo otra cuenta", "Tenho outra conta"]),
        (2, ["I play too much", "ألعب أكثر من اللازم", "Juego demasiado", "Jogo demais"]),
        (3, ["Other players were unkind", "أساء إليّ لاعبون آخرون", "Otros jugadores fueron desagradables", "Outros jogadores foram desagradáveis"]),
        (4, ["Too many messages", "الرسائل كثيرة جدًا", "Demasiados mensajes", "Mensagens demais"]),
        (5, ["I lost my coins", "خسرت عملاتي", "Perdí mis monedas", "Perdi minhas moedas"]),
        (6, ["The game is too slow", "اللعبة بطيئة جدًا", "El juego es muy lento", "O jogo é lento demais"]),
        (Other, ["Something else", "سبب آخر", "Otra razón", "Outro motivo"])
    ];

    [Get(VornaSwaggerProtocal.AccountDeleteReasonConfig, BeforeLogin = true)]
    public static IEnumerable<DeleteReasonModel> Reasons() => reasons.Select(reason => new DeleteReasonModel
    {
        id = reason.Id,
        content = JsonSerializer.Serialize(reason.Texts.Select((text, place) => new DeleteReasonText { FLanguageId = place + 1, FContent = text }), JsonText.Options),
    });

    /// <summary>The client shows the way out.</summary>
    [Post(VornaSwaggerProtocal.AccountStopUseInfo)]
    public AccountStopUseModel Info(ApiCall call) => new() { isShow = true, pinCode = page.PinOf(call.PlayerId) };

    [Post(VornaSwaggerProtocal.GeneratePinCode)]
    public PinCodeModel MakePin(ApiCall call) => new() { pinCode = page.MakePin(call.PlayerId) };

    [Post(VornaSwaggerProtocal.CheckAccountStoped)]
    public CheckAccountStopModel MayStop(ApiCall call)
    {
        var since = stopped.Since(call.PlayerId);
        return new CheckAccountStopModel { canStop = since == null, beginTimeSpan = since ?? clock.Seconds, stopDays = StoppedAccounts.Days };
    }

    /// <summary>No other service vouches for a player here.</summary>
    [Post(VornaSwaggerProtocal.ThirdPartyJudgment)]
    public static bool IsKnownElsewhere() => false;

    /// <summary>Who has a phone proves with it that he is the one who wants to leave.</summary>
    [Post(VornaSwaggerProtocal.StopUseAccount)]
    public Answer<bool> Stop(ApiCall call, StopUseAccountParamModel request)
    {
        if (contacts.PhoneOf(call.PlayerId) is { } phone)
        {
            if (request.type != (int)LoginType.MOBILE)
                return Refusal.CannotDeleteYet;
            if (!codes.Use(phone.ToString(), request.smsCode, CodeType.STOPUSEACC))
                return Refusal.WrongCode;
        }
        if (Array.Find(reasons, reason => reason.Id == request.reasonId).Texts is [var reason, ..])
            log.Write(call.PlayerId, $"leaves: {reason}{(string.IsNullOrWhiteSpace(request.reasonText) ? "" : $", {request.reasonText.Trim()}")}");
        stopped.Stop(call.PlayerId);
        page.AwaitLeaving(call.PlayerId);
        return true;
    }

    [Post(VornaSwaggerProtocal.ResumeAccount)]
    public bool Resume(ApiCall call)
    {
        stopped.Resume(call.PlayerId);
        return true;
    }

    /// <summary>What a player would lose.</summary>
    [HallCommand(Command.StopAccountTipInfo)]
    public void TellLosses(Connection from, StopAccountInfoRequest request)
    {
        var balance = purse.BalanceOf(from.PlayerId);
        from.Send(new StopAccountInfoResponse
        {
            friendNum = friendships.FriendsOf(from.PlayerId).Count,
            Level = accounts.Find(from.PlayerId)!.Level,
            skinNum = Enum.GetValues<GoodsKind>().Where(static kind => kind < GoodsKind.Frames).Sum(kind => purse.ListOf(from.PlayerId, kind).Count),
            ornamentNum = purse.ListOf(from.PlayerId, GoodsKind.Frames).Count,
            Money = balance.Coins,
            Gold = balance.Diamonds,
        });
    }
}
