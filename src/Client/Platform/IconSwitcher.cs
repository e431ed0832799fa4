using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>The picture that stands for the game on the desktop. For a season the server can name another of the packaged ones.</summary>
public static class IconSwitcher
{
    static readonly AppStatic<State> state = new(() => new State());

    static Dictionary<string, string> AliasConfigs =>
        state.Value.Names ??= AssetLoader.LoadNative<Dictionary<string, string>>("AliasConfig") ?? [];

    /// <summary>A number without a picture brings the usual one back.</summary>
    public static void UpdateIcon(int id)
    {
        var name = AliasConfigs.GetValueOrDefault(id.ToString(CultureInfo.InvariantCulture), "");
        if (state.Value.Current == name)
            return;
        state.Value.Current = name;
        GameWindow.ChangeIcon(name.Length > 0 ? "Textures/" + name : "");
    }

    public static string GetAppIcon() => state.Value.Current is { Length: > 0 } name ? name : "default";

    sealed class State
    {
        public Dictionary<string, string>? Names;
        public string Current = "";
    }
}
