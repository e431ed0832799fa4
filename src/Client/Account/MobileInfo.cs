namespace Vorna;

/// <summary>A linked phone number.</summary>
public sealed record MobileInfo(string strAreaCode, string strMobileNum);
