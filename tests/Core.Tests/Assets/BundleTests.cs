/*
 * Writes patch bundles to disk and checks how AssetLoader and AssetBundleLoader find, verify,
 * share and release them. Save packs assets with Zip, enters the checksum in the manifest and
 * stores the file where the loader will look; SaveLists adds the two bundles that hold
 * dependencies and asset paths. A test saves what it needs before its first load. The constructor
 * makes the empty manifest the loader's own and collects the log, so that tests can count
 * complaints.
 */
using System.Text;
using System.Text.Json;
using SkiaSharp;
using Vorna.AssetPack;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>Bundles that came as patches, since the app itself has its assets in folders.</summary>
public sealed class BundleTests
{
    readonly NewAssetBundleManifest patches = new();
    readonly List<(LogType Type, string Text)> log;

    public BundleTests()
    {
        TestApp.Start();
        log = TestApp.ListenToLog();
        AssetLoader.patchManifest = patches;
    }

    void Save(string name, byte[] content)
    {
        // The checksum goes into both the manifest and the file's path. Without the entry the
        // loader would not know the bundle, and with another one it would reject the file.
        var md5 = patches.filesHashMap[name] = FileIntegrityChecker.CalculateMD5(content);
        Directory.CreateDirectory(PersistPathFolder.PatchFolder);
        File.WriteAllBytes(AssetLoader.ConcatPatchSaveUrl(name, md5)!, content);
    }

    void Save(string name, params (string Name, string Type, byte[] Content)[] assets) => Save(name, Zip(assets));

    /// <summary>
    /// An asset's name is also its file name in the packed folder, so names must differ within a
    /// bundle. The finished bytes are read before the temporary folder is disposed.
    /// </summary>
    static byte[] Zip(params (string Name, string Type, byte[] Content)[] assets)
    {
        var contents = new BundleContents { assets = [.. assets.Select(asset => new AssetEntry { name = asset.Name, type = asset.Type, file = asset.Name })] };
        using var folder = new TemporaryFolder();
        Directory.CreateDirectory(folder.File("in"));
        File.WriteAllBytes(folder.File($"in/{AssetBundle.Contents}"), JsonSerializer.SerializeToUtf8Bytes(contents, Utils.JsonSerializerOptions));
        foreach (var (name, _, content) in assets)
            File.WriteAllBytes(folder.File($"in/{name}"), content);
        Pack.Bundle(folder.File("in"), folder.File("bundle"));
        return File.ReadAllBytes(folder.File("bundle"));
    }

    static byte[] Png(int width, int height)
    {
        using var bitmap = new SKBitmap(width, height);
        return bitmap.Encode(SKEncodedImageFormat.Png, 100).ToArray();
    }

    /// <summary>
    /// The first list maps a bundle to the bundles it needs, the second to the paths of its assets.
    /// Those are in lower case with an extension, while callers ask without the extension and in
    /// any case: Textures/Ship finds textures/ship.png.
    /// </summary>
    void SaveLists(Dictionary<string, string[]> needs, Dictionary<string, string[]> paths)
    {
        Save("StreamingAssets", ("AssetBundleManifest", "text", JsonSerializer.SerializeToUtf8Bytes(needs)));
        Save("bundlefile.kestro3d", ("BundleFile", "text", JsonSerializer.SerializeToUtf8Bytes(paths)));
    }

    static Node NewNode() => new("Node", Scene.Current.Root);

    [Fact]
    public void A_bundle_is_open_until_the_last_user_of_its_assets_is_gone()
    {
        SaveLists(new() { ["ships"] = ["sea"] }, new() { ["ships"] = ["textures/ship.png", "txts/names.txt"] });
        Save("sea", ("wave", "text", "blue"u8.ToArray()));
        Save("ships", ("ship", "texture", Png(30, 20)), ("names", "text", "Rosa"u8.ToArray()));
        var (first, second) = (NewNode(), NewNode());

        var picture = AssetLoader.Load<Texture>("textures/ship", first)!;
        Assert.Equal((30, 20), (picture.Width, picture.Height));
        Assert.Same(picture, AssetLoader.Load<Texture>("textures/ship", second));
        Assert.Equal("Rosa", AssetLoader.Load<string>("txts/names", second));
        // The bundle has an asset called names, but its path is under txts, so asking under
        // textures finds nothing.
        Assert.Null(AssetLoader.Load<Texture>("textures/names", second));

        first.Destroy();
        TestApp.Run(0.1);
        // The count goes by assets in use, not by users. The second node still holds the picture
        // and the names, which makes 2, and sea is held as often because ships needs it.
        Assert.Equal((2, 2), (AssetBundleLoader.Inst.ReferencedCount("ships"), AssetBundleLoader.Inst.ReferencedCount("sea")));
        second.Destroy();
        TestApp.Run(0.1);
        Assert.Equal((0, 0), (AssetBundleLoader.Inst.ReferencedCount("ships"), AssetBundleLoader.Inst.ReferencedCount("sea")));
    }

    [Fact]
    public void Who_asks_for_the_same_at_once_waits_for_one_reading()
    {
        SaveLists(new() { ["ships"] = ["sea"] }, new() { ["ships"] = ["textures/ship.png"] });
        Save("sea", ("wave", "text", "blue"u8.ToArray()));
        Save("ships", ("ship", "sprite", Png(30, 20)));
        var (first, second, gone) = (NewNode(), NewNode(), NewNode());
        var arrived = new List<Sprite?>();

        foreach (var node in new[] { first, second, gone })
            _ = AssetLoader.LoadAsync<Sprite>("Textures/Ship", arrived.Add, node);
        // A first asynchronous load never answers within the call, so the node below can be
        // destroyed while the reading is still under way.
        Assert.Empty(arrived);
        // A node that is gone before the result comes gets no callback, which leaves two of three.
        gone.DestroyNow();
        TestApp.Until(() => arrived.Count == 2);
        Assert.Same(arrived[0], arrived[1]);
        TestApp.Run(0.1);
        // Two nodes share one sprite, and that counts as a single reference.
        Assert.Equal((2, 1), (arrived.Count, AssetBundleLoader.Inst.ReferencedCount("ships")));

        _ = AssetLoader.LoadAsync<Sprite>("Textures/Ship", arrived.Add, first);
        // The sprite is already loaded, so the callback runs before LoadAsync returns.
        Assert.Equal(3, arrived.Count);
        first.DestroyNow();
        second.DestroyNow();
        // DestroyNow releases at once, without the short run that Destroy needs above. The first
        // node asked twice, yet its end gives everything back.
        Assert.Equal((0, 0), (AssetBundleLoader.Inst.ReferencedCount("ships"), AssetBundleLoader.Inst.ReferencedCount("sea")));
    }

    [Fact]
    public void A_template_in_a_bundle_finds_its_pictures_there()
    {
        SaveLists([], new() { ["ships"] = ["blueprints/ship.blueprint", "textures/sail.png"] });
        Save("ships", ("ship", "template", """<Node name="Ship"><Image name="sail" sprite="Textures/Sail" size="30,20" /></Node>"""u8.ToArray()), ("sail", "sprite", Png(30, 20)));
        // The loaded node is only a pattern; its copy goes into the scene. The extra node is the
        // user on whose behalf the bundle stays open.
        var ship = AssetLoader.Load<Node>("Blueprints/Ship", NewNode())!.Copy(Scene.Current.Root);
        Assert.Equal(30, ship.Find("sail")!.GetComponent<Image>()!.Sprite!.Width);
        Assert.Empty(log);
    }

    [Fact]
    public void A_patch_with_another_checksum_is_thrown_away()
    {
        Save("ships", ("ship", "texture", Png(30, 20)));
        var file = Directory.GetFiles(PersistPathFolder.PatchFolder).Single();
        // The replacement is itself a well-formed bundle under the expected name, so only the
        // checksum can give it away.
        File.WriteAllBytes(file, Zip(("ship", "texture", Png(3, 2))));
        Assert.Null(AssetBundleLoader.Inst.LoadAssetBundle("ships"));
        Assert.False(File.Exists(file));
        Assert.Single(log);
    }

    [Fact]
    public void Bundles_come_after_those_they_need_and_a_circle_ends()
    {
        SaveLists(new() { ["a"] = ["b", "c"], ["b"] = ["c", "d"], ["c"] = ["d"], ["d"] = ["a"] }, []);
        // The bundle asked for stands first, and the others follow those they need: d before c, c
        // before b. The way a, b, c, d leads back to a; it is cut there, and the log names a.
        Assert.Equal(["a", "d", "c", "b"], AssetBundleLoader.Inst.GetDependencies("a"));
        Assert.Contains(log, line => line.Text.EndsWith(": a"));
    }

    [Theory]
    [InlineData("text")]
    [InlineData("cut")]
    [InlineData("crowded")]
    public void What_is_no_bundle_gives_nothing_and_one_line_in_the_log(string kind)
    {
        // Save records the checksum of these very bytes, so the refusal comes from opening them:
        // plain text, the first 100 bytes of a real bundle, or a complete one whose 5000 empty
        // assets are too many.
        Save("bad", kind switch
        {
            "text" => "no bundle"u8.ToArray(),
            "cut" => Zip(("a", "text", new byte[5000]))[..100],
            _ => Zip([.. Enumerable.Range(0, 5000).Select(number => ($"{number}", "text", Array.Empty<byte>()))]),
        });
        Assert.Null(AssetBundleLoader.Inst.LoadAssetBundle("bad"));
        Assert.Single(log);
    }

    [Fact]
    public void A_damaged_picture_in_a_bundle_is_no_picture()
    {
        // Opening succeeds because the bundle itself is sound. Only decoding the sprite fails,
        // which gives null and one line in the log.
        using var bundle = AssetBundle.Open(Zip(("a", "sprite", "text"u8.ToArray())));
        Assert.Null(bundle.Load<Sprite>("a"));
        Assert.Single(log);
    }

    [Theory]
    [InlineData("""{ "version": "2", "files": { "Travel": [ { "asset": "ships", "md5": "0123456789abcdef0123456789abcdef", "size": 3 } ] } }""", true)]
    [InlineData("""{ "files": { "Travel": null } }""", false)]
    [InlineData("<html>", false)]
    public void The_list_of_patches_is_taken_over_only_when_it_is_one(string text, bool isList)
    {
        using var server = new PictureServer();
        DeploymentSettings.Current = new DeploymentSettings { FileUrl = server.Address };
        server.Add(new Uri(GameDefine.AssetPatchUrl).AbsolutePath, Encoding.UTF8.GetBytes(text));
        // Null means that no event has come yet, which a plain bool could not tell from a reported
        // failure.
        bool? told = null;
        EventManager.AddEvent<bool>(EventEnum.AssetPatchManifestDownload, this, success => told = success);
        AssetLoader.DownloadPatchManifest();
        TestApp.Run(0.1);
        // While SupportPatch is off, the call doesn't even ask the server.
        Assert.Empty(server.Asked);

        GameConfigs.SupportPatch = true;
        AssetLoader.DownloadPatchManifest();
        TestApp.Until(() => told != null);
        Assert.Equal(isList, told);
        // The manifest set in the constructor has no ships, so finding a path proves that the
        // downloaded list was taken over.
        Assert.Equal(isList, AssetLoader.GetPatchSaveUrlByFileName("ships") != null);
        Assert.Equal(isList ? 0 : 1, log.Count);
    }

    [Theory]
    [InlineData("a.mp3", "../../outside")]
    [InlineData("a./../b", "0123456789abcdef0123456789abcdef")]
    [InlineData("a.mp3", "default")]
    public void A_patch_never_leads_out_of_its_folder(string name, string md5)
    {
        patches.filesHashMap[name] = md5;
        // Null is a valid answer too. If there is a path, it must lie directly in the patch folder
        // after every .. has been resolved.
        if (AssetLoader.GetPatchSaveUrlByFileName(name) is { } path)
            Assert.Equal(Path.GetFullPath(PersistPathFolder.PatchFolder), Path.GetDirectoryName(Path.GetFullPath(path)));
    }

    [Fact]
    public void Figures_can_bring_what_their_steps_are_written_on_and_heads_that_stand_on_them()
    {
        // Three names for each of four sides make 12 sprites, each 10 wide on a sheet of 120. For
        // example, s1 has index 4 and starts at x = 40.
        string[] names = [.. Enumerable.Range(0, 4).SelectMany(static side => (string[])[$"{side}", $"s{side}", $"{side}1"])];
        var atlas = JsonSerializer.SerializeToUtf8Bytes(new { file = "sheet", sprites = names.Index().ToDictionary(static one => one.Item, static one => (int[])[one.Index * 10, 0, 10, 10]) });
        using var bundle = AssetBundle.Open(Zip(("Atlas", "atlas", atlas), ("sheet", "texture", Png(120, 10)),
            ("config", "text", """{ "showStep": true, "isHead": "True", "headPos": "(1,2,0)|(1,1,1)|(30,40,0)" }"""u8.ToArray())));
        var figures = new PieceBundle();
        figures.Unpack(bundle);
        Assert.All([.. figures.m_links, .. figures.m_tops], Assert.NotNull);
        // The three groups of headPos, split at the bars, become position, scale and size; the
        // third number of each group is dropped.
        Assert.Equal((new(1, 2), new(1, 1), new(30, 40)), (figures.headPos, figures.headScale, figures.headRect));
    }
}
