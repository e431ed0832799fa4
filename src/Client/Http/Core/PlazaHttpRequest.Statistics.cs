using System.Runtime.InteropServices;
using System.Text.Json.Nodes;
using VornaSwagger;

namespace Vorna;

// How far logins come, and how long it takes to find players.
public sealed partial class PlazaHttpRequest
{
    const string LoginPath = "/VornaGame/Statistics/LoginStatistic";

    /// <summary>Only during the first run of the app on this device.</summary>
    public void SendNewPlayerLoginStep(LoginStatisticType loginStatisticType, NewPlayerLoginStep step)
    {
        if (!PlayerData.Inst.IsFirstPlay)
            return;
        Send(HttpHead.ClogUrl + LoginPath, new JsonObject { ["type"] = (int)loginStatisticType, ["device"] = GameData.Inst.m_deviceId, ["step"] = (int)step });
    }

    public void SendLoginStatistic(LoginStatisticType loginStatisticType, string area, string mobile, LoginStatisticStepType step)
    {
        HallData.Inst.LoginStatisticType = loginStatisticType;
        Send(HttpHead.ClogUrl + LoginPath, new JsonObject
        {
            ["type"] = (int)loginStatisticType,
            ["device"] = GameData.Inst.m_deviceId,
            ["area"] = area,
            ["mobile"] = mobile,
            ["step"] = (int)step,
        }, requestType: RequestType.Post);
    }

    /// <summary>Tells whether the player talks in a game, and only when that has changed.</summary>
    public void SetVoiceStatistic(int gameId, int gameType, int gameMode, long roomId, int roomUserNum, int roomCost, int type)
    {
        const string LastTold = "SetVoiceStatistic";
        if (PlayerPrefs.GetInt(LastTold, 0) == type)
            return;
        PlayerPrefs.SetInt(LastTold, type);
        GameNet.Inst.SendSelfMicrophoneStateRequest(type);
        VornaSwaggerApi.VoiceStatistic(new VoiceStatisticAddParamModel
        {
            gameId = gameId,
            gameType = gameType,
            gameMode = gameMode,
            roomId = (int)roomId,
            roomUserNum = roomUserNum,
            roomCost = roomCost,
            type = type,
        });
    }

    public void SendMatchEnterStatistic(long roomid, long duration)
    {
        var device = new JsonObject
        {
            ["device"] = Device.Model,
            ["deviceID"] = GameData.Inst.m_deviceId,
            ["deviceType"] = "Desktop",
            ["operatingSystem"] = Device.OperatingSystem,
            ["processorType"] = RuntimeInformation.ProcessArchitecture.ToString(),
        };
        Send(HttpHead.ClogUrl + HttpV2.MatchEnterStatistic, new JsonObject { ["roomId"] = roomid, ["duration"] = duration, ["device"] = device.ToJsonString() });
    }
}

public enum LoginStatisticStepType
{
    none = 0,
    inputMbNumber = 1,
    inputSmsCode = 2,
    inputPassWord = 3,
    login = 4,
    enterGame = 5,
}
