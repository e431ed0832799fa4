using System.Globalization;
using GameHall;
using Task = System.Threading.Tasks.Task;

namespace Vorna;

/// <summary>Two friends meet at a table of their own: one opens it and reads out its number, the other enters it, and sees a die that he hasn't seen before.</summary>
static class PrivateTable
{
    [Way(HasCompany = true)]
    public static async Task Host(Walker me)
    {
        await me.Go("hall");
        SkinLogic.Inst.SendSkinRequest();
        SkinItem? die = null;
        await me.Until("another die", () => (die = ThemeManager.Inst.GetSkinItemList(SkinType.Dice)?.Find(static skin => skin is { isUnlock: true, IsWeared: false } && skin.skinId != DiceManager.DefaultSkin)) != null);
        SkinLogic.Inst.RequestUseSkin(SkinType.Dice, die!.skinId);
        await me.Until("it to be worn", () => SkinLogic.Inst.IsSkinWeared(SkinType.Dice, die.skinId));
        me.Bring(Guest, await OpenOne(me));
        await me.Tap("Start");
        await Play(me);
    }

    static async Task Guest(Walker me)
    {
        await Enter(me);
        await me.Until("his friend's throw", static () => Enumerable.Range(1, 3).Any(static seat => DiceManager.Inst?.GetDice(seat) is { IsShown: true }));
        await me.Pause(0.5f);
        me.Keep("his friend's die");
        await Play(me);
    }

    /// <summary>Says its number.</summary>
    internal static async Task<string> OpenOne(Walker me)
    {
        await Open(me);
        await me.Tap("Private");
        await me.See(UIDataMgr.UIPrivateMatching);
        return LDGameManager.Inst.PrivateRoomInfo.roomid.ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>With the number that he was told.</summary>
    internal static async Task Enter(Walker me)
    {
        await Open(me);
        await me.Tap("Btn");
        await me.See(UIDataMgr.UIAddFriend);
        await me.Type("InputField", me.Words[0]);
        await me.Tap("Button");
        await me.See(UIDataMgr.UIPrivateMatching);
    }

    static async Task Open(Walker me)
    {
        await me.Go("hall");
        await me.Tap("m_private");
        await me.See(UIDataMgr.UISelectLudoPublic);
    }

    static async Task Play(Walker me)
    {
        await me.Until("the table", () => UIManager.Inst.ExistUI(UIDataMgr.UILudo));
        await me.Go("home");
    }
}
