using System.Text.Json;
using ChatRoom;
using GameHall;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>Everything that the client knows about skins: what there is, what the player has of it, and where its files are.</summary>
public sealed partial class ThemeManager : SingletonTemplate<ThemeManager>
{
    const string RedKey = "ThemeRedData", UnlockKey = "ThemeUnLockData";
    const double PreloadPause = 15;

    /// <summary>Shown only to players who have something of it.</summary>
    const int HiddenBusiness = 2;

    static readonly string[] qualityFix = ["1", "1", "2", "3", "4"];

    static readonly (SkinType Type, ThemeEventType Event)[] boardKinds =
        [(SkinType.Dice, ThemeEventType.DICE), (SkinType.Bubble, ThemeEventType.BUBBLE), (SkinType.Token, ThemeEventType.TOKENS), (SkinType.Theme, ThemeEventType.THEME)];

    static readonly (SkinType Type, ThemeEventType Event)[] bingoKinds =
        [(SkinType.BingoBG, ThemeEventType.BINGOBG), (SkinType.BingoClick, ThemeEventType.BINGOCLICK)];

    static readonly (SkinType Type, ThemeEventType Event)[] profileKinds =
    [
        (SkinType.PlayerInfoTheme, ThemeEventType.PlayerInfoTheme), (SkinType.Cover, ThemeEventType.PlayerInfoCover),
        (SkinType.Decoration, ThemeEventType.PlayerInfoAdornment),
    ];

    /// <summary>How pieces start is on no shelf.</summary>
    readonly Dictionary<SkinType, List<SkinItem>> lists =
        Enum.GetValues<SkinType>().Where(static type => type != SkinType.ChessBornAnimation).ToDictionary(type => type, _ => new List<SkinItem>());

    readonly Dictionary<int, SkinItem> skinDatas = [];
    readonly List<BannerData> m_banners = [];
    Dictionary<int, RedData> skinRedDatas = [];
    Dictionary<SkinType, int> skinUnLockDatas = [];
    double m_preloadInUseTime = -PreloadPause;

    public SkinConfigs SkinConfigs { get; } = new();

    /// <summary>The labels on skins, as the hall sent them with the player's skins.</summary>
    public List<SkinLable> skinLables { get; set; } = [];

    /// <summary>Skins that the player has all parts of, and has not unlocked yet.</summary>
    public List<SkinItem> canUnlockSkinItems { get; } = [];

    /// <summary>Whether the game may point them out by itself.</summary>
    public ThemeUnlockRemindOpenCache ThemeUnlockRemindOpenCache { get; } = new();

    /// <summary>The subscribed skins have to be renewed.</summary>
    public bool m_SubscribeNeedUpdate;

    /// <summary>When the subscription ends, and when its present skins do, in server seconds.</summary>
    public long m_SubscribeExpireTime = -1;

    public long m_CurrentPackExpireTime = -1;

    /// <summary>The ending of the pictures that belong to a quality.</summary>
    public static string QualityFix(int quality) => qualityFix.ElementAtOrDefault(quality) ?? qualityFix[0];

    public SkinInfoModel? GetSkinConfig(int id) => SkinConfigs.GetValue(id);

    public SkinLable? GetSkinTag(int id) => skinLables.Find(label => label.Id == id);

    public SkinItem? GetSkinData(int skinId) => skinDatas.GetValueOrDefault(skinId);

    /// <summary>The skins of a kind that are shown; null for a kind that is on no shelf.</summary>
    public List<SkinItem>? GetSkinItemList(SkinType type) => lists.GetValueOrDefault(type);

    public IEnumerable<SkinItem> AllSkins => lists.Values.SelectMany(static list => list);

    /// <summary>Calls back when it is known what skins there are. Without an answer nobody is called.</summary>
    public void RequestSkinModel(Action callback)
    {
        if (!SkinConfigs.NeedUpdate)
        {
            callback();
            return;
        }
        VornaSwaggerApi.SkinInfoModels().Then(models =>
        {
            SkinConfigs.UpdateList(models ?? []);
            callback();
        });
    }

    /// <summary>The shelf and the tab on which skins of a kind lie.</summary>
    public static (ThemeType Shelf, SubTheme Tab) GetPanelType(SkinType type) => type switch
    {
        SkinType.Token => (ThemeType.PELMAR, SubTheme.TOKEN),
        SkinType.Bubble => (ThemeType.PELMAR, SubTheme.BUBBLE),
        SkinType.Theme => (ThemeType.PELMAR, SubTheme.THEME),
        SkinType.BingoBG => (ThemeType.BINGO, SubTheme.BingoBG),
        SkinType.BingoClick => (ThemeType.BINGO, SubTheme.BingoClick),
        SkinType.EntryAnimation => (ThemeType.EntryEffect, SubTheme.EntryEffect),
        SkinType.ChessFightAnimation => (ThemeType.PieceEffects, SubTheme.Captures),
        SkinType.ChessEndAnimation => (ThemeType.PieceEffects, SubTheme.Arrivals),
        SkinType.Cover => (ThemeType.PlayerInfo, SubTheme.PlayerInfoCover),
        SkinType.Decoration => (ThemeType.PlayerInfo, SubTheme.PlayerInfoAdornment),
        SkinType.PlayerInfoTheme => (ThemeType.PlayerInfo, SubTheme.PlayerInfoTheme),
        _ => (ThemeType.PELMAR, SubTheme.DICE),
    };

    // The player's skins

    public void ClearThemeData()
    {
        skinDatas.Clear();
        foreach (var list in lists.Values)
            list.Clear();
    }

    public void AddThemeData(SkinItem item)
    {
        if (item.isInUse)
            SkinLogic.Inst.SetWeared(item.skinType, item.skinId);
        if (!item.IsOnSale)
            return;
        if (item.businessType != HiddenBusiness || item.isUnlock || item.totalFragmentCount > 0)
            GetSkinItemList(item.skinType)?.Add(item);
        if (!skinRedDatas.TryGetValue(item.skinId, out var mark))
            skinRedDatas[item.skinId] = new RedData { Type = (int)item.skinType, Count = item.currentFragmentCount };
        else
            mark.SetCount(item.currentFragmentCount);
        skinDatas[item.skinId] = item;
    }

    /// <summary>Puts first what can be worn or won at once, and tells how many skins wait to be unlocked.</summary>
    public void SortThemeData()
    {
        foreach (var list in lists.Values)
            list.Sort(static (left, right) => left.CompareTo(right));
        var events = EventManager.Inst;
        var (board, bingo, profile) = (Count(boardKinds), Count(bingoKinds), Count(profileKinds));
        Store(UnlockKey, skinUnLockDatas);
        events.onThemeSorted.Invoke();
        events.onThemeAllUnLockedChanged.Invoke(board);
        events.onThemeBingoAllUnLockedChanged.Invoke(bingo);
        events.onPlayerInfoThemeAllUnlockedChanged.Invoke(profile);
    }

    int Count((SkinType Type, ThemeEventType Event)[] kinds) => kinds.Sum(kind =>
    {
        var count = lists[kind.Type].Count(static skin => !skin.isUnlock && skin.currentFragmentCount >= skin.SkinConfig?.count);
        skinUnLockDatas[kind.Type] = count;
        EventManager.Inst.onThemeUnLockedChanged.Invoke(count, (int)kind.Event);
        return count;
    });

    public void RefreshCanUnlockSkinItems()
    {
        canUnlockSkinItems.Clear();
        canUnlockSkinItems.AddRange(lists.OrderBy(static list => list.Key).SelectMany(static list => list.Value).Where(static skin => skin.WaittingUnlock));
    }

    /// <summary>Its parts are in it now.</summary>
    public void SetSkinUnlock(int skinId)
    {
        if (GetSkinData(skinId) is not { } skin)
            return;
        skin.isUnlock = true;
        skin.currentFragmentCount = Math.Max(0, skin.currentFragmentCount - (skin.SkinConfig?.count ?? 0));
    }

    public void SetSkinLimitTime(int skinId, int expireTime) => GetSkinData(skinId)?.expireTime = expireTime;

    // New parts of skins, which the player hasn't looked at

    /// <summary>Reads what was known of a player's skins when he was here last.</summary>
    public void GetThemeData(int id)
    {
        skinRedDatas = Read<Dictionary<int, RedData>>(RedKey + id);
        skinUnLockDatas = Read<Dictionary<SkinType, int>>(UnlockKey + id);
    }

    static T Read<T>(string key) where T : new() => Utils.JDeserializeObject<T>(PlayerPrefs.GetString(key)) ?? new T();

    public void SetThemeData() => Store(RedKey, skinRedDatas);

    /// <summary>Learns on a worker how the tables are written, which takes longest the first time.</summary>
    public static void Prepare() => Workers.Run(static () =>
    {
        JsonSerializer.Serialize(new Dictionary<int, RedData> { [0] = new() }, Utils.JsonSerializerOptions);
        JsonSerializer.Serialize(new Dictionary<SkinType, int> { [default] = 0 }, Utils.JsonSerializerOptions);
    });

    /// <summary>As an object a table would be looked at by all its interfaces, which takes longer than a frame.</summary>
    static void Store<T>(string key, T table)
    {
        if (PlayerData.Inst.m_playershowInfo != null)
            PlayerPrefs.SetString(key + PlayerData.Inst.id, JsonSerializer.Serialize(table, Utils.JsonSerializerOptions));
    }

    /// <summary>Whether something new waits among the skins of a kind.</summary>
    public bool GetFragmentData(SkinType skinType) =>
        skinUnLockDatas.GetValueOrDefault(skinType) != 0 || skinRedDatas.Values.Any(mark => mark.IsRed && mark.Type == (int)skinType);

    /// <summary>The player has looked through the skins of a kind.</summary>
    public void SetFragmentData(SkinType skinType, bool value)
    {
        foreach (var mark in skinRedDatas.Values.Where(mark => value && mark.Type == (int)skinType))
            mark.IsRed = false;
        SetThemeData();
    }

    /// <summary>There are more parts of it than when he looked last.</summary>
    public bool IsNew(SkinItem item) => skinRedDatas.GetValueOrDefault(item.skinId) is { IsRed: true };

    /// <summary>The player has looked at one skin.</summary>
    public void SetRed(SkinItem item)
    {
        if (skinRedDatas.GetValueOrDefault(item.skinId) is not { IsRed: true } mark)
            return;
        mark.IsRed = false;
        SetThemeData();
    }

    // Banners of the skin shop

    public void ClearBanners() => m_banners.Clear();

    public void AddBanners(BannerData banner) => m_banners.Add(banner);

    public List<BannerData> GetBannersWithDateCheck()
    {
        var now = TimeHelper.ServerSeconds;
        m_banners.RemoveAll(banner => now < banner.startTime || now > banner.stopTime);
        return m_banners;
    }

    // Fetching ahead

    /// <summary>What the player wears will be seen soon.</summary>
    public void PreloadInUse()
    {
        if (Clock.RealTime - m_preloadInUseTime < PreloadPause)
            return;
        m_preloadInUseTime = Clock.RealTime;
        foreach (var (type, skin) in SkinLogic.Inst.Weared)
        {
            if (type == SkinType.ColorfulNickname)
                continue;
            if (type == SkinType.Dice && GetDiceConfig(skin) is { } sounds)
            {
                AssetBundleManager.Inst.StartPreloadDiceSound(sounds.m_start);
                AssetBundleManager.Inst.StartPreloadDiceSound(sounds.m_stop);
            }
            AssetBundleManager.Inst.PreLoadAssetBundle(skin);
        }
    }

    /// <summary>He is on his way to a table, which begins in what he plays with.</summary>
    public static void ReadForTable()
    {
        foreach (var (type, skin) in SkinLogic.Inst.Weared)
            if (type is SkinType.Theme or SkinType.Dice or SkinType.Token)
                AssetBundleManager.Inst.ReadAhead(skin);
    }

    public void PreloadWatchSkins(SkinWatch skins)
    {
        foreach (var skin in skins.diceSkinIds.Concat(skins.chessSkinIds).Prepend(skins.sceneId))
            AssetBundleManager.Inst.PreLoadAssetBundle(skin);
    }

    /// <summary>How many parts of a skin the player had when he looked last, and whether there are more now.</summary>
    public sealed class RedData
    {
        public int Type, Count;
        public bool IsRed;

        public void SetCount(int count)
        {
            if (count > Count)
                IsRed = true;
            else if (count == 0)
                IsRed = false;
            Count = count;
        }
    }
}

public sealed class ThemeUnlockRemindOpenCache() : CacheWithID<bool>(PPDefine.ThemeUnlockRemindOpen, "true");
