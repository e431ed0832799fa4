using System.Globalization;
using System.Text.Json.Nodes;
using Vorna.Engine;

namespace Vorna;

// The list of everything on the file host, with checksums: it says under which names the files are found, there and on disk.
public sealed partial class ThemeManager
{
    const int UpdateInterval = 3600;

    readonly Dictionary<string, string> skinMd5 = [];
    readonly Dictionary<long, DiceConfig> diceConfigs = [];
    readonly Dictionary<long, FrameConfig> frameConfig = [];
    double LastUpdateTime = -UpdateInterval;

    string m_skinHttpPre = "", m_skinHttpFix = "ut2/", m_skinHttpEnd = ".kestro";

    string m_skinFixVersion => m_skinHttpFix.Replace('/', '-');

    // The list

    /// <summary>Takes the last known list, and fetches the present one: at the start, and an hour later at a login.</summary>
    public void InitSkinJsonCongfigs(bool init)
    {
        if (init)
        {
            LoadDefaultFrameConfig();
            LoadDefaultConfig();
        }
        if (Clock.RealTime - LastUpdateTime > UpdateInterval)
            FileDownloader.Inst.StartDownload($"{GameDefine.SkinJsonUrl}?{TimeHelper.ServerMilliseconds}", null, TakeNewConfig, _ => LoadDefaultConfig());
    }

    void TakeNewConfig(byte[] document)
    {
        var text = System.Text.Encoding.UTF8.GetString(document);
        if (!ParseSkinConfig(text))
            return;
        Utils.WriteToCache(PersistPathFile.SkinConfigFile, text);
        LastUpdateTime = Clock.RealTime;
    }

    void LoadDefaultFrameConfig()
    {
        foreach (var entry in AssetLoader.LoadNative<JsonArray>(ResourcesFile.FrameConfig) ?? [])
        {
            var id = entry!["id"].ToLong();
            frameConfig.TryAdd(id, new FrameConfig(id, entry));
        }
    }

    void LoadDefaultConfig()
    {
        var text = Utils.ReadFileTextFromCache(PersistPathFile.SkinConfigFile);
        if (string.IsNullOrEmpty(text) || !ParseSkinConfig(text))
            ParseSkinConfig(AssetLoader.LoadText(ResourcesFile.SkinConfigFile));
    }

    /// <summary>Says whether the text was such a list. A bad entry costs only itself.</summary>
    public bool ParseSkinConfig(string? text)
    {
        if (Utils.ToJsonData(text) is not JsonObject document)
        {
            CLogPost.Inst.PostLog(HttpLogLevel.Error, "The list of skins can't be read", LogTag.SkinConfig);
            return false;
        }
        diceConfigs.Clear();
        skinMd5.Clear();
        m_skinHttpPre = document["httpPre"]?.ToString() ?? m_skinHttpPre;
        m_skinHttpFix = document["httpFix"]?.ToString() ?? m_skinHttpFix;
        m_skinHttpEnd = document["httpEnd"]?.ToString() ?? m_skinHttpEnd;
        foreach (var (name, value) in document)
        {
            foreach (var entry in (value as JsonArray ?? []).OfType<JsonObject>())
                Guard.Run($"an entry of {name}", () => Take(name.ToLowerInvariant(), entry));
        }
        EventManager.Invoke(EventEnum.AssetListUpdate);
        return true;
    }

    void Take(string group, JsonObject entry)
    {
        var id = (entry["ids"] ?? entry["skinId"] ?? entry["id"])?.ToString().ToLowerInvariant() ?? "0";
        skinMd5[id] = entry["md5"]?.ToString() ?? "default";
        switch (group)
        {
            case "dices":
                var dice = new DiceConfig(entry);
                diceConfigs[dice.skinId] = dice;
                break;
            case "heads":
                var frame = new FrameConfig(entry["skinId"].ToLong(), entry);
                frameConfig[frame.id] = frame;
                break;
            case "crgifts" or "crcars":
                TakeGift(new CRGfiftUpdateConfig(entry));
                break;
            case "vornaemoji" or "micemoji":
                AssetBundleManager.Inst.PreLoadAssetBundle(id);
                break;
            case "localization":
                AssetBundleManager.Inst.LoadAssetBundle<LocalizationBundle>(id, table => LocalizationManager.UpdateHotFix(table.id, table.json, table.timeStamp));
                break;
        }
    }

    public DiceConfig? GetDiceConfig(int skinId) => diceConfigs.GetValueOrDefault(skinId);

    public FrameConfig? GetFrameConfig(long id) => frameConfig.GetValueOrDefault(id);

    // Names of files

    /// <summary>The checksum of a skin's file, "default" for one that has none, or "" for a skin that nobody knows.</summary>
    public string GetSkinMd5(string skinId) => skinMd5.GetValueOrDefault(skinId.ToLowerInvariant(), "");

    /// <summary>With the checksum in it, so that a changed skin is another file.</summary>
    public string GetSkinLocalName(string skinId) => $"{m_skinFixVersion}{Checked(skinId)}{skinId}{m_skinHttpEnd}";

    string Checked(string id) => GetSkinMd5(id) is { Length: > 0 } md5 ? $"{md5}-" : "";

    public string GetSkinFilePath(string skinId) => OnDisk(GetSkinLocalName(skinId));

    public string GetSkinHttpUrl(string skinId)
    {
        if (m_skinHttpPre.Length == 0)
            LoadDefaultConfig();
        return OnHost(skinId + m_skinHttpEnd);
    }

    /// <summary>The list can name a host of its own, or only the folder on the host that it came from.</summary>
    string OnHost(string name) => new Uri(new Uri(DeploymentSettings.Current.SkinUrl), m_skinHttpPre + m_skinHttpFix + name).AbsoluteUri;

    /// <summary>The names are made of what the server says, so that one could lead out of the folder.</summary>
    static string OnDisk(string name) =>
        SafeName.IsPlain(name) ? Utils.CombineCacheAssetPath(name) : throw new InvalidDataException($"{name} is no name for a file");

    // Sounds of dice

    public string CombineDiceSoundNetUrl(string name) => OnHost(name + ".mp3");

    public string CombineDiceSoundUrl(string name) => OnDisk($"{m_skinFixVersion}{name}.mp3");

    static string Text(long id) => id.ToString(CultureInfo.InvariantCulture);
}
