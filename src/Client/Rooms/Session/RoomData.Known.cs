using GameHall;
using Vorna;
using Web;
using Xclient;

namespace ChatRoom;

// What is kept about people and gifts until a window wants it.
public sealed partial class RoomData
{
    /// <summary>What the hall has told of people.</summary>
    readonly Dictionary<int, PlayerShowInfo> userShowInfos = [];

    /// <summary>Great gifts that the hall can still show.</summary>
    public readonly List<ClientNoticeGift> GiftInChatRoom = [];

    /// <summary>The seats play for light: whoever has most gifts at the end has won.</summary>
    public readonly BindProperty<NoticeLightingGame> roomNoticeLightingGame = new();

    public void AddUserPlayerInfo(PlayerShowInfo info) => userShowInfos[info.Idx] = info;

    public PlayerShowInfo? GetUserPlayerInfo(int id) => userShowInfos.GetValueOrDefault(id);

    /// <summary>Whoever is away from the hall for long is told of the latest.</summary>
    public void UpdateGiftInChatRoomQueue(ClientNoticeGift gift)
    {
        const int most = 5;
        if (!GiftInChatRoom.Contains(gift))
            GiftInChatRoom.Add(gift);
        if (GiftInChatRoom.Count > most)
            GiftInChatRoom.RemoveAt(0);
    }

    public void RemoveGiftInChatRoomQueue(ClientNoticeGift gift) => GiftInChatRoom.Remove(gift);

    /// <summary>Null for whoever is no member, and while his page is not known.</summary>
    public RoomMember? GetMemberById(long id) => roomMembers.Value?.members.Find(member => member.UserId == id);

    public NoticeLightingGame? GetNoticeLightingGameData() => roomNoticeLightingGame.Value;

    public string GetNoticeLightingGameUUID() => roomNoticeLightingGame.Value?.Game?.Uuid ?? "";
}
