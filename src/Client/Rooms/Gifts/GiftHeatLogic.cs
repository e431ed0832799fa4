using System.Globalization;
using Vorna;
using Xclient;
using Pck = Enums.Pck;

namespace ChatRoom;

/// <summary>Gifts given quickly one after the other heat up a bar. The room counts, and says who wins.</summary>
public sealed class GiftHeatLogic : SingletonLogic<GiftHeatLogic, GiftHeatData>
{
    const int TakesPart = 1;

    Vorna.Timer? timer;

    public static void RequestHotPlayConfigRes() => RoomNet.Inst.SendMsg(Pck.RoomHotPlayConfig, new HotPlayConfigReq());

    /// <summary>The round that a gift belongs to; empty when it takes no part, which also ends the round.</summary>
    public string Check(long giftId)
    {
        var gift = RoomGiftLogic.Inst.LogicData.GetPropById(giftId) ?? BagLogic.Inst.LogicData.list?.Find(item => item.GoodsId == giftId)?.PropConf;
        var id = "";
        if (gift is { HotPlay: TakesPart })
            id = LogicData.HotPlayRoundId();
        else if (gift != null)
        {
            Close();
            if (UIManager.Inst.ExistUI(UIDataMgr.UIGiftHeat))
                UIManager.Inst.CloseUIForms(UIDataMgr.UIGiftHeat);
        }
        if (id.Length == 0)
            EventManager.Inst.OnGiftHeatChanged.Invoke(0, 0);
        else
            Wait(id);
        return id;
    }

    void Wait(string round)
    {
        timer?.Stop();
        timer = Vorna.Timer.AddTimer(LogicData.timeOut, round, ignorTimescale: true).OnCompleted(() =>
        {
            timer = null;
            EventManager.Inst.OnGiftHeatStop.Invoke();
        });
    }

    public void OnNotifyHotPlayValue(NotifyHotPlayValue res)
    {
        (LogicData.hotValue, LogicData.hotLevel) = (res.hotValue, res.hotLevel);
        if (res.hotLevel != 0 && !UIManager.Inst.ExistUI(UIDataMgr.UIGiftHeat) && (UIManager.Inst.ExistUI(UIDataMgr.UIBag) || UIManager.Inst.ExistUI(UIDataMgr.UICRGifts)))
            UIManager.Inst.ShowUIForms(UIDataMgr.UIGiftHeat);
        EventManager.Inst.OnGiftHeatChanged.Invoke(res.hotLevel, res.hotValue);
    }

    public void OnNotifyHotPlayWin(NotifyHotPlayWin res)
    {
        if (res.User.Userid != PlayerData.Inst.id)
            return;
        EventManager.Inst.OnGiftHeatWin.Invoke();
        EventManager.Inst.OnGiftHeatChanged.Invoke(0, 0);
        LogicData.WheelEnd();
    }

    /// <summary>He left the room, or gave something else.</summary>
    public void Close()
    {
        LogicData.Clear();
        timer?.Stop();
        timer = null;
        EventManager.Inst.OnGiftHeatStop.Invoke();
    }
}

/// <summary>The round of this player, and the levels of the bar.</summary>
public sealed class GiftHeatData
{
    const int MostRounds = 9999;

    /// <summary>What the bubble says at each level, by number; 0 stands for nothing.</summary>
    static readonly int[][] tips = [[1, 2, 0], [2, 3, 4], [3, 4, 5], [4, 5, 6], [5, 6, 0]];

    string hotPlayRoundId = "";
    bool start;
    int count;

    public List<HotConfigModel> configs { get; set; } = [];

    /// <summary>Seconds that a round goes on without a gift.</summary>
    public int timeOut { get; } = 8;

    public long lastTime { get; private set; }

    public int hotValue { get; set; }
    public int hotLevel { get; set; }

    public bool isTimeOut => TimeHelper.ServerSeconds - timeOut >= lastTime;

    public bool isStart => start && !isTimeOut;

    /// <summary>The open round, or a new one.</summary>
    public string HotPlayRoundId()
    {
        if (hotPlayRoundId.Length == 0 || isTimeOut)
            return NewHotPlayRoundId();
        lastTime = TimeHelper.ServerSeconds;
        return hotPlayRoundId;
    }

    string NewHotPlayRoundId()
    {
        lastTime = TimeHelper.ServerSeconds;
        (start, hotLevel) = (true, 1);
        return hotPlayRoundId = string.Create(CultureInfo.InvariantCulture, $"{PlayerData.Inst.id}{lastTime}{count:0000}");
    }

    /// <summary>From 0 to 1. With fewer than two levels there is no way to go.</summary>
    public float PartOf(int level, int value)
    {
        var place = configs.FindIndex(row => row.Level == level);
        if (configs.Count < 2 || place < 0)
            return 0;
        var progress = place == configs.Count - 1 ? 0 : (value - configs[place].hotValue) / (float)(configs[place + 1].hotValue - configs[place].hotValue);
        return Math.Clamp((place + progress) / (configs.Count - 1), 0, 1);
    }

    public bool IsMax(int value) => configs.Count > 0 && value >= configs[^1].hotValue;

    public int GetTipIndex() => tips.ElementAtOrDefault(hotLevel - 1) is { } known ? known.Where(tip => tip > 0).OrderBy(_ => Random.Shared.Next()).First() : 0;

    public void WheelEnd()
    {
        (hotValue, hotLevel, hotPlayRoundId) = (0, 0, "");
        count = count < MostRounds ? count + 1 : 1;
    }

    public void Clear()
    {
        WheelEnd();
        start = false;
    }
}
