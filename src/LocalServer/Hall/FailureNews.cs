using System.Text.Json;
using GameHall;

namespace Vorna.LocalServer;

/// <summary>Words of the server that a player reads wherever he is.</summary>
static class Toast
{
    /// <param name="texts">In English, Arabic, Spanish and Portuguese.</param>
    public static CustomToastResponse Of(IEnumerable<string> texts) =>
        new() { customToast = JsonSerializer.Serialize(texts.Select(static (text, place) => new { LanguageId = place + 1, Content = text })) };
}

/// <summary>Tells whoever has asked for something that it failed: nothing of it was kept, and he would wait for an answer.</summary>
[Service]
sealed class FailureNews(OnlinePlayers online, ServerClock clock)
{
    /// <summary>One tap can ask for several things.</summary>
    static readonly TimeSpan Pause = TimeSpan.FromSeconds(5);

    /// <summary>In English, Arabic, Spanish and Portuguese.</summary>
    static readonly string[]
        diskFull = ["The disk is full, so that can't be kept.", "القرص ممتلئ، فلا يمكن حفظ ذلك.", "El disco está lleno y eso no se puede guardar.", "O disco está cheio e isso não pode ser guardado."],
        failed = ["That didn't work. Please try again.", "لم ينجح ذلك. حاول مجددًا.", "No funcionó. Inténtalo de nuevo.", "Não deu certo. Tente de novo."];

    readonly Dictionary<int, TimeSpan> next = [];

    public void Tell(int player, Exception failure)
    {
        if (next.TryGetValue(player, out var time) && clock.Elapsed < time)
            return;
        next[player] = clock.Elapsed + Pause;
        online.Send(player, Toast.Of(failure.IsFullDisk ? diskFull : failed));
    }
}
