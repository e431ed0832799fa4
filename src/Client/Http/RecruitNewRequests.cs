using Vorna;

namespace VornaSwagger;

public partial class RecruitNewParamModel
{
    /// <summary>A request that tells which installation asks.</summary>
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

public partial class RecruitNewTipParamModel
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
