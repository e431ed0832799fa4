using Web;

namespace Vorna.LocalServer;

/// <summary>What the rooms' web service tells: which rooms there are, and what one of them is like.</summary>
sealed class RoomLists(Rooms rooms, RoomBook book, HouseRooms house, Accounts accounts, Profiles profiles, RoomPrivacy privacy, Nights nights, ServerClock clock, RoomProgress progress, ComputerPlayers computers,
    RoomChatRules rules, RoomKinds kinds, RoomFees fees, RoomWardrobe things, GuestTalk talk, RoomGivers givers, StarsOfTheWeek stars, RoomWheels wheels, RoomBingos bingos, RedPacks packs)
{
    const int Following = 1, Joined = 2;

    /// <summary>The first of the marks in the lists.</summary>
    const int Official = 1;
    const int LongestKeyword = 100;

    /// <summary>Where a banner leads.</summary>
    const int ToPage = 0, ToRoom = 1;

    const int PageSize = 20;
    const int MostFound = 50;

    /// <summary>Of so many people somebody can ask at once in which rooms they are: more than anybody has friends.</summary>
    const int MostAsked = 1000;

    [RoomApi(RoomApiProtocal.RoomLabels)]
    public RespLabelList Labels(int player, ReqLabel request)
    {
        var language = accounts.LanguageOf(player);
        return new RespLabelList { LabelLists = [.. house.Labels.Select((label, place) => new Label { Id = place + 1, Name = label.In(language), Sort = place })] };
    }

    [RoomApi(RoomApiProtocal.RoomBanner)]
    public RespBannerList Announce(int player, ReqBannerList request)
    {
        var answer = new RespBannerList();
        var language = accounts.LanguageOf(player);
        foreach (var banner in house.Banners)
        {
            var room = rooms.All.FirstOrDefault(room => room.Name == banner.Room);
            if (room != null || banner.Page.Length > 0)
                answer.BannerLists.Add(new Banner
                {
                    Id = answer.BannerLists.Count + 1,
                    ImageUrl = house.AddressOf(banner),
                    JumpType = room == null ? ToPage : ToRoom,
                    Url = room == null ? house.PageOf(banner) : $"{room.Id}",
                    Type = banner.Type,
                    Title = banner.Title.In(language),
                    Text = banner.Text.In(language),
                });
        }
        return answer;
    }

    /// <summary>Whether the lists of rooms have a sign that leads to the events.</summary>
    [RoomApi(RoomApiProtocal.activity_icon)]
    public RespActivityIcon TellSign(int player, ReqActivityIcon request) => new() { Visible = true };

    [RoomApi(RoomApiProtocal.RoomActivity)]
    public RespRoomActivity TellActivities(int player, ReqRoomActivity request)
    {
        var language = accounts.LanguageOf(player);
        return new RespRoomActivity
        {
            RoomIdx = request.RoomIdx,
            ActivityLists = [.. house.Activities.Select((activity, place) => new RoomActivity
            {
                Id = place + 1,
                Title = activity.Title.In(language),
                Description = activity.Text.In(language),
                ImgUrl = house.AddressOf(activity),
                Url = house.PageOf(activity),
            })],
        };
    }

    /// <summary>Rooms in which people are, and in which he understands them, go before the others, those of his country first.</summary>
    IEnumerable<Room> Popular(int player, int country)
    {
        var language = accounts.LanguageOf(player);
        return rooms.All.OrderByDescending(room => room.Count > 0).ThenByDescending(room => talk.NumberOf(room) == language)
            .ThenByDescending(room => room.Country == country && room.Country != Countries.World).ThenByDescending(room => room.Count * (100 + kinds.Of(room).Rank));
    }

    [RoomApi(RoomApiProtocal.RoomListPopular)]
    public RespRoomList ListPopular(int player, ReqRoomList request)
    {
        var answer = PageOf(player, request, Popular(player, request.Country));
        // Reports of visits say from which list somebody came.
        answer.SessionId = $"popular {clock.Seconds}";
        return answer;
    }

    /// <summary>He is led into the first of them.</summary>
    [RoomApi(RoomApiProtocal.RoomRecommendFirst)]
    public RespRoomList ListOpen(int player, ReqRoomList request) => PageOf(player, request, Popular(player, request.Country).Where(room => book.MayEnter(player, room)));

    /// <summary>Rooms that he could follow: none to which he belongs already, or that bars him.</summary>
    [RoomApi(RoomApiProtocal.RoomListRecommended)]
    public RespRoomList ListRecommended(int player, ReqRoomList request) =>
        PageOf(player, request, Popular(player, request.Country).Where(room => book.RoleOf(player, room) == RoomRole.Visitor && !book.Follows(player, room) && book.MayEnter(player, room)));

    [RoomApi(RoomApiProtocal.RoomListNew)]
    public RespRoomList ListNew(int player, ReqRoomList request) => PageOf(player, request, rooms.All.OrderByDescending(room => room.Id));

    [RoomApi(RoomApiProtocal.list_outstanding)]
    public RespRoomList ListOutstanding(int player, ReqRoomList request) =>
        PageOf(player, request, rooms.All.Where(room => room.Official > 0 || book.CountJoined(room) > 0).OrderByDescending(book.CountJoined).ThenByDescending(room => room.Official));

    [RoomApi(RoomApiProtocal.RoomListJoined)]
    public RespRoomList ListJoined(int player, ReqRoomList request) => PageOf(player, request, Known(book.JoinedBy(player)));

    [RoomApi(RoomApiProtocal.list_follow)]
    [RoomApi(RoomApiProtocal.RoomFlistFollow)]
    public RespRoomList ListFollowed(int player, ReqRoomList request) => PageOf(player, request, Known(book.FollowedBy(player)));

    /// <summary>The feed begins again after the last room, and with those in which he understands the others.</summary>
    [RoomApi(RoomApiProtocal.list_waterfall)]
    public RespWaterfallList ListFeed(int player, ReqRoomList request)
    {
        const int size = 10;
        var language = accounts.LanguageOf(player);
        var all = rooms.All.Where(room => room.IsInFeed && book.MayEnter(player, room)).OrderByDescending(room => room.Count > 0).ThenByDescending(room => talk.NumberOf(room) == language).ThenByDescending(room => room.Count).ToArray();
        var pages = Math.Max(1, (all.Length + size - 1) / size);
        var page = Math.Max(0, request.Page) % pages;
        return new RespWaterfallList
        {
            Page = page + 1,
            RoomLists = [.. all.Skip(page * size).Take(size)
                .Select(room => new WaterfallCell { RoomId = room.Id, PrettyId = room.Id, Image = house.AddressOf(room.Cover), Name = room.Name })],
        };
    }

    IEnumerable<Room> Known(IEnumerable<long> ids) => ids.Select(rooms.Find).OfType<Room>();

    RespRoomList PageOf(int player, ReqRoomList request, IEnumerable<Room> found)
    {
        var page = Math.Max(1, request.Page);
        return new RespRoomList { SessionId = "", Page = page, RoomLists = [.. found.Skip((page - 1) * PageSize).Take(PageSize).Select(room => ViewOf(room, player))] };
    }

    public RoomView ViewOf(Room room, int player)
    {
        var view = new RoomView
        {
            RoomId = room.Id,
            Image = house.AddressOf(room.Cover),
            Type = kinds.TypeOf(room),
            Tag = room.Label,
            Country = room.Country,
            Name = room.Name,
            Notice = room.Notice,
            OnlineCnt = room.Count,
            Official = room.Official,
            PrettyId = room.Id,
            Role = (int)book.RoleOf(player, room),
            Score = progress.ScoreOf(room, player),
            RoomMode = room.Layout,
            Level = progress.LevelOf(room),
            MgName = room.ClubName,
            Frame = things.FrameOf(room),
            memberRanking = givers.BestPlaceOf(room),
            WeekStarUser = room.Guests.FirstOrDefault(guest => stars.IsFirst(guest.Person.Id))?.Person.Id ?? 0,
        };
        Add(GameInRoom.GameTurnTable, wheels.IsOnIn(room));
        Add(GameInRoom.GameTraditionalBingo, bingos.IsOnIn(room));
        Add(GameInRoom.GameRedPack, packs.IsOnIn(room));
        return view;

        void Add(GameInRoom game, bool isOn)
        {
            if (isOn)
                view.GameInRooms.Add(game);
        }
    }

    [RoomApi(RoomApiProtocal.RoomOnline)]
    public RespRoomOnlineCnt CountOpen(int player, ReqRoomOnlineCnt request) => new() { Count = rooms.All.Count(static room => room.Count > 0) };

    [RoomApi(RoomApiProtocal.RoomRoomInfo)]
    public RespRoomInfo Describe(int player, ReqRoomInfo request) => rooms.Find(request.RoomIdx) is not { } found
        ? new RespRoomInfo()
        : new RespRoomInfo
        {
            RoomId = found.Id,
            Image = house.AddressOf(found.Cover),
            Type = kinds.TypeOf(found),
            Tag = found.Label,
            Country = found.Country,
            Region = talk.NumberOf(found),
            Name = found.Name,
            Notice = found.Notice,
            OnlineCnt = found.Count,
            Official = found.Official,
            Followed = book.RoleOf(player, found) != RoomRole.Visitor ? Joined : book.Follows(player, found) ? Following : 0,
            IsHost = found.Owner == player ? 1 : 0,
            Level = progress.LevelOf(found),
            Exp = progress.StandOf(found).Points,
            ExpLevelMax = progress.StandOf(found).Needed,
            MemberCnt = book.CountMembers(found) + 1,
            Dues = fees.For(player, found),
            MgName = found.ClubName,
            MgNameEdit = found.Owner == player && OwnRooms.MayNameClub(found, clock.Now),
            BlacklistManage = found.AdminRights.HasFlag(RoomRights.Blacklist) ? 1 : 0,
            Audio8On = true,
            AudioShowOn = true,
            GameLiveOn = true,
            WaterfallOn = found.IsInFeed,
            PrettyId = found.Id,
            RoomModeAvailables = [Room.Six, Room.Voice, Room.Stage, Room.Watch, Room.Recreation],
            NewbieTabOn = true,
            ChatMgrOn = true,
            CommunityOn = 1,
            AuctionOn = 1,
            ChatLimitLevel = (int)rules.LimitOf(found),
        };

    [RoomApi(RoomApiProtocal.RoomBrief)]
    public RespRoomBrief DescribeBriefly(int player, ReqRoomBrief request) => (rooms.Find(request.RoomId) ?? rooms.OwnedBy((int)request.RoomId)) is not { } found
        ? new RespRoomBrief()
        : new RespRoomBrief
        {
            RoomId = found.Id,
            PrettyId = found.Id,
            Name = found.Name,
            Image = house.AddressOf(found.Cover),
            Level = progress.LevelOf(found),
            MemberCnt = book.CountMembers(found) + 1,
            View = ViewOf(found, player),
        };

    [RoomApi(RoomApiProtocal.mic_swap_config)]
    public static RespMicSwapConfig TellSwaps(int player, ReqMicSwapConfig request) => new() { MicSwapOn = RespMicSwapConfig.Status.On };

    /// <summary>Nothing is called by more than that.</summary>
    static string Wanted(string? keyword) => (keyword ?? "").Trim() is { Length: <= LongestKeyword } wanted ? wanted : "";

    [RoomApi(RoomApiProtocal.SearchRoom)]
    public SearchRoomRsp Search(int player, SearchRoomReq request)
    {
        var wanted = Wanted(request.Keyword);
        var number = Digits.Plain(wanted);
        return new SearchRoomRsp
        {
            Datas = [.. rooms.All
                .Where(room => wanted.Length > 0 && (room.Name.Contains(wanted, StringComparison.OrdinalIgnoreCase) || $"{room.Id}" == number))
                .Take(MostFound)
                .Select(room => new SearchRoomView
                {
                    barId = room.Id,
                    barIdx = room.Id,
                    Name = room.Name,
                    barType = kinds.TypeOf(room),
                    barImage = house.AddressOf(room.Cover),
                    onlineNum = room.Count,
                    countryId = room.Country,
                    barLevel = progress.LevelOf(room),
                    isOfficial = room.Official == Official,
                    prettyId = room.Id,
                })],
        };
    }

    [RoomApi(RoomApiProtocal.SearchUser)]
    public SearchUserRsp SearchPeople(int player, SearchUserReq request)
    {
        var wanted = Wanted(request.Keyword);
        var number = Digits.Plain(wanted);
        var found = accounts.Search(wanted, MostFound).Select(profiles.AtTable)
            .Concat(computers.All().Where(person => wanted.Length > 0 && (person.Name.Contains(wanted, StringComparison.OrdinalIgnoreCase) || $"{person.Id}" == number)));
        return new SearchUserRsp
        {
            Datas = [.. found.Take(MostFound).Select(person => new UserView
            {
                Id = person.Id,
                Name = person.Name,
                Sex = person.Sex,
                headerUrl = person.FaceUrl,
                dynamicHeaderUrl = person.MovingFace,
                prettyId = person.Id,
                SkinId = person.Look.Frame,
                ColorfulNickname = person.Look.Skins.colorfulNickname,
            })],
        };
    }

    // Where somebody is

    [RoomApi(RoomApiProtocal.UserCurrentRoom)]
    public RespUserCurrentRoom Find(int player, ReqUserCurrentRoom request) => Find(player, request.UserId);

    [RoomApi(RoomApiProtocal.CurrentRoomMulti)]
    public RespMultiUserCurrentRoom FindAll(int player, ReqMultiUserCurrentRoom request) =>
        new() { Lists = [.. (request.UserIds ?? []).Take(MostAsked).Select(other => Find(player, other))] };

    /// <summary>Without a name for somebody who is in no room, sleeps, or doesn't want to be found.</summary>
    RespUserCurrentRoom Find(int player, long other) =>
        rooms.GuestOf((int)other) is { LooksIn: false } guest && (other == player || !privacy.Hides((int)other) && !(guest.Person.IsComputer && nights.IsAsleep((int)other)))
            ? new RespUserCurrentRoom { UserId = other, RoomId = guest.Room.Id, RoomName = guest.Room.Name }
            : new RespUserCurrentRoom { UserId = other, RoomName = "" };
}
