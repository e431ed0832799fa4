using System.Globalization;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>Tells of an event with its pictures and its time, and leads to its page.</summary>
public sealed class UIActivityPop : PopupUIBase, IOpensWith<ActivityPopupInfoModel>
{
    [Bind("title/titleImage")] readonly Image m_title = null!;
    [Bind("act/actImage")] readonly RawImage m_actImage = null!;
    [Bind("act/page")] readonly WebView page = null!;
    [Bind("time")] readonly Text m_time = null!;
    [Bind("jump")] readonly Button m_JumpBtn = null!;

    ActivityPopupInfoModel? data;

    protected override void InitComponent() => Bind(m_JumpBtn, OnJumpBtnDown);

    public void Display(ActivityPopupInfoModel arg)
    {
        data = arg;
        InitView();
    }

    void InitView()
    {
        var pictures = JsonText.Read<List<ActivityPopupImageUrl>>(data?.popUrl ?? "")?.Find(static picture => picture.LanguageId == LanguageManager.Inst.LangID);
        m_title.LoadUrl(pictures?.TitleUrl, isSetNativeSize: true);
        ShowPicture(pictures?.ImageUrl ?? "");
        if (data != null)
            m_time.Content = TimeHelper.Range(TimeHelper.ToLocalDateTime(data.showStartTimeSpan, second: true), TimeHelper.LastDayBefore(data.showEndTimeSpan, second: true));
    }

    /// <summary>It can be a small page, as banners are.</summary>
    void ShowPicture(string address)
    {
        var isPage = WebView.IsOwn(address) && address.EndsWith(".html", StringComparison.Ordinal);
        page.Node.SetActive(isPage);
        m_actImage.LoadUrl(isPage ? "" : address, isSetNativeSize: true);
        if (isPage)
            page.Load(string.Create(CultureInfo.InvariantCulture, $"{address}?lang={LanguageManager.Inst.LangID}"));
    }

    void OnJumpBtnDown()
    {
        if (data == null)
            return;
        if (data.showEndTimeSpan < TimeHelper.ServerSeconds)
            UIManager.Inst.ToastByID("activitypop_02", ToastDelayType.ShortDelay);
        else if (string.IsNullOrEmpty(data.activeUrl))
            UIManager.Inst.ToastByID("activitypop_01", ToastDelayType.ShortDelay);
        else
        {
            CloseUIForm();
            ActivityLogic.Inst.OpenPage(data.activeUrl, data.id, ClientEventStatisticType.EVENT_BANNER);
        }
    }
}
