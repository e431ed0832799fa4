using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>The medals that somebody wears, side by side.</summary>
public sealed class WornMedals : Component
{
    /// <summary>Null for what is no medal here.</summary>
    static string? PictureOf(Xclient.MedalInfo medal) => MedalLogic.Inst.GetMedalConfig(medal.medalConfigId)?.Item(medal.medalLevel - 1)?.smallImageUrl;

    public void Show(IUserModel user)
    {
        string[] pictures = [.. user.GetMedalInfos().OrderBy(static medal => medal.Site).Select(PictureOf).OfType<string>()];
        Node.SetActive(pictures.Length > 0);
        Node.ShowRows(pictures, static (cell, picture) => cell.GetComponent<MedalPicture>()!.Show(picture));
    }
}
