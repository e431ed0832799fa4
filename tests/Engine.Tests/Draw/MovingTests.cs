using System.Buffers.Binary;
using System.Numerics;
using SkiaSharp;

namespace Vorna.Engine.Tests;

public sealed class MovingTests
{
    /// <summary>Seconds after which everything rests that moves only to please.</summary>
    const float Untouched = 33;

    readonly List<string> log = [];
    readonly Node root;

    public MovingTests()
    {
        App.Restart();
        Clock.MoveByHand();
        Log.Written += (text, _, _) => log.Add(text);
        root = Scene.Current.Root;
    }

    static void Run(float seconds)
    {
        for (var frame = 0; frame < seconds * 60; frame++)
            Scene.Current.Step();
    }

    [Fact]
    public void An_animator_plays_states_tells_marks_and_follows_its_parameters()
    {
        var folder = Directory.CreateTempSubdirectory("animator");
        var old = Templates.Root;
        try
        {
            Directory.CreateDirectory(Path.Combine(folder.FullName, "Blueprints"));
            File.WriteAllText(Path.Combine(folder.FullName, "Blueprints/Door.blueprint"), """
                <Node>
                  <Node name="wing" pos="10,0"/>
                  <Animator start="closed">
                    <Clip name="closed"/>
                    <Clip name="opening" time="0.5" next="open"><Track node="wing" move="x" keys="0 0; 0.5 100 linear"/><Mark time="0.2" name="creak"/></Clip>
                    <Clip name="open"><Track node="wing" move="x" keys="0 100"/></Clip>
                    <Change from="closed" to="opening" when="isOpen"/>
                    <Change from="open" to="closed" when="!isOpen"/>
                    <Clip name="knocked" time="0.2"><Mark time="0.1" name="knock"/></Clip>
                    <Change to="closed" when="slam"/>
                    <Change to="knocked" when="knocks"/>
                  </Animator>
                </Node>
                """);
            Templates.Root = folder.FullName;
            var door = Templates.Create("Blueprints/Door", root)!;
            var (animator, wing) = (door.GetComponent<Animator>()!, door.Find("wing")!);
            var told = new List<string>();
            animator.onEvent.Add(told.Add);
            animator.onComplete.Add(told.Add);

            Assert.Equal("closed", animator.State);
            animator.SetBool("isOpen", true);
            Run(0.25f);
            Assert.InRange(wing.AnchoredPosition.X, 50, 70);
            // By somebody else: no state moves it.
            wing.AddComponent<AlphaGroup>().Alpha = 0.5f;
            Run(0.5f);
            Assert.Equal(("open", 110), (animator.State, wing.AnchoredPosition.X));
            Assert.Equal(["creak", "opening"], told.Take(2));

            animator.SetTrigger("slam");
            Assert.Equal(("closed", 10), (animator.State, wing.AnchoredPosition.X));
            Assert.Equal(0.5f, wing.GetComponent<AlphaGroup>()!.Alpha);

            animator.SetBool("isOpen", false);
            told.Clear();
            for (var time = 0; time < 2; time++)
            {
                animator.SetTrigger("knocks");
                Run(0.3f);
            }
            Assert.Equal(["knock", "knocked", "knock", "knocked"], told);
            Assert.Empty(log);
        }
        finally
        {
            Templates.Root = old;
            folder.Delete(true);
        }
    }

    [Fact]
    public void A_figure_plays_one_animation_after_another()
    {
        var figure = new Node("figure", root) { SizeDelta = new Vector2(200, 200) }.AddComponent<Skeleton>();
        figure.Data = "Blueprints/Figures/Chest";
        var told = new List<string>();
        figure.onComplete.Add(told.Add);

        Assert.True(figure.Has("open") && !figure.Has("dance"));
        figure.Play("shake");
        figure.Queue("open");
        Run(figure.Duration("shake") + figure.Duration("open") + 0.1f);

        Assert.Equal(["shake", "open"], told);
        Assert.True(figure.IsPlaying);
    }

    [Fact]
    public void A_figure_that_changes_while_nobody_sees_it_moves_when_it_is_seen()
    {
        var row = new Node("row", root);
        var figure = new Node("figure", row) { SizeDelta = new Vector2(200, 200) }.AddComponent<Skeleton>();
        figure.Data = "Blueprints/Figures/Dice";
        figure.Play("n3");

        row.SetActive(false);
        figure.Data = "Blueprints/Figures/Chest";
        figure.Play("shake");
        row.SetActive(true);

        Assert.True(figure.IsPlaying);
        Assert.Empty(log);
    }

    [Fact]
    public void A_copy_of_what_shows_a_figure_shows_its_own_and_not_the_former_one_behind_it()
    {
        var row = new Node("row", root);
        var figure = new Node("figure", row) { SizeDelta = new Vector2(200, 200) }.AddComponent<Skeleton>();
        figure.Data = "Blueprints/Figures/Dice";
        figure.Play("n3");

        var copy = row.Copy(root).GetComponentInChildren<Skeleton>()!;
        copy.Data = "Blueprints/Figures/Chest";
        copy.Play("shake");
        Run(0.1f);

        Assert.True(copy.IsPlaying && figure.IsPlaying);
        Assert.StartsWith("Chest", Assert.Single(copy.Node.Children).Name);
        Assert.StartsWith("Dice", Assert.Single(figure.Node.Children).Name);
    }

    [Fact]
    public void What_a_figure_showed_before_is_gone_when_it_does_something_else()
    {
        var figure = new Node("figure", root) { SizeDelta = new Vector2(200, 200) }.AddComponent<Skeleton>();
        figure.Data = "Blueprints/Figures/Emoji";
        figure.Play("heart", loop: true);
        Assert.Equal(["heart"], Seen());
        figure.Play("laugh", loop: true);
        Run(0.1f);
        Assert.Equal(["laugh"], Seen());
        figure.Node.SetActive(false);
        figure.Node.SetActive(true);
        Assert.Equal(["laugh"], Seen());
        figure.Play("cool");
        Assert.Equal(["cool"], Seen());

        IEnumerable<string> Seen() => figure.Node.GetComponentsInChildren<Image>().Select(static part => part.Node.Name);
    }

    /// <summary>The smoke of a car that sets off doesn't vanish from the air.</summary>
    [Fact]
    public void What_two_animations_show_is_there_without_a_break()
    {
        var folder = Directory.CreateTempSubdirectory("figure");
        var old = Templates.Root;
        try
        {
            Directory.CreateDirectory(Path.Combine(folder.FullName, "Blueprints"));
            File.WriteAllText(Path.Combine(folder.FullName, "Blueprints/Car.blueprint"), """
                <Node size="100,100">
                  <Particles name="smoke" burst="5" loop="true" life="9,9" active="false"/>
                  <Animator>
                    <Clip name="stand" time="1" loop="true"><Track node="smoke" move="active" keys="0 1"/></Clip>
                    <Clip name="drive" time="1" loop="true"><Track node="smoke" move="active" keys="0 1"/></Clip>
                    <Clip name="new" time="1" loop="true"/>
                  </Animator>
                </Node>
                """);
            Templates.Root = folder.FullName;
            var figure = new Node("figure", root) { SizeDelta = new Vector2(100, 100) }.AddComponent<Skeleton>();
            figure.Data = "Blueprints/Car";
            figure.Play("stand", loop: true);
            Run(0.1f);
            var smoke = figure.Node.GetComponentInChildren<Particles>()!;
            smoke.Stop();
            figure.Play("drive", loop: true);
            smoke.Stop();
            Assert.True(smoke.IsPlaying);
            figure.Play("new", loop: true);
            Assert.False(smoke.Node.ActiveSelf);
        }
        finally
        {
            Templates.Root = old;
            folder.Delete(true);
        }
    }

    [Fact]
    public void A_figure_that_only_pleases_ends_its_round_while_nobody_touches_anything()
    {
        var figure = Shake();
        var rounds = 0;
        figure.onComplete.Add(_ => rounds++);
        Run(Untouched);
        var (before, stands) = (rounds, figure.Time);
        Assert.True(before > 2 && stands == 0);
        Run(5);
        Assert.Equal((before, stands), (rounds, figure.Time));

        // Who comes in now moves once.
        var late = Shake();
        Run(late.Duration("shake") / 2);
        Assert.True(late.Time > 0);
        Run(late.Duration("shake"));
        Assert.Equal(0, late.Time);

        Pointer.Tap(Vector2.Zero);
        Run(figure.Duration("shake") * 2.5f);
        Assert.Equal(before + 2, rounds);

        Skeleton Shake()
        {
            var made = new Node("figure", root) { SizeDelta = new Vector2(200, 200) }.AddComponent<Skeleton>();
            (made.Data, made.Rests) = ("Blueprints/Figures/Chest", true);
            made.Play("shake", loop: true);
            return made;
        }
    }

    [Fact]
    public void A_road_is_drawn_less_often_while_nobody_touches_anything_and_nothing_else_moves()
    {
        using var surface = SKSurface.Create(new SKImageInfo(100, 100));
        var painter = new Painter { LetsComeLater = true };
        var road = new Node("road", root) { SizeDelta = new Vector2(50, 50) };
        road.AddComponent<Image>().Fill = "white";
        Assert.Equal(60, Drawn());
        Run(Untouched);
        Assert.Equal(20, Drawn());

        new Node("toast", root).ScaleTo(2, 1);
        Assert.Equal(60, Drawn());
        Run(1);
        Assert.Equal(20, Drawn());
        Keys.Press("A");
        Assert.Equal(60, Drawn());

        int Drawn()
        {
            var drawn = 0;
            for (var frame = 0; frame < 60; frame++)
            {
                road.AnchoredPosition = new Vector2(frame % 30, 0);
                Scene.Current.Step();
                Leisure.Note();
                if (!painter.HasChanges)
                    continue;
                painter.Draw(surface.Canvas, root, 0.05f);
                drawn++;
            }
            return drawn;
        }
    }

    static SKColor ColourOf(Graphic graphic)
    {
        using var picture = Painter.Picture(graphic.Node);
        using var pixels = SKBitmap.FromImage(picture);
        return pixels.GetPixel(1, 1);
    }

    [Fact]
    public void Particles_fly_and_are_gone()
    {
        var burst = new Node("burst", root) { SizeDelta = new Vector2(10, 10) }.AddComponent<Particles>();
        var ended = 0;
        burst.onStopped.Add(() => ended++);

        Run(0.3f);
        Assert.True(burst.IsPlaying && burst.Overhang.Right > 20);
        Run(1.5f);
        Assert.Equal((false, 1), (burst.IsPlaying, ended));
    }

    [Fact]
    public void A_film_that_is_not_there_is_an_error_and_no_exception()
    {
        var film = new Node("film", root) { SizeDelta = new Vector2(40, 40) }.AddComponent<VideoSurface>();
        var errors = new List<string>();
        film.onError.Add(errors.Add);
        film.Source = "no/film.mp4";
        film.Play();
        Assert.Single(errors);
        Assert.False(film.IsPlaying);
    }

    /// <summary>A second of red.</summary>
    static string RedFilm(int width = 40, string place = """{"a":0,"k":[0,20,0]}""")
    {
        var file = Path.Combine(Path.GetTempPath(), $"film-{Guid.NewGuid():N}.json");
        File.WriteAllText(file, """
            {"v":"5.5.2","fr":30,"ip":0,"op":30,"w":40,"h":40,"layers":[{"ty":1,"ind":1,"ip":0,"op":30,"st":0,"sw":WIDTH,"sh":40,"sc":"#ff0000",
            "ks":{"o":{"a":0,"k":100},"r":{"a":0,"k":0},"p":PLACE,"a":{"a":0,"k":[0,20,0]},"s":{"a":0,"k":[100,100,100]}}}]}
            """.Replace("WIDTH", $"{width}").Replace("PLACE", place));
        return file;
    }

    [Fact]
    public void A_film_that_only_pleases_stands_still_while_nobody_touches_anything()
    {
        var file = RedFilm();
        var (film, told) = Film(file);
        (film.Loop, film.Rests) = (true, true);
        Assert.True(SpinWait.SpinUntil(() =>
        {
            Run(1 / 60f);
            return told.Count > 0;
        }, TimeSpan.FromMinutes(1)));
        // Until it was read, many frames may have passed.
        Pointer.Tap(Vector2.Zero);
        Run(Untouched);
        var rounds = told.Count;
        Assert.True(rounds > 20);
        Run(10);
        Assert.Equal(rounds, told.Count);
        Assert.Equal(SKColors.Red, ColourOf(film));

        Pointer.Tap(Vector2.Zero);
        Run(5);
        Assert.InRange(told.Count, rounds + 3, rounds + 5);
        File.Delete(file);
    }

    [Fact]
    public void An_animation_of_shapes_plays_like_a_film()
    {
        var file = RedFilm();
        var (film, told) = Film(file);
        Assert.True(SpinWait.SpinUntil(() =>
        {
            Run(1 / 60f);
            return told.Count > 0;
        }, TimeSpan.FromMinutes(1)));
        Assert.Equal(SKColors.Red, ColourOf(film));
        Run(0.8f);
        Assert.Equal(["started"], told);
        Run(0.4f);
        Assert.Equal(["started", "finished"], told);
        File.Delete(file);
    }

    [Fact]
    public void Each_picture_of_a_film_stands_alone()
    {
        var file = RedFilm(width: 10, """{"a":1,"k":[{"t":0,"s":[0,20,0],"e":[30,20,0],"i":{"x":1,"y":1},"o":{"x":0,"y":0}},{"t":30,"s":[30,20,0]}]}""");
        root.SizeDelta = new Vector2(40, 40);
        using var surface = SKSurface.Create(new SKImageInfo(40, 40, SKColorType.Bgra8888, SKAlphaType.Opaque));
        var window = new Painter();
        var (film, told) = Film(file);
        Assert.True(SpinWait.SpinUntil(() =>
        {
            Run(1 / 60f);
            return told.Count > 0;
        }, TimeSpan.FromMinutes(1)));
        var places = new List<int>();
        for (; film.IsPlaying; Run(1 / 60f))
        {
            window.Draw(surface.Canvas, root, 1);
            using var pixels = surface.PeekPixels();
            int[] red = [.. Enumerable.Range(0, 40).Where(column => pixels.GetPixelColor(column, 20).Red > 127)];
            Assert.Equal(Enumerable.Range(red[0], 10), red);
            places.Add(red[0]);
        }
        Assert.Equal(Enumerable.Range(0, 31), places.Distinct());
        File.Delete(file);
    }

    [Fact]
    public void A_film_whose_pictures_cannot_be_drawn_ends_with_an_error()
    {
        var file = Path.Combine(Path.GetTempPath(), $"film-{Guid.NewGuid():N}.json");
        File.WriteAllText(file, """{"v":"5.5.2","fr":30,"ip":0,"op":30,"w":40,"h":40,"layers":[]}""");
        var (film, told) = Film(file);
        film.Node.SizeDelta = new Vector2(1e6f, 1e6f);
        Assert.True(SpinWait.SpinUntil(() =>
        {
            Run(1 / 60f);
            return !film.IsPlaying;
        }, TimeSpan.FromMinutes(1)));
        Assert.Equal(["the film cannot be read"], told);
        File.Delete(file);
    }

    [Fact]
    public void Without_a_player_a_still_picture_ends_when_the_video_would()
    {
        var path = Environment.GetEnvironmentVariable("PATH");
        var file = Path.Combine(Path.GetTempPath(), $"film-{Guid.NewGuid():N}.mp4");
        File.WriteAllBytes(file, Movie(seconds: 2));
        try
        {
            Environment.SetEnvironmentVariable("PATH", "");
            var (_, told) = Film(file);
            Run(1.8f);
            Assert.Equal(["started"], told);
            Run(0.4f);
            Assert.Equal(["started", "finished"], told);
        }
        finally
        {
            Environment.SetEnvironmentVariable("PATH", path);
            File.Delete(file);
        }
    }

    /// <summary>Only the boxes of the file that say how long it is.</summary>
    static byte[] Movie(uint seconds)
    {
        var header = new byte[108];
        BinaryPrimitives.WriteUInt32BigEndian(header.AsSpan(12), 600);
        BinaryPrimitives.WriteUInt32BigEndian(header.AsSpan(16), 600 * seconds);
        return [.. Box("ftyp", new byte[12]), .. Box("moov", Box("mvhd", header))];

        static byte[] Box(string kind, byte[] content)
        {
            var box = new byte[8 + content.Length];
            BinaryPrimitives.WriteInt32BigEndian(box, box.Length);
            System.Text.Encoding.ASCII.GetBytes(kind).CopyTo(box, 4);
            content.CopyTo(box, 8);
            return box;
        }
    }

    (VideoSurface Film, List<string> Told) Film(string file)
    {
        var film = new Node("film", root) { SizeDelta = new Vector2(40, 40) }.AddComponent<VideoSurface>();
        var told = new List<string>();
        film.onStarted.Add(() => told.Add("started"));
        film.onFinished.Add(() => told.Add("finished"));
        film.onError.Add(told.Add);
        film.Source = file;
        film.Play();
        return (film, told);
    }
}
