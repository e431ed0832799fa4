using Vorna;

namespace ChatRoom;

public sealed class CRPlazaData
{
    /// <summary>The page of the star gifts of the week.</summary>
    public string weekGiftAdd { get; set; } = "";

    public string luckyGiftAdd { get; set; } = "";
}

/// <summary>The hall of the voice rooms.</summary>
public sealed class CRPlazaLogic : SingletonLogic<CRPlazaLogic, CRPlazaData>
{
    public void RequestMyRoom(Action? success = null, Action? fail = null)
    {
    }

    public void RequestLabel(Action? success = null, Action? fail = null)
    {
    }

    /// <summary>Asks which room, if any, the player is led to.</summary>
    public void RequestRoomGuide(Action<Web.RespRoomGuide> success)
    {
    }
}
