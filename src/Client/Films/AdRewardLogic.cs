using System.Globalization;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>Whoever offers a reward for a film comes here. What a film brings is the server's matter.</summary>
public sealed class AdRewardLogic : SingletonLogic<AdRewardLogic, AdRewardData>
{
    const int LongestLoading = 20;

    /// <summary>So long a caller waits after the film, until its card has gone.</summary>
    const float SuccessDelay = 0.5f;

    /// <summary>What the open windows offer films for.</summary>
    readonly HashSet<AdType> AdLoadingRegistors = [];

    protected override void Init()
    {
        base.Init();
        EventManager.Inst.OnAdEvent += AdEventRes;
    }

    // Waiting

    public void Register(AdType adType) => AdLoadingRegistors.Add(adType);

    public void Unregister(AdType adType) => AdLoadingRegistors.Remove(adType);

    public void AdEventInvoke(AdType adType, AdState state)
    {
        if (adType != AdType.Banner)
            EventManager.Inst.OnAdEvent.Invoke(state);
    }

    void AdEventRes(AdState state)
    {
        if (AdLoadingRegistors.Count == 0)
            return;
        if (state == AdState.StartLoading)
            UIManager.Inst.ShowBigLoading(LongestLoading, des: "ids_toast_moment");
        else
            UIManager.Inst.HideBigLoading();
    }

    // Films

    public void AdConfigRequest(bool forceUpdate, Action<AdConfigNewModel?>? success = null, Action<Exception>? error = null)
    {
        if (LogicData.AdConfig.NeedUpdate || forceUpdate)
            VornaSwaggerApi.AdConfigNew(new()).Then(config =>
            {
                LogicData.AdConfig.Value = config;
                success?.Invoke(config);
            }).Catch(error);
    }

    /// <param name="success">Gets the film once its card has gone, also when that was too early. Its uuid goes with the request for the reward.</param>
    public void PlayAdvert(AdType type, Action<AdInfo>? success, params KeyValueParam[] extendsInfo) => PlayAdvert(type, success, true, extendsInfo);

    public void PlayAdvert(AdType type, Action<AdInfo>? success, bool successDelay, params KeyValueParam[] extendsInfo)
    {
        AdEventInvoke(type, AdState.StartLoading);
        if (LogicData.AdConfig.Value?.adIdConfig != null)
            Play(LogicData.AdConfig.Value);
        else
            AdConfigRequest(true, Play, _ => AdEventInvoke(type, AdState.PlayFail));

        void Play(AdConfigNewModel? config)
        {
            if (!string.IsNullOrEmpty(config?.GetAdUnitId(type)))
            {
                AdMobSDKUtils.Inst.PlayAdvert(type, successDelay ? info => Tweens.Delay(SuccessDelay, () => success?.Invoke(info)) : success, extendsInfo);
                return;
            }
            AdEventInvoke(type, AdState.PlayFail);
            UIManager.Inst.MakeSpecifyToast("ids_toast_ad_load_null");
        }
    }

    // The ladder of rewards

    public void AdShopAccountRequest(bool forceUpdate) => RightCollectEntranceLogic.Inst.RequestAd(forceUpdate);

    public void RequestAdShopReward(AdInfo adInfo) =>
        VornaSwaggerApi.AdMobReceiveRewardV2(new() { uuId = adInfo.uuid }).Then(rewards =>
        {
            if (rewards != null)
                UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, new UIGetObjectData { items = UIGetObjectData.ItemsOf(rewards), btnNameOK = "result_collect", FlushCurrency = true });
            AdShopAccountRequest(true);
        }).Catch(static error =>
        {
            if (!int.TryParse(error.Message, CultureInfo.InvariantCulture, out _))
                UIManager.Inst.MakeSpecifyToast("ids_toast_noNetError");
        });
}

public sealed class AdRewardData
{
    public TimelyData<AdConfigNewModel> AdConfig { get; } = new();
}
