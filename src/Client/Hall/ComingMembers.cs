using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>What the connection and the player's record do not have yet; members of their own go before these.</summary>
static class ComingMembers
{
    static readonly AppStatic<bool> isLogined = new(static () => false);

    extension(HallNet net)
    {
        public bool keepConnect
        {
            get => net.IsOpen();
            set { }
        }

        public int JoinRequestNum
        {
            get => 0;
            set { }
        }

        public void SendGetVipRoomCouponInfo()
        {
        }

        public void ClearData()
        {
        }

        public void DisConnect(int code)
        {
        }

        public void SendMsgV2(MessageTypeV2 type, object message)
        {
        }
    }

    extension(PlayerData player)
    {
        public int LoginType
        {
            get => 0;
            set { }
        }

        public bool IsLogined
        {
            get => isLogined.Value;
            set => isLogined.Value = value;
        }

        public void RevertPlayerInfos()
        {
        }
    }

    extension(PlazaHttpRequest http)
    {
        public void RequestVersionUpdate()
        {
        }

        public void GetGoldPass()
        {
        }

        public void RequestPopupInfoModels(bool force)
        {
        }

        public void UserLostPushModel()
        {
        }
    }
}
