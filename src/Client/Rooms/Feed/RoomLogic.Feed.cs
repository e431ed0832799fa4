using Vorna;
using Web;

namespace ChatRoom;

public sealed partial class RoomLogic
{
    public static void RequestWaterfallList(int country, int page, int pageSize, bool isVisitor, Action<RespWaterfallList>? success, Action? fail) =>
        Ask<ReqRoomList, RespWaterfallList>(RoomApiProtocal.list_waterfall, new ReqRoomList { Country = country, Page = page, pageSize = pageSize, IsVisitor = isVisitor })
            .Then(reply => success?.Invoke(reply)).Catch(_ => fail?.Invoke());

    /// <param name="isOn">The room may appear in the feed of other players.</param>
    public void PintrestPreview(bool isOn, Action<bool>? success) =>
        Ask<ReqWaterfallPrivate, RespWaterfallPrivate>(RoomApiProtocal.waterfall_private, new ReqWaterfallPrivate { WaterfallOn = isOn }).Then(reply =>
        {
            LogicData.webRoomInfo.Value?.SetWaterfallOn(reply.WaterfallOn);
            success?.Invoke(reply.WaterfallOn);
            UIManager.Inst.MakeToast(Say(reply.WaterfallOn ? "room_preview_on" : "room_preview_off"));
        }).Catch(_ => UIHelper.Toast("room_setting_error"));
}
