using System.Globalization;
using GameHall;
using VornaSwagger;

namespace Vorna;

/// <summary>How the player comes by helpers for bingo: packs, purchases, and the gift after his first practice.</summary>
public sealed class BingoMatchLogic : SingletonLogic<BingoMatchLogic, BingoMatchData>
{
    /// <summary>The server's answers when a pack is gone.</summary>
    static readonly int[] isGone = [101101, ErrorCodeDefine.HelpersGone, 101105];

    const float UntilReload = 1.5f;

    protected override void Init()
    {
        base.Init();
        IapLogic.Inst.RegisterSuccess(GoodsType.GoodsVip, OnPackPaid);
    }

    static UIGetData Got(IReadOnlyList<GiftPackReward> rewards, Action? collected = null) => new("SetBingoProps", rewards, Collected: collected);

    static GiftPackReward ToReward(GiftPackDetailConfigModel gift) => new(gift.rewardType, gift.rewardKey, gift.propType, gift.rewardValue);

    public void SendBuyGift() => VornaSwaggerApi.GiftPackModels(new() { version = GameConfigs.InsideVersion }).Then(packs =>
    {
        LogicData.SetMybingoGift(packs ?? []);
        LogicData.m_showAddPropNum = true;
        UIDataMgr.UIGameProps.Tell(GamePropsOP.JUMP_BUYPROPPANEL);
        EventManager.Inst.ShowPropBubble.Invoke();
    }).Catch(static error => Toast(error));

    static void Toast(Exception error)
    {
        if (int.TryParse(error.Message, CultureInfo.InvariantCulture, out var code))
            UIManager.Inst.ToastErrorByID(code);
        else
            UIManager.Inst.ToastByID("ids_toast_nonet");
    }

    /// <param name="uuid">Names the film that was watched for it; empty for other packs.</param>
    public void SendGetGiftPack(int id, string uuid) => VornaSwaggerApi.GiftPackReceived(new() { giftPackId = id, uuId = uuid.Length > 0 ? uuid : null })
        .Then(reply => OnGetGiftPackRes(reply, id)).Catch(error =>
        {
            UIDataMgr.UIGameProps.Tell(GamePropsOP.HIDE_LOADING);
            EventManager.Inst.BtnPressNum.Invoke(0);
            if (int.TryParse(error.Message, CultureInfo.InvariantCulture, out var code) && isGone.Contains(code))
            {
                UIManager.Inst.ToastByID("ids_toast_giftremove", ToastDelayType.MiddleDelay);
                RoutineManager.WaitForSeconds(UntilReload, SendBuyGift);
            }
            else
            {
                Toast(error);
            }
        });

    void OnGetGiftPackRes(GiftPackRewardModel? reply, int id)
    {
        UIDataMgr.UIGameProps.Tell(GamePropsOP.HIDE_LOADING);
        if (reply?.rewardModels is not { } gifts)
            return;
        EventManager.Inst.BtnPressNum.Invoke(2);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGet, Got(gifts.ConvertAll(ToReward)));
        EventManager.Inst.BtnPressNum.Invoke(0);
        LogicData.SetCanBuyData(id, reply.canBuy);
        LogicData.SetAdReceiveNumData(id, reply.receiveNum);
        UIDataMgr.UIGameProps.Tell(GamePropsOP.JUDGE_CANBY);
        EventManager.Inst.ShowPropBubble.Invoke();
        HallNet.Inst.SendFlushCurrency();
        Count(gifts);
    }

    void Count(IEnumerable<GiftPackDetailConfigModel> gifts)
    {
        var helpers = gifts.Where(static gift => gift.rewardType == BingoMatchData.Helper).ToArray();
        LogicData.SetMyPropNumInfo([.. helpers.Select(static gift => gift.propType)], [.. helpers.Select(static gift => gift.rewardValue)]);
        BingoLogic.Inst.RequestBingoProp();
    }

    /// <summary>A few helpers after the practice, once. Without an answer it is asked again next time.</summary>
    public void SendBingoNoviceReward()
    {
        LogicData.m_isInGuide = true;
        VornaSwaggerApi.BingoNoviceReward().Then(reply =>
        {
            TutorialController.Inst.FinishTutorialDirectly(TutorialEnum.FirstBingo);
            if (reply is not { isFirst: true, rewardModel: { Count: > 0 } gifts })
                return;
            Action onClosed = static () => TrackEventManager.PostEventImmediatelyLimitWin(
                "battle", "1000024", true, BattleType.Pelmar, "btn_name", "bingo_receive_new_award", "btn_id", "100324");
            var got = Got(gifts.ConvertAll(static gift => new GiftPackReward(BingoMatchData.Helper, gift.propId, gift.propType, gift.count)), onClosed) with { Tip = "bingoguide14" };
            if (UIManager.Inst.ExistUI(UIDataMgr.UIBingoMatching))
                UIManager.Inst.ShowUIForms(UIDataMgr.UIGet, got);
            else
                UIManager.Inst.AddLoginPopList(UIDataMgr.UIGet.With(got), PopIndex.BingoGuide, null, true);
            LogicData.SetMyPropNumInfo([.. gifts.Select(static gift => gift.propType)], [.. gifts.Select(static gift => gift.count)]);
            BingoLogic.Inst.RequestBingoProp();
        });
    }

    /// <summary>It may have been ordered before the game was started, so the server says what is in it.</summary>
    void OnPackPaid(Goods goods, string reply, bool isFirst) => VornaSwaggerClient.ApiRes<List<GiftPackDetailConfigModel>?>(reply, "", gifts =>
    {
        LogicData.m_giftRewards = gifts ?? [];
        ShowRechargeRes(isFirst);
    }, null);

    /// <summary>A pack that was bought in the shop is his.</summary>
    public void ShowRechargeRes(bool isFrist)
    {
        var gifts = LogicData.m_giftRewards;
        if (!isFrist)
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIGet, Got(gifts.ConvertAll(ToReward)));
            Count(gifts);
            return;
        }
        var bonus = new UIGetData("SetUIGetParas", new UIGetParas(GameDefine.firstDiaReward, GameDefine.firstCoinReward), true, () => Count(gifts));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGet, Got(gifts.ConvertAll(ToReward), () => UIManager.Inst.ShowUIForms(UIDataMgr.UIGet, bonus)) with { After = UIGetType.NEVERCLOSE });
    }
}
