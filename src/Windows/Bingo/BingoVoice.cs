using System.Globalization;
using Basic;

namespace Vorna;

/// <summary>The voice that calls the numbers.</summary>
static class BingoVoice
{
    /// <summary>The folder of the player's language.</summary>
    static int Language => LanguageManager.Inst.LangID;

    /// <summary>"Bingo!"</summary>
    public static string Bingo => string.Format(CultureInfo.InvariantCulture, SoundDefine.BINGO_SUCCESS, Language);

    public static void Call(int number)
    {
        if (string.Create(CultureInfo.InvariantCulture, $"Sound/bingo/{Language}/{number}") is var call && AssetLoader.FindSound(call, AudioType.Mp3) != null)
            MusicManager.Inst.PlaySoundCleverly(call);
    }
}
