namespace Vorna;

public enum RTCEngineType
{
    AGORA = 1,
    TRTC = 3,
}
