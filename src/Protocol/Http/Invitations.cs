namespace VornaSwagger;

/// <summary>An invitation as it stands in a conversation.</summary>
public class InvitationModel
{
    /// <summary>1: a private table, 4: a hosted one, 5: a team.</summary>
    public int isPrivate;

    public long gameId;
    public long roomId;
    public string? teamCode;
}
