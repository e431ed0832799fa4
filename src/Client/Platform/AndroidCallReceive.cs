namespace Vorna;

/// <summary>Hears what the system reports. It names a message and brings one text along; messages without a line here change nothing.</summary>
public sealed class AndroidCallReceive : Singleton<AndroidCallReceive>
{
    static readonly string[] captchaWindows =
    [
        EventEnum.UILoginGeeResVerifyData, EventEnum.UIUIDeletCheckGeeResVerifyData, EventEnum.LinkToMobileGeeResVerifyData, EventEnum.LinkToMailGeeResVerifyData,
    ];

    /// <summary>Somebody has shown that he is a person. The window that waits for it goes on.</summary>
    public static void GeetestRes(string result)
    {
        foreach (var window in captchaWindows)
            EventManager.Invoke(window, result);
    }

    public void Receive(string message, string payload)
    {
        var events = EventManager.Inst;
        var data = GameData.Inst;
        switch (message)
        {
            case "PingMessage":
                events.PingMoveOn.Invoke();
                events.PingMessageReceived.Invoke(payload);
                break;
            case "IOSPingMessage":
                events.PingMoveOn.Invoke();
                events.IOSPingMessageReceived.Invoke(payload);
                break;
            case "TracerouteMessage":
                events.TracerouteMoveOn.Invoke();
                events.TraceRouteMessageReceived.Invoke(payload);
                break;
            case "IOSTracerouteMessage":
                events.TracerouteMoveOn.Invoke();
                events.IOSTraceRouteMessageReceived.Invoke(payload);
                break;
            case "smDeviceIdSuccess":
                data.SMDeviceId = payload;
                PlayerData.Inst.RequestPostFingerId();
                break;
            case "szlmDeviceIdSuccess" when payload.Length > 0:
                data.ShuzilmDeviceId = EncryptionHelper.DesEncrypt(payload);
                PlayerData.Inst.RequestPostFingerId();
                break;
            case "szlmOAIdSuccess" when payload.Length > 0:
                data.ShuzilmOAID = EncryptionHelper.DesEncrypt(payload);
                PlayerData.Inst.RequestPostFingerId();
                break;
            case "OnTidefinDetect":
                data.TidefinInfo = payload;
                PlayerData.Inst.RequestPostFingerId();
                break;
            case "GetMusicList":
                events.OnMusicScanDone.Invoke(JsonText.Read<List<ChatRoom.Song>>(payload) ?? []);
                break;
            case "GeetestRes":
            case "gt4SuccessHandler" when payload.Length > 0:
                GeetestRes(payload);
                break;
            case "deviceSilenceDetect":
                MusicManager.Inst.DeviceSilence = bool.TryParse(payload, out var isSilent) && isSilent;
                EventManager.Invoke(EventEnum.DeviceSilenceDetect, MusicManager.Inst.DeviceSilence);
                break;
        }
    }
}
