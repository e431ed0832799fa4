using Game.Hall;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>A player in a ranking. A tap opens his page.</summary>
public sealed class RankItemNew : Button
{
    [Bind] readonly RankMark mark = null!;
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly Image country = null!;
    [Bind] readonly PlayerName who = null!;
    [Bind] readonly Node amount = null!;
    [Bind] readonly Image sign = null!;
    [Bind] readonly Text number = null!;

    PlayerShowInfo? player;
    bool update;

    protected override void OnCreated()
    {
        base.OnCreated();
        onClick.Add(OnBtnDown);
    }

    /// <param name="isLegend">The stars of others count for nothing.</param>
    public void ShowUI(RankItem item, RankUIMode mode, bool isLegend = true)
    {
        // Who is ranked among the super stars comes without the rest of his card.
        update = mode.rankType is RankBoard.SuperStar or RankBoard.Activity or RankBoard.LeagueStar;
        Show(item, isLegend ? UISetRankItem.Of(mode.rankType).TextOf(item.Rank) : "–");
        sign.Sprite = Pictures.Load(mode.sign);
        amount.SetActive(isLegend);
    }

    /// <summary>In the league, where everybody has the same cup.</summary>
    public void ShowInLeague(RankItem item) => Show(item, item.Rank < 1 ? "–" : null);

    /// <summary>Among travellers, who have stars.</summary>
    /// <param name="text">What stands there in place of the number.</param>
    public void ShowStars(PlayerShowInfo player, int place, string? text, int stars)
    {
        update = true;
        sign.Sprite = Pictures.Load("Textures/Look/star");
        Show(new RankItem { Player = player, Rank = place, winMoneyNew = stars }, text ?? (place < 1 ? "–" : null));
    }

    void Show(RankItem item, string? place)
    {
        player = item.Player;
        mark.Show(item.Rank, place);
        head.Show(player);
        who.Show(player);
        AssetLoader.GetCountryPic(PlayerData.Inst.GetCountryData(player.Country, 1)?.flagUrl, country);
        number.Content = KestroHelper.ShortSum(item.winMoneyNew);
    }

    void OnBtnDown()
    {
        if (player != null)
            ShowPlayer(player, update);
    }

    internal static void ShowPlayer(IPlayerInfo player, bool update) => Game.GameHallMgr.Inst?.GameInfoMgr?.ShowPlayerInfo(new BasicPlayerInfoData
    {
        PlayerId = player.GetIdx(),
        PlayerInfo = player,
        basicInfo = [true, false, true, false, false],
        rModule = ReportModule.GAME,
        PlayerInfoStyle = PlayerInfoStyle.Hall,
    }, update);
}
