using ChatRoom;
using Vorna.Engine;
using static ChatRoom.RoomEnum;

namespace Vorna;

/// <summary>Shows its node only when something holds. Several can decide together in an <see cref="ActiveGroup"/>.</summary>
public abstract class ActiveComponent : Component
{
    [Bind] readonly ActiveGroup? group = null;

    /// <summary>False for what is there only when the condition does not hold.</summary>
    [Bind] readonly bool isSetActive = true;

    protected override void OnCreated() => group?.Add(this);

    protected override void OnEnabled() => Execute();

    public abstract bool Check();

    public void Execute()
    {
        if (group == null)
            Node.SetActive(Check() == isSetActive);
    }
}

/// <summary>Conditions whose nodes come and go together: when all of them hold, or when one does.</summary>
public sealed class ActiveGroup : Component
{
    [Bind] readonly bool any;

    readonly List<ActiveComponent> list = [];

    protected override void OnEnabled() => Refresh();

    internal void Add(ActiveComponent member)
    {
        if (!list.Contains(member))
            list.Add(member);
    }

    public void Refresh()
    {
        var isOn = any ? list.Exists(static member => member.Check()) : list.TrueForAll(static member => member.Check());
        foreach (var member in list)
            member.Node.SetActive(isOn);
    }
}

/// <summary>Who the player is in his chat room. It can change when he becomes a member.</summary>
public abstract class ActiveInRoom : ActiveComponent
{
    protected static ClientUserModel? Me => RoomLogic.Inst.LogicData.userModel.Value;

    protected override void OnCreated()
    {
        base.OnCreated();
        Hear(EventManager.Inst.OnRoomJoin, Execute);
    }
}

/// <summary>For some roles of a room only.</summary>
public sealed class ActiveSceneNodeByRole : ActiveInRoom
{
    [Flags]
    public enum RoleEnum
    {
        Guest = 1,
        Owner = 2,
        Admin = 4,
        Member = 8,
        GuestSystem = 16,
    }

    [Bind] readonly RoleEnum userRole;

    public override bool Check() => Me is { } me && userRole.HasFlag((RoleEnum)(1 << (int)me.GetUserRole()));
}

/// <summary>For those who have come so far in the club of the room.</summary>
public sealed class ActiveSceneNodeByClubLevel : ActiveInRoom
{
    [Bind] readonly int level;

    public override bool Check() => Me is { } me && me.GetUserRole() is UserRoleEnum.Owner or UserRoleEnum.Admin or UserRoleEnum.Member && me.memberLevel >= level;
}

/// <summary>For one arrangement of the seats only.</summary>
public sealed class ActiveSceneNodeByRoomMode : ActiveComponent
{
    [Bind] readonly RoomMicType target;

    static RoomMicData Seats => RoomMicLogic.Inst.LogicData;

    protected override void OnCreated()
    {
        base.OnCreated();
        Hear(Seats.m_roomMicType, OnChange);
    }

    void OnChange(RoomMicType type) => Execute();

    public override bool Check() => Seats.GetCurRoomMicType() == target;
}

/// <summary>For royal players only.</summary>
public sealed class ActiveSceneNodeByRoyal : ActiveComponent
{
    public override bool Check() => PlayerData.Inst.GetRoyalLevel() > 0;
}

/// <summary>What a VIP level has only since one of its versions.</summary>
public sealed class ActiveSceneNodeByVIPVersion : ActiveComponent
{
    [Bind] readonly int vipId;
    [Bind] readonly int vipVersion;

    public override bool Check() => VIPLogic.Inst.VipSubscriptionConfig.Value?.Exists(config => config.vipId == vipId && config.vipVersion >= vipVersion) == true;
}

/// <summary>Only for the player himself, or only for the others.</summary>
public sealed class ActiveSceneNodeByIsMe : ActiveComponent
{
    [Bind] readonly bool desiredValue = true;

    long uid;

    /// <summary>About whom it is.</summary>
    public long Uid
    {
        get => uid;
        set
        {
            uid = value;
            Execute();
        }
    }

    public override bool Check() => (uid == RoomLogic.Inst.LogicData.userModel.Value?.GetUserId()) == desiredValue;
}

/// <summary>What only those see, or don't see, whose game comes from one store.</summary>
public sealed class ChannelActive : ActiveComponent
{
    [Bind] readonly DownloadChannel channel;

    public override bool Check() => GameData.Inst.m_downloadChaneId == channel;
}
