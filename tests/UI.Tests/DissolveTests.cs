using System.Numerics;
using Vorna.Engine;
using static SDL.SDL3;

namespace Vorna.Tests;

/// <summary>One page fades into the next, on a screen that nobody sees.</summary>
public sealed unsafe class DissolveTests
{
    [Fact]
    public void A_page_that_is_hidden_as_it_changes_keeps_no_picture_of_what_was_there()
    {
        App.Restart();
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "dummy"u8);
        using var window = new GameWindow("screen", new GameWindow.Size(270, 480));
        var page = new Node("page", Scene.Current.Root) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One };
        page.AddComponent<Image>().Fill = "#FF0000";
        var covers = new List<int>();
        new Node("time", Scene.Current.Root).AddComponent<Steps>().Each = frame =>
        {
            if (frame == 5)
            {
                WindowMotion.Dissolve(page);
                covers.Add(page.Children.Count);
                page.SetActive(false);
            }
            if (frame == 10)
                page.SetActive(true);
            if (frame < 60)
                return;
            covers.Add(page.Children.Count);
            GameWindow.CloseAll();
        };
        window.Run();
        Assert.Equal([1, 0], covers);
    }

    sealed class Steps : Component
    {
        int frame;

        public Action<int> Each = static _ => { };

        protected override void OnUpdate() => Each(++frame);
    }
}
