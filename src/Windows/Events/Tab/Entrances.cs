using System.Globalization;
using ChatRoom;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>Films that pay.</summary>
public sealed class AdvertisingEvent : EventEntry
{
    const int Percent = 100, UsualPercent = 200;

    [Bind] readonly Node goDouble = null!;
    [Bind("goDouble/text")] readonly Text txtMulti = null!;

    AccountAdShopNewModel? adShopModel;

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.OnAdMallRes, UpdateInfo);
        UpdateInfo(RightCollectEntranceLogic.Inst.LogicData.AdShopData);
    }

    protected override void Ask() => RightCollectEntranceLogic.Inst.RequestAd(false);

    void UpdateInfo(AccountAdShopNewModel? model)
    {
        adShopModel = model;
        ShowState(model?.canReceive == true);
        goDouble.SetActive(model?.isDouble == true);
        txtMulti.Content = string.Create(CultureInfo.InvariantCulture, $"{(model == null ? UsualPercent : model.doubleRewardMultiple * Percent)}%");
    }

    protected override void OnClickEvent()
    {
        if (adShopModel != null)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIAdvertisingMall, (adShopModel, 1));
    }
}

/// <summary>The piggy bank, and how full it is.</summary>
public sealed class PiggyBankItem : EventEntry
{
    [Bind("progress/bar")] readonly Image fill = null!;
    [Bind("progress/text")] readonly Text txtCurrent = null!;

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.OnPiggyBankRes, UpdateInfo);
        Show();
    }

    protected override void Show() => UpdateInfo(PiggyBankLogic.Inst.LogicData.Model);

    void UpdateInfo(AccountCoinBoxModel? model)
    {
        ShowState(model is { limitNum: > 0 } && model.currentNum >= model.limitNum);
        fill.FillAmount = model is { limitNum: > 0 } ? Math.Clamp((float)model.currentNum / model.limitNum, 0, 1) : 0;
        txtCurrent.Content = model == null ? "" : string.Create(CultureInfo.InvariantCulture, $"{model.currentNum:N0} / {model.limitNum:N0}");
    }

    protected override void OnClickEvent()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPiggyBank);
        TrackEventManager.Tag("1000026", "res_click", "events", 1, "res_id", "100490", "res_name", "event_piggy_bank");
    }
}

/// <summary>Rooms in which people talk, and how many there are.</summary>
public sealed class UIChatPlazaEvent : EventEntry
{
    const int MAX_SHOW = 99_999, UPDATE_DURATION = 300;

    protected override void OnEnabled() => Every(UPDATE_DURATION, UPDATE_DURATION, Ask);

    protected override void Ask() => CRPlazaLogic.RequestRoomOnline(count =>
    {
        if (!IsDestroyed)
            UpdateCount(count);
    });

    public void UpdateCount(int roomCount) => ShowState(false, CountOf(roomCount));

    public static string CountOf(int rooms) => string.Create(CultureInfo.InvariantCulture, $"{Math.Clamp(rooms, 0, MAX_SHOW)}{(rooms > MAX_SHOW ? "+" : "")}");

    protected override void OnClickEvent() => JumpToMain(MainType.CHAT);
}

/// <summary>From room to room.</summary>
public sealed class WaterfallEntranceItem : EventEntry
{
    protected override void OnClickEvent()
    {
        if (RoomLogic.Inst.LogicData.roomIsMinify)
            UIHelper.ExitChatRoom(false, true, true, true, LeaveRoomReason.Null);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomWaterfall);
    }
}

/// <summary>Packs of which each opens the next.</summary>
public sealed class HallLinkPackEntranceItem : EventEntry
{
    protected override void Show() => ShowState(false, TimeLeft);

    protected override void OnClickEvent()
    {
        if (!IsOpen())
            return;
        if (long.TryParse(Model!.activeUrl, CultureInfo.InvariantCulture, out var pack))
            UIManager.Inst.ShowUIForms(UIDataMgr.UIHallLinkPack, pack);
        else
            UIManager.Inst.ToastByID("ids_toast_invalidID");
    }
}

/// <summary>The slot machine, as long as it is on.</summary>
public sealed class SlotMachineEntranceItem : EventEntry
{
    protected override void Show() => ShowState(false, TimeLeft);

    protected override void OnClickEvent()
    {
        if (IsOpen())
            UIManager.Inst.ShowUIForms(UIDataMgr.UISlotMachine, Model!.showEndTimeSpan);
    }
}

/// <summary>The game of cards for a hundred people.</summary>
public sealed class HundredPeopleFieldEntranceItem : EventEntry
{
    protected override void Show() => ShowState(false);

    protected override void OnClickEvent()
    {
        if (IsOpen())
            GamblingLogic.Inst.StartGame();
    }
}
