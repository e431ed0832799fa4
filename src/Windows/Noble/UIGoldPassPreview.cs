using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>A reward of the gold pass, large, with the way to the pass. It is opened with its kind, its number, whether a chest stands beside it, and whether hints are shown.</summary>
public sealed class UIGoldPassPreview : PopupUIBase, IOpensWith<(GoldPassRewardType type, int id, bool useChest, bool showTips)>
{
    [Bind("Panel/plate/Title")] readonly Text title = null!;
    [Bind] readonly Text m_thirtyPrice = null!;
    [Bind] readonly Text hint = null!;
    [Bind] readonly HeadFrameCtrl m_headParent = null!;
    [Bind] readonly UISubscribeItem m_item = null!;
    [Bind] readonly Node chest = null!;
    [Bind] readonly Button m_buyButton = null!;
    [Bind] readonly Button m_restore = null!;

    static bool IsBought => GoldPassInfoModel.Instance.accountGoldPass.isBuy.Value;

    protected override void InitComponent()
    {
        Bind(m_buyButton, OnBuyButtonClick);
        Bind(m_restore, static () => UIManager.Inst.ToastByID("ids_toast_restore"));
    }

    protected override void RegisterEvents() => Hear(EventManager.Inst.GoldPassDetail, ShowState);

    public void Display((GoldPassRewardType type, int id, bool useChest, bool showTips) arg)
    {
        var (type, id, useChest, showTips) = arg;
        ShowState();
        hint.Node.SetActive(showTips);
        var skin = type == GoldPassRewardType.Skin ? ThemeManager.Inst.GetSkinData(id) : null;
        m_headParent.Node.SetActive(type == GoldPassRewardType.Head);
        if (type == GoldPassRewardType.Head)
            m_headParent.PlayFrame(id);
        title.Content = skin?.Name is { Length: > 0 } name ? name : LocalizationManager.GetLocalizationData("goldpass_preview");
        m_item.Node.SetActive(skin != null);
        if (skin != null)
            m_item.SetBasicInfos(skin);
        chest.SetActive(useChest && skin is { skinType: SkinType.Dice });
    }

    void ShowState()
    {
        m_thirtyPrice.Key = IsBought ? "goldpass_07" : "goldpass_05";
        m_buyButton.GetComponent<Image>()!.Style = IsBought || IsOver ? "btn grey" : "btn saffron";
    }

    protected override void OnUpdate()
    {
        if (IsOver)
            m_buyButton.GetComponent<Image>()!.Style = "btn grey";
    }

    static bool IsOver => GoldPassMode.Instance.IsOver;

    void OnBuyButtonClick()
    {
        if (IsOver)
            UIManager.Inst.ToastByID("ids_toast_goldpassexpired");
        else if (IsBought)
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
