using Vorna;
using Vorna.Engine;

namespace Game.Hall.PlayerInfo;

/// <summary>The colours that a player has given his page.</summary>
public sealed class PlayerPageStyle : Component
{
    [Bind] readonly Image back = null!;
    [Bind] readonly Image sheet = null!;

    (string Back, string Sheet) usual = ("", "");
    int wanted;

    protected override void OnCreated() => usual = (back.Fill, sheet.Fill);

    /// <param name="id">0 for the usual ones.</param>
    public void Show(int id)
    {
        if (id == wanted)
            return;
        wanted = id;
        (back.Fill, sheet.Fill) = usual;
        if (id > 0)
            AssetBundleManager.Inst.LoadAssetBundle<PlayerInfoThemeBundle>(id, Node, style =>
            {
                if (wanted == id)
                    (back.Fill, sheet.Fill) = (style.GetConfigValue("page", 0), style.GetConfigValue("panel", 0));
            });
    }
}
