using Vorna;
using Web;

namespace ChatRoom;

/// <summary>The tickets for games in rooms, and which of these games there are.</summary>
public sealed class GameVoucherManager : SingletonTemplate<GameVoucherManager>
{
    const string Separator = "_", OfVouchers = "ByVouchers";

    public long value { get; set; }

    /// <summary>So many of them lie on bets that are still on their way.</summary>
    public long Laid { get; set; }

    public bool BingoLotteryOn { get; set; }

    public bool IsGuessNumberOn { get; set; }

    public bool FruitPartyOn { get; set; }

    public bool LotteryOpen { get; set; }

    public List<LotterySwitch> SwitchLists { get; set; } = [];

    /// <summary>His vouchers pay it, and he needs no diamonds.</summary>
    /// <param name="isTaken">The game takes vouchers.</param>
    public static bool Pays(int stake, bool isTaken) => isTaken && Inst.value - Inst.Laid >= stake;

    /// <summary>Whether he wants to be asked no more today. Who has said so of his vouchers is asked again before his diamonds pay.</summary>
    public static bool IsAnswered(string question, bool paysVouchers) =>
        PlayerPrefsUtil.IsKeySameDay(question, Separator) && (paysVouchers || !PlayerPrefsUtil.IsKeySameDay(question + OfVouchers, Separator));

    public static void KeepAnswer(string question, bool paysVouchers)
    {
        PlayerPrefsUtil.SetKeyTime(question, Separator);
        if (paysVouchers)
            PlayerPrefsUtil.SetKeyTime(question + OfVouchers, Separator);
        else
            PlayerPrefsUtil.DeleteKeyWithID(question + OfVouchers, Separator);
    }

    /// <summary>What somebody is asked before he stakes something, and that his vouchers will pay it.</summary>
    public static string WithHint(string question, bool paysVouchers) =>
        paysVouchers ? $"{question}\n{LocalizationManager.GetLocalizationData("gn_use_3")}" : question;
}
