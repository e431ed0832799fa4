using System.Numerics;
using SkiaSharp;

namespace Vorna.Engine.Tests;

public sealed class PainterTests
{
    readonly List<string> log = [];
    readonly Node root;

    public PainterTests()
    {
        App.Restart();
        Clock.MoveByHand();
        Log.Written += (text, _, _) => log.Add(text);
        root = Scene.Current.Root;
        root.SizeDelta = new Vector2(400, 600);
        var back = New<Image>(root, new Vector2(400, 600));
        back.Fill = "dusk";
    }

    static T New<T>(Node parent, Vector2 size, Vector2 at = default) where T : Component, new() =>
        new Node(typeof(T).Name, parent) { SizeDelta = size, AnchoredPosition = at }.AddComponent<T>();

    [Theory]
    [InlineData(1f)]
    [InlineData(0.75f)]
    public void Drawing_only_what_changed_gives_the_same_picture_as_drawing_everything(float scale)
    {
        var random = new Random(7);
        string[] styles = ["btn green", "panel", "row self", "glass", "round", "toast"];
        string[] texts = ["Play", "128,400", "أهلًا Ana", "", "two\nlines"];
        var parents = new List<Node> { root };
        var clip = New<RectMask>(root, new Vector2(200, 200), new Vector2(60, 120));
        clip.Radius = 40;
        parents.Add(clip.Node);
        parents.Add(New<AlphaGroup>(root, new Vector2(300, 300), new Vector2(-20, -100)).Node);
        parents.Add(New<KeptPicture>(root, new Vector2(400, 600)).Node);
        var things = new List<Node>();

        using var surface = SKSurface.Create(new SKImageInfo((int)MathF.Round(400 * scale), (int)MathF.Round(600 * scale), SKColorType.Bgra8888, SKAlphaType.Premul));
        var painter = new Painter();
        for (var round = 0; round < 120; round++)
        {
            for (var changes = random.Next(1, 4); changes > 0; changes--)
                Change();
            // What changes its size is drawn sharply once it rests.
            for (var frame = 0; frame < 3; frame++)
            {
                Scene.Current.Step();
                painter.Draw(surface.Canvas, root, scale);
            }
            Assert.False(painter.HasChanges);
            using var shown = surface.Snapshot();
            using var whole = Painter.Picture(root, scale);
            var different = Difference(shown, whole);
            Assert.True(different <= 16, $"round {round}: {different} pixels are different");
        }
        Assert.Empty(log);

        void Change()
        {
            var parent = parents[random.Next(parents.Count)];
            var at = new Vector2(random.Next(-180, 180), random.Next(-280, 280));
            if (things.Count < 8 || random.Next(5) == 0)
            {
                var image = New<Image>(parent, new Vector2(random.Next(60, 390), random.Next(50, 500)), at);
                image.Style = styles[random.Next(styles.Length)];
                var text = New<Text>(image.Node, new Vector2(80, 40));
                (text.Style, text.Content) = ("btn-label", texts[random.Next(texts.Length)]);
                things.Add(image.Node);
                return;
            }
            var thing = things[random.Next(things.Count)];
            switch (random.Next(10))
            {
                case 0:
                    thing.AnchoredPosition = at;
                    break;
                case 1:
                    thing.Scale = new Vector2(0.5f + random.NextSingle());
                    break;
                case 2:
                    thing.SetActive(!thing.ActiveSelf);
                    break;
                case 3:
                    thing.SiblingIndex = random.Next(10);
                    break;
                case 4:
                    thing.SetParent(parent);
                    break;
                case 5:
                    thing.GetComponent<Image>()!.Style = styles[random.Next(styles.Length)];
                    break;
                case 6:
                    thing.GetComponentInChildren<Text>(true)!.Content = texts[random.Next(texts.Length)];
                    break;
                case 7:
                    parents[2].GetComponent<AlphaGroup>()!.Alpha = random.NextSingle();
                    break;
                case 8:
                    thing.SizeDelta = new Vector2(random.Next(60, 390), random.Next(50, 500));
                    break;
                default:
                    thing.DestroyNow();
                    things.Remove(thing);
                    break;
            }
        }
    }

    [Fact]
    public void Tall_pictures_that_fly_leave_nothing_behind()
    {
        using var surface = SKSurface.Create(new SKImageInfo(400, 600, SKColorType.Bgra8888, SKAlphaType.Premul));
        var painter = new Painter();
        // Alone, so that no other one draws anew what it has left.
        for (var flight = 0; flight < 12; flight++)
        {
            var burst = new Node("burst", root).AddComponent<Particles>();
            burst.Sprites = [Pictures.Load("Textures/Look/crystal")!];
            while (burst.IsPlaying)
            {
                Scene.Current.Step();
                painter.Draw(surface.Canvas, root, 1);
            }
            burst.Node.DestroyNow();
        }
        painter.Draw(surface.Canvas, root, 1);
        using var shown = surface.Snapshot();
        using var whole = Painter.Picture(root);
        Assert.Equal(0, Difference(shown, whole));
    }

    [Fact]
    public void What_changes_beneath_a_panel_is_not_drawn_until_the_panel_goes()
    {
        var line = New<Image>(root, new Vector2(100, 40));
        line.Fill = "coral";
        var panel = New<Image>(root, new Vector2(300, 400));
        panel.Style = "panel";
        using var surface = SKSurface.Create(new SKImageInfo(400, 600));
        var painter = new Painter();
        painter.Draw(surface.Canvas, root, 1);

        line.Node.AnchoredPosition = new Vector2(0, 60);
        Assert.Empty(painter.Draw(surface.Canvas, root, 1));
        line.Node.SetActive(false);
        Assert.Empty(painter.Draw(surface.Canvas, root, 1));
        line.Node.SetActive(true);
        Assert.Empty(painter.Draw(surface.Canvas, root, 1));
        line.Node.AnchoredPosition = new Vector2(130, 60);
        Assert.NotEmpty(painter.Draw(surface.Canvas, root, 1));

        panel.Node.SetActive(false);
        painter.Draw(surface.Canvas, root, 1);
        using var shown = surface.Snapshot();
        using var whole = Painter.Picture(root);
        Assert.Equal(0, Difference(shown, whole));
    }

    /// <summary>Turned and tinted pictures are made by the painter itself, as quickly as it can. What is recorded to be drawn later is left to the library.</summary>
    [Theory]
    [InlineData(0, 1, "#FFFFFF", 1)]
    [InlineData(30, 1, "#FFFFFF", 1)]
    [InlineData(200, 0.7f, "#FFFFFF", 0.5f)]
    [InlineData(0, 1, "#F25C5C", 1)]
    [InlineData(-75, 1.3f, "#80C0FF", 0.8f)]
    [InlineData(0, 0, "#F25C5C", 1)]
    [InlineData(10, 0, "#F25C5C", 1)]
    [InlineData(10, 0.00001f, "#F25C5C", 1)]
    public void A_turned_picture_looks_as_the_library_draws_it(float angle, float scale, string colour, float alpha)
    {
        var image = New<Image>(root, new Vector2(200, 240), new Vector2(31.5f, -20));
        image.Sprite = Pictures.Load("Textures/Look/town-hall");
        image.Color = SKColor.Parse(colour);
        image.Alpha = alpha;
        (image.Node.Angle, image.Node.Scale) = (angle, new Vector2(scale));

        using var own = Painter.Picture(root);
        using var surface = SKSurface.Create(own.Info);
        using var recorded = Painter.Record(root);
        surface.Canvas.DrawPicture(recorded);
        using var library = surface.Snapshot();

        // Its edges are smoother.
        Assert.InRange(Difference(own, library), 0, angle == 0 ? 0 : 500);
        Assert.Empty(log);
    }

    /// <summary>A whole window is drawn by several threads, which put ready pictures into its pixels themselves.</summary>
    [Theory]
    [InlineData(SKColorType.Bgra8888, 600)]
    [InlineData(SKColorType.Rgba8888, 600)]
    [InlineData(SKColorType.Bgra8888, 331)]
    public void What_several_threads_draw_looks_as_when_one_does(SKColorType kind, int height)
    {
        var mask = New<RectMask>(root, new Vector2(260, 300), new Vector2(0, 90));
        mask.Radius = 60;
        var random = new Random(5);
        foreach (var parent in (Node[])[root, mask.Node])
        {
            for (var number = 0; number < 30; number++)
            {
                var image = New<Image>(parent, new Vector2(random.Next(3, 200), random.Next(3, 200)), new Vector2(random.Next(-220, 220), random.Next(-320, 320)));
                image.Sprite = Pictures.Load("Textures/Look/town-hall");
                image.Node.Angle = number % 3 == 0 ? random.Next(360) : 0;
                image.Color = number % 5 == 0 ? SKColors.Gold : SKColors.White;
                image.Alpha = number % 4 == 0 ? 0.6f : 1;
            }
        }
        using var surface = SKSurface.Create(new SKImageInfo(400, height, kind, SKAlphaType.Premul));
        new Painter().Draw(surface.Canvas, root, 1);
        using var shown = SKSurface.Create(new SKImageInfo(400, height, SKColorType.Bgra8888, SKAlphaType.Premul));
        shown.Canvas.DrawSurface(surface, 0, 0);
        using var whole = Painter.Picture(root);

        Assert.Equal(0, Difference(shown.Snapshot(), whole.Subset(new SKRectI(0, 0, 400, height))));
        Assert.Empty(log);
    }

    [Fact]
    public void A_wheel_is_as_sharp_while_it_turns_as_at_rest()
    {
        var wheel = new Node("Wheel", root) { SizeDelta = new Vector2(300, 300) };
        wheel.AddComponent<KeptPicture>();
        New<Image>(wheel, new Vector2(200, 120)).Style = "btn green";
        using var surface = SKSurface.Create(new SKImageInfo(400, 600));
        var painter = new Painter();
        for (var frame = 0; frame < 6; frame++)
            Turn(frame).Dispose();

        using var turning = Turn(70);
        painter.Invalidate();
        using var still = Turn(70);

        Assert.Equal(0, Difference(turning, still));
        Assert.False(painter.HasChanges);

        SKImage Turn(float angle)
        {
            wheel.Angle = angle;
            Scene.Current.Step();
            painter.Draw(surface.Canvas, root, 1);
            // A copy, as the painter goes on in the same pixels.
            using var shown = surface.Snapshot();
            using var pixels = SKBitmap.FromImage(shown);
            return SKImage.FromBitmap(pixels);
        }
    }

    [Fact]
    public void A_kept_page_hides_what_lies_beneath_it_only_while_it_lets_nothing_through()
    {
        var below = New<Image>(root, new Vector2(100, 100));
        below.Fill = "ink";
        // It reaches as far as the kept picture does.
        var page = New<Image>(New<KeptPicture>(root, new Vector2(400, 600)).Node, new Vector2(440, 640));
        New<Image>(page.Node, new Vector2(200, 300)).Fill = "ink";
        using var surface = SKSurface.Create(new SKImageInfo(600, 900));
        var painter = new Painter();
        foreach (var fill in (string[])["coral", "#FF000080", "saffron"])
        {
            page.Fill = fill;
            for (var frame = 0; frame < 8; frame++)
            {
                below.Node.AnchoredPosition = new Vector2(0, 20 * frame + 100);
                Scene.Current.Step();
                painter.Draw(surface.Canvas, root, 1.5f);
                using var shown = surface.Snapshot();
                using var whole = Painter.Picture(root, 1.5f);
                Assert.Equal(0, Difference(shown, whole));
            }
        }
        Assert.Empty(log);
    }

    [Fact]
    public void What_goes_from_a_bar_is_gone_though_a_new_page_opens_beneath_the_bar()
    {
        var bar = New<Image>(root, new Vector2(400, 200), new Vector2(0, -200));
        bar.Fill = "ink";
        var mark = New<Image>(root, new Vector2(80, 80), new Vector2(0, -180));
        mark.Fill = "saffron";
        using var surface = SKSurface.Create(new SKImageInfo(400, 600));
        var painter = new Painter();
        painter.Draw(surface.Canvas, root, 1);

        mark.Node.SetActive(false);
        var page = New<Image>(root, new Vector2(400, 600));
        page.Fill = "coral";
        page.Node.SiblingIndex = bar.Node.SiblingIndex;
        painter.Draw(surface.Canvas, root, 1);
        using var shown = surface.Snapshot();
        using var whole = Painter.Picture(root);
        Assert.Equal(0, Difference(shown, whole));
    }

    [Fact]
    public void A_large_picture_that_was_given_back_to_memory_is_missing_and_all_else_is_drawn()
    {
        using var full = SKSurface.Create(new SKImageInfo(400, 600, SKColorType.Bgra8888, SKAlphaType.Opaque));
        var shown = new Texture(full.Snapshot());
        New<Image>(root, new Vector2(400, 600)).Sprite = new Sprite(shown);
        var mark = New<Image>(root, new Vector2(80, 80));
        mark.Fill = "coral";
        using var surface = SKSurface.Create(new SKImageInfo(400, 600));
        var painter = new Painter();
        painter.Draw(surface.Canvas, root, 1);

        shown.Dispose();
        mark.Node.AnchoredPosition = new Vector2(0, 100);
        painter.Draw(surface.Canvas, root, 1);
        painter.Invalidate();
        painter.Draw(surface.Canvas, root, 1);

        using var seen = surface.Snapshot();
        mark.Node.Parent!.Children[1].SetActive(false);
        using var whole = Painter.Picture(root);
        Assert.Equal(0, Difference(seen, whole));
        Assert.Empty(log);
    }

    /// <summary>How many pixels can be told apart. Where a round mask meets the edge of what is drawn again, single ones may be smoothed differently.</summary>
    /// <summary>What shines through, and is kept as a picture, is mixed in two steps: it can be a shade darker or lighter.</summary>
    static int Difference(SKImage one, SKImage other)
    {
        using var a = SKBitmap.FromImage(one);
        using var b = SKBitmap.FromImage(other);
        Assert.Equal(a.Info.Size, b.Info.Size);
        var first = a.GetPixelSpan();
        var second = b.GetPixelSpan();
        var count = 0;
        for (var i = 0; i < first.Length; i += 4)
        {
            if (Math.Abs(first[i] - second[i]) + Math.Abs(first[i + 1] - second[i + 1]) + Math.Abs(first[i + 2] - second[i + 2]) > 14)
                count++;
        }
        return count;
    }

    /// <summary>A large picture takes longer than a frame, and the former one is shown meanwhile.</summary>
    [Fact]
    public void What_becomes_smaller_leaves_nothing_behind_while_its_picture_is_still_coming()
    {
        const int Scale = 5;
        var panel = New<Image>(root, new Vector2(390, 590));
        panel.Sprite = Pictures.Load("Textures/Look/town-hall");
        using var surface = SKSurface.Create(new SKImageInfo(400 * Scale, 600 * Scale, SKColorType.Bgra8888, SKAlphaType.Premul));
        var painter = new Painter { LetsComeLater = true };
        Settle();
        panel.Node.SizeDelta = new Vector2(300, 400);
        Settle();
        using var shown = surface.Snapshot();
        using var whole = Painter.Picture(root, Scale);
        Assert.InRange(Difference(shown, whole), 0, 500);

        void Settle()
        {
            do
            {
                Scene.Current.Step();
                painter.Draw(surface.Canvas, root, Scale);
            }
            while (painter.HasChanges);
        }
    }

    /// <summary>In the smaller window its picture was none of the large ones.</summary>
    [Fact]
    public void Nothing_is_missing_while_a_window_that_has_become_larger_gets_its_pictures()
    {
        const int Scale = 5;
        New<Image>(root, new Vector2(390, 590)).Sprite = Pictures.Load("Textures/Look/town-hall");
        using var surface = SKSurface.Create(new SKImageInfo(400 * Scale, 600 * Scale, SKColorType.Bgra8888, SKAlphaType.Premul));
        var painter = new Painter { LetsComeLater = true };
        painter.Draw(surface.Canvas, root, 0.5f);
        do
        {
            Scene.Current.Step();
            painter.Draw(surface.Canvas, root, Scale);
            Assert.False(Painter.LacksPictures);
        }
        while (painter.HasChanges);
    }

    /// <summary>The page before it waits for that, and doesn't fade away over black.</summary>
    [Fact]
    public void It_is_known_whether_a_large_picture_is_still_missing()
    {
        const int Scale = 5;
        New<Image>(root, new Vector2(390, 590)).Sprite = Pictures.Load("Textures/Look/town-hall");
        using var surface = SKSurface.Create(new SKImageInfo(400 * Scale, 600 * Scale, SKColorType.Bgra8888, SKAlphaType.Premul));
        var painter = new Painter { LetsComeLater = true };
        do
        {
            Scene.Current.Step();
            painter.Draw(surface.Canvas, root, Scale);
            using var shown = surface.Snapshot();
            using var pixels = shown.PeekPixels();
            Assert.True(Painter.LacksPictures || pixels.GetPixelColor(200 * Scale, 300 * Scale) != SKColors.Black);
        }
        while (painter.HasChanges);
        Scene.Current.Step();
        Assert.False(Painter.LacksPictures);
    }

    /// <summary>What nobody draws for a while is put away, also when it can be seen all the time.</summary>
    [Fact]
    public void What_stands_there_does_not_vanish_when_something_moves_after_its_picture_was_put_away()
    {
        const int Scale = 5;
        New<Image>(root, new Vector2(390, 590)).Style = "panel";
        var piece = New<Image>(root, new Vector2(60, 60));
        piece.Fill = "coral";
        using var surface = SKSurface.Create(new SKImageInfo(400 * Scale, 600 * Scale, SKColorType.Bgra8888, SKAlphaType.Premul));
        var painter = new Painter { LetsComeLater = true };
        do
        {
            Scene.Current.Step();
            painter.Draw(surface.Canvas, root, Scale);
        }
        while (painter.HasChanges);
        for (var i = 0; i < 5; i++)
            Scene.Current.Step();
        for (var steps = Leftovers.PutAway([]); steps.MoveNext();)
            Scene.Current.Step();

        piece.Node.AnchoredPosition = new Vector2(100, 100);
        painter.Draw(surface.Canvas, root, Scale);

        using var shown = surface.Snapshot();
        using var whole = Painter.Picture(root, Scale);
        Assert.InRange(Difference(shown, whole), 0, 500);
    }

    /// <summary>The first frame of the way back would have to draw them all.</summary>
    [Fact]
    public void Pages_that_are_seen_or_covered_keep_their_small_pictures_while_others_are_put_away()
    {
        var page = New<Image>(root, new Vector2(60, 60));
        page.Sprite = new Sprite(Spot(60));
        using var surface = SKSurface.Create(new SKImageInfo(400, 600, SKColorType.Bgra8888, SKAlphaType.Premul));
        var painter = new Painter();
        Draw();
        page.Node.SetActive(false);
        for (var other = 0; other < 24; other++)
            New<Image>(root, new Vector2(280, 280)).Sprite = new Sprite(Spot(280));
        for (var frame = 0; frame < 5; frame++)
            Draw();
        for (var steps = Leftovers.PutAway([page.Node]); steps.MoveNext();)
            Draw();

        page.Node.SetActive(true);
        var times = 0;
        DrawingWork.Clock = () => ++times;
        Draw();
        DrawingWork.Clock = null;
        Assert.Equal(0, times);

        void Draw()
        {
            Scene.Current.Step();
            painter.Draw(surface.Canvas, root, 1);
        }

        static Texture Spot(int side)
        {
            using var spot = SKSurface.Create(new SKImageInfo(side, side));
            spot.Canvas.Clear(SKColors.Gold.WithAlpha(99));
            return new Texture(spot.Snapshot());
        }
    }

    /// <summary>Otherwise each frame decodes it again, and putting away never comes to an end.</summary>
    [Fact]
    public void What_moves_keeps_its_pixels_while_others_are_put_away()
    {
        RawImage[] moving = [.. ((string[])["coin", "gem"]).Select(name =>
        {
            var image = New<RawImage>(root, new Vector2(60, 60));
            image.Texture = Pictures.Load($"Textures/Look/{name}")!.Texture;
            return image;
        })];
        using var surface = SKSurface.Create(new SKImageInfo(400, 600, SKColorType.Bgra8888, SKAlphaType.Premul));
        var painter = new Painter();
        Move();
        var pixels = moving.Select(static image => image.Texture!.Image).ToArray();

        var frames = 0;
        for (var steps = Leftovers.PutAway([]); steps.MoveNext(); frames++)
        {
            Assert.InRange(frames, 0, 100);
            Move();
        }
        Assert.Equal(pixels, moving.Select(static image => image.Texture!.Image));

        void Move()
        {
            Scene.Current.Step();
            foreach (var image in moving)
                image.Node.AnchoredPosition += Vector2.One;
            painter.Draw(surface.Canvas, root, 1);
        }
    }

    [Fact]
    public void A_moving_thing_costs_its_two_places_and_stillness_costs_nothing()
    {
        var piece = New<Image>(root, new Vector2(40, 60));
        piece.Sprite = Pictures.Load("Textures/Look/piece-red");
        using var surface = SKSurface.Create(new SKImageInfo(400, 600));
        var painter = new Painter();
        painter.Draw(surface.Canvas, root, 1);
        Assert.False(painter.HasChanges);
        Scene.Current.Step();
        Assert.False(painter.HasChanges);

        piece.Node.AnchoredPosition = new Vector2(100, 100);
        var parts = painter.Draw(surface.Canvas, root, 1);

        Assert.True(parts.Sum(part => part.Width * part.Height) < 4 * 44 * 64, string.Join(' ', parts));

        // The second time round, so that nothing is drawn for the first time.
        var before = 0L;
        for (var i = 0; i < 60; i++)
        {
            if (i == 30)
                before = GC.GetAllocatedBytesForCurrentThread();
            piece.Node.AnchoredPosition = new Vector2(100, 100 + i);
            painter.Draw(surface.Canvas, root, 1);
        }
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 30 * 1024);
    }

    [Fact]
    public void A_missing_picture_shows_a_placeholder_and_is_told_once()
    {
        var image = New<Image>(root, new Vector2(100, 100));
        image.Sprite = Pictures.Load("Textures/Look/no-such-thing");
        _ = Pictures.Load("Textures/Look/no-such-thing");

        using var picture = Painter.Picture(image.Node);

        using var pixels = SKBitmap.FromImage(picture);
        Assert.NotEqual(0, pixels.GetPixel(50, 90).Alpha);
        Assert.Contains("no-such-thing", Assert.Single(log));
        Assert.Null(Pictures.Find("Textures/Look/no-such-thing"));
    }

    [Fact]
    public void A_button_has_the_light_of_the_look()
    {
        var button = New<Image>(root, new Vector2(236, 120));
        button.Style = "btn green";
        using var picture = Painter.Picture(button.Node);
        using var pixels = SKBitmap.FromImage(picture);

        // The light edge, the middle of the gradient, the dark line above the lower edge.
        Assert.Equal(new SKColor(0xD9, 0xFB, 0xB4), pixels.GetPixel(118, 2));
        Assert.Equal(new SKColor(0x45, 0xC8, 0x5A), pixels.GetPixel(118, 62), Near);
        Assert.Equal(new SKColor(0x19, 0x9B, 0x4F), pixels.GetPixel(118, 118), Near);
        Assert.Equal(0, pixels.GetPixel(0, 0).Alpha);
    }

    /// <summary>A bubble has it where its speaker is.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_sharp_corner_lies_on_the_side_where_reading_begins(bool rightToLeft)
    {
        Direction.RightToLeft = rightToLeft;
        var bubble = New<Image>(root, new Vector2(200, 100));
        (bubble.Fill, bubble.Radius) = ("white", "40 40 40 0");
        using var picture = Painter.Picture(bubble.Node);
        using var pixels = SKBitmap.FromImage(picture);
        Assert.Equal((!rightToLeft, rightToLeft), (pixels.GetPixel(2, 97).Alpha > 0, pixels.GetPixel(197, 97).Alpha > 0));
    }

    /// <summary>What moves on it, such as a knob, begins there too.</summary>
    [Theory]
    [InlineData(false, null, false)]
    [InlineData(true, null, true)]
    [InlineData(true, false, false)]
    public void A_bar_fills_from_the_side_where_what_it_belongs_to_begins(bool rightToLeft, bool? mirrors, bool isFromRight)
    {
        Direction.RightToLeft = rightToLeft;
        var bar = New<Image>(root, new Vector2(200, 40));
        (bar.Fill, bar.Type, bar.FillAmount, bar.Node.Mirrors) = ("white", ImageType.Filled, 0.5f, mirrors);
        using var picture = Painter.Picture(bar.Node);
        using var pixels = SKBitmap.FromImage(picture);
        Assert.Equal((!isFromRight, isFromRight), (pixels.GetPixel(20, 20).Alpha > 0, pixels.GetPixel(180, 20).Alpha > 0));
    }

    static bool Near(SKColor a, SKColor b) => Math.Abs(a.Red - b.Red) + Math.Abs(a.Green - b.Green) + Math.Abs(a.Blue - b.Blue) <= 8;
}
