using Vorna.Engine;

namespace Vorna;

/// <summary>A question of a page. A tap shows its answer, or folds it away.</summary>
public sealed class PageQuestion : Component, IPointerClick
{
    [Bind] readonly Node answer = null!;
    [Bind] readonly Image sign = null!;

    public void OnPointerClick(PointerEvent pointer)
    {
        answer.SetActive(!answer.ActiveSelf);
        sign.Sprite = Pictures.Load(answer.ActiveSelf ? "Textures/Icons/caret-up-bold" : "Textures/Icons/caret-down-bold");
    }
}
