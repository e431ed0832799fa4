using Vorna;

namespace BingoGame;

public partial class PlayerInfo
{
    GifAtlasInfo? gifAtlasInfoCache;

    public GifAtlasInfo GifAtlasInfo => gifAtlasInfoCache ??= GifAtlasInfo.Read(dynamicHeaderUrl);
}

public partial class PropData
{
    /// <summary>Seconds until the prop can be charged again.</summary>
    public float Cooldown => Math.Max(propTime / 1000 - MessageHost.ServerSeconds, 0);

    public float CdProgress => cdTime > 0 ? Cooldown / cdTime : 0;

    /// <summary>How far the prop is charged; at 1 it can be used.</summary>
    public float Progress => clickNumAll > 0 ? Math.Clamp((float)clickNum / clickNumAll, 0, 1) : 0;
}

public partial class Grid
{
    const int Rows = 5;

    /// <summary>The place of the cell in the list of its card.</summary>
    public int GridIndex => X * Rows + Y;
}
