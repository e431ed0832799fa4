namespace VornaSwagger;

/// <summary>Begins a film that is watched for a reward. The server knows each by its id, and pays it once.</summary>
public class FilmParamModel { public int adType; }

public class FilmModel
{
    public string? uuId;
    public int seconds;
}

/// <summary>A film has run to its end.</summary>
public class FilmEndParamModel
{
    public string? uuId;

    /// <summary>What belongs to the reward, such as the room.</summary>
    public List<KeyValueParam>? extends;
}

public class KeyValueParam { public string? Key, Value; }
