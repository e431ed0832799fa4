using ChessGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>Things to collect during an event.</summary>
public sealed class ActPropsCtrl : Component
{
    public void BeforeClose()
    {
    }
}

/// <summary>Captures in a row.</summary>
public sealed class ComboCtrl : Component
{
    public void ShowCombo(int num)
    {
    }
}

/// <summary>What spectators write flies over the board.</summary>
public sealed class BulletChat : Component
{
    public void AddMessage(GameRoomPlayerChatToAllRequestAndResponse res)
    {
    }

    public void AddMessage(ChatGift gift, int senderId, bool noble)
    {
    }

    public void RecycleAll()
    {
    }
}

/// <summary>The chat of the spectators.</summary>
public sealed class LudoChat : Component;

/// <summary>The voice channel of a game.</summary>
public sealed class GameChatRoomInfo
{
    /// <summary>Missing until the channel is joined.</summary>
    public string? token;
}
