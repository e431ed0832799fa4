using ChatRoom;
using Vorna.Engine;

namespace Vorna;

/// <summary>A banner among others: it shows its picture and leads to a room or to a page.</summary>
public class BannerItemBase : Component
{
    const int ToPage = 0, ToRoom = 1;

    [Bind] protected readonly Button m_btn = null!;
    [Bind] protected readonly RawImage m_raw = null!;

    int index;

    protected BannerData? m_bannerInfo { get; private set; }

    protected override void OnEnabled() => m_btn.onClick.Add(OnBtnDown);

    protected override void OnDisabled() => m_btn.onClick.Remove(OnBtnDown);

    public int GetIndex() => index;

    /// <summary>Nothing is seen until the picture is there.</summary>
    public virtual void SetInfos(BannerData info, int index)
    {
        (m_bannerInfo, this.index) = (info, index);
        m_raw.Texture = null;
        m_raw.LoadInPlace(info.Banner.ImageUrl, ResEnum.Banner);
    }

    protected virtual void OnBtnDown()
    {
        if (m_bannerInfo?.Banner is not { } banner)
            return;
        if (banner.JumpType == ToRoom && long.TryParse(banner.Url, out var room))
            UIHelper.EnterChatRoom(room);
        else if (banner.JumpType == ToPage)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIWebAct, banner.Url);
    }
}
