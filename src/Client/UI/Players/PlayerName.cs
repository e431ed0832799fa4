using Vorna.Engine;

namespace Vorna;

/// <summary>
/// The name of a player as it is shown everywhere: in its colour, with the signs of VIP, royal level and league beside it.
/// It belongs to the template "Widgets/PlayerName", which takes as much room as the name needs.
/// </summary>
public sealed class PlayerName : Component
{
    /// <summary>Where nothing else limits it.</summary>
    const int LongestName = 16;

    /// <summary>So small its letters may become before a name is cut.</summary>
    const float SmallestLetters = 0.8f;

    /// <summary>Letters that fill all their room are too wide for it by what was rounded, and the name would be cut.</summary>
    const float Hair = 0.5f;

    [Bind("name")] readonly EmojiText.EmojiText label = null!;
    [Bind("name")] readonly ChatRoom.VIPNameEffect effect = null!;
    [Bind] readonly VIPShow vip = null!;
    [Bind] readonly RoyalLevelShow royal = null!;
    [Bind] readonly LeagueMark league = null!;

    /// <summary>How wide name and signs may be together; a longer name is written smaller, and then cut. 0 for any width.</summary>
    [Bind] float room;

    /// <summary>The signs stand before the name, for players at the right edge.</summary>
    [Bind] readonly bool signsFirst;

    /// <summary>The league stands elsewhere.</summary>
    [Bind] readonly bool withoutLeague;

    /// <summary>There is room for one sign only: whoever has a royal level shows no VIP.</summary>
    [Bind] readonly bool royalOrVip;

    /// <summary>What gave way to the last name. His own signs are shown anew for each.</summary>
    readonly List<Node> hidden = [];

    float letters;

    (string Name, int? Colour)? written;

    HBox Row => field ??= GetComponent<HBox>()!;

    public EmojiText.EmojiText Label => label;

    protected override void OnCreated()
    {
        letters = label.FontSize;
        if (signsFirst)
            label.Node.SetAsLastSibling();
    }

    /// <param name="name">Where his name is to be written otherwise than he told it.</param>
    public void Show(IPlayerInfo player, string? name = null)
    {
        BringBack();
        vip.Show(royalOrVip && player.GetNobleLevel() > 0 ? VIPLevel.None : player.GetVipLevel());
        royal.Show(player.GetNobleLevel());
        league.Show(withoutLeague ? 0 : LeagueMark.LeagueOf(player));
        Write(name ?? player.GetName() ?? "", player.GetSkinInfo()?.colorfulNickname);
    }

    /// <summary>A name without signs, also for those who don't want to be known.</summary>
    public void Show(string name, int? colour = null)
    {
        BringBack();
        vip.Show(VIPLevel.None);
        royal.Show(0);
        league.Show(0);
        Write(name, colour);
    }

    void BringBack()
    {
        hidden.ForEach(static sign => sign.SetActive(true));
        hidden.Clear();
    }

    void Write(string name, int? colour)
    {
        written = (name, colour);
        effect.ShowEffect(colour);
        if (room <= 0)
        {
            label.OptimizeName(name, LongestName);
            return;
        }
        label.FontSize = letters;
        // Who he is goes before what he has: the last signs give way first.
        var signs = Node.Children.Where(child => child != label.Node && child.ActiveSelf).ToList();
        var wanted = Math.Min(room, label.GetTextWidth(name));
        while (signs.Count > 0 && room - WidthOf(signs) < wanted)
        {
            signs[^1].SetActive(false);
            hidden.Add(signs[^1]);
            signs.RemoveAt(signs.Count - 1);
        }
        var left = room - WidthOf(signs);
        label.FontSize = letters * Math.Clamp((left - Hair) / label.GetTextWidth(name), SmallestLetters, 1);
        label.OptimizeName(name, Math.Max(LongestName, name.Length), maxWidth: left);
    }

    float WidthOf(List<Node> signs) => signs.Sum(sign => sign.SizeDelta.X + Row.Gap);

    /// <inheritdoc cref="room"/>
    public float Room
    {
        get => room;
        set
        {
            if (room == value)
                return;
            room = value;
            BringBack();
            if (written is var (name, colour))
                Write(name, colour);
        }
    }
}
