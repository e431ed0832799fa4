using Vorna.Engine;

namespace Vorna;

/// <summary>A line of the chat at a table, shown in a list that uses its rows again.</summary>
public abstract class ChatMsgBase : Component
{
    public abstract void SetItemData(GameChatMsg itemData, int itemIndex);

    /// <summary>Whose line it is, as long as the room remembers him.</summary>
    protected static LDPlayerInfo? SenderOf(GameChatMsg line) => LDGameManager.Inst.PlayerHistorys.GetValueOrDefault(line.userId);
}
