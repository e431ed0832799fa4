using Vorna;
using Web;

namespace ChatRoom;

/// <summary>What can be given in the room, and what the player has chosen.</summary>
public sealed class RoomGiftLogic : SingletonLogic<RoomGiftLogic, RoomGiftData>
{
    protected override void Init()
    {
        base.Init();
        RoomMicLogic.Inst.LogicData.micList.AddListener(_ => LogicData.CountReceivers());
        EventManager.Inst.OnMicUp += _ => LogicData.CountReceivers();
        EventManager.Inst.OnMicDown += (_, _) => LogicData.CountReceivers();
    }

    /// <summary>A failure leaves the gifts of before.</summary>
    public void GetPropList(Action<RespPropList>? success = null) => RoomApi.RoomProp(new ReqPropList { RoomId = RoomLogic.Inst.LogicData.roomId }).Then(reply =>
    {
        LogicData.Renew(new ClientGiftsInfo(reply));
        ThemeManager.Inst.FilterGiftsWithVideosAndPreload(reply);
        UIManager.Inst.Node.GetOrAddComponent<AFKGiftsTimer>();
        // The pages about special gifts stand on banners in the hall of the rooms, and not everybody has come through there.
        if (CRPlazaLogic.Inst.LogicData.BannerLists.Value == null)
            CRPlazaLogic.Inst.RequestBannerList();
        EventManager.Inst.StartPropGiftTimer.Invoke();
        success?.Invoke(reply);
    });
}

/// <summary>What each player gave last, the newest first.</summary>
public sealed class GiftPopularCache() : CacheWithID<List<long>>("GiftPopularCache", "[]");
