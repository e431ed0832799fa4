namespace Vorna;

/// <summary>Which of the two kinds of voice channel a room or a table uses.</summary>
public enum RTCEngineType
{
    NULL = 0,
    AGORA = 1,
    TRTC = 3,
}
