namespace Vorna;

public sealed class HallLinkPacks
{
    public int Count => 0;

    public HallLinkPack? GetPackByConfigId(long id) => null;
}

public sealed class HallLinkPack
{
    public bool IsInTime => true;
}
