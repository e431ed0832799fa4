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

    /// <summary>Those with a label, and those who are new to the game.</summary>
    public readonly BindProperty<List<ClientUserModel>> deckOnlineList = new() { SilentValue = [] }, newUserOnlineList = new() { SilentValue = [] };

    public readonly BindProperty<int> onlineCnt = new();

    public int deckCount { get; private set; }

    /// <summary>Newcomers who were asked to a seat, and until when they are not asked again (server seconds).</summary>
    public readonly Dictionary<long, long> dicNewUserListInvitedPool = [];

    static RoomGiftData Gifts => RoomGiftLogic.Inst.LogicData;

    void ClearOnline()
    {
        userList.Value = [];
        userOnlineList.Value = [];
        userOnlineListHash.Clear();
        deckOnlineList.Value = [];
        newUserOnlineList.Value = [];
        dicNewUserListInvitedPool.Clear();
    }

    BindProperty<List<ClientUserModel>>? ListOf(UserListType type) => type switch
    {
        UserListType.Deck => deckOnlineList,
        UserListType.Newbie => newUserOnlineList,
        _ => null,
    };

    /// <summary>Whoever has come or gone since the pages were read is in the list or not.</summary>
    public void InitOnlineUserList()
    {
        userOnlineList.SilentValue = [.. userOnlineList.Value!.Concat(userList.Value!).DistinctBy(user => user.GetUserId())];
        userOnlineListHash.UnionWith(userOnlineList.Value!.Select(user => user.GetUserId()));
    }

    /// <summary>Everybody to whom the player can give something.</summary>
    public List<ClientUserModel> UsersWithoutMe => [.. userOnlineList.Value!.Where(user => !user.IsMySelf())];

    public ClientUserModel? GetNearestGiftUser()
    {
        const long everybody = -1;
        return userOnlineList.Value!.Find(user => user.GetUserId() != everybody && !user.IsMySelf());
    }

    public ClientUserModel? GetUserModelByUid(long uid) => userList.Value!.Find(user => user.GetUserId() == uid);

    /// <summary>Wherever he is known from: the lists, or his seat.</summary>
    public ClientUserModel? GetOnlineUserModelByUid(long uid) =>
        GetUserModelByUid(uid) ?? userOnlineList.Value!.Find(user => user.GetUserId() == uid) ?? Seats.GetUserModelByUid(uid)?.ToClientUserModel();

    public ClientUserModel? GetOnlineUserModel(int index) => userList.Value!.ElementAtOrDefault(index);

    /// <summary>The next page begins after him.</summary>
    public ClientUserModel? GetUserOnlineLast() => userOnlineList.Value!.LastOrDefault();

    public void OnRefreshUserListResponse(UserListType type, IEnumerable<UserModel> users, int online, int labelled = 0)
    {
        onlineCnt.Value = online;
        deckCount = labelled;
        ClientUserModel[] all = [.. users.Select(user => new ClientUserModel(user))];
        if (ListOf(type) is { } list)
        {
            list.ForceValue = [.. all];
            return;
        }
        userOnlineListHash.Clear();
        userOnlineListHash.UnionWith(all.Select(user => user.GetUserId()));
        userOnlineList.ForceValue = [.. all];
        SetTop(all);
        Gifts.AutoSetIfNullReceiveUser();
    }

    public void OnLoadUserListResponse(LoadUserListRes res)
    {
        if (ListOf(res.LType) is { } list)
            list.ForceValue = [.. list.Value!.Concat(res.Users.Select(user => new ClientUserModel(user))).DistinctBy(user => user.GetUserId())];
        else
        {
            ClientUserModel[] added = [.. res.Users.Where(user => userOnlineListHash.Add(user.Userid)).Select(user => new ClientUserModel(user))];
            userOnlineList.Value = [.. userOnlineList.Value!, .. added];
            SetTop(userList.Value!.Concat(res.Users.Select(user => new ClientUserModel(user))));
        }
        onlineCnt.Value = res.Online;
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
                break;
            case Entered:
                var user = new ClientUserModel(notice.User);
                SetTop([.. userList.Value!, user]);
                AddOnline(user, notice.Online);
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
        userOnlineList.Value = [.. userOnlineList.Value!.Where(user => user.GetUserId() != uid)];
        SetTop([.. userList.Value!.Where(user => user.GetUserId() != uid)]);

        // Nobody takes his place by himself: the player may be tapping, and would pay for a stranger.
        if (Gifts.m_sendToUser?.GetUserId() == uid)
            Gifts.SetReceiveUser(null);
    }

    public void UpdateSkin(long userId, UserSkinInfo? skin)
    {
        foreach (var user in (IEnumerable<ClientUserModel?>)[userModel.Value, GetUserModelByUid(userId), userOnlineList.Value!.Find(user => user.GetUserId() == userId)])
            if (user?.GetUserId() == userId)
                user.SetSkin(skin);
        Seats.GetUserModelByUid(userId)?.SetSkin(skin);
    }

    /// <summary>Whoever is told of a new royal level shows it everywhere.</summary>
    public void UpdateRoyal(long userId, int newLevel)
    {
        foreach (var user in (IEnumerable<IUserModel?>)[userModel.Value, GetUserModelByUid(userId), Seats.GetUserModelByUid(userId)])
            if (user?.GetUserId() == userId)
                user.RoyalLevel = newLevel;
    }
}
