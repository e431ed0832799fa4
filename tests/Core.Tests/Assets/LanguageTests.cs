/*
 * Checks that a change of language reaches windows that are already open, replacing their texts
 * and mirroring their layout. The test logs in, opens the settings beside the main window,
 * measures both in English and compares after going to Arabic and back. Both windows must be open
 * before the helpers run, since these read the live scene.
 */
using System.Text.RegularExpressions;
using Vorna.Engine;

namespace Vorna.Tests;

public sealed class LanguageTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static Node[] Windows => [.. ((UIData[])[UIDataMgr.UIMain, UIDataMgr.UISetting]).Select(data => UIManager.Inst.GetUI(data)!.Node)];

    /// <summary>Names of languages and of the game are written alike everywhere.</summary>
    static string[] LatinTexts() =>
        [.. Windows.SelectMany(window => window.GetComponentsInChildren<Text>()).Select(text => text.Content).Where(text => Regex.IsMatch(text, @"\b(?!VIP|English)[A-Za-z]{3}"))];

    static float Left(string button) => Scene.Find(button)!.Position.X;

    [Fact]
    public void Another_language_turns_open_windows_round_at_once()
    {
        TestClient.LogIn();
        TestApp.Until(() => PlayerData.Inst.gold > 0 && UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        UIManager.Inst.ShowUIForms(UIDataMgr.UISetting);
        TestApp.Run(1);
        var (english, setting) = (LatinTexts().Length, Left("Setting"));
        // Without many Latin texts to begin with, the empty list after the switch would prove
        // nothing.
        Assert.True(english > 20);

        LanguageManager.Inst.UpdateLanguage(GameLanguageId.Arabic);
        TestApp.Run(0.1);
        Assert.Empty(LatinTexts());
        // Mirroring turns the sign of X, give or take one unit.
        Assert.Equal(-setting, Left("Setting"), 1f);

        LanguageManager.Inst.UpdateLanguage(GameLanguageId.English);
        // The banners come from the server.
        TestApp.Until(() => LatinTexts().Length >= english);
        Assert.Equal(setting, Left("Setting"));
    }
}
