namespace Vorna;

/// <summary>The medals that one player wears.</summary>
public sealed class WearedMedals
{
}
