namespace Vorna;

/// <summary>Result codes of the web services that mean something special.</summary>
public static class ErrorCodeDefine
{
    public const int Success = 200;
    public const int RefreshTokenError = 207;
    public const int IapDuplicate = 411;
    public const int IapSubcribeDuplicate = 412;
    public const int IapNotFinish = 416;
    public const int NoToast = 512;
    public const int PrizeQuizNotHasResult = 101308;
    public const int AdNotFinish = 101501;
}
