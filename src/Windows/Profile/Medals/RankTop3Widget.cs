using System.Globalization;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>One of the first three in a ranking, on his step of the podium.</summary>
public sealed class RankTop3Widget : Component
{
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly Image country = null!;
    [Bind] readonly PlayerName who = null!;
    [Bind("number")] readonly Text txtStar = null!;

    MedalRankItem? player;

    protected override void OnCreated()
    {
        GetComponent<Button>()!.onClick.Add(() =>
        {
            if (player != null)
                UIMedalRank.ShowPlayerInfo(player);
        });
    }

    public void InitRank(MedalRankItem item)
    {
        player = item;
        head.Show(item);
        who.Show(item);
        country.Node.Parent!.SetActive(true);
        AssetLoader.GetCountryPic(PlayerData.Inst.GetCountryData(item.nationalityID, 1)?.flagUrl, country);
        txtStar.Content = item.totalHonorValue.ToString("N0", CultureInfo.InvariantCulture);
    }

    /// <summary>Nobody stands here yet.</summary>
    public void Clear()
    {
        player = null;
        head.Show(null);
        who.Show("–");
        country.Node.Parent!.SetActive(false);
        txtStar.Content = "0";
    }
}
