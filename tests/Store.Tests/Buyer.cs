using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna.Tests;

/// <summary>A player who has linked his phone, so that he may buy.</summary>
static class Buyer
{
    /// <summary>A Wednesday, on which a chain of packs begins.</summary>
    const int ChainDay = 2;

    public static void LogIn(TestClient client)
    {
        TestClient.LogIn();
        client.LinkPhone();
        TestApp.Until(static () => IAPTools.Inst.IsInitialized);
    }

    /// <summary>Somebody who has played and bought before, and so finds all offers.</summary>
    public static void LogInAgain(TestClient client)
    {
        LogIn(client);
        client.Server.Advance(TimeSpan.FromDays((ChainDay + 7 - client.Server.Play((ServerClock clock) => clock.Today.DayNumber) % 7) % 7));
        PlayerData.Inst.IapRecharged = true;
        client.Server.Play((Database database) => database.Execute($"UPDATE players SET games = 1"));
        client.Server.Play((Database database) => database.Execute($"""
            INSERT INTO receipts (token, player, order_name, account, product, cents, time, granted, confirmed) VALUES ('old', {PlayerData.Inst.id}, 'old', '', 101, 99, 1, 1, 1)
            """));
        StoreLogic.Inst.RequestStoreActivity(true);
        // What the hall asked before he had played may still be on its way.
        TestApp.Until(static () => StoreLogic.Inst.LinkPacks.Value is { Count: > 0 }, meanwhile: static () => StoreLogic.Inst.RequestHallLinkGiftPacks(0, true));
    }

    /// <summary>The first things in a list that are counted, as parts of a skin are.</summary>
    public static Node PartsIn(UIData window, string list) =>
        Hand.Part(window, list)!.GetComponentsInChildren<Button>().First(static thing => thing.Node.GetComponentInChildren<Text>()?.Content.StartsWith('×') == true).Node;

    public static string FirstReward => Hand.Part(UIDataMgr.UIGetObject, "itemsObject")?.Children[0].FindBelow("Text")?.GetComponent<Text>()?.Content ?? "";

    /// <summary>Takes what the window of rewards shows.</summary>
    public static void Collect()
    {
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIGetObject));
    }

    public static long CoinsOf(TestClient client) => client.CoinsOf(PlayerData.Inst.id);

    /// <summary>Taps the cell with this amount, and gives the cashier an answer.</summary>
    public static void Order(string amount, string answer)
    {
        Choose(amount);
        Hand.See(UIDataMgr.UICashier, answer);
        TestApp.Until(static () => Hand.Text(UIDataMgr.UICashier, "left").Contains('$'));
        Hand.Tap(UIDataMgr.UICashier, answer);
    }

    public static void Choose(string amount)
    {
        TestApp.Until(() => Cell(amount) != null);
        Hand.See(UIDataMgr.UIStoreNew, "listRoot");
        Pointer.Tap(Cell(amount)!);
    }

    static Node? Cell(string amount) => Hand.Part(UIDataMgr.UIStoreNew, "listRoot")?.Children
        .FirstOrDefault(cell => cell.ActiveSelf && cell.FindBelow("amount")?.GetComponent<Text>()?.Content == amount);
}
