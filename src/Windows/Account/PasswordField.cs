using Vorna.Engine;

namespace Vorna;

/// <summary>A password, which the eye beside it shows and hides. It never has blanks.</summary>
public sealed class PasswordField : InputField
{
    const float LetterSize = 46, DotSize = 96, CaretHeight = 58;

    [Bind] readonly Toggle Toggle = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        Accepts = static letter => !char.IsWhiteSpace(letter);
        Toggle.onChanged.Add(isShown => ContentType = isShown ? ContentType.Any : ContentType.Password);
        Toggle.onChanged.Add(ShowSize);
        ShowSize(false);
        CaretLimit = CaretHeight;
    }

    /// <summary>The dots of a hidden password are as easy to count as its letters.</summary>
    void ShowSize(bool isShown) => Label!.FontSize = isShown ? LetterSize : DotSize;

    /// <summary>Empty and hidden again, ready to be typed.</summary>
    public void Clear()
    {
        SetWithoutEvent("");
        Toggle.IsOn = false;
        Focus();
    }
}
