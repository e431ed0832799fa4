using Vorna;
using Vorna.Engine;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

/// <summary>What it costs to become a member, and the way to do it. The server takes the fee.</summary>
public sealed class UICRJoinRoom : PopupUIBase
{
    const int LongestName = 16;

    [Bind] readonly Button m_join = null!;
    [Bind] readonly RoomPicture m_icon = null!;
    [Bind] readonly EmojiText.EmojiText m_name = null!;
    [Bind] readonly Text m_txtId = null!;
    [Bind] readonly Text m_txtCount = null!;
    [Bind] readonly Text m_txtJoinFee = null!;
    [Bind] readonly Node m_objMoney = null!;
    [Bind] readonly Node m_objFree = null!;

    static RoomData Room => RoomLogic.Inst.LogicData;

    static int Fee => Math.Max(0, Room.webRoomInfo.Value?.GetDues() ?? 0);

    protected override void InitComponent() => Bind(m_join, OnJoinDown);

    /// <summary>A fee that is changed meanwhile is the one that he sees.</summary>
    protected override void RegisterEvents() => Hear(Room.webRoomInfo, ShowRoom);

    protected override void UpdateInfo()
    {
        ShowRoom(Room.webRoomInfo.Value);
        if (Room.roomModel.Value is not { } room)
            return;
        m_icon.Show(room.GetRoomImage());
        m_txtId.Content = $"ID {room.GetRoomIdx()}";
        m_name.OptimizeName(room.GetName(), LongestName, maxWidth: 780);
        CRPlazaLogic.RequestGetRoomFee(room.GetRoomId(), UpdateFee);
    }

    void ShowRoom(ClientWebRoomInfo? room)
    {
        UpdateFee();
        var members = room?.GetMemberCnt() ?? 0;
        m_txtCount.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData(members == 1 ? "room_one_member" : "room_all_members"), $"{members:N0}");
    }

    public void UpdateFee()
    {
        if (IsDestroyed)
            return;
        m_join.About = Fee;
        if (Room.webRoomInfo.Value == null)
            return;
        m_objFree.SetActive(Fee == 0);
        m_objMoney.SetActive(Fee > 0);
        m_txtJoinFee.Content = KestroHelper.ShortSum(Fee);
    }

    void OnJoinDown()
    {
        if (Room.userModel.Value?.GetUserRole() is UserRoleEnum.Admin or UserRoleEnum.Member)
        {
            CloseUIForm();
            return;
        }
        if (PlayerData.Inst.IsTourist)
        {
            GuestWish.Inst.AskToLink(GuestWish.ToJoin, Room.WhileHere(OnJoinDown));
            return;
        }
        if (!PlayerData.Inst.CostMoney(MoneyType.DIAMOND, Fee))
            return;
        RoomLogic.RequestRoomJoin(0);
        DestroyUIForm();
    }
}
