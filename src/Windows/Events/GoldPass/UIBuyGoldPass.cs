using System.Numerics;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>Sells the pass of this season.</summary>
public sealed class UIBuyGoldPass : PopupUIBase
{
    const float FlyTime = 0.5f, Smallest = 0.03f;

    [Bind] readonly Button m_buyButton = null!;
    [Bind("m_buyButton/Label/Text")] readonly Text m_thirtyPrice = null!;
    [Bind] readonly Button btnGoEventPass = null!;
    [Bind] readonly Text m_seaonText = null!;
    [Bind] readonly Text m_leftTimeText = null!;
    [Bind] readonly Text m_goldCountText = null!;
    [Bind] readonly Text m_diaCountText = null!;
    [Bind] readonly Text levels = null!;
    [Bind] readonly Image m_uiloadingImage = null!;
    [Bind] readonly HeadInfo frame = null!;
    [Bind] readonly Text atOnce = null!;
    [Bind] readonly Node offer = null!;
    [Bind] readonly Node waiting = null!;

    bool _closing;
    Vector2 place;

    static GoldPassInfoModel Pass => GoldPassInfoModel.Instance;

    static bool IsOver => Pass.goldPassConfig.endTimeSpan.Value is var end && (end == -1 || end > 0 && end - TimeHelper.ServerSeconds < -0.5);

    protected override void InitComponent()
    {
        place = m_panel.AnchoredPosition;
        Bind(m_buyButton, OnBuyButtonClick);
        Bind(btnGoEventPass, OnGoEventPass);
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.GoldPassDetail, SetData);
        Hear(EventEnum.IapUpdate, SetButtonState);
        Hear(BuyGoldPassOp.CHANGEBUYBTN, SetButtonState);
    }

    protected override void Ask() => PlazaHttpRequest.Inst.GetAccountGoldPassDetail();

    protected override void UpdateInfo()
    {
        _closing = false;
        SetData();
    }

    void SetData()
    {
        var (config, account) = (Pass.goldPassConfig, Pass.accountGoldPass);
        WindowMotion.Show(offer, config.IsKnown);
        waiting.SetActive(!config.IsKnown);
        m_seaonText.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("eventpass_season"), config.seasonNo.Value);
        m_leftTimeText.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("goldpass_04"),
            TimeHelper.TimeBackwardOld(Math.Max(0, config.endTimeSpan.Value - TimeHelper.ServerSeconds), useLessOne: true, zeroText: "0"));
        m_goldCountText.Content = KestroHelper.OptimizeMoney(account.GetAllCoinCount()) + "+";
        m_diaCountText.Content = KestroHelper.OptimizeMoney(account.GetAllDiaCount()) + "+";
        levels.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("event_pass_levels"), config.maxLevel.Value);
        if (config.payImageUrl.Value.Length > 0)
            m_uiloadingImage.LoadInPlace(config.payImageUrl.Value, ResEnum.Pic);
        else if (config.IsKnown)
            m_uiloadingImage.Sprite = Pictures.Load(account.GetAccountRewardModelsByLevel(config.maxLevel.Value) is { passRewardType.Value: (int)GoldPassRewardType.Dia } ? "Textures/Look/gems-4" : "Textures/Look/board");
        var lent = account.GetAccountRewardModelsByLevel(0) is { passRewardType.Value: (int)GoldPassRewardType.Head } first ? first : null;
        frame.ShowMe(lent?.passRewardSourceId.Value);
        var days = lent?.passRewardValue.Value ?? 0;
        atOnce.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData(days > 0 ? "event_at_once_lent" : "event_at_once"), days);
        SetButtonState();
    }

    void SetButtonState()
    {
        var isBuy = Pass.accountGoldPass.isBuy.Value;
        m_buyButton.Node.SetActive(!isBuy);
        btnGoEventPass.Node.SetActive(isBuy);
        m_buyButton.GetComponent<Image>()!.Style = IsOver ? "btn grey" : "btn green";
        if (StoreLogic.Inst.GoodsPass is { } item)
            m_thirtyPrice.Content = item.GetPrice();
    }

    /// <summary>The season goes along: whoever pays gets the pass that he sees here, or keeps his money.</summary>
    void OnBuyButtonClick()
    {
        if (_closing)
            return;
        if (IsOver)
            UIManager.Inst.ToastByID("ids_toast_goldpassexpired");
        else if (StoreLogic.Inst.GoodsPass is { } item)
            IapLogic.Inst.StartPayOrder(new PreOrderAddParamModel(item.goods) { activityId = Pass.goldPassConfig.id.Value });
    }

    void OnGoEventPass()
    {
        if (_closing)
            return;
        CloseUIForm();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIEventPass);
    }

    /// <summary>Whoever opens it again stops its flight.</summary>
    protected override void DisPlayTween()
    {
        m_panel.AnchoredPosition = place;
        base.DisPlayTween();
    }

    /// <summary>It flies to where it can be found again.</summary>
    protected override void HideTween(Action? func)
    {
        _closing = true;
        if (UIManager.Inst.ExistUI(UIDataMgr.UIEventPass) || UIManager.Inst.GetUI(UIDataMgr.UIMain)?.Node.GetComponentInChildren<UIBattle>() is not { } battle || !battle.GetEventPassRT().ActiveInHierarchy)
        {
            base.HideTween(func);
            return;
        }
        m_panel.MoveWorldTo(battle.GetEventPassRT().Position, FlyTime).With(Eases.OutQuad);
        m_panel.ScaleTo(Smallest, FlyTime).With(Eases.OutCubic).Then(() => Disactive(func));
    }
}
