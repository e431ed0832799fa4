namespace Vorna;

public enum SelectType
{
    NEVERCLOSE = 0,
    NORMAL = 1,
    ONLYCONFRIM = 2,
    ONLYCANCEL = 3,
    ONLYGOT = 4,
    NORMALNEVERCLOSECONFRIM = 5,
}

public enum ReturnType
{
    None = 0,
    Return = 1,
    Confirm = 2,
    Close = 3,
}

public enum SelectMoneyType
{
    NULL = 0,
    GOLD = 1,
    DIAMOND = 2,
}

/// <summary>A question for the choice dialog. The information is shown as it stands, the button texts are text ids.</summary>
public sealed record SelectInfo(
    ReturnType returnType,
    SelectType type,
    string info,
    Action? confrimFunc,
    Action? cancelFunc,
    string confrimTxt,
    string cancelTxt,
    string gotTxt,
    SelectMoneyType moneyType,
    string money);
