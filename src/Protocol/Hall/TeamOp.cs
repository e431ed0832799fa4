namespace Vorna;

/// <summary>What is asked or told about a team of two, as in the number Op of the messages.</summary>
public enum TeamOp
{
    Create = 0,
    Dissolve = 1,
    Join = 2,
    Invite = 3,
    Leave = 4,
    SendOut = 5,

    /// <summary>The server has ended the search.</summary>
    SearchEnded = 8,

    Search = 9,
    CancelSearch = 10,
    Quick = 11,
    CancelQuick = 12,

    /// <summary>Somebody came or left while a quick team forms.</summary>
    QuickProgress = 13,
}

/// <summary>The rules that a team plays by.</summary>
public enum TeamType
{
    Classic = 1,
    New = 2,
}
