namespace Vorna
{
    public enum UserPrivilegeType
    {
        FirstSkinPayDisscount = 1,
    }
}

namespace GameHallV2
{
    public partial class PrivilegeInfo
    {
        public Vorna.UserPrivilegeType PrivilegeType => (Vorna.UserPrivilegeType)privilegeId;
    }
}
