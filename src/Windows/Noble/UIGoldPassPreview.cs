using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>A reward of the gold pass, large, with the way to the pass. It is opened with its kind, its number, whether a chest stands beside it, and whether hints are shown.</summary>
public sealed class UIGoldPassPreview : PopupUIBase, IOpensWith<(GoldPassRewardType type, int id, bool useChest, bool showTips)>
{
    const double Grace = -0.5;

    [Bind] readonly Text m_thirtyPrice = null!;
    [Bind] readonly Text hint = null!;
    [Bind] readonly HeadFrameCtrl m_headParent = null!;
    [Bind] readonly UISubscribeItem m_item = null!;
    [Bind] readonly Node chest = null!;
    [Bind] readonly Button m_buyButton = null!;
    [Bind] readonly Button m_restore = null!;

    static GoldPassBought Bought => GoldPassMode.Instance.isBuyPass;

    protected override void InitComponent()
    {
        Bind(m_buyButton, OnBuyButtonClick);
        Bind(m_restore, static () => UIManager.Inst.ToastByID("ids_toast_restore"));
    }

    protected override void RegisterEvents() => Hear(Bought.OnBaseDataValueChanged, OnBaseDataValueChanged);

    void OnBaseDataValueChanged(object data) => ShowState();

    public void Display((GoldPassRewardType type, int id, bool useChest, bool showTips) arg)
    {
        base.Display();
        var (type, id, useChest, showTips) = arg;
        ShowState();
        hint.Node.SetActive(showTips);
        var skin = type == GoldPassRewardType.Skin ? ThemeManager.Inst.GetSkinData(id) : null;
        m_headParent.Node.SetActive(type == GoldPassRewardType.Head);
        if (type == GoldPassRewardType.Head)
            m_headParent.PlayFrame(id);
        m_item.Node.SetActive(skin != null);
        if (skin != null)
            m_item.SetBasicInfos(skin);
        chest.SetActive(useChest && skin is { skinType: SkinType.Dice });
    }

    void ShowState()
    {
        m_thirtyPrice.Key = Bought.isBuy ? "goldpass_07" : "goldpass_05";
        m_buyButton.GetComponent<Image>()!.Style = Bought.isBuy || IsOver ? "btn grey" : "btn saffron";
    }

    protected override void OnUpdate()
    {
        if (IsOver)
            m_buyButton.GetComponent<Image>()!.Style = "btn grey";
    }

    static bool IsOver => GoldPassMode.Instance.data.endTimeSpan is var end && (end == -1 || end > 0 && end - TimeHelper.ServerSeconds < Grace);

    void OnBuyButtonClick()
    {
        if (IsOver)
            UIManager.Inst.ToastByID("ids_toast_goldpassexpired");
        else if (Bought.isBuy)
            UIManager.Inst.MakeToast(LocalizationManager.GetLocalizationData("purchased"));
        else
        {
            CloseUIForm();
            UIManager.Inst.ShowUIForms(UIDataMgr.UIBuyGoldPass);
        }
    }
}

/// <summary>A skin that comes with a pass or a subscription. Dice can be rolled.</summary>
public sealed class UISubscribeItem : Component
{
    [Bind] readonly SkinPreview preview = null!;

    SkinItem? m_skin;

    public void SetBasicInfos(SkinItem skin)
    {
        m_skin = skin;
        preview.Show(m_skin);
    }
}
