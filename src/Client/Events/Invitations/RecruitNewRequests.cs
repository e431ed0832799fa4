using VornaSwagger;

namespace Vorna;

/// <summary>Requests that tell which installation asks.</summary>
public static class RecruitNewRequests
{
    extension(RecruitNewParamModel)
    {
        public static RecruitNewParamModel New() => new()
        {
            version = GameConfigs.InsideVersion,
            plate = GameData.Inst.DeviceType,
            shuzilmId = GameData.Inst.ShuzilmDeviceId,
            shuzilmOAID = GameData.Inst.ShuzilmOAID,
            deviceId = GameData.Inst.m_deviceId,
            tidefinData = GameData.Inst.TidefinInfo,
        };
    }

    extension(RecruitNewTipParamModel)
    {
        public static RecruitNewTipParamModel New(int type)
        {
            var installation = RecruitNewParamModel.New();
            return new RecruitNewTipParamModel
            {
                version = installation.version,
                plate = installation.plate,
                shuzilmId = installation.shuzilmId,
                shuzilmOAID = installation.shuzilmOAID,
                deviceId = installation.deviceId,
                tidefinData = installation.tidefinData,
                tipType = type,
            };
        }
    }
}
