/*
 * Extends the message box with a picture, button icons and alternative button styles.
 * InitComponent keeps the styles the buttons came with, and InitStyle picks between those and the
 * overrides for each AdMsgBoxInfo.
 */
using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>A question with pictures on its buttons, as for a film that doubles a prize.</summary>
public sealed class UIAdMsgBox : UIMsgBox
{
    const float IconWidth = 60;

    [Bind("btn_cancel/Icon")] readonly Image LeftIcon = null!;
    [Bind("btn_ok/Icon")] readonly Image RightIcon = null!;

    /// <summary>Button styles for requests that ask for the other look.</summary>
    [Bind] readonly string LeftOverride = "";
    [Bind] readonly string RightOverride = "";

    Image LeftButtonImage = null!;
    Image RightButtonImage = null!;
    string LeftOriginal = "";
    string RightOriginal = "";

    protected override void InitComponent()
    {
        base.InitComponent();
        LeftButtonImage = btnCancel.GetComponent<Image>()!;
        RightButtonImage = btnOK.GetComponent<Image>()!;
        // Read before InitStyle can replace them, so a later request without the override gets the
        // first look back.
        LeftOriginal = LeftButtonImage.Style;
        RightOriginal = RightButtonImage.Style;
    }

    protected override void InitStyle(MsgBoxInfo info)
    {
        base.InitStyle(info);
        // Other requests get the base styling alone.
        if (info is not AdMsgBoxInfo ad)
            return;
        if (ad.Picture != null)
            ShowPicture(ad.Picture);
        ShowIcon(LeftIcon, ad.LeftSprite);
        ShowIcon(RightIcon, ad.RightSprite);
        LeftButtonImage.Style = ad.LeftOverride ? LeftOverride : LeftOriginal;
        RightButtonImage.Style = ad.RightOverride ? RightOverride : RightOriginal;
    }

    static void ShowIcon(Image icon, Sprite? sprite)
    {
        icon.Sprite = sprite;
        icon.Node.SetActive(sprite != null);
        // Keeps the sprite's proportions at a fixed width: 120 by 80 becomes 60 by 40. Without a
        // sprite there are no measures to read.
        if (sprite != null)
            icon.Node.Size = new Vector2(IconWidth, IconWidth * sprite.Height / sprite.Width);
    }
}
