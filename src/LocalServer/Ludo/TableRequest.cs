using ChessGame;

namespace Vorna.LocalServer.Ludo;

/// <summary>Someone who takes a seat at a table.</summary>
public sealed record TablePlayer(int Id, string Name, string FaceUrl, int Level, bool IsComputer)
{
    /// <summary>From this VIP level on, what somebody says at a table has a colour of its own.</summary>
    public const int LineVip = 3;

    public Look Look { get; init; } = Look.Plain;

    /// <summary>How an animated face is drawn, as JSON; empty for a still one.</summary>
    public string MovingFace { get; init; } = "";

    public int Exp { get; init; }
    public int Country { get; init; }
    public int Sex { get; init; }
    public int VipLevel { get; init; }
    public int RoyalLevel { get; init; }
    /// <summary>Nobody outside of where he is hears of him.</summary>
    public bool HidesBroadcasts { get; init; }

    /// <summary>Games bring him twice the experience at the moment.</summary>
    public bool HasDoubleExp { get; init; }

    public int Games { get; init; }
    public int Wins { get; init; }

    /// <summary>How well the server plays for him: from 0, careless, to 1, sharp.</summary>
    public double Skill { get; init; } = 1;
}

/// <summary>How a table is opened to its players.</summary>
public enum TableMode
{
    Public = 0,
    Private = 1,
    Vip = 4,
    Team = 5,
    VipTeam = 6,
}

/// <summary>A table to open. Two to four players, who get their seats by lot; of four in two teams the first two play together.</summary>
public sealed record TableRequest(RoomType Type, TableMode Mode, int Stake, IReadOnlyList<TablePlayer> Players)
{
    /// <summary>By which friends know a table of their own; 0 when it has none.</summary>
    public int Number { get; init; }

    /// <summary>Holds the stakes when they have been paid before; null when they are taken now.</summary>
    public long? Pot { get; init; }

    // What a host can do without.
    public bool HasUndo { get; init; } = true;
    public bool HasBlockades { get; init; } = true;
    public bool CanBeWatched { get; init; } = true;

    public bool IsForTeams => Mode is TableMode.Team or TableMode.VipTeam;
    public bool IsHosted => Mode is TableMode.Vip or TableMode.VipTeam;
}
