using System.Globalization;
using System.Runtime.InteropServices;
using Vorna.Engine;

namespace Vorna;

/// <summary>The computer that the client runs on, and where it may keep its files.</summary>
public static class Device
{
    static readonly AppStatic<State> state = new(() => new State());

    public const string ProductName = "Vorna Pelmar";

    public static string OperatingSystem => RuntimeInformation.OSDescription;

    public static string Model => $"{RuntimeInformation.OSArchitecture} desktop";

    /// <summary>The computer's own clock, which a test can replace.</summary>
    public static TimeProvider Clock
    {
        get => state.Value.Clock;
        set => state.Value.Clock = value;
    }

    /// <summary>Where files live between runs. Until the program names a folder, it is one that goes with the process.</summary>
    public static string PersistentDataPath
    {
        get => state.Value.PersistentDataPath ?? state.Value.Temporary.Value;
        set => state.Value.PersistentDataPath = SafeFile.ForOwnerOnly(value);
    }

    sealed class State
    {
        public TimeProvider Clock = TimeProvider.System;
        public string? PersistentDataPath;

        /// <summary>Workers ask at the same time, and all have to get the same.</summary>
        public readonly Lazy<string> Temporary = new(Device.Temporary.NewFolder);
    }

    static class Temporary
    {
        static readonly string root = Path.Combine(Path.GetTempPath(), $"vorna-{Environment.ProcessId}");
        static int count;

        static Temporary() => AppDomain.CurrentDomain.ProcessExit += static (_, _) =>
        {
            try
            {
                if (Directory.Exists(root))
                    Directory.Delete(root, recursive: true);
            }
            catch (IOException)
            {
                // A worker is still writing there; the system clears its temporary folder itself.
            }
        };

        public static string NewFolder() => Path.Combine(root, Interlocked.Increment(ref count).ToString(CultureInfo.InvariantCulture));
    }
}
