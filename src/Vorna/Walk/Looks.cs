using Vorna.Engine;

namespace Vorna;

static class Looks
{
    /// <summary>What a match can bring is seen before it begins.</summary>
    [Way]
    public static async Task Prizes(Walker me)
    {
        await me.Go("stake");
        await me.Tap("coinBtn");
        await me.See("coins");
        await me.Tap("boxBtn");
        await me.See("chest");
        await me.Until("what the chest holds", () => Scene.Current.Root.FindBelow("dropList")?.GetComponentsInChildren<Image>().Count(static image => image.Node.Name == "Icon") > 0);
        await me.See("prizes");
    }
}
