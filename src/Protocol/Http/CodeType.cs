namespace Vorna;

/// <summary>What a code proves that came to a phone.</summary>
public enum CodeType
{
    REGISTER = 1,
    LOGIN = 2,
    FINDPASS = 3,
    REGISTERORLOGIN = 4,
    BIND = 5,
    LINK = 6,
    STOPUSEACC = 7,
    NEWPHONE = 8,
    REMOVEPHONE = 9,
    PHONEBEFOREMAIL = 10,
}

/// <summary>What a code proves that came to a mail box.</summary>
public enum MailCodeType
{
    LINK = 3,
    REMOVE = 4,
    CHANGEPHONE = 5,
    REMOVEPHONE = 6,
}

/// <summary>Where a code went that proves a change of the linked phone or mail box.</summary>
public enum VerificationType
{
    Phone = 1,
    Mail = 2,
}
