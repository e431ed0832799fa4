using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>The wheel: a light runs over its cells, and comes to rest where the server has said.</summary>
public sealed class UILuckyDraw : PopupUIBase
{
    const int Rounds = 5, LastSteps = 3, SecondsOfDay = 86_400;
    const float Fast = 0.05f, Middle = 0.125f, Slow = 0.25f, Pause = 0.5f, Patience = 0.4f;

    [Bind] readonly Node nodeBody = null!;
    [Bind] readonly Node nodeItems = null!;
    [Bind] readonly Node descMask = null!;
    [Bind] readonly Text txtDrawLeftTimes = null!;
    [Bind] readonly Button btnDraw = null!;
    [Bind] readonly Text clock = null!;
    [Bind] readonly Text txtRate = null!;
    [Bind] readonly Text txtLeftPurchaseTimes = null!;
    [Bind] readonly Text txtPrice = null!;
    [Bind] readonly Button btnPurchase = null!;
    [Bind] readonly Text txtTip = null!;

    AccountLuckydrawActivityModel? model;
    LuckyDrawItemWidget[] items = [];
    int moveIndex;
    bool isDrawing;

    StoreItem? storeItem => StoreLogic.Inst.GetStoreItem(model?.productId);

    protected override void InitComponent()
    {
        items = [.. nodeItems.Children.Select(static cell => cell.GetComponent<LuckyDrawItemWidget>()!)];
        Bind(btnPurchase, OnClickPurchase);
        Bind(btnDraw, OnClickDraw);
    }

    protected override void RegisterEvents()
    {
        Hear(EventEnum.IapUpdate, UpdatePrice);
        Hear<LuckydrawActivityResultModel?>(EventEnum.LuckyDrawPayRes, _ => ShowTimes());
        Hear<AccountLuckydrawActivityModel?>(VornaSwaggerProtocal.AccountLuckydrawActivity, reply => OnReqLuckyDrawInfoRes(reply, false));
        HearError(VornaSwaggerProtocal.AccountLuckydrawActivity, _ => OnReqLuckyDrawInfoRes(null, false));
        Hear<LuckydrawActivityDrawResultModel?>(VornaSwaggerProtocal.LuckydrawActivityDraw, OnDrawRes);
        HearError(VornaSwaggerProtocal.LuckydrawActivityDraw, _ => EndDraw());
        Hear(EventEnum.TIMEPASS, RunIdle);
        EachSecond(ShowTime);
    }

    protected override void Ask() => LuckyDrawLogic.Inst.RequestLuckyDrawInfo();

    protected override void UpdateInfo()
    {
        isDrawing = false;
        txtTip.Key = "res_loading";
        txtTip.Node.SetActive(false);
        nodeBody.SetActive(false);
        OnReqLuckyDrawInfoRes(LuckyDrawLogic.Inst.LogicData.Value?.AccountLuckydrawActivity, true);
        TrackEventManager.TagExpo("3000028", "Lucky_Draw_expo", "Lucky_Draw");
    }

    void OnReqLuckyDrawInfoRes(AccountLuckydrawActivityModel? reply, bool first)
    {
        // The season can end while the light still runs to the last prize.
        if (reply == null && isDrawing)
            return;
        WindowMotion.Show(nodeBody, reply != null);
        CancelScheduled(nameof(ShowTip));
        txtTip.Node.SetActive(reply == null && !first);
        if (reply == null)
        {
            // Mostly the answer is there at once.
            if (first)
                After(Patience, ShowTip);
            else
                txtTip.Key = model is { drawNum: > 0 } ? "lucky_draws_wait" : "event_finish";
            return;
        }
        model = reply;
        foreach (var (cell, reward) in items.Zip(reply.rewardModels ?? []))
            cell.UpdateInfo(reward);
        Select(moveIndex);
        txtRate.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("up_to_f"), reply.discount);
        ShowTimes();
        UpdatePrice();
        ShowTime();
    }

    void ShowTip() => txtTip.Node.SetActive(true);

    void ShowTimes()
    {
        if (model == null)
            return;
        var left = Math.Max(model.limitNum - model.buyNum, 0);
        txtLeftPurchaseTimes.Node.SetActive(model.limitNum >= 0);
        txtLeftPurchaseTimes.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("lucky_packs_left"), left, model.limitNum);
        btnPurchase.Interactable = (left > 0 || model.limitNum < 0) && !isDrawing;
        descMask.SetActive(model.drawNum < 1);
        btnDraw.Interactable = model.drawNum > 0 && !isDrawing;
        txtDrawLeftTimes.Content = model.drawNum > 99 ? "99+" : $"{model.drawNum}";
    }

    void UpdatePrice() => txtPrice.Content = storeItem?.GetPrice() ?? "";

    void ShowTime()
    {
        if (model == null)
            return;
        if (model.isDaily && model.buyNum >= model.limitNum && model.limitNum > 0 && model.refreshTimeSpan != model.endTimeSpan)
        {
            clock.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("refresh_time_f"), TimeHelper.ConvertTimeStampToTimeSpan(model.refreshTimeSpan, "00:00", true));
            return;
        }
        var left = model.endTimeSpan - TimeHelper.ServerSeconds;
        clock.Content = left <= 0 ? LocalizationManager.GetLocalizationData("event_finish")
            : TextFormat.Fill(LocalizationManager.GetLocalizationData("end_in_f"),
                left > SecondsOfDay ? TimeHelper.Timebackward(model.endTimeSpan, false, true) : TimeHelper.ConvertTimeStampToTimeSpan(model.endTimeSpan, "00:00", true));
    }

    bool IsTimeValid()
    {
        if (model == null || TimeHelper.ServerSeconds < model.endTimeSpan)
            return true;
        UIManager.Inst.MakeToast(LocalizationManager.GetLocalizationData("event_finish"));
        return false;
    }

    void OnClickPurchase()
    {
        if (!IsTimeValid() || model == null)
            return;
        IapLogic.Inst.StartPayOrder(new PreOrderAddParamModel(storeItem?.goods) { activityId = model.id });
        TrackEventManager.TagClick("Lucky_Draw", "Lucky_Draw_click", "100495");
    }

    // A draw

    void OnClickDraw()
    {
        if (isDrawing || !IsTimeValid() || model == null)
            return;
        isDrawing = true;
        LuckyDrawLogic.Inst.BeginTurn();
        ShowTimes();
        LuckyDrawLogic.Inst.RequestDraw(model.id);
    }

    /// <summary>Behind his prize the light stays where it has stopped.</summary>
    void RunIdle()
    {
        if (!isDrawing && !Pointer.IsAtRest && !UIManager.Inst.ExistUI(UIDataMgr.UIGetObject))
            Select((moveIndex + 1) % items.Length);
    }

    void Select(int index)
    {
        items[moveIndex].SetSelected(false);
        moveIndex = index;
        items[moveIndex].SetSelected(true);
    }

    void OnDrawRes(LuckydrawActivityDrawResultModel? result)
    {
        ShowTimes();
        var won = model?.rewardModels?.FindIndex(cell => cell.sort == result?.sort) ?? -1;
        if (won < 0)
        {
            After(Pause, EndDraw);
            return;
        }
        Run(StepsTo(moveIndex, won % items.Length, items.Length), Surprise.Following(() => ShowWon(result!))!);
    }

    /// <summary>How long the light stays on each cell of its way: fast rounds, slower ones, and the last steps one by one.</summary>
    public static List<float> StepsTo(int from, int to, int cells)
    {
        var middle = from - to + cells + LastSteps;
        var slow = ((to - from - middle) % cells + cells) % cells;
        return [.. Enumerable.Repeat(Fast, Rounds * cells), .. Enumerable.Repeat(Middle, middle), .. Enumerable.Repeat(Slow, slow)];
    }

    void Run(List<float> steps, Action end)
    {
        var step = 0;
        Next();

        void Next()
        {
            if (step == steps.Count)
            {
                After(Pause, end);
                return;
            }
            After(steps[step++], () =>
            {
                Select((moveIndex + 1) % items.Length);
                Next();
            });
        }
    }

    void ShowWon(LuckydrawActivityDrawResultModel result)
    {
        LuckyDrawLogic.Inst.EndTurn();
        var reward = new UIGetObjectData { items = UIGetObjectData.ItemsOf(result.rewardModels ?? []), btnNameOK = "result_collect" };
        if (reward.items.Find(static item => RewardWays.Leads(item.assetType)) is { } won)
            OfferWay(reward, won);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, reward);
        After(Pause, EndDraw);
    }

    /// <summary>A second button leads to where the prize can be used.</summary>
    void OfferWay(UIGetObjectData reward, GetObjectItem won)
    {
        var (button, text, id) = RewardKind.Of(won.assetType).Place switch
        {
            RewardPlace.Frames => ("to_headframe", "guide_to_headframe", "100573"),
            RewardPlace.Skins => ("to_skin", "guide_to_skin", "100496"),
            _ => ("to_chatroom", "guide_to_chatroom", "100497"),
        };
        (reward.btnNameCancel, reward.bottom_content) = (button, text);
        reward.ButtonCancel = () =>
        {
            if (won.assetType != LocalAssetType.HeadFrame)
                CloseUIForm();
            RewardWays.Of(won.assetType, won.id)?.Invoke();
            TrackEventManager.TagClick("Lottery_Page", "Lottery_Page_user_click", id);
        };
    }

    /// <summary>Whoever draws sees what he wins.</summary>
    protected override void OnCloseBtnDown()
    {
        if (!isDrawing)
            base.OnCloseBtnDown();
    }

    protected override void BeforeClose()
    {
        LuckyDrawLogic.Inst.EndTurn();
        base.BeforeClose();
    }

    void EndDraw()
    {
        isDrawing = false;
        LuckyDrawLogic.Inst.EndTurn();
        ShowTimes();
        if (LuckyDrawLogic.Inst.LogicData.Value?.AccountLuckydrawActivity == null)
            OnReqLuckyDrawInfoRes(null, false);
    }
}

/// <summary>A cell of the wheel.</summary>
public sealed class LuckyDrawItemWidget : Component
{
    [Bind] readonly RewardWidget reward = null!;
    [Bind] readonly Node selector = null!;

    public void UpdateInfo(LuckydrawActivityRewardModel model)
    {
        if (model.rewardConfig?.FirstOrDefault() is { } config)
            reward.Offer(config.rewardImgUrl, (LocalAssetType)config.rewardType, config.rewardId, 0, config.rewardCount);
    }

    public void SetSelected(bool on) => selector.SetActive(on);
}
