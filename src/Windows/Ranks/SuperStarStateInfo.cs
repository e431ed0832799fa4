using Game;
using Game.Hall;
using Game.Proto;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>The prizes on the way of the super stars, and how far the player has come.</summary>
public sealed class SuperStarStateInfo : BaseBehaviour
{
    const int Freshness = 30;
    const float TipTime = 2;

    [Bind] readonly Text _stateNumber = null!;
    [Bind] readonly Text left = null!;
    [Bind] readonly Image _stateValue = null!;
    [Bind] readonly Node stages = null!;
    [Bind] readonly Node _rewardTips = null!;
    [Bind] readonly Text _rewardTipsText = null!;

    SupernovaStageInfoResponse? state;

    static GameRankMgr? Mgr => GameHallMgr.Inst?.GameRankMgr;

    static List<SupernovaStageConfig> Stages => DynamicConfigFSMgr.Inst.GetAllSupernovaStageData() ?? [];

    public long Experience => state?.currentExp ?? 0;

    /// <summary>Whether he saw the end come.</summary>
    bool wasOpen;

    bool IsTimeOut => TimeHelper.ServerSeconds >= Mgr?.SupernovaSettleTime;

    protected override void OnEnabled()
    {
        _rewardTips.SetActive(false);
        EachSecond(ShowTime);
    }

    protected override void OnDisabled()
    {
        if (state != null)
            Mgr?.UpdateData(GameProto.GET_UI_DATA_SUPERSTAR_REWARDSTAGE, state);
    }

    public void Init() => Ask(Freshness);

    void Ask(int freshness) => Mgr?.GetData(GameProto.GET_UI_DATA_SUPERSTAR_REWARDSTAGE, freshness, answer =>
    {
        if (IsDestroyed || answer is not SupernovaStageInfoResponse known)
            return;
        state = known;
        Show();
        GetComponentInParent<UIRankSupernova>()?.OnStage();
    });

    void Renew() => Ask(0);

    void Show()
    {
        if (state == null || Stages.Count == 0)
            return;
        stages.ShowRows(Stages, (cell, stage) => cell.GetComponent<SuperStarStateItem>()!.SetInfo(this, stage, state, Stages.IndexOf(stage)));
        _stateNumber.Content = $"{Stages.FindIndex(stage => stage.stageId == state.rewardedStage) + 1}/{Stages.Count}";
        _stateValue.FillAmount = CumulationRewards.ShareOf(state.currentExp, Stages.ConvertAll(static stage => stage.needExp));
        WindowMotion.Show(_stateValue.Node, true);
        WindowMotion.Show(stages, true);
    }

    void ShowTime()
    {
        left.Content = IsTimeOut
            ? LocalizationManager.GetLocalizationData("super_star_over")
            : TextFormat.Fill(LocalizationManager.GetLocalizationData("super_star_collect"), TimeHelper.TimeBackwardOld((Mgr?.SupernovaSettleTime ?? 0) - TimeHelper.ServerSeconds, useSec: true, zeroText: "0"));
        // What he has reached comes by letter now.
        if (wasOpen && IsTimeOut)
            AskSoon(Renew);
        wasOpen = !IsTimeOut;
    }

    /// <summary>What is in a prize that can't be taken now.</summary>
    public void ShowRewardTips(SuperStarStateItem item, int index)
    {
        _rewardTipsText.Content = DynamicConfigFSMgr.Inst.GetAllSupernovaRewardContent(index) ?? "";
        WindowMotion.ShowFor(TipTime, _rewardTips);
        LayoutRebuilder.Now(_rewardTips);
        var half = (Node.Size.X - _rewardTips.Size.X) / 2;
        var middle = item.Node.Position.X - Node.Position.X;
        _rewardTips.LocalPosition = new(Math.Clamp(middle, -half, half), Node.Rect.Max.Y - 40);
    }

    /// <summary>Prizes are taken one after the other, as long as the super stars shine.</summary>
    public void SendCollectReward(SupernovaStageConfig stage)
    {
        if (IsTimeOut)
        {
            UIManager.Inst.ToastByID("ids_toast_super_star2");
            return;
        }
        GameProtoUtilsMgr.Inst.RequestData(GameProto.GET_UI_DATA_SUPERSTAR_REWARDSTAGE_REWARD, stage.stageId, (code, answer) =>
        {
            if (code != 1)
                UIManager.Inst.ToastSocketError(code, ToastDelayType.ShortDelay);
            else if (answer is SupernovaStageRewardResponse taken && state != null)
            {
                state.rewardedStage = taken.stageId;
                UIManager.Inst.ShowUIForms(UIDataMgr.UIGet, new UIGetData("SuperStarStateReward", Stages.Find(known => known.stageId == taken.stageId)?.Rewards ?? stage.Rewards));
                if (!IsDestroyed)
                    Show();
            }
        }, check: true);
    }
}

/// <summary>One of these prizes.</summary>
public sealed class SuperStarStateItem : BaseBehaviour
{
    const float Faded = 0.45f, Pulse = 0.6f, Grown = 1.08f;

    [Bind] readonly Node card = null!;
    [Bind] readonly AlphaGroup reward = null!;
    [Bind] readonly Image icon = null!;
    [Bind] readonly Node _stateImageCollet = null!;
    [Bind] readonly Node effect = null!;
    [Bind] readonly Text needed = null!;

    SuperStarStateInfo? strip;
    SupernovaStageConfig? stage;
    int index;
    bool _isCanCollect;

    protected override void OnCreated() => Bind(GetComponent<Button>(), OnImageBtnDown);

    public void SetInfo(SuperStarStateInfo stateInfo, SupernovaStageConfig info, SupernovaStageInfoResponse stageInfo, int place)
    {
        (strip, stage, index) = (stateInfo, info, place);
        var isCollected = stageInfo.rewardedStage >= info.stageId;
        _isCanCollect = !isCollected && stageInfo.currentExp >= info.needExp;
        _stateImageCollet.SetActive(isCollected);
        effect.SetActive(_isCanCollect);
        reward.Alpha = isCollected ? Faded : 1;
        needed.Content = info.needExp.ToString("N0", System.Globalization.CultureInfo.InvariantCulture);
        if (RewardItems.Of(info.Rewards) is [.., var best])
            icon.LoadRewardIcon(best.url, best.assetType);
        card.KillTweens();
        card.Scale = System.Numerics.Vector2.One;
        if (_isCanCollect)
            card.ScaleTo(Grown, Pulse).With(Eases.InOutSine).Pulse();
    }

    void OnImageBtnDown()
    {
        if (stage == null)
            return;
        if (_isCanCollect)
            strip?.SendCollectReward(stage);
        else
            strip?.ShowRewardTips(this, index);
    }
}
