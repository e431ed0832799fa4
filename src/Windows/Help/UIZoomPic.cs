using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>The picture of a message, as large as the window.</summary>
public sealed class UIZoomPic : PopupUIBase, IOpensWith<string?>
{
    const float Width = 1000, AroundPicture = 320;

    [Bind] readonly RawImage m_bigImg = null!;
    [Bind] readonly Node m_loading = null!;

    /// <param name="arg">The address of the picture.</param>
    public void Display(string? arg)
    {
        m_loading.SetActive(true);
        m_bigImg.LoadUrl(arg, onFinish: hasCome =>
        {
            m_loading.SetActive(false);
            if (hasCome)
                m_bigImg.Node.Size = m_bigImg.FitInto(new Vector2(Width, Node.Size.Y - AroundPicture));
        }, type: ResEnum.Feedback);
    }
}
