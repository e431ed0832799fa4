namespace Vorna.LocalServer.Tests;

public sealed class TestFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("vorna-server-").FullName;

    /// <summary>In the night of a Wednesday: midnight UTC has passed, and the day of the game hasn't. Whoever takes the one for the other is found out.</summary>
    public ServerOptions Options => new() { DataFolder = Path, Ports = ServerPorts.Any, Start = new DateTimeOffset(2026, 6, 4, 0, 30, 0, TimeSpan.Zero) };

    public void Dispose() => Directory.Delete(Path, recursive: true);
}
