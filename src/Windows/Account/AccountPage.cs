using Vorna.Engine;

namespace Vorna;

/// <summary>Who is logged in, with what money, and how the line to the hall is.</summary>
public sealed class AccountPage : Component
{
    [Bind] readonly Text nickname = null!;
    [Bind("coins/text")] readonly Text coins = null!;
    [Bind("diamonds/text")] readonly Text diamonds = null!;
    [Bind] readonly Text line = null!;
    [Bind] readonly Button enter = null!;

    protected override void OnStarted() => enter.onClick.Add(AccountEntrance.Enter);

    protected override void OnUpdate()
    {
        if (Scene.Find("GameMain") == null)
            return;
        var player = PlayerData.Inst;
        nickname.Content = player.name.Length > 0 ? player.name : "nobody";
        coins.Content = player.gold.ToString("N0");
        diamonds.Content = player.diamond.ToString("N0");
        line.Content = (HallNet.Inst.IsOpen(), player.IsLogined) switch
        {
            (true, true) => "in the hall",
            (true, false) => "logging in",
            (false, true) => "the line is dead; trying again",
            _ => "not connected",
        };
        enter.Interactable = !player.IsLogined;
    }
}
