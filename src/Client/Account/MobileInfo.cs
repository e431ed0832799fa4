namespace Vorna;

/// <summary>A linked phone number.</summary>
public sealed record MobileInfo(string strAreaCode, string strMobileNum)
{
    /// <summary>As the pages show it.</summary>
    public override string ToString() => $"+{strAreaCode}  {PhoneNumbers.Group(strMobileNum)}";
}
