/*
 * Checks that what one player sets about himself reaches another client. Known renames himself,
 * earns and wears a medal, opens a private table and only then brings Friend along. Friend
 * compares the name and looks for the medal in the hall, and his like is the signal on which Known
 * starts the game; at the table he finds Known again by his id. Known's way can end sooner, but
 * Trip keeps his window and server open until Friend's process has ended.
 */
using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// One gives himself a name, wins a medal and wears it. The other sees both where they meet before the game and again at the table, and likes him.
/// </summary>
static class WhoIsWho
{
    /// <summary>
    /// Both processes hold it, so it is not among the words for Friend; Recognise compares the
    /// pages with it.
    /// </summary>
    const string Name = "Doña Luz";

    /// <summary>In real time: on a fast server the game would be over before a slow client had looked who plays.</summary>
    [Way(HasCompany = true, InRealTime = true)]
    public static async Task Known(Walker me)
    {
        await me.Go("hall");
        await me.Tap("Head");
        await me.See(UIDataMgr.UIPlayerInfoPage);
        await Rename(me);
        await WinMedal(me);
        await me.Tap("btnClose");
        var table = await PrivateTable.OpenOne(me);
        // The order matters: Friend reads the id as Words[1], after the table.
        me.Bring(Friend, table, PlayerData.Inst.id.ToString(CultureInfo.InvariantCulture));
        await me.Until("his friend's like", static () => PlayerData.Inst.LikeData.NewLikes > 0);
        await me.Tap("Start");
        await me.Until("the table", static () => UIManager.Inst.ExistUI(UIDataMgr.UILudo));
    }

    static async Task Rename(Walker me)
    {
        await me.Tap("btnEditInfo");
        await me.See(UIDataMgr.UIEditPlayerInfo);
        await me.Tap("btnNameEdit");
        await me.See(UIDataMgr.UINameEdit);
        // One Backspace for each char of the old name, 7 for "Guest12" and none for an empty one,
        // so that the new name is not added to the old.
        for (var letters = PlayerData.Inst.name.Length; letters > 0; letters--)
            Keys.Press("Backspace");
        Keys.Type(Name);
        // The condition acts as well as asks: at each check, about ten a second, it taps save if
        // the button can be used and reached, until the player's data bear the new name.
        await me.Until("the new name", static () =>
        {
            // Again, when the line broke before the answer.
            if (Scene.Find("btn_save") is { } save && save.GetComponent<Button>()!.CanUse && Pointer.Reaches(save))
                Pointer.Tap(save);
            return PlayerData.Inst.name == Name;
        });
        await me.Tap("Close");
    }

    /// <summary>Who likes the best of the ranking has a big heart.</summary>
    static async Task WinMedal(Walker me)
    {
        await me.Tap("btnViewMore");
        await me.See(UIDataMgr.UIMedalMyselfWithRank);
        await me.Tap("btn_view");
        // An open ranking can still be empty; a missing window or list gives null, which is not
        // above 0, so he waits for entries.
        await me.See(UIDataMgr.UIMedalRank, "the ranking", static () => UIManager.Inst.GetUI(UIDataMgr.UIMedalRank)?.Node.GetComponentInChildren<List>()?.Shown.Count > 0);
        await me.Tap("PodiumPlace");
        await me.See(UIDataMgr.UIPlayerInfoPagePopUp);
        await me.Tap("btnLike");
        await me.Until("a medal", static () => MedalLogic.Inst.GetAllAvailable() > 0);
        await me.Tap("btnClose");
        await me.Tap("btnExit");
        await me.Tap("Site");
        await me.See("medals to choose from");
        await me.Tap("Cell");
        await me.Until("the medal in its place", static () => MedalLogic.Inst.GetSelfWearedMedals() is { Count: > 0 });
        await me.See("worn");
        await me.Tap("Close");
    }

    static async Task Friend(Walker me)
    {
        await PrivateTable.Enter(me);
        await me.Tap("player");
        await Recognise(me, UIDataMgr.UIPlayerInfoPagePopUp);
        await me.Until("his medal", static () => UIManager.Inst.GetUI(UIDataMgr.UIPlayerInfoPagePopUp)!.Node.GetComponentsInChildren<MedalPicture>().Any());
        await me.See("who he is, in the hall");
        await me.Tap("btnLike");
        await me.Tap("btnClose");

        await me.Until("the table", static () => LDGameManager.Inst.GameState == GameState.Playing && UIManager.Inst.ExistUI(UIDataMgr.UILudo));
        await me.Tap("his head", () => SeatOf(int.Parse(me.Words[1], CultureInfo.InvariantCulture)).FindBelow("m_btnHead"));
        await Recognise(me, UIDataMgr.UIGamePlayerInfo);
        await me.See("who he is, at the table");
        await me.Tap("Close");
    }

    /// <summary>
    /// First throws when no head bears the id, so this is asked only once the game is Playing.
    /// </summary>
    static Node SeatOf(int player) => Scene.Current.Root.GetComponentsInChildren<LudoHead>().First(seat => seat.PlayerId == player).Node;

    static async Task Recognise(Walker me, UIData page)
    {
        await me.See(page);
        await me.Until($"his name on {page.name}", () => UIManager.Inst.GetUI(page)?.Node.GetComponentInChildren<PlayerName>()?.Label.Content == Name);
    }
}
