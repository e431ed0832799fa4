using Vorna.Engine;

namespace Vorna;

/// <summary>A picture from the network, with a mark while it is on its way and another picture until then.</summary>
public sealed class UILoadingImage : Component
{
    [Bind] readonly int defaultIndex;
    [Bind] readonly List<Sprite> m_defaults = [];
    [Bind("loading")] readonly Node m_loading = null!;

    Image Good => GetComponent<Image>()!;

    protected override void OnEnabled()
    {
        m_loading.SetActive(false);
        ShowDefault();
    }

    void ShowDefault()
    {
        if (defaultIndex >= m_defaults.Count)
            return;
        Good.Sprite = m_defaults[defaultIndex];
        Good.SetNativeSize();
    }

    public void SetSprite(string? url)
    {
        ShowDefault();
        if (string.IsNullOrEmpty(url))
            return;
        m_loading.SetActive(true);
        PictureDownloader.Inst.GetRes(url, ResEnum.Pic, Good, entry =>
        {
            m_loading.SetActive(false);
            Good.Sprite = entry.sprite;
            Good.SetNativeSize();
        }, () => m_loading.SetActive(false));
    }
}
