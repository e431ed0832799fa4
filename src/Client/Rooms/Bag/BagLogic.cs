using Vorna;
using Vorna.Promise;
using Web;
using Xclient;

namespace ChatRoom;

/// <summary>The player's backpack: what lies there is given, used, and put together.</summary>
public sealed class BagLogic : SingletonLogic<BagLogic, BagData>
{
    const int Success = 1, HasItAlready = 2;

    protected override void Init()
    {
        base.Init();
        EventManager.AddEvent<LeaveRoomReason>(EventEnum.ExitChatRoom, this, _ => Clear());
        EventManager.Inst.onAppQuit += () =>
        {
            if (RoomLogic.Inst.LogicData.roomId != 0)
                LogicData.Save();
        };
    }

    /// <summary>Whoever logs out in a room hears no farewell from it.</summary>
    protected override BagData ForNextPlayer(BagData last)
    {
        last.Save();
        return new();
    }

    bool isAsking;

    public void RequestBag(Action<List<GoodsItem>>? callback = null)
    {
        isAsking = true;
        RoomApi.RequestBackpack(new ReqBackpack()).Then(reply => Take(reply, callback)).Catch(_ => isAsking = false);
    }

    void Take(RespBackpack reply, Action<List<GoodsItem>>? callback)
    {
        isAsking = false;
        LogicData.datas = reply.PropLists;
        LogicData.timestamp = reply.Timestamp;
        if (LogicData.currentSelectItem is { } chosen)
            SetCurrentSelect(chosen.id);
        callback?.Invoke(reply.PropLists);
        Check();
        EventManager.Inst.OnBagGoodsRefresh.Invoke();
    }

    public GoodsItem? GetGoodsItem(long goodsId, long backpackId) => LogicData.list?.Find(item => item.GoodsId == goodsId && item.BackpackId == backpackId);

    public void SetCurrentSelect(long id) => LogicData.currentSelectItem = LogicData.Get(id);

    // New things

    /// <summary>Finds what has come since he last looked. The first time nothing is new.</summary>
    public void Check()
    {
        var seen = LogicData.checkKeyChain;
        if (seen.valueFlag && LogicData.checkCount == LogicData.totalCount)
            return;
        foreach (var (id, item) in LogicData)
        {
            var before = seen.TryGet(entry => entry.Id == id, out var entry) ? entry.Count : 0;
            if (before >= item.Num)
                continue;
            BagData.Write(seen, id, (int)item.Num);
            if (seen.valueFlag)
                NewItemAdd(id, (int)item.Num - before);
        }
        while (seen.Remove(entry => !LogicData.Has(entry.Id)))
        {
        }
        seen.Save();
    }

    public void NewItemAdd(long id, int newNum)
    {
        LogicData.timestamp = TimeHelper.ServerSeconds;
        var fresh = LogicData.uncheckKeyChain;
        BagData.Write(fresh, id, (fresh.TryGet(entry => entry.Id == id, out var before) ? before.Count : 0) + newNum);
        EventManager.Inst.OnUncheckCountChanged.Invoke(LogicData.uncheckCount);
    }

    public void ClearNew()
    {
        LogicData.uncheckKeyChain.Clear();
        EventManager.Inst.OnUncheckCountChanged.Invoke(0);
    }

    /// <summary>He knows that there are so many now.</summary>
    public void UpdateBagData(long id, int num)
    {
        BagData.Write(LogicData.checkKeyChain, id, num);
        LogicData.checkKeyChain.Save();
    }

    /// <summary>The player has got something while he is in a room.</summary>
    public void OnNoticePropAdd(NoticePropAdd notice)
    {
        // The list that was on its way can have told of it already. In the first list of all nothing counts as new, so there it hasn't.
        var seen = LogicData.checkKeyChain;
        if (!seen.valueFlag || !seen.TryGet(entry => entry.Id == notice.id, out var known) || known.Count != notice.Total)
            NewItemAdd(notice.id, notice.Num);
        UpdateBagData(notice.id, notice.Total);
        if (LogicData.Get(notice.id) is { } item)
        {
            item.Num = notice.Total;
            EventManager.Inst.OnBagGoodsRefresh.Invoke();
        }
        else if (!isAsking)
            RequestBag();
    }

    /// <summary>When the last one has gone, nothing is chosen: the next tap on "Send" would give away what was never meant.</summary>
    public void SetGoodsNum(long id, long num)
    {
        UpdateBagData(id, (int)num);
        if (num > 0)
        {
            LogicData.Get(id)?.Num = num;
            EventManager.Inst.OnBagGoodsRefresh.Invoke();
            return;
        }
        if (LogicData.currentSelectItem?.id == id)
            LogicData.currentSelectItem = null;
        LogicData.Remove(id);
        EventManager.Inst.OnBagGoodsRefresh.Invoke();
    }

    // Using

    public bool CheckNum(long id, int num)
    {
        if ((LogicData.Get(id)?.Num ?? 0) >= num)
            return true;
        UIHelper.Toast("bag_use_error_1");
        return false;
    }

    /// <summary>Things that are not used but open something: the place of their buttons.</summary>
    public static (bool IsOther, int Operation) OtherOperationType(int goodsType) => goodsType switch
    {
        BagItems.BarrageCard => (true, 5),
        6000 => (true, 2),
        _ => (false, 0),
    };

    /// <param name="ended">Told in any case.</param>
    public void UseItem(long id, int num, int type, int protocol, Action? ended = null)
    {
        const int ByRoom = 1;
        var kind = (BagObjectType)(type / 1000);
        if (!CheckNum(id, num) || kind == BagObjectType.Gift)
        {
            ended?.Invoke();
            return;
        }
        if (protocol == ByRoom)
        {
            RoomMessageLogic.UseBagItem(id, num, type, ended);
            return;
        }
        Use(id, num, type, reply =>
        {
            SetBagItemSuccessCallBack(reply.GoodsId, num);
            SetGoodsNum(reply.GoodsId, reply.Num);
            if (kind is BagObjectType.Expendable or BagObjectType.TravelItem)
                UIHelper.Toast("bag_use_success");
            if (kind == BagObjectType.Expendable && reply.LinkId != 0)
                RoomLogic.Inst.TryOut(reply.LinkId);
        }).Finally(ended);
    }

    static Promise<RespBackpackItemsUse, Exception> Use(long id, int num, int type, Action<RespBackpackItemsUse> success, Action? fail = null) =>
        RoomApi.BagUseItem(new ReqBackpackGoodsUse { GoodsId = id, Num = num, GoodsType = type, RoomId = RoomLogic.Inst.LogicData.roomId }).Then(reply =>
        {
            if (reply.Succ == Success)
                success(reply);
            else
            {
                UIHelper.Toast(reply.Succ == HasItAlready ? "bag_use_error_2" : "bag_use_error_1");
                Inst.RequestBag();
                fail?.Invoke();
            }
        }).Catch(_ => fail?.Invoke());

    /// <summary>Cards that bring points are told to the room's other lines.</summary>
    void SetBagItemSuccessCallBack(long id, int useNum)
    {
        if (LogicData.Get(id) is not { } item || item.GoodsId is not (BagItems.ActiveCard or BagItems.PointCard) || RoomLogic.Inst.LogicData.userModel.Value is not { } me)
            return;
        var points = useNum * item.BaseValue;
        var own = RoomIntegrateLogic.Inst.LogicData;
        if (item.GoodsId == BagItems.ActiveCard)
            own.myTodayActivePoint.Value += points;
        else
            own.myTotalIntegrate.Value += points;
        var words = Say(item.GoodsId == BagItems.ActiveCard ? "use_active_card_msg" : "use_point_card_msg");
        RoomMessageLogic.Inst.LogicData.Tell(me, TextFormat.Fill(words, new Marked($"<color=#FFBB37>{points}</color>"), me.GetName() ?? ""));
    }

    /// <param name="callBack">What came of it, and its picture; null when nothing did.</param>
    public void Compound(long id, int num, int type, Action<(long Id, string Url)?> callBack)
    {
        if (!CheckNum(id, num))
        {
            callBack(null);
            return;
        }
        if (!LogicData.CanCompoundList.Contains(type))
        {
            callBack(null);
            UIHelper.Toast("upgrade_version");
            return;
        }
        Use(id, num, type, reply =>
        {
            SetGoodsNum(reply.GoodsId, reply.Num);
            callBack((reply.LinkId, reply.LinkUrl));
        }, () => callBack(null));
    }

    // Giving

    public void SendGift(GoodsItem item, int num)
    {
        const int ForDiamonds = 0, ForCoins = 1, LuckyGift = 4;
        if (!CheckNum(item.id, num))
            return;
        if (RoomGiftLogic.Inst.LogicData.m_sendToUser is not { } to)
        {
            UIHelper.Toast("cr_nogiftuser");
            return;
        }
        if (item.PropConf is not { } gift)
            return;
        var isLucky = int.TryParse(gift.ActivityRegions, out var activity) && activity == LuckyGift;
        if (gift.GiftType == ForDiamonds)
            RoomMessageLogic.Inst.RequestSendDiamondGift(isLucky, to.GetUserId(), item.GoodsId, num, LogicData.combo, gift.GetPropTag(), null, GiftSrc.GiftBackpack, item.BackpackId);
        else if (gift.GiftType == ForCoins)
            RoomMessageLogic.Inst.RequestSendCoinGift(isLucky, to.GetUserId(), item.GoodsId, num, LogicData.combo, gift.GetPropTag(), null, GiftSrc.GiftBackpack, item.BackpackId);
    }

    /// <summary>The room has taken a gift that came from the backpack.</summary>
    public void OnGiven(GiftSrc source, long giftId, long backpackId, int left)
    {
        if (source == GiftSrc.GiftBackpack && GetGoodsItem(giftId, backpackId) is { } item)
            SetGoodsNum(item.id, left);
    }

    public void Clear()
    {
        LogicData.Save();
        LogicData.ClaerData();
    }
}
