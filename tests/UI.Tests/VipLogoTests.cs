using Vorna.Engine;

namespace Vorna.Tests;

public sealed class VipLogoTests : IDisposable
{
    readonly OwnTemplates templates = new();

    public void Dispose() => templates.Dispose();

    /// <summary>The label is much wider than its words.</summary>
    [Theory]
    [InlineData("RIGHT", "left")]
    [InlineData("RIGHT", "right")]
    [InlineData("LEFT", "right")]
    [InlineData("LEFT", "center")]
    public void The_sign_keeps_to_the_end_of_the_name(string position, string align)
    {
        var row = templates.Make($"""<Node size="900,60"><Text name="name" text="Ana" align="{align} middle" size="800,60"/><Image name="sign" size="92,44"><UIVIPLogo text="name" position="{position}"/></Image></Node>""");
        var (name, sign) = (row.FindBelow("name")!.GetComponent<Text>()!, row.FindBelow("sign")!);
        sign.GetComponent<UIVIPLogo>()!.Show(VIPLevel.VIP3);

        var words = name.CharacterBoxes;
        var end = position == "RIGHT" ? name.Node.LocalToWorld(words[^1].Max).X + 10 : name.Node.LocalToWorld(words[0].Min).X - 10;
        Assert.Equal(end, sign.WorldCorners()[position == "RIGHT" ? 0 : 3].X, 0.5);

        sign.GetComponent<UIVIPLogo>()!.Show(VIPLevel.ExpireTimeSpan);
        Assert.False(sign.ActiveSelf);
    }
}
