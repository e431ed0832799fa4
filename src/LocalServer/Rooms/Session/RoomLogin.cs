using System.Security.Cryptography;
using GameHall;

namespace Vorna.LocalServer;

/// <summary>The way from the hall to the chat rooms: the hall gives a token, and with it the player opens the rooms' socket.</summary>
sealed class RoomLogin(RoomConnections lines)
{
    readonly Dictionary<int, string> tokens = [];

    [HallCommand(Command.ChatRoomAuthDecode)]
    public void GiveToken(Connection from, ChatRoomAuthDecodeRequest request) => from.Send(new ChatRoomAuthDecodeResponse
    {
        AuthDecodeData = tokens[from.PlayerId] = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(24)),
    });

    [RoomCommand(Enums.Pck.Authentication, BeforeLogin = true)]
    public void LogIn(Connection from, Xclient.Auth request)
    {
        var player = (int)request.Uid;
        if (!tokens.TryGetValue(player, out var token) || !RequestCipher.SameText(token, request.Token ?? "") || from.PlayerId != 0 && from.PlayerId != player)
        {
            from.Send(Enums.Pck.Authentication, new Xclient.AuthRes { Code = RoomTicket.Unknown });
            from.Close("the token is wrong");
            return;
        }
        from.SignIn(player);
        from.Send(Enums.Pck.Authentication, new Xclient.AuthRes { Code = (int)Enums.Code.Succ });
        lines.Open(from);
    }

    [RoomCommand(Enums.Pck.Heart, BeforeLogin = true)]
    public void Beat(Connection from, Xclient.Ping beat) => from.Send(Enums.Pck.Heart, beat);

    /// <summary>Nothing is sent twice here, so there is nothing to be remembered.</summary>
    [RoomCommand(Enums.Pck.Ack)]
    static Xclient.AckRes Acknowledge(Connection from, Xclient.AckReq request) => new() { seqId = request.seqId };
}
