using Vorna.AssetPack;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>Features whose assets the client fetches from the server when it needs them.</summary>
public sealed class PatchTests : IDisposable
{
    const string Car = """<Node name="Car"><Image name="body" sprite="Textures/Trip/car" size="30,20"/></Node>""";

    readonly TestClient client = new();
    readonly TemporaryFolder sources = new();
    readonly List<DownloadState> states = [];

    public PatchTests()
    {
        GameConfigs.SupportPatch = true;
        sources.Write("Textures/Trip/car.svg", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 30 20" width="30" height="20"><rect width="30" height="20"/></svg>""");
        sources.Write("Blueprints/Trip/Car.blueprint", Car);
        PatchPack.Write(sources.Path, Served, new Dictionary<AssetBundleTag, string[]> { [AssetBundleTag.Travel] = ["Blueprints/Trip", "Textures/Trip"] });
        EventManager.AddEvent<PatchDownloader, DownloadState>(EventEnum.AssetPatchDownloading, this, (_, state) => states.Add(state));
    }

    string Served => Path.Combine(client.ServerFolder, "Patches");

    public void Dispose()
    {
        sources.Dispose();
        client.Dispose();
    }

    static PatchDownloaderWidget ShowWay()
    {
        var way = Templates.Create("Blueprints/Widgets/PatchProgress", Scene.Current.Root)!.GetComponent<PatchDownloaderWidget>()!;
        way.CheckPatchIntegrality(AssetBundleTag.Travel);
        return way;
    }

    static bool IsShut(PatchDownloaderWidget way) => way.Node.Find("btnCheck")!.ActiveSelf;

    [Fact]
    public void A_tap_fetches_what_a_feature_needs_and_then_it_is_there()
    {
        var way = ShowWay();
        Assert.True(IsShut(way));
        Pointer.Tap(way.Node.Find("btnCheck")!);
        TestApp.Until(() => states.Contains(DownloadState.allSuccess));

        Assert.Equal([DownloadState.start, .. Enumerable.Repeat(DownloadState.singleSuccess, 4), DownloadState.allSuccess], states);
        Assert.False(IsShut(way));
        Assert.False(way.Node.Find("progress")!.ActiveSelf);
        var car = AssetLoader.Load<Node>("Blueprints/Trip/Car", way)!.Copy(Scene.Current.Root);
        Assert.Equal((30, 20), (car.Find("body")!.GetComponent<Image>()!.Sprite!.Width, car.Find("body")!.GetComponent<Image>()!.Sprite!.Height));
        Assert.Equal(["textures_trip"], AssetBundleLoader.Inst.GetDependencies("blueprints_trip"));
    }

    [Fact]
    public void A_broken_file_is_not_kept_and_the_next_try_fetches_only_that()
    {
        var file = Directory.GetFiles(Served).Single(file => File.ReadAllBytes(file) is var content && content.AsSpan().IndexOf("car.png"u8) >= 0);
        var whole = File.ReadAllBytes(file);
        File.WriteAllText(file, "half of it");
        AssetLoader.StartDownloadPatch(AssetBundleTag.Travel);
        TestApp.Until(() => states.Contains(DownloadState.fail));
        Assert.Equal(3, states.Count(state => state == DownloadState.singleSuccess));
        Assert.False(AssetLoader.CheckPatchIntegrality(AssetBundleTag.Travel));

        File.WriteAllBytes(file, whole);
        states.Clear();
        AssetLoader.StartDownloadPatch(AssetBundleTag.Travel);
        TestApp.Until(() => states.Contains(DownloadState.allSuccess));
        Assert.Equal([DownloadState.start, DownloadState.singleSuccess, DownloadState.allSuccess], states);
    }

    [Fact]
    public void Without_patches_every_feature_is_whole()
    {
        GameConfigs.SupportPatch = false;
        Assert.False(IsShut(ShowWay()));
        Assert.Null(AssetLoader.StartDownloadPatch(AssetBundleTag.Travel));
    }
}
