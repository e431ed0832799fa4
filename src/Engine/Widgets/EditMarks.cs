using SkiaSharp;

namespace Vorna.Engine;

/// <summary>Caret, selection, and the line under what an input method has not finished yet.</summary>
sealed class EditMarks : Graphic
{
    const float CaretWidth = 5;

    static readonly SKColor selection = new(0x7C, 0xE8, 0xDA, 0x99), ink = new(0x12, 0x32, 0x4B), caretColour = new(0x14, 0x86, 0x9F);

    List<Rect> selected = [], composed = [];
    Rect? caret;

    public EditMarks()
    {
        Touchable = false;
    }

    public void Show(List<Rect> selectedRows, Rect caretPlace, List<Rect> composedRows, bool withCaret)
    {
        Rect? next = withCaret ? caretPlace : null;
        if (next == caret && selectedRows.SequenceEqual(selected) && composedRows.SequenceEqual(composed))
            return;
        (selected, caret, composed) = (selectedRows, next, composedRows);
        Node.Report(Changes.Look);
    }

    public override void Paint(SKCanvas canvas, SKSize size, float alpha)
    {
        using var paint = new SKPaint { IsAntialias = true };
        var own = Node.Rect;
        paint.Color = selection;
        foreach (var row in selected)
            canvas.DrawRoundRect(Down(row), 6, 6, paint);
        paint.Color = ink;
        foreach (var row in composed)
            canvas.DrawRect(SKRect.Create(row.X - own.X, own.Max.Y - row.Y - 2, row.Width, 3), paint);
        paint.Color = caretColour;
        if (caret is { } place)
            canvas.DrawRoundRect(SKRect.Create(place.X - own.X - CaretWidth / 2, own.Max.Y - place.Max.Y, CaretWidth, place.Height), 2, 2, paint);

        SKRect Down(Rect row) => SKRect.Create(row.X - own.X, own.Max.Y - row.Max.Y, row.Width, row.Height);
    }
}
