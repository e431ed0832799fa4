using Vorna.Engine;

namespace Vorna;

public enum RedPointType
{
    MESSAGE = 0,
    FACEBOOKFRIENDS = 1,
    GAMEFRIENDS = 2,
    RECENT = 3,
    DICE = 4,
    TOKENS = 5,
    BUBBLE = 6,
    THEME = 7,
    BINGOBG = 8,
    BINGOCLICK = 9,
    THEMECHANGE = 10,
    THEMEALLCHANGE = 11,
    THEMEBINGOALLCHANGE = 12,
    NUM = 13,
    ThemePlayerInfoAllChange = 14,
    PlayerInfoTheme = 15,
    PlayerInfoCover = 16,
    PlayerInfoAdornment = 17,
}

/// <summary>How much there is of one thing, told to every sign that stands for it.</summary>
public sealed class RedPointData
{
    readonly HashSet<UIRedPoint> signs = [];

    public bool isRed { get; private set; }

    public int redNum { get; private set; }

    public void Set(int count)
    {
        (isRed, redNum) = (count > 0, count);
        foreach (var sign in signs.ToArray())
            sign.UpdateRedPoint(isRed, redNum);
    }

    public void Register(UIRedPoint sign)
    {
        signs.Add(sign);
        sign.UpdateRedPoint(isRed, redNum);
    }

    public void UnRegister(UIRedPoint sign) => signs.Remove(sign);
}

/// <summary>The counters on the social pages and the skins' shelves. Other red marks belong to <see cref="RedDotManager"/>.</summary>
public static class RedPointSystem
{
    /// <summary>Kinds of skins, as their events number them from 1, with their counters.</summary>
    static readonly RedPointType?[] skins =
    [
        null, RedPointType.DICE, RedPointType.TOKENS, RedPointType.BUBBLE, RedPointType.THEME, RedPointType.BINGOBG, RedPointType.BINGOCLICK, null,
        RedPointType.PlayerInfoTheme, RedPointType.PlayerInfoCover, RedPointType.PlayerInfoAdornment,
    ];

    static readonly AppStatic<Dictionary<RedPointType, RedPointData>> redPointMap = new(static () => []);

    public static void Init()
    {
        foreach (var type in Enum.GetValues<RedPointType>())
            redPointMap.Value[type] = new RedPointData();
        var events = EventManager.Inst;
        events.OnFriendRequest += static () => IsShowRed(RedPointType.MESSAGE, 0, 0);
        events.OnFriend += static () => IsShowRed(RedPointType.GAMEFRIENDS, 0, 0);
        events.OnFaceFriend += static () => IsShowRed(RedPointType.FACEBOOKFRIENDS, 0, 0);
        events.OnRecent += static () => IsShowRed(RedPointType.RECENT, 0, 0);
        events.onThemeUnLockedChanged += static (count, kind) => IsShowRed(RedPointType.THEMECHANGE, count, kind);
        events.onThemeAllUnLockedChanged += static count => IsShowRed(RedPointType.THEMEALLCHANGE, count, 0);
        events.onThemeBingoAllUnLockedChanged += static count => IsShowRed(RedPointType.THEMEBINGOALLCHANGE, count, 0);
        events.onPlayerInfoThemeAllUnlockedChanged += static count => IsShowRed(RedPointType.ThemePlayerInfoAllChange, count, 0);
    }

    public static void IsShowRed(RedPointType type, int count, int kind)
    {
        var (key, value) = type switch
        {
            RedPointType.MESSAGE => (type, GameData.Inst.GetNewFriendRequest),
            RedPointType.FACEBOOKFRIENDS => (type, GameData.Inst.friendList.fbFriends.Count),
            RedPointType.GAMEFRIENDS => (type, GameData.Inst.friendList.gameFriends.Count),
            RedPointType.RECENT => (type, GameData.Inst.m_recentList.Count),
            RedPointType.THEMECHANGE => (skins.ElementAtOrDefault(kind), count),
            RedPointType.THEMEALLCHANGE or RedPointType.THEMEBINGOALLCHANGE or RedPointType.ThemePlayerInfoAllChange => (type, count),
            _ => ((RedPointType?)null, 0),
        };
        if (key is { } counter)
            SetIsRed(counter, value);
        EventManager.Inst.onSocialRedChanged.Invoke();
    }

    public static void SetIsRed(RedPointType type, int count = 0) => GetRed(type)?.Set(count);

    /// <summary>The player has looked at it.</summary>
    public static void SetRead(RedPointType type)
    {
        SetIsRed(type);
        if (type == RedPointType.MESSAGE)
            GameData.Inst.SetFriendRequestRead();
    }

    public static RedPointData? GetRed(RedPointType type) => redPointMap.Value.GetValueOrDefault(type);

    public static int GetRedCount() => GetRed(RedPointType.MESSAGE)?.redNum ?? 0;

    public static void RegisterUIRedPoint(UIRedPoint sign) => GetRed(sign.redPointType)?.Register(sign);

    public static void UnRegisterUIRedPoint(UIRedPoint sign) => GetRed(sign.redPointType)?.UnRegister(sign);
}

/// <summary>A sign that is there while its counter counts something.</summary>
public sealed class UIRedPoint : Component
{
    [Bind] readonly Node target = null!;
    [Bind] readonly Text? redPointNum = null;

    [field: Bind] public RedPointType redPointType { get; }

    protected override void OnEnabled() => RedPointSystem.RegisterUIRedPoint(this);

    protected override void OnDisabled() => RedPointSystem.UnRegisterUIRedPoint(this);

    public void UpdateRedPoint(bool isRed, int num)
    {
        target.SetActive(isRed);
        redPointNum?.Node.SetActive(isRed && num > 0);
        if (redPointNum != null)
            redPointNum.Content = $"{num}";
    }
}
