using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Vorna.Benchmarks;

/// <summary>Players run what was published, which is precompiled; so that is what is measured.</summary>
static class Published
{
    /// <summary>Only a published program has its assets beside it.</summary>
    public static bool IsThis => Directory.Exists(Path.Combine(AppContext.BaseDirectory, "assets"));

    /// <summary>Publishes the benchmarks and the program with them, and runs them from there; "publish" leaves it at that.</summary>
    public static int Run(string[] words)
    {
        // It stays there, so that next time only what has changed is compiled.
        var folder = Path.Combine(Repository(), "artifacts", "benchmarks");
        var program = Path.Combine(folder, "program");
        string[] publish =
        [
            "publish", Path.Combine(Repository(), "benchmarks"), "-c", "Release", "-r", RuntimeInformation.RuntimeIdentifier, "--self-contained", "false",
            "-p:PublishReadyToRun=true", "-o", program, "-v", "q", "-nologo", "--artifacts-path", Path.Combine(folder, "build"),
        ];
        var result = Run("dotnet", publish);
        return result != 0 || words is ["publish"] ? result : Run("dotnet", [Path.Combine(program, "Benchmarks.dll"), .. words]);
    }

    static int Run(string program, string[] words)
    {
        using var process = Process.Start(program, words);
        process.WaitForExit();
        return process.ExitCode;
    }

    static string Repository()
    {
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        while (!File.Exists(Path.Combine(folder.FullName, "Vorna.slnx")))
            folder = folder.Parent!;
        return folder.FullName;
    }
}
