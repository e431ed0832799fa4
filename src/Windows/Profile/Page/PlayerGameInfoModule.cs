using System.Globalization;
using Vorna;
using Vorna.Engine;

namespace Game.Hall.PlayerInfo;

/// <summary>How a player plays: the share of his victories, and his league.</summary>
public sealed class PlayerGameInfoModule : Component
{
    const int LevelOfLeagues = 4, HighestLeague = 6, LeaguesWithoutStars = 3;

    static readonly string[] leagues = ["wood", "bronze", "silver", "gold", "sapphire", "legend"];

    [Bind] readonly Text txtPelmarWinRate = null!;
    [Bind] readonly Text txtPelmarWin = null!;
    [Bind] readonly Text txtBingoWinRate = null!;
    [Bind] readonly Text txtBingoWin = null!;
    [Bind] readonly Image imgLeague = null!;
    [Bind] readonly Text leagueTitle = null!;
    [Bind] readonly Text txtLeague = null!;

    bool _isMe;

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.ludoWinsChanged, OnMySetWins);
        Hear(EventManager.Inst.bingoWinsChanged, OnMySetWins);
    }

    void OnMySetWins(Wins changed)
    {
        if (_isMe)
            LoadMe();
    }

    public void LoadMe()
    {
        var own = PlayerData.Inst;
        _isMe = true;
        ShowWins(txtPelmarWinRate, txtPelmarWin, own.ludoWins);
        ShowWins(txtBingoWinRate, txtBingoWin, own.bingoWins);
        SetLeague(own.seId, own.segStar, own.level);
    }

    public void LoadOther(IPlayerInfo? player)
    {
        _isMe = false;
        ShowWins(txtPelmarWinRate, txtPelmarWin, WinsIn(player, GameID.LUDO));
        ShowWins(txtBingoWinRate, txtBingoWin, WinsIn(player, GameID.BINGO));
        SetLeague(player?.GetSegId() ?? 0, player?.GetStarNum() ?? 0, player?.GetLevel() ?? 0);
    }

    /// <summary>What was told of his games last is newer than what his card brings along, which is often nothing.</summary>
    static Wins WinsIn(IPlayerInfo? player, GameID game)
    {
        var rates = player == null ? null : GameData.Inst.m_winRateCaches.GetValueOrDefault(player.GetIdx()) ?? player.GetWinRates();
        return rates?.Find(rate => rate.gameId == (int)game) is { } found ? new Wins(found.winNum, found.totalNum) : new Wins(0, 0);
    }

    static void ShowWins(Text rate, Text record, Wins wins)
    {
        rate.Content = wins.count == 0 ? LocalizationManager.GetLocalizationData("no_data") : wins.winRate.ToString("0.0", CultureInfo.InvariantCulture) + "%";
        record.Content = wins.count == 0 ? "– / –" : TextFormat.Fill(LocalizationManager.GetLocalizationData("player_won_of"), wins.win, wins.count);
    }

    /// <summary>Beginners are in no league yet.</summary>
    void SetLeague(int segId, int star, int level)
    {
        var league = segId is >= 1 and <= HighestLeague ? segId : 1;
        var isIn = level >= LevelOfLeagues;
        imgLeague.Sprite = Pictures.Load($"Textures/Look/cup-{league}");
        imgLeague.Alpha = isIn ? 1 : 0.4f;
        leagueTitle.Key = isIn ? "league_" + leagues[league - 1] : "league_none";
        txtLeague.Content = !isIn ? TextFormat.Fill(LocalizationManager.GetLocalizationData("profile_from_level"), LevelOfLeagues)
            : segId > LeaguesWithoutStars ? TextFormat.Fill(LocalizationManager.GetLocalizationData("profile_stars"), star) : "";
    }
}
