using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna.Tests;

/// <summary>A player who has linked his phone, so that he may buy.</summary>
static class Buyer
{
    public static void LogIn(TestClient client)
    {
        TestClient.LogIn();
        SignUp(client);
        TestApp.Until(static () => IAPTools.Inst.IsInitialized);
    }

    public static void SignUp(TestClient client)
    {
        TestApp.Await(client.Server.Play((Contacts contacts) => contacts.Link(new PhoneNumber("49", "612345"), PlayerData.Inst.id, "river7stones")));
        PlayerData.Inst.LoginType = (int)LoginType.MOBILE;
        PlayerData.UpdatePlayerLoginType((int)LoginType.MOBILE);
    }

    public static long CoinsOf(TestClient client) => client.CoinsOf(PlayerData.Inst.id);

    /// <summary>Taps the cell with this amount, and gives the cashier an answer.</summary>
    public static void Order(string amount, string answer)
    {
        TestApp.Until(() => Cell(amount) != null);
        Hand.See(UIDataMgr.UIStoreNew, "listRoot");
        Pointer.Tap(Cell(amount)!);
        Hand.See(UIDataMgr.UICashier, answer);
        TestApp.Until(static () => Hand.Text(UIDataMgr.UICashier, "left").Contains('$'));
        Hand.Tap(UIDataMgr.UICashier, answer);
    }

    static Node? Cell(string amount) => Hand.Part(UIDataMgr.UIStoreNew, "listRoot")?.Children
        .FirstOrDefault(cell => cell.ActiveSelf && cell.FindBelow("amount")?.GetComponent<Text>()?.Content == amount);
}
