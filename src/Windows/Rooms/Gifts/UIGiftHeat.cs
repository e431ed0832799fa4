using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>The bar over the gifts, or over the backpack, that grows hotter with each of them.</summary>
public sealed class UIGiftHeat : PopupUIBase
{
    /// <summary>The backpack is so much higher than the gifts.</summary>
    const float BagAbove = 390;

    const float Speed = 1.7f, BannersAbove = 1290;

    [Bind("Panel")] readonly Node bar = null!;
    [Bind] readonly Image m_Image = null!;
    [Bind] readonly ActiveSceneNodeByIndex m_Tips = null!;
    [Bind] readonly ActiveSceneNodeByIndex m_LevelActive = null!;
    [Bind] readonly Node m_MaxLevelEffect = null!;
    [Bind] readonly MoveSlerp m_WinEffect = null!;

    float target, usual;

    static GiftHeatData Heat => GiftHeatLogic.Inst.LogicData;

    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.PopUp, UIFormShowMode.Normal, UIFormLucenyType.None);

    protected override void InitComponent()
    {
        base.InitComponent();
        usual = bar.AnchoredPosition.Y;
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.OnGiftHeatChanged, OnChanged);
        Hear(EventManager.Inst.OnGiftHeatStop, OnStop);
        Hear(EventManager.Inst.OnGiftHeatWin, OnWin);
    }

    public override void Display()
    {
        var above = UIManager.Inst.ExistUI(UIDataMgr.UIBag) ? BagAbove : 0;
        bar.AnchoredPosition = bar.AnchoredPosition with { Y = usual + above };
        base.Display();
        m_Image.FillAmount = 0;
        RoomBanners.Move(BannersAbove + above);
        OnChanged(Heat.hotLevel, Heat.hotValue);
    }

    protected override void BeforeHide() => RoomBanners.Move(UIManager.Inst.ExistUI(UIDataMgr.UICRGifts) ? UICRGifts.BannersAt : 0);

    protected override void OnUpdate() => m_Image.FillAmount += (target - m_Image.FillAmount) * Math.Clamp(Clock.FrameTime * Speed, 0, 1);

    void OnChanged(int level, int hotValue)
    {
        target = level < 1 ? 0 : Heat.PartOf(level, hotValue);
        m_Tips.Show(level < 1 ? 0 : Heat.GetTipIndex());
        m_LevelActive.Show(Math.Max(0, level));
        m_MaxLevelEffect.SetActive(level > 0 && Heat.IsMax(hotValue));
    }

    void OnStop()
    {
        OnChanged(0, 0);
        m_Image.FillAmount = 0;
        if (Node.ActiveInHierarchy)
            OnCloseBtnDown();
    }

    /// <summary>The diamonds fly to the others, or towards them.</summary>
    void OnWin()
    {
        if ((UIManager.Inst.GetUI(UIDataMgr.UICRGifts)?.Node.GetComponentInChildren<GiftMoneyDisplay>(true)?.Node.Find("m_imgMoney") ?? UIManager.Inst.GetUI(UIDataMgr.UIBag)?.Node.FindBelow("btn_Gifts")) is not { } purse)
            return;
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.cheer);
        m_WinEffect.Node.SetActive(true);
        m_WinEffect.Node.AnchoredPosition = default;
        m_WinEffect.To(purse.Position);
        m_WinEffect.onFinished = () => m_WinEffect.Node.SetActive(false);
        m_WinEffect.Play();
    }
}
