using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// The line of a player in a list: head, name with signs, country and level, and what a list wants to say below. It belongs to the template
/// "Widgets/PlayerLine", whose right part "end" is for buttons.
/// </summary>
public sealed class PlayerDataShow : Component
{
    [Bind("head")] readonly HeadInfo head = null!;
    [Bind("first/who")] readonly PlayerName who = null!;
    [Bind("first/flag")] readonly Image flag = null!;
    [Bind("first/level")] readonly Node level = null!;
    [Bind("first/level/text")] readonly Text levelText = null!;
    [Bind("second/note")] readonly Text note = null!;

    /// <summary>His level doesn't matter in this list.</summary>
    [Bind] readonly bool withoutLevel;

    public int PlayerId => head.PlayerId;

    /// <summary>What stands below the name; empty for nothing.</summary>
    public Text Note => note;

    public void Show(IPlayerInfo player, string about = "")
    {
        head.Show(player);
        who.Show(player);
        // Some records don't tell it.
        var country = player.GetCountry() == 0 ? null : PlayerData.Inst.GetCountryData(player.GetCountry(), player.GetCountry());
        flag.Node.SetActive(country != null);
        AssetLoader.GetCountryPic(country?.flagUrl, flag);
        level.SetActive(player.GetLevel() > 0 && !withoutLevel && !head.ShowsLevel);
        levelText.Content = player.GetLevel().ToString(CultureInfo.InvariantCulture);
        note.Content = about;
    }
}
