using Vorna.Engine;

namespace Vorna.Tests;

public class EffectTests
{
    readonly List<string> happened = [];

    public EffectTests() => TestApp.Start();

    VFXConfig Effect() => new()
    {
        blueprint = new Node("Star", Scene.Current.Root),
        Delay = 0.2f,
        Duration = 0.5f,
        Size = 2,
        startPlay = copy => happened.Add($"begins at size {copy.Scale.X}"),
        finishPlay = () => happened.Add("ends"),
    };

    [Fact]
    public void An_effect_waits_plays_and_ends()
    {
        var parent = new Node("Parent", Scene.Current.Root);
        VFXController.Trigger(parent, Effect(), parent.AddComponent<Image>());
        TestApp.Run(0.1);
        Assert.Empty(happened);
        TestApp.Run(0.2);
        Assert.Equal(["begins at size 2"], happened);
        Assert.True(parent.Children.Single().ActiveInHierarchy);
        TestApp.Run(0.6);
        Assert.Equal(["begins at size 2", "ends"], happened);
        Assert.DoesNotContain(parent.Children, child => child.ActiveInHierarchy);
    }

    [Fact]
    public void An_effect_whose_place_is_gone_does_not_begin_or_end()
    {
        var parent = new Node("Parent", Scene.Current.Root);
        VFXController.Trigger(parent, Effect(), parent.AddComponent<Image>());
        TestApp.Run(0.3);
        parent.Destroy();
        TestApp.Run(1);
        Assert.Equal(["begins at size 2"], happened);
    }
}
