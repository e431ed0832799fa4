namespace Vorna;

public sealed class SignData
{
    public SignPlayerInfo? PlayerInfos;
}

public sealed class SignPlayerInfo
{
    public int ResignLimit;
}
