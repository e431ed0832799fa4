using System.Numerics;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna.Tests;

public sealed class RichTextTests : IDisposable
{
    readonly OwnTemplates pages = new();

    public void Dispose() => pages.Dispose();

    [Theory]
    [InlineData("Join <a t=room i=1234>our big room</a> now", 3)]
    [InlineData("Join <a t=room i=1234>our\nbig room</a> now", 6)]
    public void A_link_of_the_server_is_tapped_anywhere_between_its_words(string text, int character)
    {
        var label = pages.Make("""<Text class="Text_Link" style="body" wrap="true" size="900,200"/>""").GetComponentInChildren<Text_Link>()!;
        label.Content = text;
        var told = new List<string>();
        label.Set_TextLinkFuncCB(told.Add, () => told.Add("nothing"));
        var boxes = label.CharacterBoxes;
        Pointer.Tap(label.Node.LocalToWorld(boxes[0].Centre));
        Pointer.Tap(label.Node.LocalToWorld(boxes[character + 1].Centre));
        Pointer.Tap(label.Node.LocalToWorld(new Vector2((boxes[9].Max.X + boxes[10].X) / 2, boxes[10].Centre.Y)));
        Assert.Equal(["nothing", "1234", "1234"], told);
    }

    [Theory]
    [InlineData("Join <a t=room i=>our room</a> now", "Join our room now")]
    [InlineData("<a t=room i=12>our room", "our room")]
    [InlineData("our room</a> 1 < 2", "our room 1 < 2")]
    [InlineData("<a t=emoji i=nobody_knows_it>x</a>ok", "ok")]
    public void Links_that_are_not_complete_leave_only_their_words(string text, string shown)
    {
        var label = pages.Make("""<Text class="Text_Link" style="body"/>""").GetComponentInChildren<Text_Link>()!;
        label.Content = text;
        Assert.Equal(TextMeasure.Width(shown, label.FontSize, label.FontWeight), label.PreferredWidth, 1f);
    }

    [Fact]
    public void Things_stand_in_the_gaps_of_a_text()
    {
        var label = pages.Make("""
            <Text class="SlotText" style="body" size="900,60">
              <SlotTextInfo slotRt="coin"/><SlotTextInfo itemType="blueprint" slotRt="gem"/><SlotTextInfo itemType="empty" size="100,10"/>
              <Image name="coin" size="40,40"/><Image name="gem" size="60,30"/>
            </Text>
            """).GetComponentInChildren<SlotText>()!;
        label.Content = "Cost <slot index=0>100";
        TestApp.Run(0.1);
        var coin = label.Node.Find("coin")!;
        Assert.True(coin.ActiveSelf);
        Assert.Equal(40, label.GapBoxes[0].Width, 0.5f);
        Assert.Equal(label.GapBoxes[0].Centre, coin.LocalPosition);

        label.Content = "<slot index=1> or <slot index=1><slot index=2><slot index=9>";
        TestApp.Run(0.1);
        Assert.False(coin.ActiveSelf);
        Assert.Equal([60, 60, 100], label.GapBoxes.Select(gap => MathF.Round(gap.Width)));
        Assert.Equal(2, label.Node.Children.Count(child => child.ActiveSelf));

        label.Content = "a<slot index=x>b";
        Assert.Equal(3, label.GapBoxes.Count);
    }

    [Fact]
    public void A_long_name_draws_only_while_it_is_seen_and_runs()
    {
        var name = pages.Make("""<Text name="name" class="EmojiText.EmojiText" style="name" size="200,60"><ScrollName m_delayTime="0.5"/></Text>""").GetComponentInChildren<ScrollName>()!;
        using var surface = SKSurface.Create(new SKImageInfo(540, 960));
        var painter = new Painter();
        int Drawn(double seconds)
        {
            var drawn = 0;
            for (var time = 0.0; time < seconds; time += 1 / 60.0)
            {
                TestApp.Run(1 / 60.0);
                if (painter.HasChanges)
                    drawn += painter.Draw(surface.Canvas, Scene.Current.Root, 0.5f).Count > 0 ? 1 : 0;
            }
            return drawn;
        }

        name.Name = "Wolfeschlegelsteinhausen 🌹";
        Assert.InRange(Drawn(0.4), 1, 3);
        Assert.InRange(Drawn(1), 40, 62);
        name.Node.SetActive(false);
        Assert.InRange(Drawn(2), 0, 1);
    }
}
