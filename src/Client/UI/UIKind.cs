namespace Vorna;

/// <summary>What a window is to the others. Its entry in the catalogue says it, and nobody else keeps a list.</summary>
[Flags]
public enum UIKind
{
    None = 0,

    /// <summary>A game goes on there, whose next move a box would cover. What comes by itself waits.</summary>
    Game = 1 << 0,

    /// <summary>A game with others, which is lost to whoever goes elsewhere.</summary>
    Table = Game | 1 << 1,

    /// <summary>Leads to a table. Whoever has left his chat room for one isn't back in the hall yet.</summary>
    WayToTable = 1 << 2,

    /// <summary>Nobody is called away from there to a game.</summary>
    Undisturbed = 1 << 3,

    /// <summary>He waits there for others to play with.</summary>
    Matching = WayToTable | Undisturbed,

    /// <summary>He is asked something. The next question waits, and one that comes all the same is followed by this one.</summary>
    Question = 1 << 4,

    /// <summary>Asks or tells something about a game, which means nothing once that is over.</summary>
    EndsWithGame = 1 << 5,

    /// <summary>Belongs to the screen of a chat room, as all do that go down with <see cref="UIDataMgr.UIChatRoom"/>.</summary>
    EndsWithRoom = 1 << 6,

    /// <summary>Only those open it who run the room, and it goes with their right.</summary>
    ForAdmins = 1 << 7,

    /// <summary>Only members of the room open it.</summary>
    ForMembers = 1 << 8,

    /// <summary>Leads into chat rooms, and would stay over the screen of one, or behind it.</summary>
    WayToRoom = 1 << 9,

    /// <summary>Would lie over the small room when that grows large again.</summary>
    OverRoom = 1 << 10,

    /// <summary>A page from the web may open it by its name.</summary>
    ForPages = 1 << 11,
}
