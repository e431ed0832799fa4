using SkiaSharp;
using Vorna.Engine;
using Vorna.LocalServer;
using VornaSwagger;

namespace Vorna.Tests;

/// <summary>The way of a player's own picture, from his disk to the heads that others see.</summary>
public sealed class OwnPictureTests : IDisposable
{
    readonly TestClient client = new();
    readonly TemporaryFolder folder = new();

    public OwnPictureTests() => TestClient.LogIn();

    public void Dispose()
    {
        client.Dispose();
        folder.Dispose();
    }

    string Picture(int width, int height)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        surface.Canvas.Clear(SKColors.Red);
        surface.Canvas.DrawRect(0, 0, width / 2f, height, new SKPaint { Color = SKColors.Blue });
        using var image = surface.Snapshot();
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        return Keep("picture.png", png.ToArray());
    }

    string Keep(string name, byte[] bytes)
    {
        var path = Path.Combine(folder.Path, name);
        File.WriteAllBytes(path, bytes);
        return path;
    }

    static void Choose(string? path)
    {
        GivenFiles.Dialog = (_, _) => Task.FromResult(new FileAnswer(true, path));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIUpload, new GameUpload());
        Hand.Tap(UIDataMgr.UIUpload, "Photos");
    }

    static ImageCropper Cropper()
    {
        ImageCropper? cropper = null;
        TestApp.Until(() => (cropper = Scene.FindComponent<ImageCropper>()) != null);
        TestApp.Run(0.5);
        return cropper!;
    }

    [Fact]
    public void A_picture_from_the_disk_is_cut_out_and_everybody_sees_it()
    {
        var before = PlayerData.Inst.avatarUrl;
        Choose(Picture(1600, 900));
        Pointer.Tap(Cropper().Node.FindBelow("confirm")!);
        TestApp.Until(() => PlayerData.Inst.avatarUrl != before);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIUpload));
        UntilOthersCanSeeIt();

        client.Open("first");
        TestClient.LogIn();
        using var browser = new HttpClient();
        using var seen = SKBitmap.Decode(TestApp.Await(browser.GetByteArrayAsync(PlayerData.Inst.avatarUrl, TestContext.Current.CancellationToken)));
        Assert.Equal((256, 256), (seen.Width, seen.Height));
        Assert.Equal((SKColors.Blue, SKColors.Red), (seen.GetPixel(20, 128), seen.GetPixel(230, 128)));
    }

    [Fact]
    public void Whoever_has_cut_out_a_picture_that_can_not_be_kept_reads_that_it_is_not_sent()
    {
        var heads = Path.Combine(Device.PersistentDataPath, nameof(ResEnum.Heads));
        if (Directory.Exists(heads))
            Directory.Delete(heads, recursive: true);
        File.WriteAllText(heads, "");
        Choose(Picture(1600, 900));
        Pointer.Tap(Cropper().Node.FindBelow("confirm")!);
        TestApp.Until(static () => Scene.FindComponent<Toast>()?.GetComponentInChildren<Text>()?.Content == LocalizationManager.GetLocalizationToastData("ids_toast_uploadFail"));
    }

    [Fact]
    public void Whoever_goes_back_from_cutting_can_choose_another_picture()
    {
        Choose(Picture(1600, 900));
        Cropper();
        Keys.Press("Escape");
        TestApp.Run(0.5);
        Assert.Null(Scene.FindComponent<ImageCropper>());
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIUpload));
        Keys.Press("Escape");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIUpload));
    }

    /// <summary>What he writes to others names no file of his computer.</summary>
    static void UntilOthersCanSeeIt() => TestApp.Until(static () => PlayerData.Inst.m_playershowInfo!.faceUrl.StartsWith("http", StringComparison.Ordinal));

    /// <summary>Each frame has one of the four colours, and is there for a fifth of a second.</summary>
    string MovingPicture(int side, params byte[] frames)
    {
        using var file = new MemoryStream();
        byte low = (byte)side, high = (byte)(side >> 8);
        file.Write([.. "GIF89a"u8, low, high, low, high, 0xF1, 0, 0, 255, 0, 0, 0, 255, 0, 0, 0, 255, 255, 255, 0]);
        foreach (var colour in frames)
        {
            file.Write([0x21, 0xF9, 4, 4, 20, 0, 0, 0, 0x2C, 0, 0, 0, 0, low, high, low, high, 0, 2]);
            // The codes stay three bits long when the decoder is told to begin anew (4) often enough; 5 is the end.
            var codes = Enumerable.Range(0, side * side / 2).SelectMany(_ => (int[])[4, colour, colour]).Append(5).ToList();
            var data = new byte[(codes.Count * 3 + 7) / 8];
            for (var bit = 0; bit < codes.Count * 3; bit++)
                data[bit / 8] |= (byte)((codes[bit / 3] >> bit % 3 & 1) << bit % 8);
            foreach (var block in data.Chunk(255))
                file.Write([(byte)block.Length, .. block]);
            file.WriteByte(0);
        }
        file.WriteByte(0x3B);
        return Keep("moving.gif", file.ToArray());
    }

    void BecomeRoyal()
    {
        Assert.False(GIFProcessController.CanActiveGif);
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "riches", Reason.Bought, new Amount(GoodsKind.Riches, Count: 100_000)));
        StoreLogic.Inst.RequestRoyalInfo(true);
        TestApp.Until(() => GIFProcessController.CanActiveGif);
    }

    [Fact]
    public void A_moving_picture_that_he_has_stopped_doesn_t_take_the_place_of_the_next_one()
    {
        const string Place = VornaSwaggerProtocal.GetFilePresignedUrl;
        BecomeRoyal();
        client.Server.Play(static (LateAnswers late) => late.Hold(Place));
        Send(MovingPicture(64, 0, 1), 2);
        GIFProcessController.Inst.FinishProcess();
        Send(MovingPicture(64, 2, 3, 2), 4);
        client.Server.Play(static (LateAnswers late) => late.Release(Place));
        TestApp.Until(static () => PlayerData.Inst.head.IsShowGif);
        TestClient.Settle();
        Assert.Equal(3, PlayerData.Inst.head.frameCount);

        void Send(string path, int questions)
        {
            _ = new GameUpload().TakeAsync(path);
            Hand.Tap(static () => Scene.FindComponent<ImageCropper>()?.Node.FindBelow("confirm"));
            TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) == questions);
        }
    }

    [Fact]
    public void A_moving_picture_becomes_a_sheet_whose_rows_count_from_below()
    {
        BecomeRoyal();
        Choose(MovingPicture(64, 0, 1, 2, 3, 0));
        Pointer.Tap(Cropper().Node.FindBelow("confirm")!);
        TestApp.Until(() => PlayerData.Inst.head.IsShowGif);
        Assert.Equal((5, 5), (PlayerData.Inst.head.frameCount, PlayerData.Inst.head.frameRate));
        UntilOthersCanSeeIt();
        using var browser = new HttpClient();
        // Where heads don't move it is the first frame, and it fills its circle as photos do.
        using (var still = SKBitmap.Decode(TestApp.Await(browser.GetByteArrayAsync(PlayerData.Inst.avatarUrl, TestContext.Current.CancellationToken))))
            Assert.Equal((128, 128), (still.Width, still.Height));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIHead);
        TestApp.Run(1);
        Assert.All(UIManager.Inst.GetUI(UIDataMgr.UIHead)!.Node.GetComponentsInChildren<HeadInfo>(), static head => Assert.Equal(default, head.Face.Node.AnchorMin));

        client.Open("first");
        TestClient.LogIn();
        LoginHttpRequest.Inst.RequestProfileInfo();
        TestApp.Until(() => PlayerData.Inst.head.atlasUrl.Length > 0);
        using var sheet = SKBitmap.Decode(TestApp.Await(browser.GetByteArrayAsync(PlayerData.Inst.head.atlasUrl, TestContext.Current.CancellationToken)));
        Assert.Equal((384, 256), (sheet.Width, sheet.Height));
        Assert.Equal([SKColors.Red, SKColors.Lime, SKColors.Blue], [sheet.GetPixel(64, 192), sheet.GetPixel(192, 192), sheet.GetPixel(320, 192)]);
        Assert.Equal([SKColors.Yellow, SKColors.Red, SKColors.Empty], [sheet.GetPixel(64, 64), sheet.GetPixel(192, 64), sheet.GetPixel(320, 64)]);
    }

    [Fact]
    public void Frames_are_tried_on_for_nothing_bought_once_and_worn_when_the_page_closes()
    {
        TestApp.Until(() => PlayerData.Inst.diamond > 0);
        var (worn, diamonds) = (PlayerData.Inst.faceId, PlayerData.Inst.diamond);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIHead);
        TestApp.Until(() => GameData.Inst.GetFrameList() is { Count: > 1 });
        var wanted = GameData.Inst.GetFrameList()!.First(static frame => frame is { IsGot: false, FGotSpendType: 2, FGotSpendCount: 50 });
        EventManager.Inst.OrnamentsTryOn.Invoke(wanted);
        TestApp.Run(0.5);
        Assert.Equal((worn, diamonds), (PlayerData.Inst.faceId, PlayerData.Inst.diamond));

        Hand.Tap(UIDataMgr.UIHead, "buy");
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        SkinLogic.Inst.SendOrnamentsRequest(FrameOp.Buy, wanted.FId);
        TestApp.Until(() => PlayerData.Inst.faceId == wanted.FId && PlayerData.Inst.diamond < diamonds);
        TestApp.Run(2);
        Assert.Equal(diamonds - 50, PlayerData.Inst.diamond);

        EventManager.Inst.OrnamentsTryOn.Invoke(GameData.Inst.GetFrame(-1)!);
        Hand.Tap(UIDataMgr.UIHead, "Close");
        TestApp.Until(() => PlayerData.Inst.faceId == -1);
        client.AssertNothingFailed();
    }

    [Theory]
    [InlineData(1, 1)]
    [InlineData(256, 256)]
    [InlineData(257, 128)]
    [InlineData(1000, 256)]
    public void Long_pictures_are_cut_short(int frames, int kept) => Assert.Equal(kept, GIFProcessController.FramesOf(frames));

    [Fact]
    public void A_file_that_is_no_picture_or_far_too_large_is_refused_with_a_word()
    {
        foreach (var path in (string[])[Keep("text.png", "no picture"u8.ToArray()), Keep("empty.png", []), Keep("huge.jpg", new byte[21 << 20]), Path.Combine(folder.Path, "gone.png")])
            Assert.Null(TestApp.Await(PickedPictures.LoadAsync(path)));
        client.AssertNothingFailed();
    }
}
