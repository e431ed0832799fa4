using System.Text.Json;

namespace Vorna;

/// <summary>
/// Every host, port, key, salt and proof text that client and servers must agree on, kept in one JSON file.
/// The presets are the local server's.
/// </summary>
public sealed record DeploymentSettings
{
    static readonly JsonSerializerOptions Json = new() { WriteIndented = true, PropertyNameCaseInsensitive = true };

    /// <summary>What this client uses. Set at start, before the first request, and again when the server has moved.</summary>
    public static DeploymentSettings Current { get; set; } = new();

    public string HallSocket { get; init; } = "ws://127.0.0.1:9003";
    public string GameSocket { get; init; } = "ws://127.0.0.1:9012";
    public string GatewaySocket { get; init; } = "ws://127.0.0.1:9004";
    public string RoomSocket { get; init; } = "ws://127.0.0.1:7410/comet";

    /// <summary>Where voices are passed on.</summary>
    public string VoiceRelay { get; init; } = "udp://127.0.0.1:7410";

    public string RoomApiUrl { get; init; } = LocalWeb;
    public string AccountUrl { get; init; } = LocalWeb;
    public string ActivityUrl { get; init; } = LocalWeb;
    public string PayUrl { get; init; } = LocalWeb;
    public string PayBackupUrl { get; init; } = LocalWeb;
    public string MailUrl { get; init; } = LocalWeb;
    public string LogUrl { get; init; } = LocalWeb;
    public string FileUrl { get; init; } = LocalWeb;
    public string PictureUrl { get; init; } = LocalWeb;
    public string SkinUrl { get; init; } = LocalWeb;
    public string PageUrl { get; init; } = LocalWeb;

    /// <summary>The cloud storage for pictures from rooms. Empty for the one of the region that the server names.</summary>
    public string StorageUrl { get; init; } = LocalWeb;

    /// <summary>An outside service that tells a caller where he is on the net. Without one nobody is asked.</summary>
    public string PlaceUrl { get; init; } = "";

    /// <summary>The page with newer versions of the client, if there is one.</summary>
    public string StoreUrl { get; init; } = "";

    /// <summary>The outside services with which players can sign in, such as "facebook apple huawei". No others are offered.</summary>
    public string SignInServices { get; init; } = "";

    /// <summary>Public half of the pair that seals the keys of REST bodies: Base64 SubjectPublicKeyInfo, 2048 bits.</summary>
    public string RestPublicKey { get; init; } = "";

    /// <summary>Public half of the pair that seals the keys of the room web API: Base64 SubjectPublicKeyInfo, 1024 bits.</summary>
    public string RoomPublicKey { get; init; } = "";

    public string HttpProof { get; init; } = "123456789012345678901";
    public string SocketProof { get; init; } = "123456789012345";
    public string PasswordSalt { get; init; } = "KRONE-Mistral-Loops8317";
    public string RoomApiIv { get; init; } = "PaperLanternSky7";
    public string RoomSocketKey { get; init; } = "0123456789abcdef0123456789abcdef";
    public string RoomSocketIv { get; init; } = "0123456789abcdef";
    public string DesKey { get; init; } = "01234567";

    /// <summary>The byte with which older versions scrambled the stored login.</summary>
    public byte OldLoginKey { get; init; } = 0x5A;

    const string LocalWeb = "http://127.0.0.1:8080";

    public bool HasSignIn(string service) => SignInServices.Split(' ').Contains(service, StringComparer.OrdinalIgnoreCase);

    /// <summary>The same settings with every address on the given host.</summary>
    public DeploymentSettings On(string host, int hall, int game, int gateway, int room, int web)
    {
        var webHost = $"http://{host}:{web}";
        return this with
        {
            HallSocket = $"ws://{host}:{hall}",
            GameSocket = $"ws://{host}:{game}",
            GatewaySocket = $"ws://{host}:{gateway}",
            RoomSocket = $"ws://{host}:{room}/comet",
            VoiceRelay = $"udp://{host}:{room}",
            RoomApiUrl = webHost,
            AccountUrl = webHost,
            ActivityUrl = webHost,
            PayUrl = webHost,
            PayBackupUrl = webHost,
            MailUrl = webHost,
            LogUrl = webHost,
            FileUrl = webHost,
            PictureUrl = webHost,
            SkinUrl = webHost,
            PageUrl = webHost,
            StorageUrl = webHost,
        };
    }

    public static DeploymentSettings Parse(string json) =>
        JsonSerializer.Deserialize<DeploymentSettings>(json, Json) ?? new DeploymentSettings();

    public string ToJson() => JsonSerializer.Serialize(this, Json);

    /// <summary>Settings that were never written, or that do not parse, are the presets.</summary>
    public static DeploymentSettings Load(string file)
    {
        try
        {
            return Parse(FinishedFile.Read(file, File.ReadAllText));
        }
        catch (Exception exception) when (exception is IOException or JsonException or UnauthorizedAccessException)
        {
            return new DeploymentSettings();
        }
    }

    public void Save(string file)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        FinishedFile.Write(file, JsonSerializer.SerializeToUtf8Bytes(this, Json));
    }
}
