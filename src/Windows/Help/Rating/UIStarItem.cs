using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>One of the stars that a player can give. It stands for itself and all before it.</summary>
public sealed class UIStarItem : Component
{
    const float LightTime = 0.28f, Later = 0.04f;

    [Bind] readonly Node clickImg = null!;
    [Bind] readonly int index;

    public int Index => index;

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(() => EventManager.Inst.ChooseStar.Invoke(index));

    public void SetState(bool lit)
    {
        if (lit == clickImg.ActiveSelf)
            return;
        clickImg.KillTweens();
        clickImg.SetActive(lit);
        if (!lit)
            return;
        clickImg.Scale = Vector2.Zero;
        clickImg.ScaleTo(1, LightTime).With(Eases.OutBack).After(Later * (index - 1));
    }
}
