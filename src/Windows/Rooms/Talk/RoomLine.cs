namespace ChatRoom;

/// <summary>A moving picture: a figure of the game's own, or one that is loaded by its number.</summary>
sealed record LinePicture(int Id, string Figure = "", string Animation = "")
{
    /// <summary>The number is that of an entrance.</summary>
    public bool IsEntrance { get; init; }

    /// <summary>What moves before it, and for how many seconds yet.</summary>
    public (string Animation, float Time) First { get; init; }
}

/// <summary>What a line of the chat shows.</summary>
/// <param name="Words">With markup; what people wrote is literal in it.</param>
sealed record RoomLine(string Words)
{
    /// <summary>Whose line it is. Without him the house speaks.</summary>
    public IUserModel? User { get; init; }

    /// <summary>The words name him already.</summary>
    public bool NamesUser { get; init; }

    /// <summary>The club of the room from which he speaks.</summary>
    public string Club { get; init; } = RoomLogic.Inst.LogicData.webRoomInfo.Value?.ClubName ?? "";

    /// <summary>What stands before the house's words, an emoji by its name.</summary>
    public string Picture { get; init; } = "megaphone";

    public LinePicture? Sticker { get; init; }

    /// <summary>The gift whose picture stands in the gap of the words; 0 for none.</summary>
    public long Gift { get; init; }

    /// <summary>Whom his words are for.</summary>
    public IReadOnlyList<string> Named { get; init; } = [];

    /// <summary>His own words, which stand in his bubble.</summary>
    public bool IsSaid { get; init; }

    /// <summary>Somebody comes in of whom the room takes notice.</summary>
    public bool IsFestive { get; init; }

    /// <summary>A button at its end, if the player can do something about it.</summary>
    public (string Label, Action Do)? Way { get; init; }
}
