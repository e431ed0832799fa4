using System.Net;
using Microsoft.AspNetCore.Http;

namespace Vorna.LocalServer;

/// <summary>Where links lead that players share: who invites, and by which number he is found in the game.</summary>
sealed class SharePage(Accounts accounts)
{
    [Get("/share/", BeforeLogin = true)]
    [Get("/front/share/", BeforeLogin = true)]
    public IResult Page(ApiCall call)
    {
        var query = call.Http.Request.Query;
        var friend = int.TryParse(query["userid"], out var id) ? accounts.Find(id) : null;
        var language = LanguageOf(query["lang"], call.Http.Request.Headers.AcceptLanguage.ToString());
        var (invites, how) = texts[language];
        var name = WebUtility.HtmlEncode(friend is { Name.Length: > 0 } ? friend.Name : "Vorna");
        return Results.Text($$"""
            <!doctype html><html dir="{{(language == 1 ? "rtl" : "ltr")}}"><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>Vorna</title>
            <style>body{font:24px sans-serif;background:#0d5c80;color:#12324b;display:grid;place-items:center;min-height:100vh;margin:0}
            main{background:#fffbf1;padding:40px;border-radius:32px;max-width:460px;text-align:center}
            b{display:block;font-size:52px;color:#14869f;margin-top:20px}</style>
            <main><h1>{{string.Format(null, invites, $"<bdi>{name}</bdi>")}}</h1><p>{{how}}</p>{{(friend == null ? "" : $"<b>{friend.Id}</b>")}}</main></html>
            """, "text/html; charset=utf-8");
    }

    /// <summary>What the link says, or else what the reader's browser prefers.</summary>
    static int LanguageOf(string? number, string preferred) =>
        int.TryParse(number, out var id) && id >= 1 && id <= texts.Length ? id - 1
        : Math.Max(0, Array.FindIndex(names, name => preferred.StartsWith(name, StringComparison.OrdinalIgnoreCase)));

    static readonly string[] names = ["en", "ar", "es", "pt"];

    static readonly (string Invites, string How)[] texts =
    [
        ("{0} is waiting for you at the table", "Start Vorna, open Friends and add this player number."),
        ("{0} بانتظارك على الطاولة", "افتح Vorna، ثم «الأصدقاء»، وأضف رقم اللاعب هذا."),
        ("{0} te espera en la mesa", "Abre Vorna, entra en Amigos y agrega este número de jugador."),
        ("{0} espera você na mesa", "Abra o Vorna, entre em Amigos e adicione este número de jogador."),
    ];
}
