namespace Vorna;

/// <summary>The two texts that a player agrees to.</summary>
public enum AgreementType
{
    Terms = 0,
    Policy = 1,
}
