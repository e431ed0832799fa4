using Vorna;
using Vorna.Engine;
using Web;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

// What a room can become, and for how long it is a knight's.
public sealed partial class RoomLogic
{
    const string KnightExpired = "KnightExpired";

    /// <summary>He can pay for his own room while he is in another one.</summary>
    void SetMyRoomType(int type)
    {
        if (LogicData.webRoomInfo.Value is { } room && room.GetIsHost())
            room.SetRoomType(type);
    }

    /// <param name="done">Gets the new kind.</param>
    public void RequestRoomUpgrade(int type, Action<int>? done) => RoomApi.RoomUpgrade(new ReqUpgradeRoom { RoomType = type }).Then(reply =>
    {
        SetMyRoomType(reply.RoomType);
        UIHelper.Toast("cr_operatesuc");
        done?.Invoke(reply.RoomType);
    });

    /// <param name="checkExpired">Reminds the owner, once a day, that his room is a knight's no longer, or soon.</param>
    public void RequestKnight(Action<RespRoomTypeKnightData>? success, bool checkExpired)
    {
        if (checkExpired && (LogicData.userModel.Value?.GetUserRole() != UserRoleEnum.Owner || PlayerPrefsUtil.IsKeySameDay(KnightExpired, Separator)))
            return;
        var room = LogicData.roomId;
        Ask<ReqRoomTypeKnightData, RespRoomTypeKnightData>(RoomApiProtocal.knight_data, new ReqRoomTypeKnightData()).Then(reply =>
        {
            // The time of a castle can have ended while he was in it.
            SetMyRoomType(reply.RoomType);
            success?.Invoke(reply);
            if (checkExpired)
                UIManager.Inst.WhenNotFillingIn(() =>
                {
                    if (LogicData.roomId == room)
                        RemindKnight(reply);
                });
        });
    }

    void RemindKnight(RespRoomTypeKnightData knight)
    {
        const int knightRoom = 4, day = 24 * 3600, reminded = 3 * day, forgotten = 2 * day;
        if (knight.RoomType < knightRoom)
            return;
        var items = ItemsShowData.Of(knight.PropLists);
        void Renew() => AskToRenew(knight);
        void Tell(string first, string second, Action? yes)
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIKnightTips, new KnightTipsData { content1 = first, content2 = Say(second), buttonYesName = Say("confirm"), items = items, OnButtonYesClick = yes });
            PlayerPrefsUtil.SetKeyTime(KnightExpired, Separator);
        }

        if (knight.AutoPay == 1)
        {
            if (knight.LeftSec is > 0 and < day)
                Tell(Say("knight_content6", THelper.GetTimeStrig(knight.LeftSec)), "knight_content9", null);
            return;
        }
        if (knight.LeftSec is > 0 and < reminded)
            Tell(Say("knight_content4", THelper.GetTimeStrig(knight.LeftSec)), "knight_content9", Renew);
        if (knight.ExpiredAt > 0 && TimeHelper.ServerSeconds - knight.ExpiredAt < forgotten)
            Tell(Say("knight_content5", knight.Price), "knight_content11", Renew);
    }

    void AskToRenew(RespRoomTypeKnightData knight)
    {
        var isAutomatic = false;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIKnightTips, new KnightTipsData
        {
            title = Say("notification"),
            content1 = Say("knight_content8", $"{knight.Price:N0}", knight.Days),
            activeObject = "AutoPay",
            activeCallback = part =>
            {
                var toggle = part.GetComponentInChildren<Toggle>(true)!;
                toggle.IsOn = false;
                toggle.onChanged.Add(isOn => isAutomatic = isOn);
            },
            buttonYesName = Say("confirm"),
            OnButtonYesClick = () => KnightSubscribe(reply =>
            {
                if (reply.Succ != 1)
                    return;
                KnightServiceAutoPay(isAutomatic, null);
                ShowPayReward(reply.PropLists);
            }),
        });
    }

    /// <summary>What the payment has brought, and the way to the letter about it.</summary>
    public static void ShowPayReward(IEnumerable<GoodsItem> propLists) => UIManager.Inst.ShowUIForms(UIDataMgr.UIKnightTips, new KnightTipsData
    {
        title = Say("congratulations3"),
        content1 = Say("knight_content1"),
        items = ItemsShowData.Of(propLists),
        buttonYesName = Say("view"),
        OnButtonYesClick = () => UIManager.Inst.ShowUIForms(UIDataMgr.UIMail),
    });

    public void KnightSubscribe(Action<RespSubscribeRoomType>? success) =>
        Ask<ReqSubscribeRoomType, RespSubscribeRoomType>(RoomApiProtocal.knight_subscribe, new ReqSubscribeRoomType { RoomType = 1 }).Then(reply =>
        {
            SetMyRoomType(reply.RoomType);
            // What comes with the castle is his for longer now.
            SkinLogic.Inst.RequestThings();
            success?.Invoke(reply);
        }).Catch(refusal =>
        {
            const int tooFewDiamonds = 10008, failed = 10016;
            if (CodeOf(refusal) == failed)
                UIHelper.Toast("consumption_failed");
            else if (CodeOf(refusal) == tooFewDiamonds)
                UIHelper.GoToStore(MoneyType.DIAMOND);
        });

    public static void KnightServiceAutoPay(bool auto, Action<RespServiceAutoPay>? success) =>
        Ask<ReqServiceAutoPay, RespServiceAutoPay>(RoomApiProtocal.service_auto_pay, new ReqServiceAutoPay { ServiceType = 1, AutoPay = auto ? 1 : 0 }).Then(reply => success?.Invoke(reply));
}
