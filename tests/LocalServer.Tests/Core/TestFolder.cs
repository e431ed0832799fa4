namespace Vorna.LocalServer.Tests;

public sealed class TestFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("vorna-server-").FullName;

    public ServerOptions Options => new() { DataFolder = Path, Ports = ServerPorts.Any };

    public void Dispose() => Directory.Delete(Path, recursive: true);
}
