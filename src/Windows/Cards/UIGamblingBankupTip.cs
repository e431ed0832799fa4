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

    /// <summary>Chips that are repeated meanwhile are not his any more.</summary>
    protected override void RegisterEvents() => Hear(EventManager.Inst.moneyChanged, (_, _) =>
    {
        var read = currentChosenNum;
        ShowAll();
        if (currentChosenNum != read)
            Surprise.Note(btn_continue.Node);
    });

    public void Display(GameConfig config)
    {
        this.config = config;
        base.Display();
        slider.SetWithoutEvent(1);
        ShowAll();
        txtTip.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("bankup_tip_f"), UIGambling.Short(config.dealerMinMoneyFor));
        txtMinNum.Content = UIGambling.Short(config.dealerMinMoney);
    }

    void ShowAll()
    {
        Choose(slider.Value);
        txtMaxNum.Content = UIGambling.Short(PlayerData.Inst.gold);
    }

    void Choose(float part)
    {
        var (least, all) = (config.dealerMinMoney, PlayerData.Inst.gold);
        currentChosenNum = part >= 1 ? all : least + (long)Math.Floor((all - least) * (double)part);
        txtChosenNum.Content = currentChosenNum.ToString("N0", CultureInfo.InvariantCulture);
    }
}
