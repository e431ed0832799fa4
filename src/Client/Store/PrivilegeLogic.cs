using GameHallV2;

namespace Vorna;

/// <summary>The special rights that the hall gave the player.</summary>
public sealed class PrivilegeLogic : SingletonTemplate<PrivilegeLogic>
{
    readonly Dictionary<UserPrivilegeType, PrivilegeInfo> privileges = [];

    public void OnPrivilegeInfoRes(PrivilegeInfoResponse res)
    {
        privileges.Clear();
        foreach (var privilege in res.privilegeInfoes)
            privileges[privilege.PrivilegeType] = privilege;
    }

    public PrivilegeInfo? GetPrivilege(UserPrivilegeType type) => privileges.GetValueOrDefault(type);

    public void RequestPrivilegeInfo(bool forceUpdate)
    {
    }
}
