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

    [Bind] readonly Image sign = null!;

    Action? tapped;

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(() => tapped?.Invoke());

    public void InitRank(MedalRankItem item) =>
        Show(item, item.nationalityID, item.totalHonorValue.ToString("N0", CultureInfo.InvariantCulture), () => UIMedalRank.ShowPlayerInfo(item));

    /// <param name="picture">What the number counts.</param>
    public void InitRank(PlayerShowInfo player, string number, string picture)
    {
        Show(player, player.Country, number, () => RankItemNew.ShowPlayer(player, update: true));
        sign.Sprite = Pictures.Load(picture);
    }

    void Show(IPlayerInfo player, int countryId, string number, Action onTap)
    {
        tapped = onTap;
        head.Show(player);
        who.Show(player);
        country.Node.Parent!.SetActive(true);
        AssetLoader.GetCountryPic(PlayerData.Inst.GetCountryData(countryId, 1)?.flagUrl, country);
        txtStar.Content = number;
    }

    /// <summary>Nobody stands here yet.</summary>
    public void Clear(string? picture = null)
    {
        if (picture != null)
            sign.Sprite = Pictures.Load(picture);
        tapped = null;
        head.Show(null);
        who.Show("–");
        country.Node.Parent!.SetActive(false);
        txtStar.Content = "0";
    }
}
