using Vorna;
using VornaSwagger;
using Web;
using Xclient;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

/// <summary>The room as its page tells of it: who runs it, what is switched on, how this player stands to it.</summary>
public sealed class ClientWebRoomInfo
{
    const int AnyCountry = 1, HighestType = 5;

    readonly RespRoomInfo room;

    public ClientWebRoomInfo(RespRoomInfo room)
    {
        this.room = room;
        m_country = PlayerData.Inst.GetCountryData(room.Country, AnyCountry);
        roomType.SilentValue = room.Type;
        followStatus.SilentValue = (FollowStatus)room.Followed;
        RoomLogic.Inst.LogicData.blacklistManage.Value = room.BlacklistManage == 1;
    }

    public readonly NationalityModel? m_country;
    public readonly BindProperty<int> roomType = new();
    public readonly BindProperty<FollowStatus> followStatus = new();
    public readonly BindProperty<int> m_maxMember = new();

    public long GetRoomId() => room.RoomId;
    public long GetRoomPrettyId() => room.PrettyId;
    public string GetRoomImage() => room.Image;
    public void SetRoomPic(string pic) => room.Image = pic;
    public int GetRoomType() => room.Type;
    public void SetRoomType(int type) => roomType.Value = room.Type = type;
    public int GetRoomUpgradeType() => Math.Min(room.Type + 1, HighestType);
    public int GetRoomTag() => room.Tag;
    public void SetRoomTag(int tag) => room.Tag = tag;
    public int GetCountry() => room.Country;
    public int GetRegion() => room.Region;
    public string GetName() => room.Name;
    public void SetRoomName(string name) => room.Name = name;
    public string GetNotice() => room.Notice;
    public void SetNotice(string notice) => room.Notice = notice;
    public int GetOnlineCnt() => room.OnlineCnt;
    public bool IsOfficial() => room.Official == 1;
    public FollowStatus GetFollowed() => (FollowStatus)room.Followed;
    public bool IsFollowed() => GetFollowed() == FollowStatus.Followed;
    public bool IsUnFollow() => GetFollowed() == FollowStatus.UnFollowed;
    public bool IsJoined() => GetFollowed() == FollowStatus.Joined;

    public void SetFollow(FollowStatus status)
    {
        room.Followed = (int)status;
        followStatus.Value = status;
    }

    /// <summary>It is this player's own room.</summary>
    public bool GetIsHost() => room.IsHost == 1;

    public int GetLevel() => room.Level;
    public long GetExp() => room.Exp;
    public long GetMaxExp() => room.ExpLevelMax;
    public int GetDues() => room.Dues;
    public void SetDues(int value) => room.Dues = value;
    public int GetMemberCnt() => room.MemberCnt;
    public void AddMemberCount() => room.MemberCnt++;
    public void ReduceMemberCount() => room.MemberCnt = Math.Max(0, room.MemberCnt - 1);
    public string ClubName => room.MgName;
    public void SetClubName(string name) => room.MgName = name;

    /// <summary>The owner can give the club another name now.</summary>
    public bool ClubEdit => room.MgNameEdit;

    public void SetClubEdit(bool isEdit) => room.MgNameEdit = isEdit;
    public bool Audio8On => room.Audio8On;
    public bool AudioShowOn => room.AudioShowOn;
    public bool GameLiveOn => room.GameLiveOn;
    public bool CanEditChatLimit => room.ChatMgrOn;
    public int ChatLimitLevel { get => room.ChatLimitLevel; set => room.ChatLimitLevel = value; }
    public bool AvailablesRoomMicType(RoomMicType type) => room.RoomModeAvailables?.Contains((int)type) == true;
    public bool WaterfallOn => room.WaterfallOn;
    public void SetWaterfallOn(bool isOn) => room.WaterfallOn = isOn;
    public bool GetRoomNewbieTabOn() => room.NewbieTabOn;

    /// <summary>Points can be bid here.</summary>
    public bool AuctionOn => room.AuctionOn == 1;

    public void SetRoomInfo(NotifyRoomInfoChange notice) => (room.Image, room.Name, room.Notice) = (notice.Image, notice.Name, notice.Notice);

    /// <summary>The room as a row of a list.</summary>
    public Web.RoomView ToWebRoomView() => new()
    {
        RoomId = room.RoomId,
        Image = room.Image,
        Type = room.Type,
        Tag = room.Tag,
        Country = room.Country,
        Region = room.Region,
        Name = room.Name,
        Notice = room.Notice,
        OnlineCnt = room.OnlineCnt,
        Official = room.Official,
    };
}
