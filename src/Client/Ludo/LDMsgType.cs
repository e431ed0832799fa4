namespace Vorna;

/// <summary>The two chat lists of a board game.</summary>
public enum LDMsgType
{
    ALL = 0,
    TEAM = 1,
}
