using GameHall;

namespace Vorna.LocalServer;

/// <summary>Asks, answers and lists of friends. Both sides hear at once what changes between them, and where the other one is.</summary>
sealed class Friends(Friendships friendships, Blocks blocks, PlayerCards cards, Closeness closeness, Nights nights, Accounts accounts, OnlinePlayers online, LateBookings late, ServerClock clock)
{
    /// <summary>They are there also when the disk has no room for what has changed between them.</summary>
    [HallCommand(Command.FriendList, IsPlay = true)]
    public void TellFriends(Connection from, FriendListRequest request)
    {
        from.Send(friendships.LimitOf(from.PlayerId));
        var answer = new FriendListResponse();
        late.Book(() => closeness.Settle(from.PlayerId));
        var friends = friendships.FriendsOf(from.PlayerId);
        nights.KeepCompany(friends);
        answer.playerLists.AddRange(cards.Of(friends).Select(card => closeness.Describe(card, from.PlayerId)));
        answer.intimacyUpdateLevels.AddRange(closeness.NewsFor(from.PlayerId));
        from.Send(answer);
        if (answer.intimacyUpdateLevels.Count > 0)
            late.Book(() => closeness.ForgetNews(from.PlayerId));
    }

    [HallCommand(Command.FriendAddmsgList)]
    public void TellRequests(Connection from, FriendAddListRequest request)
    {
        from.Send(new FriendAddListResponse
        {
            msgLists = [.. friendships.RequestsTo(from.PlayerId).Where(asked => cards.Of(asked.Asker) != null && !blocks.Has(asked.Asker, from.PlayerId))
                .Select(asked => Question(asked.Asker, from.PlayerId, asked.Time))],
        });
    }

    [HallCommand(Command.PlayerRecent)]
    public void TellRecent(Connection from, PlayerRecentRequest request)
    {
        from.Send(new PlayerRecentResponse { playerLists = [.. cards.Of(friendships.RecentOf(from.PlayerId))] });
    }

    /// <summary>Two who ask each other are friends at once.</summary>
    [HallCommand(Command.FriendAddMsg)]
    public void Ask(Connection from, AddFriendMsgRequest request)
    {
        var other = request.Toidx != 0 ? request.Toidx : request.prettyId is > 0 and <= int.MaxValue ? (int)request.prettyId : 0;
        var refusal = RefusalOf(from.PlayerId, other);
        if (refusal != ErrorCode.NoneErroe)
        {
            from.Send(new AddFriendMsgResponse { Fromidx = from.PlayerId, Toidx = other, Result = OperateResult.Failed, Code = refusal });
            return;
        }
        // He wants to hear of him again, or the other one's yes would be refused.
        blocks.TakeBack(from.PlayerId, other);
        if (friendships.HasAsked(other, from.PlayerId))
        {
            // He can have found other friends since he asked.
            if (friendships.IsFull(other))
            {
                from.Send(new AddFriendResponse { Result = OperateResult.Failed, Code = ErrorCode.AddFriendFaildOutlimitTo, Player = cards.Of(other), opId = from.PlayerId });
                return;
            }
            friendships.Join(from.PlayerId, other);
            return;
        }
        var question = Question(from.PlayerId, other, clock.Milliseconds);
        from.Send(question);
        if (!friendships.HasAsked(from.PlayerId, other))
            online.Send(other, question);
        friendships.Ask(from.PlayerId, other);
    }

    /// <summary>One of the server's own people asks, or somebody who gives something with it.</summary>
    [Hears]
    void Ask(WantsFriendship wish)
    {
        if (RefusalOf(wish.Asker, wish.Asked) != ErrorCode.NoneErroe || friendships.HasAsked(wish.Asker, wish.Asked))
            return;
        blocks.TakeBack(wish.Asker, wish.Asked);
        online.Send(wish.Asked, Question(wish.Asker, wish.Asked, clock.Milliseconds));
        friendships.Ask(wish.Asker, wish.Asked);
    }

    [HallCommand(Command.FriendAdd)]
    public void Accept(Connection from, AddFriendRequest request)
    {
        var refusal = friendships.AreFriends(from.PlayerId, request.Idx) ? ErrorCode.AddFriendFaildAdded
            : !friendships.HasAsked(request.Idx, from.PlayerId) ? ErrorCode.AddFriendMsgFaildWrongid
            : blocks.Has(request.Idx, from.PlayerId) ? ErrorCode.SetInfoFaildForbidden
            : friendships.IsFull(from.PlayerId) ? ErrorCode.AddFriendFaildOutlimit
            : friendships.IsFull(request.Idx) ? ErrorCode.AddFriendFaildOutlimitTo
            : ErrorCode.NoneErroe;
        if (refusal == ErrorCode.NoneErroe)
        {
            blocks.TakeBack(from.PlayerId, request.Idx);
            friendships.Join(from.PlayerId, request.Idx);
        }
        else
            from.Send(new AddFriendResponse { Result = OperateResult.Failed, Code = refusal, Player = cards.Of(request.Idx), opId = from.PlayerId });
    }

    [HallCommand(Command.FriendReject)]
    public void Reject(Connection from, RejectFriendRequest request)
    {
        if (friendships.ForgetRequest(request.Idx, from.PlayerId))
            online.Send(request.Idx, new RejectFriendResponse { Idx = from.PlayerId });
        from.Send(new RejectFriendResponse { Idx = request.Idx, Result = OperateResult.Success });
    }

    [HallCommand(Command.FriendDel)]
    public void Part(Connection from, DelFriendRequest request)
    {
        if (friendships.Part(from.PlayerId, request.Idx))
        {
            from.Send(new DelFriendResponse { Player = cards.Of(request.Idx) });
            online.Send(request.Idx, new DelFriendResponse { Player = cards.Of(from.PlayerId) });
        }
        else
            from.Send(new DelFriendResponse { Result = OperateResult.Failed, Code = ErrorCode.DelFriendFaildDeled, Player = cards.Of(request.Idx) });
    }

    [Hears]
    void TellBoth(BecameFriends friends)
    {
        online.Send(friends.Closer, new AddFriendResponse { Player = cards.Of(friends.Other), opId = friends.Closer });
        online.Send(friends.Other, new AddFriendResponse { Player = cards.Of(friends.Closer), opId = friends.Closer });
    }

    [Hears]
    void TellPlace(CameOnline now) => TellPlace(now.Player);

    [Hears]
    void TellPlace(WentOffline now) => TellPlace(now.Player);

    [Hears]
    void TellPlace(WokeUp now) => TellPlace(now.Player);

    [Hears]
    void TellPlace(BeganGame now) => TellPlace(now.Player);

    [Hears]
    void TellPlace(LeftGame now) => TellPlace(now.Player);

    [Hears]
    void TellPlace(EnteredRoom now) => TellPlace(now.Guest.Person.Id);

    [Hears]
    void TellPlace(LeftRoom now) => TellPlace(now.Guest.Person.Id);

    /// <summary>Those whom the server plays have left their rooms for it, and are free again.</summary>
    [Hears]
    void TellPlace(Ludo.TableEnded ended)
    {
        foreach (var player in ended.Table.Request.Players.Where(static player => player.IsComputer))
            TellPlace(player.Id);
    }

    /// <summary>They have his name and face before them, in a list or over their conversation.</summary>
    [Hears]
    void TellLook(ChangedProfile now) => TellPlace(now.Player);

    void TellPlace(int player)
    {
        foreach (var friend in friendships.FriendsOf(player).Where(online.Has))
            online.Send(friend, new PlayerInfoResponse { Player = closeness.Describe(cards.Of(player)!, friend) });
    }

    ErrorCode RefusalOf(int asker, int other) =>
        other == asker || cards.Of(other) == null ? ErrorCode.AddFriendMsgFaildWrongid
        : blocks.Has(other, asker) ? ErrorCode.SetInfoFaildForbidden
        : friendships.AreFriends(asker, other) ? ErrorCode.AddFriendMsgFaildAdded
        : friendships.IsFull(asker) ? ErrorCode.AddFriendFaildOutlimit
        : accounts.Find(other) != null && friendships.RequestsTo(other).Count >= Friendships.MostRequests ? ErrorCode.AddFriendMsgFaildOutlimit
        : ErrorCode.NoneErroe;

    AddFriendMsgResponse Question(int asker, int asked, long time) => new()
    {
        Fromidx = asker,
        Toidx = asked,
        Player = cards.Of(asker),
        createTime = time,
    };
}
