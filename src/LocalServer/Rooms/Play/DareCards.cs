using System.Text.Json.Serialization;

namespace Vorna.LocalServer;

/// <summary>The questions and tasks of truth or dare, from assets/Rooms/truth-or-dare.json.</summary>
[Service]
sealed class DareCards(ServerOptions options)
{
    /// <param name="Answers">What one of the server's own players says to it.</param>
    public sealed record Words(string Text, string[] Answers);

    /// <param name="Hard">From 1, which everybody can, to 3, which takes courage.</param>
    /// <param name="Microphone">It is meant to be heard.</param>
    public sealed record Card(int Hard, bool Microphone, Words En, Words Ar, Words Es, Words Pt)
    {
        /// <summary>In the order of the languages' numbers.</summary>
        [JsonIgnore]
        public IReadOnlyList<Words> Languages => [En, Ar, Es, Pt];

        public Words In(int language) => Languages[Math.Clamp(language - 1, 0, Languages.Count - 1)];
    }

    public sealed record Deck(Card[] Truths, Card[] Dares);

    public const int Hardest = 3;

    readonly Lazy<Deck> deck = new(() => DataFile.Read<Deck>(options, "Rooms/truth-or-dare.json")!);

    public IReadOnlyList<Card> Truths => deck.Value.Truths;

    public IReadOnlyList<Card> Dares => deck.Value.Dares;
}
