using System.Globalization;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>A player in the ranking by medals, with those that he wears.</summary>
public sealed class MedalRankWidget : Button
{
    /// <summary>Places behind it are not told.</summary>
    public const int Last = 100;

    const int Podium = 3;

    [Bind] readonly Image top3Rank = null!;
    [Bind] readonly Text txtRank = null!;
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly Image country = null!;
    [Bind] readonly PlayerName who = null!;
    [Bind] readonly ImagesLoad nodeMedal = null!;
    [Bind("number")] readonly Text txtStar = null!;

    MedalRankItem? player;

    protected override void OnCreated()
    {
        base.OnCreated();
        onClick.Add(() =>
        {
            if (player != null)
                UIMedalRank.ShowPlayerInfo(player);
        });
    }

    public void InitRank(int rank, MedalRankItem item)
    {
        player = item;
        top3Rank.Node.SetActive(rank <= Podium);
        txtRank.Node.SetActive(rank > Podium);
        if (rank <= Podium)
            top3Rank.Sprite = Pictures.Load($"Textures/Emoji/medal{rank}");
        txtRank.Content = rank > Last ? $"{Last}+" : rank.ToString(CultureInfo.InvariantCulture);
        head.Show(item);
        who.Show(item);
        AssetLoader.GetCountryPic(PlayerData.Inst.GetCountryData(item.nationalityID, 1)?.flagUrl, country);
        txtStar.Content = item.totalHonorValue.ToString("N0", CultureInfo.InvariantCulture);
        nodeMedal.Show(item.wearedMedalInfoes.OrderBy(static medal => medal.Site).Select(static medal => medal.smallUrl));
    }
}
