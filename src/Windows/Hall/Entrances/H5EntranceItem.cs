using System.Globalization;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>A banner that leads to a page. It is a picture, or a small page itself.</summary>
public sealed class H5EntranceItem : BaseBehaviour
{
    /// <summary>What lasts longer than this is not counted down.</summary>
    const int LongestCountdown = 60 * 24 * 60 * 60;

    /// <summary>Seconds. What the banner shows mostly comes sooner, and an empty one would only flash.</summary>
    const float Unseen = 0.3f;

    [Bind] readonly Node goLoading = null!;
    [Bind] readonly RawImage imgBanner = null!;
    [Bind] readonly WebView page = null!;
    [Bind] readonly Button btnEnter = null!;
    [Bind] readonly Node time = null!;
    [Bind] readonly Text txtTime = null!;

    BannerActivityInfoModel? _data;

    protected override void OnCreated()
    {
        btnEnter.onClick.Add(OnEnter);
        page.onLoaded.Add(hasCome =>
        {
            goLoading.SetActive(!hasCome);
            Appear();
        });
    }

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.languageChanged, OnLanguageChange);
        Hear(EventEnum.TIMEPASS, TimeGoesOn);
    }

    void OnLanguageChange(GameLanguageId language)
    {
        if (_data is not { } data)
            return;
        _data = null;
        Load(data);
    }

    public void Load(BannerActivityInfoModel data)
    {
        var isShown = _data?.id == data.id && _data.activeUrl == data.activeUrl && !goLoading.ActiveSelf;
        _data = null;
        if (!data.CheckIsActive())
        {
            EventManager.Invoke(EventEnum.TopScrollEntranceRefresh);
            return;
        }
        _data = data;
        UpdateTime();
        if (isShown)
            return;
        goLoading.SetActive(true);
        var address = data.bannerImgList?.Find(static picture => picture.languageId == LanguageManager.Inst.LangID)?.imageUrl ?? "";
        var isPage = WebView.IsOwn(address) && address.EndsWith(".html", StringComparison.Ordinal);
        imgBanner.Node.SetActive(!isPage);
        page.Node.SetActive(isPage);
        if (isPage)
        {
            page.Load(string.Create(CultureInfo.InvariantCulture, $"{address}?lang={LanguageManager.Inst.LangID}"));
            // A page that is at hand can be there before the banner wakes and hears of it.
            goLoading.SetActive(!page.IsDrawn);
        }
        else
            PictureDownloader.Inst.GetRes(address, ResEnum.Pic, imgBanner, ShowPicture);
        if (!goLoading.ActiveSelf)
            return;
        Plate.Alpha = 0;
        After(Unseen, Appear);
    }

    AlphaGroup Plate => field ??= btnEnter.Node.GetOrAddComponent<AlphaGroup>();

    void Appear() => Plate.FadeTo(1, WindowMotion.DimTime);

    void ShowPicture(ResCache picture)
    {
        imgBanner.Texture = picture.texture;
        goLoading.SetActive(false);
        Appear();
    }

    void UpdateTime()
    {
        var left = Math.Max(0, _data!.showEndTimeSpan - TimeHelper.ServerSeconds);
        time.SetActive(left < LongestCountdown);
        txtTime.Content = TimeHelper.TimeBackwardOld(left, useLessOne: true, zeroText: "0");
    }

    void TimeGoesOn()
    {
        if (_data == null)
            return;
        if (_data.showEndTimeSpan <= TimeHelper.ServerSeconds)
            EventManager.Invoke(EventEnum.TopScrollEntranceRefresh);
        UpdateTime();
    }

    void OnEnter()
    {
        if (_data?.activeUrl is not { Length: > 0 } url)
            return;
        ClientEventStatisticData.SendClientEventStatisticMessage(ClientEventStatisticType.EVENT_BANNER, _data.id, 0);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIWebAct, string.Create(CultureInfo.InvariantCulture, $"{url}?activeId={_data.id}"));
    }
}
