using Vorna.Engine;

namespace Vorna;

/// <summary>A place where the thief can grope. It is grey while he still does so at another one.</summary>
public sealed class TheftMark : Button
{
    protected override void ShowState() => GetComponent<Image>()!.Sprite = Pictures.Load(LooksOff ? "Textures/Travel/target-off" : "Textures/Travel/target");
}
