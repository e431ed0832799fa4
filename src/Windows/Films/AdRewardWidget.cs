using System.Globalization;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>One reward of the ladder: taken, next, or still to come.</summary>
public sealed class AdRewardWidget : Component
{
    const int MostRewards = 2;
    const float Faded = 0.5f;

    [Bind] readonly Image background = null!;
    [Bind] readonly Button btnPlayReal = null!;
    [Bind] readonly Node btnPlayFake = null!;
    [Bind] readonly Node btnReceived = null!;
    [Bind] readonly Node lockObject = null!;
    [Bind] readonly Node adRewardItems = null!;
    [Bind] readonly Image point = null!;
    [Bind] readonly Text number = null!;
    [Bind] readonly Node hock = null!;

    AdShopConfigNewModel mode = new();
    int index, multiple;
    bool isOpen;

    protected override void OnCreated() => btnPlayReal.onClick.Add(OnClickAdPlay);

    /// <param name="current">The first one that was not taken yet.</param>
    public void Init(AdShopConfigNewModel model, int place, int current, int times)
    {
        (mode, index, multiple, isOpen) = (model, place, times, current >= place && !model.isReceived);
        background.Style = model.isReceived ? "well" : isOpen ? "row self" : "row";
        btnPlayFake.SetActive(isOpen);
        btnReceived.SetActive(model.isReceived);
        lockObject.SetActive(!isOpen && !model.isReceived);
        point.Style = model.isReceived ? "btn green" : isOpen ? "btn saffron" : "btn grey";
        number.Content = (place + 1).ToString(CultureInfo.InvariantCulture);
        number.Node.SetActive(!model.isReceived);
        hock.SetActive(model.isReceived);
        adRewardItems.GetOrAddComponent<AlphaGroup>().Alpha = model.isReceived ? Faded : 1;
        adRewardItems.ShowRows([.. (model.rewardModels ?? []).Take(MostRewards)], (cell, reward) =>
            cell.GetComponent<RewardWidget>()!.Load(reward.rewardUrl, (LocalAssetType)reward.rewardType, (int)reward.rewardKey, reward.rewardCount * times));
    }

    void OnClickAdPlay()
    {
        if (mode.isReceived)
        {
            UIManager.Inst.MakeSpecifyToast("ad_mall_collected");
            return;
        }
        if (isOpen)
            AdRewardLogic.Inst.PlayAdvert(AdType.AdMall, AdRewardLogic.Inst.RequestAdShopReward);
        else
            UIManager.Inst.MakeSpecifyToast("reward_locked");
        TrackEventManager.TagClick("events_ad_mall", "get_it_now_click", $"10020{index}", "page_type", $"{multiple}");
    }
}
