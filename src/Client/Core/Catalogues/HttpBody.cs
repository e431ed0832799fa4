namespace Vorna;

/// <summary>The modules of the web services.</summary>
public static class HttpBody
{
    public const string AccountRelation = "/VornaGame/AccountRelation/";
    public const string ClogStatistics = "/VornaGame/Statistics/";
    public const string MeshSpeed = "/VornaGame/MeshSpeed/";
    public const string ArabicFixer = "/VornaGame/ArabicFixer/";
    public const string FileOperation = "/VornaGame/FileOperation/";
    public const string GameMail = "/VornaGame/GameMail/";
    public const string Order = "/VornaGame/Order/";
    public const string SundryInfo = "/VornaGame/SundryInfo/";
    public const string OnLineActivity = "/VornaGame/OnLineActivity/";
    public const string SignIn = "/VornaGame/SignIn/";
    public const string Activity = "/VornaGame/Activity/";
    public const string GoldPass = "/VornaGame/GoldPass/";
    public const string Skin = "/VornaGame/Skin/";
    public const string VipDayReward = "/VornaGame/VipDayReward/";
    public const string Report = "/VornaGame/Report/";
    public const string RankChart = "/VornaGame/RankChart/";
    public const string PrizeWheel = "/VornaGame/PrizeWheel/";
    public const string BingoGame = "/VornaGame/BingoGame/";
}
