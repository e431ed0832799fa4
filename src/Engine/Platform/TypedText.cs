namespace Vorna.Engine;

/// <summary>Hands on what is typed as it was meant: on Linux the space or the point that ends the word of an input method is told before the word itself.</summary>
sealed class TypedText
{
    /// <summary>Seconds after which no word comes any more.</summary>
    const double Patience = 0.1;

    string word = "", ended = "", late = "";
    double heard;

    /// <summary>A key goes down, and may end the word.</summary>
    public void Press()
    {
        Finish();
        ended = word;
    }

    public void Compose(string text)
    {
        word = text;
        Keys.Compose(text);
    }

    public void Type(string text)
    {
        var isEarly = ended.Length > 0 && text.Length == 1 && !char.IsLetter(text[0]);
        ended = "";
        if (isEarly)
        {
            (late, heard) = (text, Clock.RealTime);
            return;
        }
        Keys.Type(text);
        Finish();
    }

    public void Wait()
    {
        if (Clock.RealTime - heard > Patience)
            Finish();
    }

    void Finish()
    {
        if (late.Length > 0)
            Keys.Type(late);
        late = "";
    }
}
