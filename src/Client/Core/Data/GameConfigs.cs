using System.Text.Json.Serialization;
using Vorna.Engine;

namespace Vorna;

public enum AssetLoadMode
{
    Release = 0,
    Debug = 1,
}

/// <summary>What was fixed when the client was built, from the packaged settings, and the reference size of the windows.</summary>
public sealed class GameConfigs
{
    public const string INIT_GAMECONFIG_NAME = "GameConfigs";

    /// <summary>Seconds.</summary>
    public const int DDOWNLOAD_TIMEOUT = 30;

    static readonly AppStatic<GameConfigs> instance = new(static () => AssetLoader.LoadNative<GameConfigs>(INIT_GAMECONFIG_NAME) ?? new GameConfigs());
    static readonly AppStatic<Layout> layout = new(static () => new Layout());

    // Fields of the packaged settings

    public string defaultFont = "";
    public string extName = ".kestro3d";
    public string assetVersion = "";
    public bool supportPatch;

    [JsonConverter(typeof(JsonStringEnumConverter))]
    public ServerType envType;

    public bool logEnabled;
    public string insideVersion = "";
    public string version = "";
    public int code;
    public int build;

    public static GameConfigs Instance => instance.Value;

    public static string DefaultFont => Instance.defaultFont;

    public static string ExtName => Instance.extName;

    public static ref bool SupportPatch => ref Instance.supportPatch;

    /// <summary>The server environment, which chooses every endpoint.</summary>
    public static ref ServerType EnvType => ref Instance.envType;

    /// <summary>Marks a debug build: everything is logged, also into a file.</summary>
    public static ref bool LogEnabled => ref Instance.logEnabled;

    public static ref string InsideVersion => ref Instance.insideVersion;

    public static ref string Version => ref Instance.version;

    public static ref int Code => ref Instance.code;

    public static ref int Build => ref Instance.build;

    public static AssetLoadMode AssetLoadMode => AssetLoadMode.Release;

    public static string AssetVersion => $"v-{InsideVersion}-{Instance.assetVersion}";

    public static bool IsProductEnv => EnvType is ServerType.RELEASE or ServerType.Pre;

    public static void NewAssetVersion() => Instance.assetVersion = Guid.NewGuid().ToString("N");

    public static void CopyAssetVersion() => Clipboard.Text = AssetVersion;

    // Reference size of the windows

    /// <summary>How much larger things are on very tall screens; 0 on all others.</summary>
    public static float UIScale => layout.Value.Scale;

    public static bool IsPad => layout.Value.IsPad;

    public static float width => layout.Value.Width;

    public static float height => layout.Value.Height;

    /// <summary>Fits the reference size to the screen; the start screen asks for it each time it opens.</summary>
    public static void Init()
    {
        var screen = Scene.Current.Root.Size;
        layout.Value.Fit(screen.X, screen.Y);
    }

    sealed class Layout
    {
        const float TabletRatio = 0.6f;
        const float TallRatio = 0.47f;

        public float Scale, Width = 1080, Height = 1920;
        public bool IsPad;

        public void Fit(float screenWidth, float screenHeight)
        {
            var ratio = screenWidth / screenHeight;
            if (ratio >= TabletRatio)
            {
                IsPad = true;
                (Width, Height) = screenWidth == 1080 ? (screenWidth, screenHeight) : (ratio * 1920, 1920);
            }
            if (IsPad)
                return;
            if (ratio < TallRatio)
                Scale = screenHeight * 0.48f / screenWidth;
            (Width, Height) = screenWidth == 1080 ? (screenWidth, screenHeight) : (1080, 1080 / ratio);
        }
    }
}
