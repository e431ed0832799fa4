namespace Vorna;

/// <summary>The voice that calls the numbers.</summary>
static class BingoVoice
{
    /// <summary>The folder of the player's language.</summary>
    public static int Language => LanguageManager.Inst.LangID;
}
