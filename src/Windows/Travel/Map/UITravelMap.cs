using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>The way round the world, with everybody who stands on it. Only the pages in sight exist.</summary>
public sealed class UITravelMap : FixedUIBase
{
    public const int MapSpotNum = 15;

    /// <summary>Who stands at a stop.</summary>
    public sealed class SpotFriendInfo
    {
        /// <summary>The player himself, if he stands there, else the first of his friends.</summary>
        public IPlayerInfo? Info;

        public int Count;
        public bool IsMe;
    }

    [Bind] readonly Button btnPhotos = null!;
    [Bind] readonly List loopList = null!;

    readonly Dictionary<int, SpotFriendInfo> spotFriendInfos = [];

    static VornaTravelData Data => VornaTravelLogic.Inst.LogicData;

    static int Pages => KestroHelper.LineCount(Data.SpotConfigs.Count, MapSpotNum);

    /// <summary>From 0 on.</summary>
    static int Visited => Math.Max(0, Data.TravelInfo.CurrentSpotId - 1);

    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.Fixed, UIFormShowMode.Normal, UIFormLucenyType.ImPenetrable);

    protected override void InitComponent()
    {
        Bind(btnPhotos, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UITravelPhotos));
        // The road begins at the lower end.
        loopList.Rows(static () => Enumerable.Range(0, Pages).Reverse().ToArray(), static part => part,
            (UITravelMapItem row, int part) => row.LoadData(part, Data.TravelInfo.CurrentSpotId, Data.SpotConfigs.Count, spotFriendInfos));
    }

    protected override void RegisterEvents()
    {
        Hear<TravelFunFriendListResponse>(MessageTypeV2.TravelFunFriendlistCmd, OnFriendInfoReceived);
        Hear<FlushCurrentTravelResponse>(MessageTypeV2.FlushCurrentTravel, _ => loopList.Refresh());
        // The answer is lost with the line that it was to come by.
        Hear<LoginResponse>(MessageTypeV2.LoginTravelFun, static _ => AskForFriends());
    }

    protected override void UpdateInfo()
    {
        Gather([]);
        AskForFriends();
        loopList.Refresh(fromTop: true);
        ShowPlayer();
        TravelSellingPoints.ExpoMap();
    }

    static void AskForFriends() => VornaTravelLogic.Inst.RequestTravelFunFriendList(VornaTravelLogic.RequestTravelFriendParam.Joined);

    /// <summary>The player's stop comes to the middle.</summary>
    void ShowPlayer()
    {
        var page = Visited / MapSpotNum;
        loopList.MoveTo(Pages - 1 - page);
        if (loopList.ShownItem(Pages - 1 - page)?.GetComponent<UITravelMapItem>() is { } item)
            loopList.MoveTo(Pages - 1 - page, loopList.View.Viewport.Size.Y / 2 - item.GetSpotLocationY(Visited % MapSpotNum));
    }

    void OnFriendInfoReceived(TravelFunFriendListResponse reply)
    {
        Gather(reply.friendInfoes);
        loopList.Refresh();
    }

    void Gather(IReadOnlyList<FriendInfo> friends)
    {
        spotFriendInfos.Clear();
        spotFriendInfos[Visited] = new SpotFriendInfo { Info = PlayerData.Inst.m_playershowInfo, Count = 1, IsMe = true };
        foreach (var friend in friends.Where(friend => friend.spotId > 0 && friend.spotId <= Data.SpotConfigs.Count))
        {
            if (!spotFriendInfos.TryGetValue(friend.spotId - 1, out var spot))
                spotFriendInfos[friend.spotId - 1] = spot = new SpotFriendInfo();
            spot.Info ??= GameData.Inst.GetGameFriendById(friend.Idx);
            spot.Count++;
        }
    }
}

/// <summary>A page of the map, with its stops from the lowest to the highest.</summary>
public sealed class UITravelMapItem : BaseBehaviour
{
    [Bind] readonly TravelWay way = null!;
    [Bind] readonly Node spots = null!;

    /// <summary>Between two stops the way can have further points.</summary>
    [Bind] readonly string stops = "";

    int[]? places;

    int[] Places => places ??= [.. stops.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static place => place.ToInt())];

    BaseTravelSpot[] Spots => field ??= [.. spots.GetComponentsInChildren<BaseTravelSpot>(true)];

    /// <summary>From the upper edge of the page.</summary>
    public float GetSpotLocationY(int idx) => Spots[idx].GetTopY;

    /// <param name="current">The stop at which the player has been last, 0 before the first.</param>
    public void LoadData(int pageIndex, int current, int maxSpotIndex, IReadOnlyDictionary<int, UITravelMap.SpotFriendInfo> friends)
    {
        for (var i = 0; i < Spots.Length; i++)
        {
            var index = pageIndex * UITravelMap.MapSpotNum + i;
            Spots[i].Node.SetActive(index < maxSpotIndex);
            if (index < maxSpotIndex)
                Spots[i].LoadData(index, current - 1, friends.GetValueOrDefault(index));
        }
        var here = current - 1 - pageIndex * UITravelMap.MapSpotNum;
        var last = maxSpotIndex - 1 - pageIndex * UITravelMap.MapSpotNum;
        way.End = last < Places.Length ? Places[Math.Max(0, last)] : int.MaxValue;
        way.Reached = here < 0 ? 0 : here >= Places.Length ? int.MaxValue : Places[here];
    }
}
