using System.Diagnostics;

namespace Vorna;

/// <summary>The game's own words in the language of the moment. Any class writes <c>Say("for_diamonds", price)</c>; where it has a <c>Say</c> of its own, <c>Texts.Say</c>.</summary>
[StackTraceHidden]
public static class Texts
{
    public static string Say(string? key, params object?[] values) => TextFormat.Fill(LocalizationManager.GetLocalizationData(key), values);
}
