namespace Vorna.LocalServer;

/// <summary>The data folder of the running server. The lock ends with the process, however that ends.</summary>
sealed class ServerFolder : IDisposable
{
    /// <summary>So many people of one computer can ask for a code at once.</summary>
    const int MostMessages = 5;

    readonly string path;
    readonly FileStream held;
    readonly Queue<string> messages = [];

    ServerFolder(string path, FileStream held)
    {
        this.path = path;
        this.held = held;
        Retire();
        Keys = new ServerKeys(path);
    }

    public ServerKeys Keys { get; }

    /// <summary>Null while another server uses the folder.</summary>
    public static ServerFolder? TryTake(string path)
    {
        Directory.CreateDirectory(path);
        FileStream held;
        try
        {
            held = new FileStream(Path.Combine(path, "server.lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException failure) when (!failure.IsFullDisk)
        {
            return null;
        }
        try
        {
            return new ServerFolder(path, held);
        }
        catch
        {
            held.Dispose();
            throw;
        }
    }

    /// <summary>What the server that uses the folder wrote for other clients; null while it is still starting, or just ending.</summary>
    public static DeploymentSettings? ReadRunning(string path)
    {
        try
        {
            return DeploymentSettings.Parse(PrivateFile.Read(RunningFile(path)));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    public void Publish(DeploymentSettings settings) => settings.Save(RunningFile(path));

    /// <summary>Where the last server was; the usual ones before the first.</summary>
    public ServerPorts LastPorts => ServerPorts.Of(DeploymentSettings.Load(LastFile(path)));

    /// <summary>Nobody finds a server any more that has ended, but the next one knows where it was.</summary>
    void Retire()
    {
        if (File.Exists(RunningFile(path)))
            FinishedFile.Put(RunningFile(path), LastFile(path));
    }

    public void Dispose()
    {
        try
        {
            Retire();
            File.Delete(MessageFile(path));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // On Windows another program can have one of them open. The next server clears away what is left.
        }
        Keys.Dispose();
        held.Dispose();
    }

    /// <summary>The newest messages to phones and mail boxes, for the other clients of this computer's owner. Nobody else may read them.</summary>
    public void Tell(string address, string code)
    {
        messages.Enqueue($"{Guid.NewGuid():N}\n{address}\n{code}");
        if (messages.Count > MostMessages)
            messages.Dequeue();
        try
        {
            PrivateFile.Write(MessageFile(path), string.Join('\n', messages));
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"Other windows don't hear of a code: {failure.Message}");
        }
    }

    /// <summary>Each message has a mark of its own. The newest comes last.</summary>
    public static (string Mark, string Address, string Code)[] ReadMessages(string path)
    {
        try
        {
            return File.Exists(MessageFile(path)) ? [.. PrivateFile.Read(MessageFile(path)).Split('\n').Chunk(3).Where(static lines => lines.Length == 3).Select(static lines => (lines[0], lines[1], lines[2]))] : [];
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return [];
        }
    }

    static string MessageFile(string path) => Path.Combine(path, "message.txt");

    static string RunningFile(string path) => Path.Combine(path, "running.json");

    static string LastFile(string path) => Path.Combine(path, "last.json");
}
