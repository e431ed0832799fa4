using System.Globalization;
using MiniBetGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>How much somebody brings as dealer.</summary>
public sealed class UIGamblingBankupTip : PopupUIBase, IOpensWith<GameConfig>
{
    [Bind] readonly Button btn_continue = null!;
    [Bind("txt_num")] readonly Text txtChosenNum = null!;
    [Bind("txt_min")] readonly Text txtMinNum = null!;
    [Bind("txt_max")] readonly Text txtMaxNum = null!;
    [Bind("txt_tip")] readonly Text txtTip = null!;
    [Bind("Slider")] readonly Slider slider = null!;

    GameConfig config = new();
    long currentChosenNum;

    protected override void InitComponent()
    {
        slider.onChanged.Add(Choose);
        Bind(btn_continue, () =>
        {
            GamblingLogic.RequestBankUp(currentChosenNum);
            CloseUIForm();
        });
    }

    protected override void RegisterEvents() => Hear(EventManager.Inst.moneyChanged, (coins, _) => Keep(coins));

    public void Display(GameConfig config)
    {
        this.config = config;
        slider.SetWithoutEvent(1);
        Choose(1);
        ShowMost();
        txtTip.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("bankup_tip_f"), UIGambling.Short(config.dealerMinMoneyFor));
        txtMinNum.Content = UIGambling.Short(config.dealerMinMoney);
    }

    void ShowMost() => txtMaxNum.Content = UIGambling.Short(PlayerData.Inst.gold);

    /// <summary>Chips that are repeated meanwhile are not his any more. What he wins doesn't add to the sum that he has read.</summary>
    void Keep(long coins)
    {
        var least = config.dealerMinMoney;
        Bring(Math.Min(currentChosenNum, coins));
        slider.SetWithoutEvent(currentChosenNum < coins ? (float)((currentChosenNum - least) / (double)(coins - least)) : 1);
        ShowMost();
    }

    void Choose(float part)
    {
        var (least, all) = (config.dealerMinMoney, PlayerData.Inst.gold);
        Bring(part >= 1 ? all : least + (long)Math.Floor((all - least) * (double)part));
    }

    void Bring(long sum)
    {
        btn_continue.About = currentChosenNum = sum;
        txtChosenNum.Content = currentChosenNum.ToString("N0", CultureInfo.InvariantCulture);
    }
}
