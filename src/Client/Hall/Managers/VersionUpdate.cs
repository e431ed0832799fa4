namespace Game.Hall;

/// <summary>Tells of newer versions.</summary>
public sealed class VersionUpdate
{
    public void Init()
    {
    }

    public void UnInit()
    {
    }

    public void CheckVersionUpdateTip()
    {
    }

    public string? GetPopUpUrl() => null;
}
