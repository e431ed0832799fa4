using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Fills the page of the bubbles: short ones and long ones, to both sides.</summary>
public sealed class BubblesPage : Component
{
    [Bind] readonly Node bubbles = null!;

    protected override void OnCreated()
    {
        PlayersPage.InstallSkins();
        var template = bubbles.Children[0];
        foreach (var (index, good) in GoodsCatalogue.Load(Templates.Root).Of(GoodsKind.Bubbles).Index())
        {
            var place = template.Copy(bubbles);
            var text = place.FindBelow("text")!.GetComponent<Text>()!;
            text.Content = index % 3 == 2 ? Texts.Say("gallery_line") : good.Name["en"];
            if (index % 3 == 2)
                place.FindBelow("bubble")!.SizeDelta = new Vector2(420, 180);
            place.GetComponentInChildren<BubbleSkinItem>()!.Load(good.Id);
        }
        template.SetActive(false);
    }
}
