using Game;
using Vorna.Engine;
using Vorna.Promise;
using VornaSwagger;

namespace Vorna;

/// <summary>Presents for so many gifts together, and how far it is to the next one.</summary>
public sealed class CumulationRewards : Component
{
    /// <summary>Of the way from one present to the next so much lies under both of them.</summary>
    public const float Hidden = 0.6f;

    [Bind] readonly Node group = null!;
    [Bind] readonly Image process = null!;

    public void UpdateRewardState()
    {
        if (SignLogic.Inst.LogicData.PlayerInfos is not { accumulateRewardInfos: { Count: > 0 } steps } own)
        {
            Node.SetActive(false);
            return;
        }
        WindowMotion.Show(Node, true);
        group.ShowRows(steps, (cell, step) => cell.GetComponent<UICumulationEffect>()!.UpdateShow(own.SignDays, step));
        process.FillAmount = ShareOf(own.SignDays, [.. steps.Select(static step => step.dayNum)], Hidden);
    }

    /// <summary>The bar runs from the middle of the first present to that of the last one.</summary>
    /// <param name="hidden">Each part of the way is shown where it can be seen.</param>
    public static float ShareOf(int days, IReadOnlyList<int> steps, float hidden = 0)
    {
        var next = steps.TakeWhile(step => step <= days).Count();
        if (next == steps.Count)
            return 1;
        if (next == 0 || steps.Count == 1)
            return 0;
        var part = (float)(days - steps[next - 1]) / (steps[next] - steps[next - 1]);
        return (next - 1 + (part > 0 ? hidden / 2 + part * (1 - hidden) : 0)) / (steps.Count - 1);
    }
}

/// <summary>One of these presents.</summary>
public sealed class UICumulationEffect : BaseBehaviour
{
    const float Faded = 0.45f, Pulse = 0.6f, Grown = 1.08f;

    [Bind] readonly Node card = null!;
    [Bind("card/reward")] readonly AlphaGroup reward = null!;
    [Bind("card/reward/icon")] readonly Image imgIcon = null!;
    [Bind("card/reward/frame")] readonly HeadInfo frame = null!;
    [Bind("card/reward/loading")] readonly Node loading = null!;
    [Bind] readonly Node tick_icon = null!;
    [Bind] readonly Node effect = null!;
    [Bind] readonly Text txtDay = null!;

    IReadOnlyList<JsonRewardTypeModel> inside = [];
    Func<Promise<List<TreasureInfoModel>?, Exception>>? take;
    bool canTake;

    protected override void OnCreated() => Bind(GetComponent<Button>(), RewardGet);

    public void UpdateShow(int days, SignInAccumulateRewardModel step) => Show(
        TextFormat.Fill(LocalizationManager.GetLocalizationData("event_days"), step.dayNum), days >= step.dayNum && !step.isReceived, step.isReceived, step.rewardModels ?? [],
        () => SignLogic.Inst.AccumulateSignInRecord(step.dayNum));

    /// <param name="take">What a tap does while the present waits.</param>
    public void Show(string label, bool isWaiting, bool isTaken, IReadOnlyList<JsonRewardTypeModel> rewards, Func<Promise<List<TreasureInfoModel>?, Exception>> take)
    {
        (canTake, inside, this.take) = (isWaiting, rewards, take);
        tick_icon.SetActive(isTaken);
        effect.SetActive(canTake);
        reward.Alpha = isTaken ? Faded : 1;
        txtDay.Content = label;
        card.KillTweens();
        card.Scale = System.Numerics.Vector2.One;
        if (canTake)
            card.ScaleTo(Grown, Pulse).With(Eases.InOutSine).Pulse();
        if (rewards is [var first, ..])
            ShowPicture(first);
    }

    void ShowPicture(JsonRewardTypeModel first)
    {
        var isFrame = first.rewardType == (int)LocalAssetType.HeadFrame;
        frame.Node.SetActive(isFrame);
        imgIcon.Node.SetActive(!isFrame);
        loading.SetActive(false);
        if (!isFrame)
        {
            GameRewardsMgr.Inst.GetRewardSprite(imgIcon, loading, first.rewardImgUrl, (LocalAssetType)first.rewardType, first.rewardMinCount, first.propType);
            return;
        }
        frame.ShowMe(first.rewardTypeValue);
    }

    void RewardGet()
    {
        if (canTake)
            take?.Invoke().Finally(GetComponent<Button>()!.AwaitAnswer());
        else
            UIRewardDes.Show(card, string.Join("\n", inside.Select(UIRewardItem.WordsOf)), 5);
    }
}
