using Vorna.Engine;

namespace Vorna;

/// <summary>A line of the chat at a table, shown in a list that uses its rows again.</summary>
public abstract class ChatMsgBase : Component
{
    public abstract void SetItemData(GameChatMsg itemData, int itemIndex);

    /// <summary>Whose line it is, as long as the room remembers him.</summary>
    protected static LDPlayerInfo? SenderOf(GameChatMsg line) => LDGameManager.Inst.PlayerHistorys.GetValueOrDefault(line.userId);
}

/// <summary>A list that shows what is said.</summary>
static class ChatLines
{
    public static void ShowLines(this List list, ChatDataMgr talk) =>
        list.Rows(talk.GetChatmsgList, static line => line, static (ChatMsgBase row, GameChatMsg line, int place) => row.SetItemData(line, place),
            static line => line.msgObject is ChatGift ? "ItemBlueprintGift" : line.userId == PlayerData.Inst.id ? "ItemBlueprintSelf" : "ItemBlueprintOther");
}
