using System.Numerics;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>The six digits of a code that came by message. It is complete, and can be checked, with the last of them.</summary>
public sealed class CodeField : Component
{
    public const int Length = 6;

    const float RedTime = 0.5f, ShakeTime = 0.07f, ShakeWidth = 16;

    static readonly SKColor Red = new(255, 222, 222);

    [Bind("CodeCell")] readonly Node cells = null!;
    [Bind] readonly InputField Pass = null!;

    (Image Cell, Text Digit, Node Caret)[] m_codeCellList = [];

    /// <summary>All digits are there.</summary>
    public Listeners<string> onComplete { get; } = new();

    public string Content => Pass.Content;

    public bool IsComplete => Content.Length >= Length;

    protected override void OnCreated()
    {
        m_codeCellList = [.. cells.Children.Select(static cell => (cell.GetComponent<Image>()!, cell.Find("Text")!.GetComponent<Text>()!, cell.Find("caret")!))];
        Pass.Accepts = char.IsAsciiDigit;
        Pass.CanSubmit = static () => false;
        Pass.onChanged.Add(OnMSMCodeChange);
        Pass.onFocus.Add(Show);
        Pass.onUnfocus.Add(Show);
        Show();
    }

    /// <summary>Empties the cells for another code, which can be typed at once.</summary>
    public void Clear()
    {
        Pass.SetWithoutEvent("");
        Show();
        Pass.Focus();
    }

    /// <summary>The server doesn't know the code. Whoever has begun to put it right meanwhile types on.</summary>
    public void Refuse()
    {
        if (IsComplete)
            Shake();
    }

    /// <summary>The cells say no, and wait for another code.</summary>
    public void Shake()
    {
        Clear();
        Colour(Red);
        cells.KillTweens();
        cells.AnchoredPosition = Vector2.Zero;
        var shake = Tweens.Sequence();
        foreach (var side in (float[])[-1, 1, -0.6f, 0.6f, 0])
            shake.Append(cells.MoveTo(new Vector2(side * ShakeWidth, 0), ShakeTime));
        shake.On(cells);
        After(RedTime, Whiten);
    }

    void Whiten() => Colour(SKColors.White);

    void Colour(SKColor colour)
    {
        foreach (var (cell, _, _) in m_codeCellList)
            cell.Color = colour;
    }

    void OnMSMCodeChange(string code)
    {
        Show();
        if (IsComplete)
            onComplete.Invoke(code);
    }

    void Show()
    {
        for (var i = 0; i < m_codeCellList.Length; i++)
        {
            var (cell, digit, caret) = m_codeCellList[i];
            var isNext = Pass.IsFocused && i == Math.Min(Content.Length, Length - 1);
            digit.Content = i < Content.Length ? Content[i].ToString() : "";
            cell.Style = isNext ? "input focus" : "input";
            caret.SetActive(isNext && i == Content.Length);
        }
    }
}
