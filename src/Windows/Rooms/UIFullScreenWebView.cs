using System.Globalization;
using Vorna;

namespace ChatRoom;

/// <summary>A page of rules that fills the screen. Its opener says which: <c>UIFullScreenWebView.url</c>.</summary>
public sealed class UIFullScreenWebView : BaseH5Popup
{
    /// <summary>Below the pages of rules.</summary>
    public static string url { get; set; } = RuleDefine.MemberClubRule;

    /// <summary>Hears what the page says, until the next one is opened.</summary>
    public static Action<PageMessage>? OnMessageReceived { get; set; }

    protected override void InitComponent()
    {
        OnMessageReceived = null;
        m_web.onMessage.Add(static message => OnMessageReceived?.Invoke(message));
    }

    protected override void UpdateInfo() => Load(string.Create(CultureInfo.InvariantCulture, $"{RuleDefine.H5RulePageRoot}/{url}?lang={LanguageManager.Inst.LangID}"));
}
