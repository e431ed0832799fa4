using Vorna.Engine;

namespace Vorna.Benchmarks;

/// <summary>A folder that is gone after the measurement.</summary>
sealed class PlayerFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("vorna-benchmark").FullName;

    public void Dispose() => Workers.CleanUp(Path);
}
