using Vorna.Engine;

namespace Vorna;

/// <summary>
/// A medal. Its address leads to the picture in the middle and ends in the ribbon round it, which the game has: "…/trophy#gold". A picture without
/// a ribbon is a whole medal.
/// </summary>
public sealed class MedalPicture : Component
{
    static readonly string[] ribbons = ["bronze", "silver", "gold", "noble", "off"];

    [Bind] readonly Image ribbon = null!;
    [Bind] readonly Image symbol = null!;
    [Bind] readonly Image whole = null!;

    public void Show(string? url)
    {
        var parts = (url ?? "").Split('#');
        var hasRibbon = parts.Length == 2 && ribbons.Contains(parts[1]);
        ribbon.Sprite = Pictures.Load($"Textures/Look/medal-{(hasRibbon ? parts[1] : "off")}");
        symbol.Hide();
        whole.Hide();
        ribbon.Node.SetActive(true);
        // What can't be won yet is there only as a shadow.
        symbol.Alpha = hasRibbon && parts[1] == "off" ? 0.35f : 1;
        var shown = hasRibbon ? symbol : whole;
        PictureDownloader.Inst.GetRes(parts[0], ResEnum.Medal, shown, picture =>
        {
            shown.Show(picture.sprite);
            ribbon.Node.SetActive(hasRibbon);
        });
    }
}
