namespace Vorna;

static class Friendship
{
    /// <summary>Asks before a friend is lost; what has grown between the two is lost with him.</summary>
    public static void AskToEnd(int playerId)
    {
        if (GameData.Inst.friendList.friendHash.GetValueOrDefault(playerId) is { } friend)
            UIManager.Inst.ShowUISpecifySelect(SelectType.NORMAL, ReturnType.Return, friend.intimacyLevel > 0 ? "ids_toast_player_relation_clear" : "end_friendship",
                () => HallNet.Inst.DelFriendRequest(playerId, friend), null, "confirm", "cancel", "gotit");
    }
}
