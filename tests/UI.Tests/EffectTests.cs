using System.Numerics;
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

    /// <summary>Its picture looks to the right.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_new_car_drives_off_forward(bool rightToLeft)
    {
        Direction.RightToLeft = rightToLeft;
        var effect = Engine.Templates.Create(TravelEffects.Folder + "NewCar", Scene.Current.Root)!;
        TestApp.Run(3);
        Assert.True(effect.Find("car")!.Position.X > 100);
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

    [Theory]
    [InlineData(1080, 1920, 2)]
    [InlineData(720, 1600, 1.6)]
    public void Particles_are_smaller_on_a_narrow_screen(float width, float height, float scale)
    {
        Scene.Current.Root.Size = new Vector2(width, height);
        var parent = new Node("Effect", Scene.Current.Root);
        var burst = new Node("Burst", parent) { Scale = new Vector2(2) };
        burst.AddComponent<Particles>();
        parent.AddComponent<UIParticleScale>();
        TestApp.Run(0.1);
        Assert.Equal(scale, burst.Scale.X, 0.001);
    }

    [Fact]
    public void A_flip_book_tells_that_it_ends_soon_and_that_it_has_ended()
    {
        var book = new Node("Book", Scene.Current.Root).AddComponent<Image>().AddComponent<UISpriteAnimation>();
        var dice = Enumerable.Range(1, 6).Select(side => Pictures.Load($"Textures/Look/dice-{side}")!).ToList();
        book.SetSpriteFrame(dice, 10, Vector2.Zero, new Vector2(50, 50), 2);
        (book.preFinish, book.Finish) = (() => happened.Add("soon"), () => happened.Add("ends"));
        book.Play();
        Assert.Equal(0.6f, book.duration, 0.001);
        TestApp.Run(0.35);
        Assert.Same(dice[3], book.GetComponent<Image>()!.Sprite);
        TestApp.Run(1);
        Assert.Equal(["soon", "soon", "soon", "ends"], happened);
        Assert.Equal(Vector2.Zero, book.Node.Size);
    }

    [Fact]
    public void A_flight_bulges_away_from_its_centre_and_numbers_roll_to_their_exact_end()
    {
        var flyer = new Node("Flyer", Scene.Current.Root).AddComponent<MoveSlerp>();
        flyer.onFinished = () => happened.Add("lands");
        flyer.To(new Vector2(2, 0));
        flyer.Play();
        TestApp.Run(0.5);
        Assert.Equal(MathF.Sqrt(2) - 1, flyer.Node.Position.Y, 0.05);
        TestApp.Run(0.6);
        Assert.Equal(new Vector2(2, 0), Vector2.Round(flyer.Node.Position));
        Assert.Equal(["lands"], happened);

        var (label, value) = (flyer.AddComponent<Text>(), 0L);
        label.TweenText(() => value, next => value = next, 123_456_789_012_345, 0.5f, static (text, number) => text.Content = $"{number}");
        TestApp.Run(0.6);
        Assert.Equal((123_456_789_012_345, "123456789012345"), (value, label.Content));
    }

    [Fact]
    public void A_moving_background_is_fetched_once_and_then_plays_from_disk()
    {
        var display = new Node("Wall", Scene.Current.Root) { SizeDelta = new Vector2(90, 160) }.AddComponent<VideoSurface>().AddComponent<MediaPlayerDisplay>();
        var film = display.GetComponent<VideoSurface>()!;
        display.Play("beach");
        display.Play("../../beach");
        Assert.False(film.IsPlaying);

        var file = Utils.CombineCacheAssetPath(ThemeManager.Inst.GetMp4LocalURL("beach"));
        EventManager.Invoke(EventEnum.AssetDownloadSuccess, "http://localhost/other.mp4", file + ".other");
        Assert.False(film.IsPlaying);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, []);
        EventManager.Invoke(EventEnum.AssetDownloadSuccess, "http://localhost/video_beach.mp4", file);
        Assert.True(film.IsPlaying);
        display.Node.SetActive(false);
        Assert.False(film.IsPlaying);
        File.Delete(file);
    }

    [Fact]
    public void A_gradient_tints_the_picture_on_its_node_and_nothing_round_it()
    {
        using var own = new OwnTemplates();
        var page = own.Make("""<Image name="sign" sprite="Textures/Icons/crown-fill" size="200,200"><TwoColorGradient topColor="#FF0000" bottomColor="#0000FF"/></Image>""");
        using var picture = Painter.Picture(page.FindBelow("sign")!);
        using var pixels = SkiaSharp.SKBitmap.FromImage(picture);
        var (top, bottom) = (pixels.GetPixel(100, 50), pixels.GetPixel(100, 150));
        Assert.True(top.Red > top.Blue && bottom.Blue > bottom.Red, $"{top} {bottom}");
        Assert.Equal(0, pixels.GetPixel(1, 1).Alpha);
    }
}
