namespace Vorna.LocalServer;

/// <summary>
/// Marks a method <c>void Name(Connection from, TMessage message)</c> that answers one command of one socket.
/// It runs on the thread of play and may be <c>async void</c>: what it awaits holds nobody up.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public abstract class HandlerAttribute(SocketKind socket, int command, bool isPackaged) : Attribute
{
    public SocketKind Socket => socket;
    public int Command => command;
    public bool IsPackaged => isPackaged;

    /// <summary>The command as its protocol names it.</summary>
    public Enum Name => NameOf(socket, command, isPackaged);

    /// <summary>Also answered to connections that have not signed in.</summary>
    public bool BeforeLogin { get; init; }

    /// <summary>The same message may bring another present each time.</summary>
    public bool GivesAgain { get; init; }

    /// <summary>It changes a game, which lies in memory and can't be taken back: what it books stands or waits by itself, as when the clock plays.</summary>
    public bool IsPlay { get; init; }

    public static Enum NameOf(SocketKind socket, int command, bool isPackaged) => socket switch
    {
        _ when isPackaged => (MessageTypeV2)command,
        SocketKind.Hall => (GameHall.Command)command,
        SocketKind.Game => (ChessGame.Command)command,
        _ => (Enums.Pck)command,
    };
}

public sealed class HallCommandAttribute(GameHall.Command command) : HandlerAttribute(SocketKind.Hall, (int)command, false);

/// <summary>A newer hall message, which travels in an envelope.</summary>
public sealed class HallMessageAttribute(MessageTypeV2 type) : HandlerAttribute(SocketKind.Hall, (int)type, true);

public sealed class GameCommandAttribute(ChessGame.Command command) : HandlerAttribute(SocketKind.Game, (int)command, false);

/// <summary>A message of the gateway socket, which serves the smaller games. All of them travel in an envelope.</summary>
public sealed class GatewayMessageAttribute(MessageTypeV2 type) : HandlerAttribute(SocketKind.Gateway, (int)type, true);

/// <summary>A command of the chat rooms. Its method gets the guest and returns the answer, as <see cref="RoomCalls"/> says.</summary>
public sealed class RoomCommandAttribute(Enums.Pck command) : HandlerAttribute(SocketKind.Room, (int)command, false)
{
    public Enums.Pck Pck => command;

    /// <summary>Also for those who only look into the room from the feed.</summary>
    public bool WhileLookingIn { get; init; }
}
