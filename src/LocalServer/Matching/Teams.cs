using System.Globalization;
using ChessGame;
using GameHall;
using Vorna.LocalServer.Ludo;
using Command = GameHall.Command;
using ErrorCode = GameHall.ErrorCode;
using OperateResult = GameHall.OperateResult;

namespace Vorna.LocalServer;

/// <summary>Somebody has asked a player to play with him.</summary>
sealed record InvitedToTeam(int Leader, int Guest, string Code);

/// <summary>Two against two: with a friend who joins by the team's number or an invitation, or with whoever is there.</summary>
sealed class Teams(Accounts accounts, Purse purse, Profiles profiles, PlayerCards cards, OnlinePlayers online, RunningGames games, Matching matching, Invitations invitations, MissedInvitations missed, Blocks blocks, LeavePenalties penalties, Races races, Happenings happenings)
{
    const int LowestCode = 100_000;
    const int HighestCode = 999_999;

    readonly List<Team> teams = [];

    [HallCommand(Command.Team, IsPlay = true)]
    public void Operate(Connection from, TeamRequest request)
    {
        var operation = (TeamOp)request.Op;
        var refusal = operation switch
        {
            TeamOp.Create => Create(from, request),
            TeamOp.Join => Join(from, request.teamCode),
            TeamOp.Invite => Invite(from, request.Idx2),
            TeamOp.Leave or TeamOp.Dissolve => Leave(from.PlayerId),
            TeamOp.SendOut => SendOut(from, request.Idx2),
            TeamOp.Search => Search(from),
            TeamOp.Quick => Quick(from, request),
            TeamOp.CancelSearch or TeamOp.CancelQuick => Cancel(from, operation),
            _ => ErrorCode.TeamMatchFail,
        };
        if (refusal == ErrorCode.NoneErroe)
            return;
        List<int> people = TeamOf(from.PlayerId)?.Members ?? [from.PlayerId];
        var penalty = refusal == ErrorCode.TeamMatchFailPunish ? PenaltyOf(people) * 1000 : 0;
        // Whichever of the two can't play: both have seen the seconds go by.
        var isForBoth = operation == TeamOp.Search && refusal is ErrorCode.TeamMatchFailPunish or ErrorCode.TeamMatchFailNoMoney;
        foreach (var person in isForBoth ? people : [from.PlayerId])
        {
            var answer = Refusal(operation, person, refusal);
            answer.punishTime = penalty;
            online.Send(person, answer);
        }
    }

    ErrorCode Create(Connection from, TeamRequest request)
    {
        var wish = WishOf(request, Team.Size);
        if (RefusalOf(from.PlayerId, wish) is var refusal and not ErrorCode.NoneErroe)
            return refusal;
        happenings.Tell(new WaitsElsewhere(from.PlayerId));
        string code;
        do
            code = Random.Shared.Next(LowestCode, HighestCode).ToString(CultureInfo.InvariantCulture);
        while (teams.Exists(team => team.Code == code));
        var team = new Team(code, wish, from.PlayerId);
        teams.Add(team);
        Tell(TeamOp.Create, team, team.Members);
        return ErrorCode.NoneErroe;
    }

    ErrorCode Join(Connection from, string code)
    {
        if (teams.Find(team => team.Code == code) is not { } team || blocks.Has(team.Leader, from.PlayerId))
            return ErrorCode.TeamJoinFailNotExistTeam;
        if (team.IsFull || team.IsSearching)
            return ErrorCode.TeamJoinFailFull;
        if (RefusalOf(from.PlayerId, team.Wish) is var refusal and not ErrorCode.NoneErroe)
            return refusal;
        happenings.Tell(new WaitsElsewhere(from.PlayerId));
        team.Members.Add(from.PlayerId);
        Tell(TeamOp.Join, team, team.Members);
        return ErrorCode.NoneErroe;
    }

    public bool Awaits(int player, string? code) => teams.Exists(team => team.Code == code && !team.IsFull && !team.IsSearching && !blocks.Has(team.Leader, player));

    ErrorCode Invite(Connection from, int guest)
    {
        if (TeamOf(from.PlayerId) is not { } team)
            return ErrorCode.TeamInviteFailTeamNull;
        // Another friend has come in the last moment.
        if (team.IsFull || team.IsSearching)
            return ErrorCode.TeamJoinFailFull;
        if (invitations.RefusalOf(from.PlayerId, guest) is var refusal and not ErrorCode.NoneErroe)
            return refusal;
        missed.Send(guest, new TeamInviteResponse
        {
            inviteIdx = guest,
            Player = Of(profiles.AtTable(accounts.Find(from.PlayerId)!), isCreator: true),
            gamePay = team.Wish.Stake,
            gameId = RunningGames.BoardGame,
            gameType = team.Wish.Type,
            teamCode = team.Code,
            teamType = (int)team.Wish.Teams,
        }, () => Awaits(guest, team.Code));
        happenings.Tell(new InvitedToTeam(from.PlayerId, guest, team.Code));
        return ErrorCode.NoneErroe;
    }

    /// <summary>A computer player comes into the team, or has something else to do.</summary>
    public void Answer(InvitedToTeam invitation, bool comes)
    {
        if (teams.Find(team => team.Code == invitation.Code) is not { IsFull: false } team)
            return;
        if (!comes || TeamOf(invitation.Guest) is { IsSearching: false })
        {
            online.Send(invitation.Leader, Refusal(TeamOp.Invite, invitation.Leader, ErrorCode.MatchGameFaildInmatch));
            return;
        }
        team.Members.Add(invitation.Guest);
        Tell(TeamOp.Join, team, team.Members);
    }

    /// <summary>Without the one who made it a team ends.</summary>
    ErrorCode Leave(int player)
    {
        if (TeamOf(player) is not { } team)
            return ErrorCode.TeamMatchFailNotExistTeam;
        if (team.IsSearching)
        {
            EndSearch(player);
            return ErrorCode.NoneErroe;
        }
        if (player == team.Leader)
        {
            teams.Remove(team);
            Tell(TeamOp.Dissolve, team, team.Members);
            return ErrorCode.NoneErroe;
        }
        team.Members.Remove(player);
        Tell(TeamOp.Leave, team, [.. team.Members, player]);
        return ErrorCode.NoneErroe;
    }

    /// <summary>Nothing is left to do when he has just gone by himself.</summary>
    ErrorCode SendOut(Connection from, int player)
    {
        if (TeamOf(from.PlayerId) is not { IsSearching: false } team || team.Leader != from.PlayerId || player == team.Leader)
            return ErrorCode.TeamMatchFail;
        if (team.Members.Remove(player))
            Tell(TeamOp.SendOut, team, [.. team.Members, player]);
        return ErrorCode.NoneErroe;
    }

    ErrorCode Search(Connection from)
    {
        if (TeamOf(from.PlayerId) is not { IsSearching: false } team || team.Leader != from.PlayerId)
            return ErrorCode.TeamMatchFail;
        // His partner has gone in the last moment, and the team waits for another one.
        if (!team.IsFull)
            return ErrorCode.MatchGameFaildPlayerNum;
        int[] people = [.. team.Members.Where(member => accounts.Find(member) != null)];
        if (people.Any(member => RefusalOf(member, team.Wish) != ErrorCode.NoneErroe))
            return ErrorCode.TeamMatchFailNoMoney;
        if (PenaltyOf(people) > 0)
            return ErrorCode.TeamMatchFailPunish;
        var connections = people.Select(online.Find).OfType<Connection>().ToArray();
        if (connections.Length < people.Length)
            return ErrorCode.TeamMatchFail;
        team.IsSearching = true;
        Tell(TeamOp.Search, team, team.Members);
        matching.Join(team.Wish, connections, team.Members.Except(people).Select(cards.AtTable).FirstOrDefault());
        return ErrorCode.NoneErroe;
    }

    /// <summary>Nobody searches on alone. False when there was nothing to end, as after the game has begun.</summary>
    bool EndSearch(int player)
    {
        if (TeamOf(player) is not { IsSearching: true } team)
            return false;
        teams.Remove(team);
        if (!matching.Leave(other => team.Members.Contains(other.PlayerId), team.Wish))
            return false;
        Tell(TeamOp.CancelSearch, team, [player]);
        Tell(TeamOp.CancelSearch, team, team.Members.Where(member => member != player), ErrorCode.TeamMatchFailCanceled);
        return true;
    }

    ErrorCode Quick(Connection from, TeamRequest request)
    {
        var wish = WishOf(request, 1);
        if (RefusalOf(from.PlayerId, wish) is var refusal and not ErrorCode.NoneErroe)
            return refusal;
        if (PenaltyOf([from.PlayerId]) > 0)
            return ErrorCode.TeamMatchFailPunish;
        happenings.Tell(new WaitsElsewhere(from.PlayerId));
        matching.Join(wish, from);
        return ErrorCode.NoneErroe;
    }

    /// <summary>Whoever waits for nothing is told the same: his window closes.</summary>
    ErrorCode Cancel(Connection from, TeamOp operation)
    {
        if (!EndSearch(from.PlayerId) && (matching.Leave(other => other == from) || !games.IsPlaying(from.PlayerId)))
            from.Send(new TeamResponse { Op = (int)operation, Idx = from.PlayerId, teamCode = "" });
        return ErrorCode.NoneErroe;
    }

    /// <summary>While a race for teams is on, each of their games belongs to it, whichever way they have come.</summary>
    TableWish WishOf(TeamRequest request, int together) =>
        new(request.gameType, GameRules.MaxPlayers, request.gamePay, TableMode.Team, together, races.IsForTeams ? TeamType.New : TeamType.Classic);

    ErrorCode RefusalOf(int player, TableWish wish) =>
        !GameRules.Has((RoomType)wish.Type) || !Stakes.Has(wish.Stake) ? ErrorCode.MatchGameFaildWronginfo
        : games.IsPlaying(player) ? ErrorCode.MatchGameFaildInmatch
        : purse.BalanceOf(player).Coins < wish.Stake ? ErrorCode.NoMoney
        : ErrorCode.NoneErroe;

    /// <summary>The server second from which on all of them may play; 0 when they may now.</summary>
    long PenaltyOf(IEnumerable<int> players) => players.Max(penalties.EndOf) ?? 0;

    public bool Has(int player) => TeamOf(player) != null;

    Team? TeamOf(int player) => teams.Find(team => team.Members.Contains(player));

    [Hears]
    void Leave(WentOffline gone) => Leave(gone.Player);

    /// <summary>He comes on another line, while that on which he was in the team still seemed to stand.</summary>
    [Hears]
    void Leave(LoggedIn again) => Leave(again.Player);

    [Hears]
    void Leave(WaitsElsewhere gone) => Leave(gone.Player);

    /// <summary>Nobody searches on, or waits, for a partner who plays something else.</summary>
    [Hears]
    void Leave(BeganGame game) => Leave(game.Player);

    /// <param name="reason">Why somebody's search is over who hasn't ended it.</param>
    void Tell(TeamOp operation, Team team, IEnumerable<int> people, ErrorCode reason = ErrorCode.NoneErroe)
    {
        foreach (var person in people)
        {
            var message = Reply(operation, person, team.Wish);
            message.Code = reason;
            message.teamCode = teams.Contains(team) && team.Members.Contains(person) ? team.Code : "";
            message.Players.AddRange(team.Members.Select(member => Of(cards.AtTable(member)!, member == team.Leader)));
            online.Send(person, message);
        }
    }

    public static TeamResponse Reply(TeamOp operation, int player, TableWish wish) => new()
    {
        Op = (int)operation,
        Idx = player,
        gameId = RunningGames.BoardGame,
        gameType = wish.Type,
        gamePay = wish.Stake,
        playerNum = wish.Seats,
        teamCode = "",
        teamType = (int)wish.Teams,
    };

    public static TeamResponse Refusal(TeamOp operation, int player, ErrorCode code) =>
        new() { Result = OperateResult.Failed, Code = code, Op = (int)operation, Idx = player };

    public static TeamPlayerShowInfo Of(TablePlayer player, bool isCreator = false) => new()
    {
        Idx = player.Id,
        faceId = player.Look.Frame,
        nikeName = player.Name,
        faceUrl = player.FaceUrl,
        Country = player.Country,
        Level = player.Level,
        Viplevel = player.VipLevel,
        vipLevel2 = player.VipLevel,
        nobleLevel = player.RoyalLevel,
        dynamicHeaderUrl = player.MovingFace,
        useSkinProto = player.Look.Skins,
        Sex = player.Sex,
        prettyId = player.Id,
        teamCreator = isCreator,
    };
}
