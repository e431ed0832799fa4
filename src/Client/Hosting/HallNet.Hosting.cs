using GameHall;

namespace Vorna;

// Tables of the board game and rounds of bingo that somebody hosts, and the friends whom he calls there.
public sealed partial class HallNet
{
    public void SendVipRoomRequest(int op, VipRoomRequestData? data, bool isBingo)
    {
        var request = new VipRoomRequest { Idx = OwnId, Op = op, gameId = (int)(isBingo ? GameID.BINGO : GameID.LUDO) };
        if (data != null)
            Fill(request, op, data, isBingo);
        // His stake lies at the table that he leaves. Friends wait for him at the one to which they have called him, unless he has gone elsewhere, and at the one where
        // he plays again, unless he has left the lobby before he had his seat.
        if (op == VipRoomOperation.Leave)
            Ask(Command.VipRoom, request);
        else if (op == VipRoomOperation.Join && data is { idx2: 1 })
            Ask(Command.VipRoom, request, CanShowInvite);
        else if (op == VipRoomOperation.PlayAgain)
            Ask(Command.VipRoom, request, () => UIManager.Inst.ExistUIInScene(isBingo ? UIDataMgr.UIVipBingoRoom : UIDataMgr.UIVipRoom));
        else
            SendMsg(Command.VipRoom, request);
    }

    static void Fill(VipRoomRequest request, int op, VipRoomRequestData data, bool isBingo)
    {
        switch (op)
        {
            case VipRoomOperation.Create:
                request.gameGroup = data.gameGroup;
                request.gameType = data.gametype;
                request.gamePay = data.gamepay;
                request.playerNum = data.playernum;
                request.isPrivate = data.isprivate;
                request.Visibility = data.visibility;
                if (isBingo)
                {
                    FillCards(request, data);
                }
                else
                {
                    request.Block = data.block;
                    request.Undo = data.undo;
                }
                break;
            case VipRoomOperation.Join:
                request.roomId = data.roomid;
                request.gamePay = data.gamepay;
                FillStool(request, data);
                if (data.idx2 == 1)
                    request.Idx2 = 1;
                if (isBingo)
                    FillCards(request, data);
                break;
            case VipRoomOperation.Leave or VipRoomOperation.Start or VipRoomOperation.Search:
                request.roomId = data.roomid;
                break;
            case VipRoomOperation.RemovePlayer or VipRoomOperation.Invite:
                request.roomId = data.roomid;
                request.Idx2 = data.idx2;
                break;
            case VipRoomOperation.Followed:
                request.roomIds = data.roomids;
                break;
            case VipRoomOperation.Chat:
                request.roomId = data.roomid;
                request.chatMsg = data.chatmsg;
                break;
            case VipRoomOperation.ChangeSeat:
                request.Stool = data.stool;
                break;
            case VipRoomOperation.PlayAgain:
                request.roomId = data.roomid;
                FillStool(request, data);
                break;
        }
    }

    static void FillStool(VipRoomRequest request, VipRoomRequestData data)
    {
        if (data.stool != -1)
            request.Stool = data.stool;
    }

    static void FillCards(VipRoomRequest request, VipRoomRequestData data)
    {
        request.Cards = data.cards;
        request.Degree = data.degree;
    }

    // Friends at a table

    public void SendVipFriendList()
    {
        if (GameData.Inst.friendList.gameFriends.Count > 0)
            KeepSeats();
    }

    /// <summary>While a host chooses whom he calls to his table, nobody of the house sits down there. He hears which of his friends are free.</summary>
    public void KeepSeats() =>
        Ask(Command.VipRoomInviteList, new VipRoomInviteListRequest { Idx = OwnId, inviteMemberIdxs = [.. GameData.Inst.friendList.gameFriends.Select(static friend => friend.Idx)] });

    /// <summary>Invites a player to the own private table.</summary>
    public void OnMessageInviteGame(int inviteID, long roomID, int gameID, GameType gametype, GameGroup gamegroup) => SendMsg(Command.InviteGame, new MessageInviteGame
    {
        Player = PlayerData.Inst.m_playershowInfo,
        inviteIdx = inviteID,
        Roomid = roomID,
        gameId = gameID,
        gameType = gametype,
        gameGroup = gamegroup,
    });

    /// <summary>Sits down by its number at the private table at which a friend waits for him.</summary>
    public void OnJoinGameRequest(long roomid)
    {
        MatchLogic.Inst.WantsTable = true;
        Ask(Command.JoinGame, new JoinGameRequest { Idx = OwnId, prettyId = roomid, gameId = (int)GameID.LUDO, isCanRePlay = 1 }, CanShowInvite);
    }
}
