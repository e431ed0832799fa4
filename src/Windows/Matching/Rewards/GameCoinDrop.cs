using Vorna.Engine;

namespace Vorna;

/// <summary>The coins of each place.</summary>
public sealed class GameCoinDrop : DropList
{
    /// <summary>The mark that points to the button is no row.</summary>
    const int Point = 1;

    public void Show(IReadOnlyList<long> coins)
    {
        Open();
        Node.ShowRows([.. coins.Index()], static (row, place) => row.GetComponent<DropCoinWidget>()!.UpdateInfo(place.Index + 1, place.Item), Point);
    }
}

/// <summary>A place and its coins.</summary>
public sealed class DropCoinWidget : Component
{
    /// <summary>Those after them have a plain number.</summary>
    const int Medals = 3;

    [Bind] readonly Image icon = null!;
    [Bind] readonly Text title = null!;
    [Bind] readonly Text txtNum = null!;

    public void UpdateInfo(int rank, long num)
    {
        var hasMedal = rank <= Medals;
        icon.Node.SetActive(hasMedal);
        if (hasMedal)
            icon.Sprite = PictureNames.Find($"Textures/Emoji/medal{rank}");
        title.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData(hasMedal ? $"ids_ui_match_place_{rank}" : "ids_ui_rank_other"), rank);
        txtNum.Content = RollingMoney.Write(num);
    }
}
