namespace Vorna;

public enum ReconenctMode
{
    LoadingMode = 0,

    /// <summary>A connection is being restored; the seconds left are shown.</summary>
    ReconnectMode = 1,
    RoomLoadingMode = 2,
}

/// <summary>What a waiting overlay shows, and what happens when its time is over. An empty text means "reconnecting".</summary>
public sealed record ReconnectData(ReconenctMode mode, int time, string? des, bool isMaskOn, Action? callback);

/// <summary>A waiting overlay that can be closed after some seconds.</summary>
public sealed record UILoadingCloseData(int time, Action? closeAction, string? des = null);
