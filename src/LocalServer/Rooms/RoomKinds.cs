using Web;

namespace Vorna.LocalServer;

/// <summary>What each kind of room offers.</summary>
sealed class RoomKinds(HouseRooms house, Accounts accounts)
{
    [RoomApi("/room/type_info")]
    public RespRoomTypeInfo Tell(int player, ReqRoomTypeInfo request)
    {
        var answer = new RespRoomTypeInfo();
        answer.RoomManageLists.AddRange(house.Kinds.Index().Select(kind => new RoomManage
        {
            RoomType = kind.Index + 1,
            Name = kind.Item.Name.In(accounts.LanguageOf(player)),
            MaxLine = kind.Item.People,
            MaxManager = kind.Item.Admins,
            MaxMember = kind.Item.Members,
            Sort = kind.Index + 1,
            Price = kind.Item.Price,
            Rank = kind.Index + 1,
        }));
        return answer;
    }
}
