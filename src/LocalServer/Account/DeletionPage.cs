using System.Security.Cryptography;
using GameHall;
using Microsoft.AspNetCore.Http;

namespace Vorna.LocalServer;

/// <summary>The web page on which somebody deletes his account without the game. The number that he got in the game says which one it is.</summary>
[Service]
public sealed class DeletionPage(StoppedAccounts stopped, PasswordGuesses guesses, OnlinePlayers online, Database database, ServerClock clock)
{
    const string Address = "/accountDel/";
    static readonly TimeSpan Lifetime = TimeSpan.FromHours(1), TimeToLeave = TimeSpan.FromSeconds(5);

    readonly Dictionary<int, (string Text, DateTimeOffset Made)> pins = [];

    public string PinOf(int player) => pins.TryGetValue(player, out var pin) && Counts(pin) ? pin.Text : "";

    public string MakePin(int player)
    {
        var text = $"{RandomNumberGenerator.GetInt32(100_000_000):00000000}";
        pins[player] = (text, clock.Now);
        return text;
    }

    bool Counts((string Text, DateTimeOffset Made) pin) => clock.Now < pin.Made + Lifetime;

    [Get(Address + "index.html", BeforeLogin = true)]
    public static IResult Page(ApiCall call)
    {
        var language = int.TryParse(call.Http.Request.Query["lang"], out var id) && id >= 1 && id <= texts.Length ? id - 1 : 0;
        var (title, tip, delete, done, wrong, wait) = texts[language];
        return Results.Text($$"""
            <!doctype html><html dir="{{(language == 1 ? "rtl" : "ltr")}}"><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>Vorna</title>
            <style>body{font:22px sans-serif;background:#0d5c80;color:#12324b;display:grid;place-items:center;min-height:100vh;margin:0}
            form{background:#fffbf1;padding:40px;border-radius:32px;max-width:440px;text-align:center}
            input,button{font:700 26px sans-serif;width:100%;box-sizing:border-box;padding:16px;border-radius:20px;border:3px solid #f0d9ae;text-align:center;margin-top:20px}
            button{background:#f9564f;color:#fff;border:0}</style>
            <form><h1>{{title}}</h1><p id="text">{{tip}}</p><input id="pin" inputmode="numeric" maxlength="11" autocomplete="off" autofocus><button>{{delete}}</button></form>
            <script>document.forms[0].onsubmit = async event => {
              event.preventDefault();
              const answer = await fetch('{{Address}}' + pin.value.replace(/\D/g, ''), { method: 'PUT' });
              text.textContent = answer.ok ? '{{done}}' : answer.status == 429 ? '{{wait}}' : '{{wrong}}';
              if (answer.ok) { pin.remove(); document.forms[0].querySelector('button').remove(); }
            }</script></html>
            """, "text/html; charset=utf-8");
    }

    [Put(Address + "*", BeforeLogin = true)]
    public IResult Stop(ApiCall call)
    {
        if (!guesses.IsAllowed(call.Address))
            return Results.StatusCode(StatusCodes.Status429TooManyRequests);
        guesses.Add(call.Address);
        var typed = Path.GetFileName(call.Http.Request.Path.Value!);
        foreach (var (player, pin) in pins)
        {
            if (!Counts(pin) || !RequestCipher.SameText(pin.Text, typed))
                continue;
            guesses.TakeBack(call.Address);
            stopped.Stop(player);
            database.Afterwards(() => pins.Remove(player));
            if (online.Find(player) is { } line)
                SendOut(line);
            return Results.Ok();
        }
        return Results.NotFound();
    }

    static void SendOut(Connection line)
    {
        line.Send(new OutGameResponse { Reason = OutReason.GmOut, Idx = line.PlayerId, statusReasonJson = Toast.Of(texts.Select(static text => text.Done)).customToast });
        line.Close("the account waits for its deletion");
    }

    /// <summary>Who has stopped his account in the game leaves by himself, unless the answer got lost.</summary>
    public void AwaitLeaving(int player)
    {
        if (online.Find(player) is { } line)
            clock.After(TimeToLeave, () =>
            {
                if (online.Find(player) == line && stopped.Since(player) != null)
                    SendOut(line);
            });
    }

    /// <summary>In English, Arabic, Spanish and Portuguese.</summary>
    static readonly (string Title, string Tip, string Delete, string Done, string Wrong, string Wait)[] texts =
    [
        ("Delete my account", "Enter the number that the game shows you.", "Delete",
            "Your account is stopped. Sign in within 7 days to bring it back.", "This number is not right, or too old.",
            "You tried too often. Please wait ten minutes."),
        ("حذف حسابي", "أدخل الرقم الذي تعرضه لك اللعبة.", "حذف",
            "تم إيقاف حسابك. سجّل الدخول خلال 7 أيام لاستعادته.", "هذا الرقم غير صحيح أو قديم جدًا.",
            "حاولت مرات كثيرة. انتظر عشر دقائق من فضلك."),
        ("Eliminar mi cuenta", "Escribe el número que te muestra el juego.", "Eliminar",
            "Tu cuenta está detenida. Entra en los próximos 7 días para recuperarla.", "Este número no es correcto o es muy viejo.",
            "Lo intentaste demasiadas veces. Espera diez minutos."),
        ("Excluir minha conta", "Digite o número que o jogo mostra.", "Excluir",
            "Sua conta está parada. Entre nos próximos 7 dias para trazê-la de volta.", "Este número não está certo ou é antigo demais.",
            "Você tentou vezes demais. Espere dez minutos."),
    ];
}
