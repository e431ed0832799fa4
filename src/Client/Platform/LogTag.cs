namespace Vorna;

public enum HttpLogLevel
{
    Info = 0,
    Error = 1,
}

/// <summary>What a report to the log server is about.</summary>
public enum LogTag
{
    HallClientError = 0,
    GameClientError = 1,
    HttpError = 2,
    LostOrder = 3,
    ReorderSuccess = 4,
    NetTest = 5,
    VazUpError = 6,
    VazDownError = 7,
    MatchFail = 8,
    NoNetLogin = 9,
    IAPInfo = 10,
    ChatRoom = 11,
    AndroidCall = 12,
    AssetBundle = 13,
    PictureDownload = 14,
    Pelmar = 15,
    IapError = 16,
    SkinConfig = 17,
    File = 18,
    WebSocket = 19,
    AdMob = 20,
    Exception = 21,
}
