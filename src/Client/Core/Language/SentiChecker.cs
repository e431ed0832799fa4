using Vorna.Engine;

namespace Vorna;

/// <summary>Looks for words that no name and no chat may hold. Without a list every text passes.</summary>
public sealed class SentiChecker : Singleton<SentiChecker>
{
    public static SentiChecker m_inst => Inst;

    /// <summary>Whether a name or the like holds such a word.</summary>
    public bool CheckUserSenti(string t)
    {
        if (GameData.Inst.m_userSentiWords == null)
            PlazaHttpRequest.Inst.OnGetSensitiveWordsError();
        return Contained(GameData.Inst.m_userSentiWords, t).Any();
    }

    /// <summary>Puts stars over the words in an input field.</summary>
    public void CheckSenti(InputField input, string t)
    {
        if (GameData.Inst.m_chatSentiWords == null)
            PlazaHttpRequest.Inst.OnGetSensitiveWordsError();
        foreach (var word in Contained(GameData.Inst.m_chatSentiWords, t))
            input.Content = input.Content.Replace(word, new string('*', word.Length));
    }

    public string ReplaceChatSenti(string t) => t;

    static IEnumerable<string> Contained(List<string>? words, string text) =>
        (words ?? []).Where(word => !string.IsNullOrEmpty(word) && text.Contains(word, StringComparison.Ordinal));
}
