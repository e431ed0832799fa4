using System.Globalization;
using VornaSwagger;

namespace Vorna;

/// <summary>
/// Shows the films that are watched for a reward. No advert service runs here: a film is a card of our own, which the server has issued.
/// </summary>
public sealed class AdMobSDKUtils : SingletonTemplate<AdMobSDKUtils>
{
    const string Failed = "0", Watched = "2";

    public void PlayAdvert(AdType type, Action<AdInfo>? success, params KeyValueParam[] extendsInfo) =>
        VornaSwaggerApi.FilmBegin(new() { adType = (int)type }).Then(film =>
        {
            if (film?.uuId == null)
                LoadAdFail(type, "no film");
            else
                Show(new AdInfo { uuid = film.uuId, adType = type, seconds = film.seconds, success = success, extendsInfo = extendsInfo });
        }).Catch(error => LoadAdFail(type, error.Message));

    static void Show(AdInfo info)
    {
        EventManager.Invoke(EventEnum.AdVideoStart);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIFilm, info);
        AdRewardLogic.Inst.AdEventInvoke(info.adType, AdState.PlaySuccess);
        EventManager.Invoke(EventEnum.AdOpen);
    }

    /// <summary>The film's card has closed, in time or too early.</summary>
    public void OnAdClose(AdInfo info, bool isOver)
    {
        info.IsOver = isOver;
        if (isOver)
        {
            Count(info.adType, "quit_way", Watched);
            VornaSwaggerApi.FilmEnd(new() { uuId = info.uuid, extends = [.. info.extendsInfo] }).Finally(Tell);
        }
        else
        {
            Tell();
        }

        void Tell()
        {
            info.success?.Invoke(info);
            EventManager.Invoke(EventEnum.AdClose);
        }
    }

    /// <param name="reason">The code of a refusal, or words.</param>
    static void LoadAdFail(AdType type, string reason)
    {
        var isCode = int.TryParse(reason, CultureInfo.InvariantCulture, out var code);
        UIManager.Inst.MakeSpecifyToast("ids_toast_ad_load_fail", ToastDelayType.MiddleDelay);
        AdRewardLogic.Inst.AdEventInvoke(type, AdState.PlayFail);
        Count(type, "quit_way", Failed, "reason", $"code : {code}, message : {(isCode ? "" : reason)}");
    }

    static void Count(AdType type, params string[] values) =>
        TrackEventManager.TagVisit("1000003", "page_quit", $"{type}_display_ads".ToLowerInvariant(), values);
}
