using Vorna.Engine;

namespace Vorna;

/// <summary>How players show whether somebody is a man or a woman.</summary>
static class GenderSign
{
    /// <summary>About others nothing is shown when it isn't known.</summary>
    public static void ShowOther(Image sign, Image picture, int gender)
    {
        sign.Node.SetActive(gender is 1 or 2);
        Show(sign, picture, gender);
    }

    public static void ShowOwn(Image sign, Image picture, Text word, int gender)
    {
        Show(sign, picture, gender);
        word.Key = gender switch { 1 => "gender_male", 2 => "gender_female", _ => "gender_unknown" };
    }

    static void Show(Image sign, Image picture, int gender)
    {
        (sign.Fill, var name) = gender switch { 1 => ("sky", "gender-male-bold"), 2 => ("rose", "gender-female-bold"), _ => ("stone", "question-fill") };
        picture.Sprite = Pictures.Load($"Textures/Icons/{name}");
    }
}
