using GameHall;
using VornaSwagger;

namespace Vorna;

// How far the player has come: levels, games he has won, and his places in leagues and rankings.
public sealed partial class PlayerData
{
    public bool IapRecharged { get; set; }
    public int level { get; private set; }
    public int exp { get; private set; }
    public int vipExp { get; private set; }
    public long winMoney { get; private set; }
    public int LastWinMoney { get; set; }

    /// <summary>End of the double experience, in server seconds.</summary>
    public long DoubleExpTimeStamp
    {
        get => doubleExp.Value;
        set => doubleExp.Value = value;
    }

    readonly OfPlayer<long> doubleExp = new(static _ => 0);

    public Wins ludoWins { get; private set; } = new(0, 0);
    public Wins domineWins { get; private set; } = new(0, 0);
    public Wins bingoWins { get; private set; } = new(0, 0);
    public BattleCache BattleEveryDay { get; } = new();
    public List<AccountBingoPropInfo> BingoProps { get; set; } = [];

    /// <summary>End of the trial of VIP rooms, in server milliseconds.</summary>
    public double viproomCoupon_ExpireTimeSpan { get; set; }

    // Leagues and ranks

    public int seId { get; private set; }
    public int segSeasonId { get; private set; }
    public int segSeasonNo { get; private set; }
    public long segGroupId { get; private set; }
    public int segStar { get; private set; }
    public int leagueRank { get; set; }
    public int m_segSeasonState { get; private set; }
    public long newwinMoney { get; private set; }
    public long globalWinMoney { get; set; }
    public int m_globalRank { get; set; }
    public int m_globalState { get; private set; }
    public long m_propWinMoney { get; set; }
    public int m_myPropRank { get; set; }
    public int m_propSeasonState { get; private set; }
    public int m_leagueStarRank { get; set; }
    public int m_friendRank { get; set; }
    public int m_supernovaRank { get; set; }
    public int m_activityRank { get; set; }
    public long m_activityWinMoney { get; set; }

    /// <summary>His money, progress and places in the rankings, which the hall tells after each change.</summary>
    public void Take(FlushCurrencyResponse news)
    {
        m_playershowInfo?.vipLevel2 = news.vipLevel2;
        if (news.Level > 3 && news.needJoin)
            HallNet.Inst.RequestSegJoin();
        TakeLevel(news.Level, news.Exp);
        vipExp = news.vipExp;
        TakeFromHall(news.Money, news.Gold);
        TakeRanks(news);
        VipCard = news.visitingCard;
        isGoogleCommented = news.googleCommented;
        nicknameStatus = news.nicknameStatus;
        CheckFaceIdValid();
        EventManager.Inst.onFlushChanged.Invoke();
    }

    /// <summary>In a game the new level waits for the next refresh in the hall.</summary>
    void TakeLevel(int now, int experience)
    {
        if (level >= now)
        {
            if (exp != experience)
                SetExp(experience, level);
        }
        else if (SceneLoader.Inst.IsInCurrentScene(SceneStateType.MAIN) || SceneLoader.Inst.IsInCurrentScene(SceneStateType.LOGIN))
        {
            UIManager.Inst.WaitShowUpdate(now);
            SetExp(experience, now);
        }
    }

    void TakeRanks(FlushCurrencyResponse news)
    {
        newwinMoney = news.winMoneyNew;
        globalWinMoney = news.globalWinMoney;
        if (m_playershowInfo is { } shown)
        {
            shown.Level = news.Level;
            shown.winMoney = news.globalWinMoney;
            if (shown.segData is { } league)
            {
                league.segId = news.segId;
                league.Star = news.Star;
            }
        }
        seId = news.segId;
        segStar = news.Star;
        segGroupId = news.segGroupId;
        segSeasonId = news.segSeasonId;
        segSeasonNo = news.segSeasonNo;
        leagueRank = news.myRank;
        m_segSeasonState = news.segSeasonState;
        m_globalRank = news.myGlobalRank;
        m_globalState = news.globalSeasonState;
        m_myPropRank = news.myPropRank;
        m_propWinMoney = news.propWinMoney;
        m_propSeasonState = news.propSeasonState;
    }

    /// <summary>He plays in another league now, or has more stars.</summary>
    public void SetLeague(int league, int stars)
    {
        (seId, segStar) = (league, stars);
        if (m_playershowInfo is { } shown)
            shown.segData = new SegData { segId = league, Star = stars };
        EventManager.Inst.onFlushChanged.Invoke();
    }

    public void SetExp(int exp, int level)
    {
        this.exp = exp;
        this.level = level;
        if (m_playershowInfo is { } shown)
            shown.Level = level;
        PlayerPrefs.SetInt(PPDefine.UserLevelCache, level);
        EventManager.Inst.expChanged.Invoke(exp, level);
    }

    void TakeWins(PlayerShowInfo shown)
    {
        ludoWins = domineWins = bingoWins = new Wins(0, 0);
        foreach (var game in shown.winRates)
        {
            if (game.gameId == (int)GameID.LUDO)
                SetLudoWins(game.winNum, game.totalNum);
            else if (game.gameId == (int)GameID.BINGO)
                SetBINGOWins(game.winNum, game.totalNum);
        }
    }

    public void SetLudoWins(int win, int count)
    {
        ludoWins = new Wins(win, count);
        EventManager.Inst.ludoWinsChanged.Invoke(ludoWins);
    }

    public void SetBINGOWins(int win, int count)
    {
        bingoWins = new Wins(win, count);
        EventManager.Inst.bingoWinsChanged.Invoke(bingoWins);
    }
}
