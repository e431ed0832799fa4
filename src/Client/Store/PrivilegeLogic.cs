using GameHallV2;
using Net.Message;
using Net.Message.Handle;

namespace Vorna;

/// <summary>The special rights that the hall gave the player.</summary>
public sealed class PrivilegeLogic : PlayerTemplate<PrivilegeLogic>, IBaseHandler
{
    const double Fresh = 600;

    readonly Dictionary<UserPrivilegeType, PrivilegeInfo> privileges = [];
    double askedAt = double.NegativeInfinity;

    [HallMessageBody(MessageTypeV2.PlayerPrivilegeInfoCmd, "special rights")]
    static void Take(PrivilegeInfoResponse res) => Inst.OnPrivilegeInfoRes(res);

    public void OnPrivilegeInfoRes(PrivilegeInfoResponse res)
    {
        privileges.Clear();
        foreach (var privilege in res.privilegeInfoes)
            privileges[privilege.PrivilegeType] = privilege;
    }

    public PrivilegeInfo? GetPrivilege(UserPrivilegeType type) => privileges.GetValueOrDefault(type);

    /// <summary>Something uses it that is on its way: what he reads from now on is without it.</summary>
    public void Use(UserPrivilegeType type) => GetPrivilege(type)?.isUse = true;

    /// <summary>Asks again after ten minutes, or when something has used one.</summary>
    public void RequestPrivilegeInfo(bool forceUpdate)
    {
        if (!forceUpdate && Engine.Clock.RealTime - askedAt < Fresh)
            return;
        askedAt = Engine.Clock.RealTime;
        HallNet.Inst.AskV2(MessageTypeV2.PlayerPrivilegeInfoCmd, new PrivilegeInfoRequest());
    }
}
