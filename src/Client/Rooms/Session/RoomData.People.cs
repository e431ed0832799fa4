using Vorna;
using Xclient;

namespace ChatRoom;

// Who is in the room.
public sealed partial class RoomData
{
    /// <summary>So many of the most important people are known at once; the others come page by page.</summary>
    const int MostAtTop = 50;

    const int Entered = 0, Left = 1;

    readonly HashSet<long> userOnlineListHash = [];

    /// <summary>The most important people, the first of them at the top.</summary>
    public readonly BindProperty<List<ClientUserModel>> userList = new() { SilentValue = [] };

    /// <summary>Everybody, as far as the pages have been read.</summary>
    public readonly BindProperty<List<ClientUserModel>> userOnlineList = new() { SilentValue = [] };

    /// <summary>Those without a label of the owner, those with one, and those who are new to the game.</summary>
    public readonly BindProperty<List<ClientUserModel>> sampleOnlineList = new() { SilentValue = [] }, deckOnlineList = new() { SilentValue = [] }, newUserOnlineList = new() { SilentValue = [] };

    /// <summary>Those who take part in truth or dare.</summary>
    public readonly BindProperty<List<ClientUserModel>> truthDareList = new() { SilentValue = [] };

    public readonly BindProperty<int> onlineCnt = new();

    /// <summary>How many have a label, and how many have none.</summary>
    public int deckCount { get; private set; }

    public int onlineCount => onlineCnt.Value - deckCount;

    /// <summary>Newcomers who were asked to a seat, and until when they are not asked again (server seconds).</summary>
    public readonly Dictionary<long, long> dicNewUserListInvitedPool = [];

    /// <summary>Who was there when the line broke. Nobody has told who left meanwhile.</summary>
    List<ClientUserModel> before = [];

    static RoomGiftData Gifts => RoomGiftLogic.Inst.LogicData;

    void ClearOnline()
    {
        userList.Value = [];
        userOnlineList.Value = [];
        userOnlineListHash.Clear();
        truthDareList.Value = [];
        sampleOnlineList.Value = [];
        deckOnlineList.Value = [];
        newUserOnlineList.Value = [];
        dicNewUserListInvitedPool.Clear();
    }

    IEnumerable<BindProperty<List<ClientUserModel>>> Lists => [userList, userOnlineList, sampleOnlineList, deckOnlineList, newUserOnlineList];

    BindProperty<List<ClientUserModel>>? ListOf(UserListType type) => type switch
    {
        UserListType.NonDeck => sampleOnlineList,
        UserListType.Deck => deckOnlineList,
        UserListType.Newbie => newUserOnlineList,
        _ => null,
    };

    /// <summary>The most important people stand in front. The last one stays the last, since the next page follows him.</summary>
    public void InitOnlineUserList()
    {
        var last = GetUserOnlineLast();
        userOnlineList.SilentValue = [.. userList.Value!.Concat(userOnlineList.Value!).DistinctBy(user => user.GetUserId()).OrderBy(user => user.GetUserId() == last?.GetUserId())];
        userOnlineListHash.UnionWith(userOnlineList.Value!.Select(user => user.GetUserId()));
    }

    /// <summary>As the receiver of a gift: everybody on the seats.</summary>
    public const long AllSeated = -1;

    /// <summary>Everybody to whom the player can give something.</summary>
    public List<ClientUserModel> UsersWithoutMe => [.. userOnlineList.Value!.Where(user => !user.IsMySelf())];

    /// <summary>How many others sit on the seats.</summary>
    public static int OthersSeated => Seats.micList.Value!.Values.Count(user => !user.IsMySelf());

    /// <summary>Who gets what is for everybody there: those who sit there as he taps, and nobody who comes while it is on its way.</summary>
    public static long[] SeatedFor(long receiver) => receiver == AllSeated ? [.. Seats.micList.Value!.Values.Where(static user => !user.IsMySelf()).Select(static user => user.GetUserId())] : [];

    /// <summary>Where several sit, all of them can get the same, and stand before the others.</summary>
    public List<ClientUserModel> GiftReceivers =>
        OthersSeated > 1 ? [new ClientUserModel(new UserModel { Userid = AllSeated, Name = LocalizationManager.GetLocalizationData("cr_sendall") }), .. UsersWithoutMe] : UsersWithoutMe;

    public ClientUserModel? GetNearestGiftUser() => userOnlineList.Value!.Find(user => user.GetUserId() != AllSeated && !user.IsMySelf());

    static ClientUserModel? Find(BindProperty<List<ClientUserModel>> list, long uid) => list.Value!.Find(user => user.GetUserId() == uid);

    public ClientUserModel? GetUserModelByUid(long uid) => Find(userList, uid);

    public bool CheckUserOnline(long uid) => GetUserModelByUid(uid) != null;

    /// <summary>Wherever he is known from: the lists, or his seat.</summary>
    public ClientUserModel? GetOnlineUserModelByUid(long uid) =>
        GetUserModelByUid(uid) ?? Find(userOnlineList, uid) ?? Find(sampleOnlineList, uid) ?? Find(deckOnlineList, uid) ?? Seats.GetUserModelByUid(uid)?.ToClientUserModel();

    public ClientUserModel? GetOnlineUserModel(int index) => userList.Value!.ElementAtOrDefault(index);

    /// <summary>The next page begins after him.</summary>
    public ClientUserModel? GetUserOnlineLast() => userOnlineList.Value!.LastOrDefault();

    /// <inheritdoc cref="GetUserOnlineLast"/>
    /// <returns>Nobody when all are on the first page. Where many have gone, they would be there only once it is asked for again.</returns>
    public ClientUserModel? LastBeforeNextPage(UserListType type) =>
        (type == UserListType.Deck ? deckCount : onlineCnt.Value) > MostAtTop || type == UserListType.Default && userOnlineList.Value!.Count < onlineCnt.Value
            ? (ListOf(type) ?? userOnlineList).Value!.LastOrDefault() : null;

    public ClientUserModel? GetUserSampleOnlineLast() => sampleOnlineList.Value!.LastOrDefault();

    public void OnRefreshUserListResponse(UserListType type, IEnumerable<UserModel> users, int online, int labelled = 0)
    {
        onlineCnt.Value = online;
        if (type == UserListType.Deck)
            deckCount = labelled;
        ClientUserModel[] all = [.. users.Select(user => new ClientUserModel(user))];
        if (ListOf(type) is { } list)
        {
            list.ForceValue = [.. all];
            UpdateUserData(all);
            return;
        }
        userOnlineList.ForceValue = [.. all, .. FollowingPages(all, online)];
        userOnlineListHash.Clear();
        userOnlineListHash.UnionWith(userOnlineList.Value!.Select(user => user.GetUserId()));
        truthDareList.Value = [.. all.Where(user => user.TruthDare)];
        SetTop(all);
        SeeWhoLeft(online);
        Gifts.AutoSetIfNullReceiveUser();
    }

    /// <summary>As soon as everybody is known who is in the room.</summary>
    void SeeWhoLeft(int online)
    {
        if (userOnlineListHash.Count < online)
            return;
        foreach (var user in before.Where(user => !userOnlineListHash.Contains(user.GetUserId())))
            Gifts.OnUserLeft(user.GetUserId());
        before = [];
    }

    /// <summary>Whoever reads on in a crowd keeps his place when the first page comes again, as after each gift.</summary>
    IEnumerable<ClientUserModel> FollowingPages(ClientUserModel[] first, int online)
    {
        var ids = first.Select(user => user.GetUserId()).ToHashSet();
        if (GetUserOnlineLast() is not { } last || ids.Contains(last.GetUserId()))
            return [];
        ClientUserModel[] others = [.. userOnlineList.Value!.Where(user => !ids.Contains(user.GetUserId()))];
        return first.Length + others.Length <= online ? others : [];
    }

    public void OnLoadUserListResponse(LoadUserListRes res)
    {
        if (ListOf(res.LType) is { } list)
        {
            list.ForceValue = [.. list.Value!.Concat(res.Users.Select(user => new ClientUserModel(user))).DistinctBy(user => user.GetUserId())];
            UpdateUserData(list.Value!);
        }
        else
        {
            // Those who had come since he did leave the front for their place, or a page of them would be asked for again and again.
            var page = res.Users.Select(user => user.Userid).ToHashSet();
            userOnlineListHash.UnionWith(page);
            userOnlineList.Value = [.. userOnlineList.Value!.Where(user => !page.Contains(user.GetUserId())), .. res.Users.Select(user => new ClientUserModel(user))];
            SetTop(userList.Value!.Concat(res.Users.Select(user => new ClientUserModel(user))));
            SeeWhoLeft(res.Online);
        }
        AddTruthDare(res.Users.Select(user => new ClientUserModel(user)));
        onlineCnt.Value = res.Online;
    }

    /// <summary>The other lists may know newer badges than the one at the top.</summary>
    void UpdateUserData(IEnumerable<ClientUserModel> from)
    {
        foreach (var user in from)
            GetUserModelByUid(user.GetUserId())?.SetBadge(user.GetBadge());
    }

    void AddTruthDare(IEnumerable<ClientUserModel> users)
    {
        ClientUserModel[] added = [.. users.Where(user => user.TruthDare && Find(truthDareList, user.GetUserId()) == null)];
        if (added.Length > 0)
            truthDareList.Value = [.. truthDareList.Value!, .. added];
    }

    void RemoveTruthDare(long uid)
    {
        if (Find(truthDareList, uid) != null)
            truthDareList.Value = [.. truthDareList.Value!.Where(user => user.GetUserId() != uid)];
    }

    /// <summary>He has decided whether he takes part.</summary>
    public void UpdateTruthDareListById(long uid)
    {
        if (GetOnlineUserModelByUid(uid) is not { } user)
            return;
        if (user.TruthDare)
            AddTruthDare([user]);
        else
            RemoveTruthDare(uid);
    }

    void SetTop(IEnumerable<ClientUserModel> users)
    {
        userList.Value = [.. users.DistinctBy(user => user.GetUserId()).OrderByDescending(user => user.GetPriority()).Take(MostAtTop)];
        View?.RefreshOnlineView();
    }

    public void OnNoticeUserLog(NoticeUserLog notice)
    {
        switch (notice.Kind)
        {
            case Left:
                Seats.OnNoticeMicDown(notice.User.Userid);
                Remove(notice.User.Userid);
                Talk.RemoveEnterMessage(notice.User.Userid);
                break;
            case Entered:
                var user = new ClientUserModel(notice.User);
                SetTop([.. userList.Value!, user]);
                AddOnline(user, notice.Online);
                AddTruthDare([user]);
                Talk.AddEnterMessage(new ClientUserModel(notice.User.DeepCopy()));
                break;
        }
        onlineCnt.Value = notice.Online;
        EventManager.Inst.OnlineUserChange.Invoke(notice.Kind == Entered, notice.User.Userid);
    }

    /// <summary>In a full room he stands in front, since the next page follows the last one of the list.</summary>
    void AddOnline(ClientUserModel user, int online)
    {
        if (userOnlineListHash.Add(user.GetUserId()))
            userOnlineList.Value = online > MostAtTop ? [user, .. userOnlineList.Value!] : [.. userList.Value!];
    }

    void Remove(long uid)
    {
        userOnlineListHash.Remove(uid);
        RemoveTruthDare(uid);
        foreach (var list in Lists.Where(list => list != userList && Find(list, uid) != null))
            list.Value = [.. list.Value!.Where(user => user.GetUserId() != uid)];
        SetTop([.. userList.Value!.Where(user => user.GetUserId() != uid)]);
        Gifts.OnUserLeft(uid);
    }

    /// <param name="now">His name and face; null when only what he wears is told.</param>
    public void UpdateSkin(long userId, UserSkinInfo? skin, UserTinyModel? now)
    {
        foreach (var user in (IEnumerable<ClientUserModel?>)[userModel.Value, .. Lists.Select(list => Find(list, userId))])
        {
            if (user?.GetUserId() != userId)
                continue;
            user.SetSkin(skin);
            if (now != null)
                user.Look(now);
        }
        if (Seats.GetUserModelByUid(userId) is { } seated)
        {
            seated.SetSkin(skin);
            if (now != null)
                seated.Look(now);
            RoomViewHelper.GetRoomMicView()?.OnMicUp(seated);
        }
        View?.RefreshOnlineView();
        if (GetOnlineUserModelByUid(userId) is { } known)
            EventManager.Invoke(EventEnum.UpdatePlayerInfo, known);
    }

    /// <summary>Each list has a record of him of its own, and the newcomers say who can be called to a seat.</summary>
    public void SetSilenced(long userId, bool isSilenced)
    {
        foreach (var list in Lists)
            Find(list, userId)?.SetSlienced(isSilenced);
        if (Find(newUserOnlineList, userId) != null)
            newUserOnlineList.ForceUpdate();
    }

    /// <summary>Whoever is told of a new royal level shows it everywhere.</summary>
    public void UpdateRoyal(long userId, int newLevel)
    {
        foreach (var user in (IEnumerable<IUserModel?>)[userModel.Value, .. Lists.Select(list => Find(list, userId)), Seats.GetUserModelByUid(userId)])
            if (user?.GetUserId() == userId)
                user.RoyalLevel = newLevel;
        if (isMe(userId) && PlayerData.Inst.GetRoyalLevel() != newLevel)
            StoreLogic.Inst.RequestRoyalInfo(true);
        if (GetOnlineUserModelByUid(userId) is { } known)
            EventManager.Invoke(EventEnum.UpdatePlayerInfo, known);
    }
}
