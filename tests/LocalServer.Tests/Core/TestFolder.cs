namespace Vorna.LocalServer.Tests;

public sealed class TestFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("vorna-server-").FullName;

    public ServerOptions Options => new() { DataFolder = Path, Ports = ServerPorts.Any, Start = new DateTimeOffset(2026, 6, 3, 12, 0, 0, TimeSpan.Zero) };

    public void Dispose() => Directory.Delete(Path, recursive: true);
}
