using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>A question of a page. A tap unfolds its answer, or folds it away.</summary>
public sealed class PageQuestion : Component, IPointerClick
{
    const float Time = 0.22f;

    [Bind] readonly Node answer = null!;
    [Bind("answer")] readonly LayoutElement room = null!;
    [Bind("answer/text")] readonly LayoutElement words = null!;
    [Bind] readonly Node sign = null!;

    bool isOpen;

    public void OnPointerClick(PointerEvent pointer)
    {
        isOpen = !isOpen;
        var from = answer.ActiveSelf ? answer.Size.Y : 0;
        answer.KillTweens();
        answer.SetActive(true);
        Free();
        LayoutRebuilder.Now(Node);
        var whole = answer.Size.Y;
        // Its words stand still while they are uncovered.
        words.MinHeight = words.Node.Size.Y;
        room.PreferredHeight = from;
        Tweens.Value(from, isOpen ? whole : 0, Time, height => room.PreferredHeight = height).With(Eases.OutCubic).On(answer).Then(() =>
        {
            answer.SetActive(isOpen);
            Free();
        });
        sign.KillTweens();
        Tweens.Value(sign.Scale.Y, isOpen ? -1 : 1, Time, side => sign.Scale = new Vector2(1, side)).With(Eases.OutCubic).On(sign);
    }

    void Free() => (room.PreferredHeight, words.MinHeight) = (-1, -1);
}
