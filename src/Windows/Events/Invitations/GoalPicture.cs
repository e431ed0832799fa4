using Vorna.Engine;

namespace Vorna;

/// <summary>Prizes of invitations come with an address, or with the name of a picture that the game has.</summary>
static class GoalPicture
{
    public static void Show(Image picture, string? name)
    {
        var own = name switch { "coins" => "Look/coins-4", "diamonds" => "Look/gems-4", "money" => "Emoji/bank", _ => null };
        if (own != null || string.IsNullOrEmpty(name))
            ShowOwn(picture, own);
        else
            picture.LoadUrl(name, onFinish: hasCome =>
            {
                if (!hasCome)
                    ShowOwn(picture, null);
            });
    }

    static void ShowOwn(Image picture, string? name) => picture.Show(Pictures.Load($"Textures/{name ?? "Emoji/gift"}"));

    /// <summary>The server writes all languages but Spanish into one place.</summary>
    public static string Name(string? spanish, string? others) => (LanguageManager.Inst.Language == GameLanguageId.Spanish ? spanish : others) ?? "";
}
