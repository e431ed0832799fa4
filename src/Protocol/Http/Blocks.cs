namespace VornaSwagger;

/// <summary>Whom a device remembers as blocked. What the player has told the server since, on any device, holds before it.</summary>
public class BlockedPlayersParamModel { public List<int>? blocked; }

/// <summary>Somebody doesn't want to hear or read another player any more, or does again.</summary>
public class BlockPlayerParamModel
{
    public int playerId;
    public bool isBlocked;
}
