namespace Vorna.LocalServer;

/// <summary>Guessed passwords and other secrets that open an account. Each counts as wrong until it turns out to be right.</summary>
[Service]
public sealed class PasswordGuesses(ServerClock clock) : TriesByPlace(clock, most: 10, TimeSpan.FromMinutes(10));
