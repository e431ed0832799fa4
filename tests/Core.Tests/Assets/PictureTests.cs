/*
 * Tests how pictures and files are fetched from a local server, kept on disk and in memory, shown
 * by heads and images, and cut to size by the player. The test framework makes a new instance for
 * each test, which brings its own server, a started app and a list of log lines. A test asks for
 * something, then drives the app with TestApp.Until or TestApp.Run so that callbacks can arrive.
 * The server's list of requests shows whether the network was used again, and the log shows how a
 * failure was reported.
 */
using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using System.Numerics;
using System.Text;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna.Tests;

public sealed class PictureTests : IDisposable
{
    readonly PictureServer server = new();
    readonly List<(LogType Type, string Text)> log;

    public PictureTests()
    {
        TestApp.Start();
        log = TestApp.ListenToLog();
    }

    public void Dispose() => server.Dispose();

    static CircleImage Head() => new Node("Head", Scene.Current.Root) { SizeDelta = new Vector2(100) }.AddComponent<CircleImage>();

    /// <summary>
    /// Runs the app until one of the two callbacks has come, so a failure ends the wait as well. It
    /// then returns null in spite of its type, which the test of the giant picture relies on.
    /// </summary>
    static Texture Load(string url)
    {
        ResCache? entry = null;
        var failed = false;
        PictureDownloader.Inst.GetRes(url, ResEnum.Pic, found => entry = found, () => failed = true);
        TestApp.Until(() => entry != null || failed);
        return entry?.texture!;
    }

    [Fact]
    public void A_picture_is_fetched_once_for_all_who_want_it()
    {
        var url = server.AddPicture("/a/rose.png?v=1", 60, 40);
        var (first, second) = (Head(), Head());
        var arrived = 0;
        first.SetUrl(url, () => arrived++);
        second.SetUrl(url, () => arrived++);
        // The app has not been run since SetUrl, so this is what a head shows while it waits.
        Assert.Equal("Textures/Head/defaultPhoto_1", first.texture!.Name);
        TestApp.Until(() => arrived == 2);
        Assert.Equal((60, 40), (first.texture!.Width, first.texture.Height));
        Assert.Same(first.texture, second.texture);
        Assert.Single(server.Asked);
    }

    [Fact]
    public void After_a_restart_it_comes_from_the_disk_whatever_the_network_does()
    {
        var url = server.AddPicture("/a/rose.png", 60, 40);
        Assert.NotNull(Load(url));
        // The folder is remembered and set again after the restart, so that the second app finds
        // the files of the first. The server is gone by then, which leaves the disk as the only
        // source.
        var files = Device.PersistentDataPath;
        server.Dispose();

        TestApp.Start();
        Device.PersistentDataPath = files;
        var failures = TestApp.ListenToLog();
        // A listener that is started but never accepts lets clients connect and then leaves them
        // without an answer. Ten such requests hang while the kept picture is loaded, which shows
        // that reading from disk does not queue behind them.
        var silent = new TcpListener(IPAddress.Loopback, 0);
        silent.Start();
        for (var i = 0; i < 10; i++)
            PictureDownloader.Inst.GetRes($"http://{silent.LocalEndpoint}/{i}.png", ResEnum.Pic, null);
        TestApp.Run(0.1);
        Assert.Equal(60, Load(url).Width);

        // Closing the listener breaks the hanging requests. Waiting for ten lines in the log lets
        // them fail within this test.
        silent.Dispose();
        TestApp.Until(() => failures.Count >= 10);
    }

    [Fact]
    public void A_kept_file_that_another_program_keeps_to_itself_is_not_taken_for_damaged()
    {
        var url = server.AddPicture("/a/rose.png", 60, 40);
        Load(url);
        var files = Device.PersistentDataPath;
        TestApp.Start();
        Device.PersistentDataPath = files;
        // FileShare.None makes other attempts to open the file fail while this handle lives, and
        // FileMode.Open needs the file that the first Load left behind. The handle is released
        // after 50 ms on another thread, while Load below is running the app. A single request at
        // the end proves that the locked file was tried again and not fetched anew.
        var other = new FileStream(Path.Combine(files, "Pic", SafeName.OfUrl(url)), FileMode.Open, FileAccess.Read, FileShare.None);
        Task.Delay(50, TestContext.Current.CancellationToken).ContinueWith(_ => other.Dispose(), TaskScheduler.Default);
        Assert.Equal(60, Load(url).Width);
        Assert.Single(server.Asked);
    }

    [Fact]
    public void A_kept_file_that_is_damaged_gives_way_to_a_new_one()
    {
        var url = server.AddPicture("/a/rose.png", 60, 40);
        var file = Path.Combine(Device.PersistentDataPath, "Pic", SafeName.OfUrl(url));
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, "half a file");
        Assert.Equal(60, Load(url).Width);
        // The damaged text is 11 bytes long, so a length above 20 means that the new picture has
        // been written over it. Writing may end after the picture is handed out, hence the wait.
        TestApp.Until(() => new FileInfo(file).Length > 20);
    }

    [Fact]
    public void Who_fails_with_a_picture_does_not_cost_the_others_theirs()
    {
        var url = server.AddPicture("/a/rose.png", 60, 40);
        var (arrived, failed) = (0, false);
        // The same address is asked for twice, under two kinds. The first receiver throws, yet the
        // second must get its picture, neither failure callback may run, and the exception must be
        // logged once.
        PictureDownloader.Inst.GetRes(url, ResEnum.Pic, _ => throw new InvalidOperationException("mine"), () => failed = true);
        PictureDownloader.Inst.GetRes(url, ResEnum.Heads, _ => arrived++, () => failed = true);
        TestApp.Until(() => arrived > 0);
        Assert.False(failed);
        Assert.Single(log, line => line.Text.Contains("mine"));
    }

    [Fact]
    public void An_address_that_never_answers_leaves_the_default_head_and_one_line_in_the_log()
    {
        using var silent = new TcpListener(IPAddress.Loopback, 0);
        silent.Start();
        // Set before the request starts, so that it is given up after a tenth of a second.
        HttpTransport.Timeout = TimeSpan.FromSeconds(0.1);
        var head = Head();
        var failed = false;
        head.SetUrl($"http://{silent.LocalEndpoint}/head.png", null, () => failed = true);
        TestApp.Until(() => failed);
        Assert.Equal("Textures/Head/defaultPhoto_1", head.texture!.Name);
        Assert.Single(log, line => line.Text.Contains("timeout"));
    }

    [Fact]
    public void Of_a_full_folder_the_files_that_were_not_used_for_long_go()
    {
        var folder = Path.Combine(Device.PersistentDataPath, "Banner");
        Directory.CreateDirectory(folder);
        // File i is dated i days after the epoch, so 0.png is the oldest of the 53. Cutting down
        // to 50 removes 0, 1 and 2, and 2.png is the last that has to go.
        for (var i = 0; i < 53; i++)
        {
            File.WriteAllText(Path.Combine(folder, $"{i}.png"), "");
            File.SetLastWriteTimeUtc(Path.Combine(folder, $"{i}.png"), DateTime.UnixEpoch.AddDays(i));
        }
        Scene.Find("GameMain")!.AddComponent<RoomBannerCacheManager>();
        TestApp.Until(() => Directory.GetFiles(folder).Length == 50);
        Assert.False(File.Exists(Path.Combine(folder, "2.png")));
    }

    [Fact]
    public void Addresses_that_end_alike_are_different_pictures()
    {
        // Both addresses end in head.png, so a file name or cache key made from the last part
        // alone would give the second caller the first picture. The widths 10 and 20 tell them
        // apart.
        var one = server.AddPicture("/ana/head.png", 10, 10);
        var other = server.AddPicture("/omar/head.png", 20, 20);
        Assert.Equal((10, 20), (Load(one).Width, Load(other).Width));
    }

    [Fact]
    public void A_picture_that_comes_too_late_is_not_shown()
    {
        var url = server.AddPicture("/slow.png", 60, 40);
        var head = Head();
        var arrived = false;
        head.SetUrl(url, () => arrived = true);
        // The second call takes the head away from the first request while that is still under
        // way. Load then waits for the same address, so the picture is known to have arrived, and
        // the short run gives a late callback its chance to do harm.
        head.SetUrl("");
        Assert.NotNull(Load(url));
        TestApp.Run(0.1);
        Assert.False(arrived);
        Assert.Equal("Textures/Head/defaultPhoto_1", head.texture!.Name);
    }

    /// <summary>Rows are used again, and whoever comes next often has a picture that is at hand, or the same as stood there before.</summary>
    [Fact]
    public void A_place_that_was_given_another_picture_does_not_show_the_late_one()
    {
        var url = server.AddPicture("/slow.png", 60, 40);
        var own = Pictures.Load("Textures/Look/coin")!;
        var (image, raw) = (new Node("Image", Scene.Current.Root).AddComponent<Image>(), new Node("RawImage", Scene.Current.Root).AddComponent<RawImage>());
        (image.Sprite, raw.Texture) = (own, own.Texture);
        // After both loads have begun, the sprite and texture that already stand there are
        // assigned once more. The value does not change, yet the assignment must still cancel the
        // load, so a setter that returns early on equal values would break this.
        image.LoadUrl(url);
        raw.LoadInPlace(url, ResEnum.Pic);
        (image.Sprite, raw.Texture) = (own, own.Texture);
        Assert.NotNull(Load(url));
        TestApp.Run(0.1);
        Assert.Equal((own, own.Texture), (image.Sprite, raw.Texture));
    }

    [Theory]
    [InlineData("/text.png", "no picture at all")]
    [InlineData("/missing.png", null)]
    public void What_is_no_picture_leaves_the_default_head_and_one_line_in_the_log(string path, string? content)
    {
        // Without content nothing is registered under the path, so the server has no such picture.
        // With content it answers properly, but with bytes that can't be decoded.
        var url = content == null ? server.Address + path : server.Add(path, Encoding.UTF8.GetBytes(content));
        var head = Head();
        var failed = false;
        head.SetUrl(url, null, () => failed = true);
        TestApp.Until(() => failed);
        Assert.Equal("Textures/Head/defaultPhoto_1", head.texture!.Name);
        Assert.Single(log, line => line.Text.Contains(path));
    }

    [Fact]
    public void A_giant_is_refused_by_its_first_bytes_and_a_large_one_scaled()
    {
        // A GIF of one dot that says to be 40,000 × 40,000.
        var giant = Convert.FromBase64String("R0lGODlhAQABAIAAAP///wAAACwAAAAAAQABAAACAkQBADs=");
        // A GIF header holds the width at byte 6 and the height at byte 8, both as 16-bit
        // little-endian numbers. Only these are changed, so the refusal must come from the stated
        // size and not from the amount of data.
        BinaryPrimitives.WriteUInt16LittleEndian(giant.AsSpan(6), 40000);
        BinaryPrimitives.WriteUInt16LittleEndian(giant.AsSpan(8), 40000);
        Assert.Null(Load(server.Add("/giant.gif", giant)));
        Assert.Contains(log, line => line.Text.Contains("40000 × 40000"));
        // Width 4096 is halved to 2048, so a picture that is merely large is still delivered.
        Assert.Equal(2048, Load(server.AddPicture("/large.png", 4096, 100)).Width);
    }

    [Theory]
    [InlineData("https://example.com/a/../../../../etc/passwd")]
    [InlineData("https://example.com/..")]
    [InlineData("https://example.com/..\\..\\x.png?a=/../..")]
    [InlineData("https://example.com/")]
    public void No_address_names_a_file_elsewhere(string url)
    {
        // Whatever the address holds, including parent folders, backslashes or no file name at
        // all, the derived name must be plain and must resolve to a path inside the given folder.
        var name = SafeName.OfUrl(url);
        Assert.True(SafeName.IsPlain(name));
        Assert.NotNull(SafeFile.Inside("/tmp/pictures", name));
    }

    [Fact]
    public void What_servers_name_stays_in_its_folder()
    {
        // Here %2F is an escaped slash, which would become a path separator if the name were
        // unescaped and used as it is. The second address hides its parent folders in the query.
        Assert.NotNull(Load(server.AddPicture("/a/..%2F..%2F..%2Fout.png", 8, 8)));
        Assert.NotNull(Load(server.AddPicture("/a/x.png?name=/../../../out.png", 8, 8)));
        var files = Directory.GetFiles(Device.PersistentDataPath, "*", SearchOption.AllDirectories);
        // The search covers the whole data folder, so a file that landed beside Pic would show up
        // in the count or in the folder check.
        Assert.Equal(2, files.Length);
        Assert.All(files, file => Assert.Equal("Pic", Path.GetFileName(Path.GetDirectoryName(file))));
    }

    [Fact]
    public void Pictures_that_nobody_shows_stay_for_a_while()
    {
        // ToArray matters here and below: a lazy sequence would register the pictures and create
        // the heads again whenever it was walked.
        var urls = Enumerable.Range(0, 25).Select(i => server.AddPicture($"/{i}.png", 8, 8)).ToArray();
        var heads = urls.Select(url =>
        {
            var head = Head();
            head.SetUrl(url);
            return head;
        }).ToArray();
        TestApp.Until(() => heads.All(head => head.texture!.Width == 8));
        foreach (var head in heads)
            head.Node.DestroyNow();
        // Taken as a snapshot before UnloadUnuse empties the cache. Of 25 pictures without a head
        // 20 stay, and the first one is among the five that went. The lookup uses ResEnum.Heads,
        // the kind under which heads load.
        var loaded = urls.Select(url => PictureDownloader.Inst.GetResCache(url, ResEnum.Heads) != null).ToArray();
        Assert.Equal(20, loaded.Count(kept => kept));
        Assert.False(loaded[0]);
        PictureDownloader.Inst.UnloadUnuse();
        Assert.DoesNotContain(urls, url => PictureDownloader.Inst.GetResCache(url, ResEnum.Heads) != null);
    }

    [Fact]
    public void A_moving_head_shows_its_frames_from_below()
    {
        var head = Head();
        head.LoadHead(server.AddPicture("/atlas.png", 512, 256), "", 8, 10, true);
        TestApp.Until(() => head.texture!.Width == 512);
        // A width of 0.25 means four columns, which leaves two rows of 128 for eight frames. At
        // ten frames a second, 0.55 s falls in frame 5, in the second row. Texture coordinates
        // count from the bottom, so Y = 0.5 shows that the lower row was played first.
        TestApp.Run(0.55);
        Assert.Equal(0.25f, head.UvRect.Width);
        Assert.Equal(0.5f, head.UvRect.Y);
    }

    [Fact]
    public void A_file_is_saved_whole_before_it_is_announced()
    {
        var url = server.Add("/film.mp4", [1, 2, 3]);
        var path = Path.Combine(Device.PersistentDataPath, "film.mp4");
        var got = 0;
        var announced = "";
        // The handler notes the address only if the file exists at the moment of the event. If it
        // were announced too early, the wait below would not be met.
        EventManager.AddEvent<string, string>(EventEnum.AssetDownloadSuccess, this, (from, to) => announced = File.Exists(to) ? from : "");
        FileDownloader.Inst.StartDownload(url, path, bytes => got += bytes.Length);
        FileDownloader.Inst.Predownload(url, path, bytes => got += bytes.Length);
        TestApp.Until(() => announced.Length > 0);
        // Two callbacks with three bytes each make 6, although the server was asked once: the
        // second call joins the download that the first began.
        Assert.Equal((6, url), (got, announced));
        Assert.Single(server.Asked);
    }

    [Fact]
    public void A_file_with_another_checksum_is_not_kept()
    {
        var url = server.Add("/skin.kestro", [1, 2, 3]);
        var path = Path.Combine(Device.PersistentDataPath, "skin.kestro");
        var (error, got) = ("", false);
        // The checksum has the length of an MD5 in hex but does not belong to these bytes. The
        // error callback must run, and neither the data callback nor the file may appear.
        FileDownloader.Inst.StartDownload(url, path, _ => got = true, text => error = text, new string('0', 32));
        TestApp.Until(() => error.Length > 0);
        Assert.False(got || File.Exists(path));
        Assert.Single(log, line => line.Text.Contains(url));

        // The same address and path work after the failure, and the upper-case checksum shows that
        // letter case does not count.
        FileDownloader.Inst.StartDownload(url, path, _ => got = true, null, FileIntegrityChecker.CalculateMD5([1, 2, 3]).ToUpperInvariant());
        TestApp.Until(() => got);
        Assert.True(File.Exists(path));
    }

    /// <summary>A picture in four colours: red and green above, blue and white below.</summary>
    static Texture FourColours()
    {
        // Four squares of 100 fill the 200 by 200 surface. The snapshot is an image of its own, so
        // it stays valid after the surface is disposed of.
        using var surface = SKSurface.Create(new SKImageInfo(200, 200));
        using var paint = new SKPaint();
        foreach (var (colour, x, y) in new[] { (SKColors.Red, 0, 0), (SKColors.Lime, 100, 0), (SKColors.Blue, 0, 100), (SKColors.White, 100, 100) })
        {
            paint.Color = colour;
            surface.Canvas.DrawRect(x, y, 100, 100, paint);
        }
        return new Texture(surface.Snapshot());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_lies_in_the_square_is_cut_out_and_kept(bool rightToLeft)
    {
        // Set before the cropper is built. The expected values are the same for both directions,
        // because the picture itself must not be mirrored.
        Direction.RightToLeft = rightToLeft;
        (string Path, CropInfo? Info) kept = default;
        ImgHelper.CutImg(false, FourColours(), (path, info) => kept = (path, info), ResEnum.Heads, 128, 128);
        TestApp.Run(0.1);
        var cropper = Scene.FindComponent<ImageCropper>()!;
        cropper.GetComponentInChildren<Slider>()!.Value = 2;
        // At double size the drag pulls the picture far to the left and up, but it is stopped at
        // -480 so that the square stays covered. What then lies in the square is the lower right
        // quarter, the white one.
        cropper.OnDrag(new PointerEvent { Delta = new Vector2(-5000, 5000) });
        Assert.Equal(-480, cropper.Node.FindBelow("picture")!.Position.X, 1f);
        Pointer.Tap(cropper.Node.FindBelow("turn")!);
        TestApp.Run(0.5);
        Pointer.Tap(cropper.Node.FindBelow("confirm")!);
        TestApp.Run(0.5);

        using var cut = SKBitmap.Decode(kept.Path);
        Assert.Equal((128, 128), (cut.Width, cut.Height));
        // Two opposite corners are white, so no other colour has slipped in through the scaling,
        // the drag or the turn.
        Assert.Equal([SKColors.White, SKColors.White], [cut.GetPixel(4, 4), cut.GetPixel(123, 123)]);
        Assert.Equal("Heads", Path.GetFileName(Path.GetDirectoryName(kept.Path)));
        // The scale is the slider's 2, and one tap on the turn button gives 270 degrees.
        Assert.Equal((1, 270), (kept.Info!.Scale / 2, kept.Info.Euler));
        Assert.Null(Scene.FindComponent<ImageCropper>());
    }

    [Fact]
    public void Who_goes_back_has_cut_out_nothing()
    {
        // The question mark can't come from the callback by chance, so an empty path proves that
        // it was called. No step of the app is run in between, so going back answers at once.
        var path = "?";
        ImgHelper.CutImg(false, FourColours(), (kept, _) => path = kept, ResEnum.Heads, 128, 128);
        EventManager.Invoke(EventEnum.INPUT_ESC);
        Assert.Equal("", path);
        Assert.False(Directory.Exists(Path.Combine(Device.PersistentDataPath, "Heads")));
    }
}
