using Vorna;
using Web;

namespace ChatRoom;

/// <summary>The game in which a room guesses a number.</summary>
public sealed class GuessedNumberLogic : SingletonLogic<GuessedNumberLogic, GuessedNumberData>;

public sealed class GuessedNumberData
{
    /// <summary>Whether there is such a game here.</summary>
    public readonly BindProperty<RespRoomGuessGameConfig> config = new();
}
