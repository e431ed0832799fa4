using GameHall;
using Vorna;
using Vorna.Engine;

namespace Game.Hall.PlayerInfo;

/// <summary>Dresses a window in the colours that a player has chosen for his page. Whatever follows them carries one of the style elements.</summary>
public sealed class StyleGroup : Component
{
    /// <summary>With it, the cards of rooms look as always.</summary>
    const int UsualInRooms = 2100001;

    readonly List<StyleBase> _comps = [];

    /// <summary>0 for the usual look.</summary>
    public int ThemeId { get; private set; }

    /// <summary>Null for the usual look.</summary>
    public PlayerInfoThemeBundle? Theme { get; private set; }

    /// <summary>The window looks different now.</summary>
    public Listeners onDressed { get; } = new();

    public void Show(IPlayerInfo? player, bool isRoomCard = false) => LoadTheme(PageLook.Of(player, SkinType.PlayerInfoTheme), isRoomCard);

    /// <param name="id">0 for the usual look.</param>
    public void LoadTheme(int id, bool isRoomCard)
    {
        if (id == ThemeId)
            return;
        ThemeId = id;
        Dress(null);
        if (id > 0 && !(isRoomCard && id == UsualInRooms))
            AssetBundleManager.Inst.LoadAssetBundle<PlayerInfoThemeBundle>(id, Node, theme =>
            {
                if (ThemeId == id)
                    Dress(theme);
            }, _ => ThemeId = 0);
    }

    public void Dress(PlayerInfoThemeBundle? theme)
    {
        Theme = theme;
        foreach (var element in _comps)
            element.Notify();
        onDressed.Invoke();
    }

    internal void AddComp(StyleBase element) => _comps.Add(element);

    internal void RemoveComp(StyleBase element) => _comps.Remove(element);
}
