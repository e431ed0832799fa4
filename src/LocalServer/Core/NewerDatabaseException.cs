namespace Vorna.LocalServer;

/// <summary>A newer version of the program has kept its players here. Nothing of theirs was touched.</summary>
public sealed class NewerDatabaseException(string file) : IOException($"A newer version of the game has played with {file}. Start that one, or keep other players with --data FOLDER.");
