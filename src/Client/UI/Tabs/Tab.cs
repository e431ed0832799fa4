using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>One of several tabs, of which the chosen one looks and reads differently.</summary>
public abstract class Tab : Button
{
    [Bind] readonly Text? text = null;
    [Bind] readonly SKColor? isSelectColor = null;
    [Bind] readonly SKColor? isDeselectColor = null;
    [Bind] readonly string onStyle = "";
    [Bind] readonly string onTextStyle = "";
    [Bind] readonly bool playSound = true;
    [Bind] readonly string soundPath = SoundDefine.click;

    string offStyle = "", offTextStyle = "";

    [field: Bind] public int index { get; set; }

    public Listeners OnSelectEvent { get; } = new();

    public Listeners OnUnselectEvent { get; } = new();

    public bool IsSelected { get; private set; }

    public override bool HasOwnSound => true;

    protected override void OnCreated()
    {
        (offStyle, offTextStyle) = (GetComponent<Image>()?.Style ?? "", text?.Style ?? "");
        Show(false);
    }

    public void Select()
    {
        Show(true);
        OnSelectEvent.Invoke();
    }

    public void Deselect()
    {
        Show(false);
        OnUnselectEvent.Invoke();
    }

    void Show(bool selected)
    {
        IsSelected = selected;
        if ((selected ? isSelectColor : isDeselectColor) is { } colour)
            RefreshTextColor(colour);
        if (onStyle.Length > 0 && GetComponent<Image>() is { } image)
            image.Style = selected ? onStyle : offStyle;
        if (onTextStyle.Length > 0)
            text?.Style = selected ? onTextStyle : offTextStyle;
    }

    public void RefreshTextColor(SKColor color) => text?.Color = color;

    public override void OnPointerClick(PointerEvent pointer)
    {
        if (!TakesTap())
            return;
        Tapped.Invoke(this);
        Choose();
        Act();
        if (playSound)
            ClickSound.Play(soundPath);
    }

    protected abstract void Choose();
}
