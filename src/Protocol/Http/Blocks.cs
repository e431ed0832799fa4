namespace VornaSwagger;

/// <summary>Somebody doesn't want to hear or read another player any more, or does again.</summary>
public class BlockPlayerParamModel
{
    public int playerId;
    public bool isBlocked;
}
