using Vorna.Engine;

namespace Vorna;

/// <summary>Writes what nobody has caught into the log, once the servers allow it, with the version, the player and the windows that he went through.</summary>
public static class CrashSightManager
{
    static readonly AppStatic<bool> enabled = new(static () => false);

    public static void EnableCrashSight()
    {
        if (enabled.Value)
            return;
        enabled.Value = true;
        AppDomain.CurrentDomain.UnhandledException += static (_, failure) => Report(failure.ExceptionObject);
        TaskScheduler.UnobservedTaskException += static (_, failure) => Report(failure.Exception);
    }

    static void Report(object failure) => Debuger.LogException($"{Version} {PlayerData.Inst.IDStr}: {failure}\n{CrashSightUtils.Trail}");

    /// <summary>With the time of the build where it is known.</summary>
    public static string Version
    {
        get
        {
            var built = GameData.BuildConfig.BuildTime;
            return $"v{GameConfigs.Version}-{GameConfigs.EnvType}{(built.Length > 0 ? "-" + built : "")}";
        }
    }
}
