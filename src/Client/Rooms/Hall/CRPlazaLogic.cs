using Vorna;
using Vorna.Engine;
using Web;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

/// <summary>The hall of the voice rooms: asks for its lists, and for the player's own room.</summary>
public sealed partial class CRPlazaLogic : SingletonLogic<CRPlazaLogic, CRPlazaData>
{
    const int BannerSystem = 2;

    protected override void Init()
    {
        base.Init();
        EventManager.Inst.OnRoomJoin += AskForJoined;
    }

    /// <summary>What goes on in the rooms is told to everybody, and the page that shows it can be open while another player logs in.</summary>
    protected override CRPlazaData ForNextPlayer(CRPlazaData last) => new() { BannerLists = last.BannerLists, weekGiftAdd = last.weekGiftAdd, luckyGiftAdd = last.luckyGiftAdd };

    public enum FollowType { Follow = 0, Cancel = 1 }

    static int Country => PlayerData.Inst.Country?.id ?? 0;

    static RoomData Room => RoomLogic.Inst.LogicData;

    public static void RequestRoomOnline(Action<int> succs) => RoomApi.RoomOnline(new ReqRoomOnlineCnt()).Then(reply => succs(reply.Count));

    // Lists

    static string? PathOf(RoomTab tab) => tab switch
    {
        RoomTab.Popular => RoomApiProtocal.RoomListPopular,
        RoomTab.New => RoomApiProtocal.RoomListNew,
        RoomTab.Joined => RoomApiProtocal.RoomListJoined,
        RoomTab.Follow => RoomApiProtocal.list_follow,
        RoomTab.Outstanding => RoomApiProtocal.list_outstanding,
        _ => null,
    };

    /// <summary>Reads a page of a list. The rooms are there at once; who asked hears of it no sooner than after the delay, so that no sign only flashes.</summary>
    public void RequestRoomList(RoomTab tab, int page, Action<List<RoomView>>? succs, Action? fail, float sucDelay, float failDelay)
    {
        if (PathOf(tab) is not { } path)
            return;
        var start = Clock.RealTime;
        RoomClient.CreatePromise<ReqRoomList, RespRoomList>(new ReqRoomList { Country = Country, Page = page }, RoomDefine.RoomApiUrl, path).Then(Take).Catch(Fail);

        void Take(RespRoomList reply)
        {
            if (tab == RoomTab.Popular)
                LogicData.PopularSessionId = reply.SessionId;
            LogicData.UpdateRoom(tab, reply.RoomLists, page);
            RunAfter(start + sucDelay, () => succs?.Invoke(reply.RoomLists));
        }

        void Fail(Exception refusal)
        {
            RunAfter(start + failDelay, () => fail?.Invoke());
            Report($"RequestRoomList error:{refusal.Message}");
        }
    }

    /// <summary>Whoever belongs to a room needs no mark that leads him to one.</summary>
    public void AskForJoined() => RequestRoomList(RoomTab.Joined, 1, null, null, 0, 0);

    static void RunAfter(double time, Action action)
    {
        var rest = (float)(time - Clock.RealTime);
        if (rest > 0)
            Tweens.Delay(rest, action);
        else
            action();
    }

    static void Report(string text) => CLogPost.Inst.PostLog(HttpLogLevel.Error, text, LogTag.ChatRoom, -1);

    public static void RequestRecommand(Action<List<RoomView>> succs, Action? fail = null) =>
        RoomApi.RoomListRecommended(new ReqRoomList { Country = Country, Page = 1 }).Then(reply => succs(reply.RoomLists)).Catch(_ => fail?.Invoke());

    public void OnEnterRoom(RoomView? room) => LogicData.UpdateRecentlyRoom(room);

    public void RequestLabel(Action? callback = null, Action? fail = null) =>
        RoomApi.RoomLabels(new ReqLabel()).Then(reply =>
        {
            LogicData.Labels = reply.LabelLists;
            EventManager.Inst.UpdateLabel.Invoke();
            callback?.Invoke();
        }).Catch(_ => fail?.Invoke());

    /// <summary>The banners over the lists; without an answer there are none.</summary>
    public void RequestBannerList(Action<List<Banner>>? callback = null) =>
        RoomApi.RoomBanner(new ReqBannerList { Os = BannerSystem }).Then(reply =>
        {
            LogicData.BannerLists.Value = [.. reply.BannerLists.Select(banner => new BannerData(banner) { startTime = BannerData.Always, stopTime = BannerData.Always })];
            LogicData.RefreshWeekGiftAddress();
            callback?.Invoke(reply.BannerLists);
        }).Catch(_ => LogicData.BannerLists.Value = null);

    /// <summary>Looks for rooms and for players at the same time; each answer comes by itself.</summary>
    public void RequestSearch(string id, Action<List<SearchRoomView>>? succs1, Action<List<UserView>>? succs2, Action? fail)
    {
        if (string.IsNullOrEmpty(id))
            return;
        LogicData.UpdateSearchHistory(id);
        RoomApi.SearchRoom(new SearchRoomReq { Keyword = id }).Then(reply => succs1?.Invoke(reply.Datas)).Catch(_ => fail?.Invoke());
        RoomApi.SearchUser(new SearchUserReq { Keyword = id }).Then(reply => succs2?.Invoke(reply.Datas)).Catch(_ => fail?.Invoke());
    }

    // Single rooms

    public static void RequestFollow(Action<long[]>? callback, FollowType type, long[] ids) =>
        RoomApi.RoomFollow(new ReqFollowRoom { Type = (int)type, RoomIdxLists = ids }).Then(reply =>
        {
            callback?.Invoke(reply.RoomIdxLists ?? []);
            if (Room.webRoomInfo.Value is not { } here || !ids.Contains(here.GetRoomId()))
                return;
            here.SetFollow(type == FollowType.Follow ? FollowStatus.Followed : FollowStatus.UnFollowed);
            Room.webRoomInfo.ForceUpdate();
        });

    /// <summary>Asks what it costs to become a member.</summary>
    public static void RequestGetRoomFee(long room_id, Action? succs) =>
        RoomApi.RoomDues(new ReqRoomDues { RoomId = room_id }).Then(reply =>
        {
            if (Room.webRoomInfo.Value is { } here && here.GetRoomId() == reply.RoomId)
            {
                here.SetDues(reply.Dues);
                Room.webRoomInfo.ForceUpdate();
            }
            succs?.Invoke();
        });

    /// <summary>Asks which room, if any, the player is led to.</summary>
    public static void RequestRoomGuide(Action<RespRoomGuide> success) => RoomApi.RoomGuide(new ReqRoomGuide()).Then(success);

    /// <summary>Tells that the player went where he was led.</summary>
    public static void RequestRoomGuideEnter(RoomGuideType type, int roomId, Action? success) =>
        RoomApi.RoomGuideEnter(new ReqRoomGuideEnter { Type = type, Id = roomId }).Then(_ => success?.Invoke());

    public static void RequestFirstEnterRoom(Action<RespFirstIntoRoomTime>? success, Action? fail) =>
        RoomApi.RoomFirstEnterTs(new ReqFirstIntoRoomTime()).Then(success).Catch(_ => fail?.Invoke());

    /// <summary>Rooms for somebody who was never in one.</summary>
    public static void RequestEnterRecommend(Action<RespRoomList>? success, Action? fail) =>
        RoomApi.RoomRecommendFirst(new ReqRoomList { Country = Country }).Then(success).Catch(_ => fail?.Invoke());
}
