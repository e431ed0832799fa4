using System.Text.Json;
using GameHall;

namespace Vorna.LocalServer;

/// <summary>Whoever asks over a socket for something that fails gets no answer there. He reads in a sentence that it didn't work.</summary>
[Service]
sealed class FailureNews(OnlinePlayers online, ServerClock clock)
{
    static readonly TimeSpan pause = TimeSpan.FromSeconds(5);

    /// <summary>In English, Arabic, Spanish and Portuguese.</summary>
    static readonly string[]
        diskFull = ["The disk is full, so that can't be kept.", "القرص ممتلئ، فلا يمكن حفظ ذلك.", "El disco está lleno y eso no se puede guardar.", "O disco está cheio e isso não pode ser guardado."],
        failed = ["That didn't work. Please try again.", "لم ينجح ذلك. حاول مجددًا من فضلك.", "Eso no funcionó. Inténtalo de nuevo.", "Isso não funcionou. Tente de novo."];

    readonly Dictionary<int, TimeSpan> told = [];

    public void Tell(int player, Exception failure)
    {
        if (clock.Elapsed < told.GetValueOrDefault(player) || !online.Has(player))
            return;
        told[player] = clock.Elapsed + pause;
        online.Send(player, ToastOf(failure.IsFullDisk ? diskFull : failed));
    }

    /// <summary>A toast whose text the server brings.</summary>
    public static CustomToastResponse ToastOf(IEnumerable<string> texts) =>
        new() { customToast = JsonSerializer.Serialize(texts.Select((text, place) => new { LanguageId = place + 1, Content = text })) };
}
