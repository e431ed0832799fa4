namespace Vorna;

/// <summary>What the hall asks of the web services.</summary>
public sealed partial class PlazaHttpRequest : Singleton<PlazaHttpRequest>
{
    public void OnCountryRes(string text, bool fallback)
    {
    }

    public void RequestHotCountry()
    {
    }

    public void SendGetIPInfo()
    {
    }

    public void SendStoreAccountVipInfo()
    {
    }

    public void FeedbackMsgHasNew()
    {
    }

    public void OnGetSensitiveWordsError()
    {
    }

    public void SendNewPlayerLoginStep(LoginStatisticType loginStatisticType, NewPlayerLoginStep step)
    {
    }
}
