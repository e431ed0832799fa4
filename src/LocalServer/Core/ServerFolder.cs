namespace Vorna.LocalServer;

/// <summary>The data folder of the running server. The lock ends with the process, however that ends.</summary>
sealed class ServerFolder : IDisposable
{
    readonly string path;
    readonly FileStream held;

    ServerFolder(string path, FileStream held)
    {
        this.path = path;
        this.held = held;
        File.Delete(RunningFile(path));
        Keys = new ServerKeys(path);
    }

    public ServerKeys Keys { get; }

    /// <summary>Null while another server uses the folder.</summary>
    public static ServerFolder? TryTake(string path)
    {
        Directory.CreateDirectory(path);
        try
        {
            return new ServerFolder(path, new FileStream(Path.Combine(path, "server.lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None));
        }
        catch (IOException)
        {
            return null;
        }
    }

    /// <summary>What the server that uses the folder wrote for other clients; null while it is still starting, or just ending.</summary>
    public static DeploymentSettings? ReadRunning(string path)
    {
        try
        {
            return DeploymentSettings.Parse(File.ReadAllText(RunningFile(path)));
        }
        catch (IOException)
        {
            return null;
        }
    }

    public void Publish(DeploymentSettings settings) => settings.Save(RunningFile(path));

    public void Dispose()
    {
        File.Delete(RunningFile(path));
        Keys.Dispose();
        held.Dispose();
    }

    static string RunningFile(string path) => Path.Combine(path, "running.json");
}
