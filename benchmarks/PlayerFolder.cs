namespace Vorna.Benchmarks;

/// <summary>A folder that is gone after the measurement.</summary>
sealed class PlayerFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("vorna-benchmark").FullName;

    // The player's client may still write down its last word.
    public void Dispose()
    {
        for (var left = 20; ; left--)
        {
            try
            {
                Directory.Delete(Path, true);
                return;
            }
            catch (IOException) when (left > 0)
            {
                Thread.Sleep(100);
            }
        }
    }
}
