using System.IO.Compression;
using Game.Hall.PlayerInfo;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>Skins on their way from the server to a node.</summary>
public sealed class SkinFileTests : IDisposable
{
    const string Royal = "10004", Melon = "10005";

    readonly TestClient client = new();

    public SkinFileTests()
    {
        TestClient.LogIn();
        // The list comes after the hall on a busy machine, and with it the files have other names.
        TestApp.Until(static () => ThemeManager.Inst.GetSkinMd5(Royal).Length > 0);
    }

    public void Dispose() => client.Dispose();

    static Node NewNode() => new("Node", Scene.Current.Root);

    static string FileOf(string id) => ThemeManager.Inst.GetSkinFilePath(id);

    /// <summary>What arrives for a node, or why nothing does.</summary>
    static string Load(string id, Node? node = null)
    {
        var result = "";
        AssetBundleManager.Inst.LoadAssetBundle<DiceBundle>(id, node ?? NewNode(), bundle => result = bundle.id, error => result = error);
        TestApp.Until(() => result.Length > 0);
        return result;
    }

    [Fact]
    public void A_skin_is_fetched_once_and_lies_on_the_disk_for_the_next_run()
    {
        Assert.Equal(Royal, Load(Royal));
        Assert.Equal(ThemeManager.Inst.GetSkinMd5(Royal), FileIntegrityChecker.CalculateMD5(FileOf(Royal)));

        client.StopServer();
        client.Open("first");
        Assert.Equal(Royal, Load(Royal));
        client.StartServer();
    }

    /// <summary>On Windows programs that look for viruses do so with a new file.</summary>
    [Fact]
    public void A_skin_that_another_program_keeps_to_itself_is_there_again_afterwards()
    {
        const int untilNextTry = 61;
        Assert.Equal(Royal, Load(Royal));
        client.StopServer();
        client.Open("first");
        using (new FileStream(FileOf(Royal), FileMode.Open, FileAccess.Read, FileShare.None))
            Assert.NotEqual(Royal, Load(Royal));
        TestApp.Run(untilNextTry);
        Assert.Equal(Royal, Load(Royal));
        client.StartServer();
    }

    [Fact]
    public void A_damaged_file_is_fetched_again_and_one_with_another_checksum_is_not_kept()
    {
        Directory.CreateDirectory(PersistPathFolder.AssetFolder);
        File.WriteAllText(FileOf(Royal), "no bundle");
        Assert.Equal(Royal, Load(Royal));

        ThemeManager.Inst.ParseSkinConfig($$"""{ "dices": [{ "skinId": {{Melon}}, "md5": "{{new string('0', 32)}}" }, { "md5": "without a number" }] }""");
        Assert.Contains("checksum", Load(Melon));
        Assert.False(File.Exists(FileOf(Melon)));
    }

    /// <summary>A bundle like any other, but not what it is asked for.</summary>
    [Fact]
    public void A_file_in_which_something_is_missing_is_fetched_again_the_next_time()
    {
        Directory.CreateDirectory(PersistPathFolder.AssetFolder);
        using (var file = ZipFile.Open(FileOf(Royal), ZipArchiveMode.Create))
        using (var contents = new StreamWriter(file.CreateEntry(AssetBundle.Contents).Open()))
            contents.Write("""{ "format": 1, "assets": [] }""");
        Assert.NotEqual(Royal, Load(Royal));
        Assert.Equal(Royal, Load(Royal));
    }

    [Fact]
    public void What_a_broken_line_kept_from_coming_is_there_as_soon_as_the_line_is_back()
    {
        client.StopServer();
        Assert.NotEqual(Royal, Load(Royal));
        client.StartServer();
        TestApp.Until(static () => HallNet.Inst.IsOpen());
        TestClient.Settle();
        Assert.Equal(Royal, Load(Royal));
    }

    /// <summary>Whoever looks at somebody's page again has it as he has dressed it.</summary>
    [Fact]
    public void What_a_broken_line_kept_from_a_page_is_there_when_the_page_is_shown_again()
    {
        const int cover = 30_003, balloon = 31_001, roses = 32_001;
        var page = Templates.Create("Blueprints/UI/Plaza/PlayerInfo/Page", Scene.Current.Root)!;
        var (top, ornament, style) = (page.GetComponentInChildren<PlayerCover>()!, page.GetComponentInChildren<PlayerAdornment>()!, page.GetComponentInChildren<StyleGroup>()!);
        client.StopServer();
        Show();
        TestClient.Settle();
        Assert.Equal((false, false, false), Shown());
        client.StartServer();
        TestApp.Until(static () => HallNet.Inst.IsOpen());
        TestClient.Settle();
        Show();
        TestClient.Settle();
        Assert.Equal((true, true, true), Shown());

        void Show()
        {
            top.Show(cover);
            ornament.Show(balloon);
            style.LoadTheme(roses, isRoomCard: false);
        }

        (bool, bool, bool) Shown() => (top.Node.Find("picture")!.ActiveSelf, ornament.Node.Find("picture")!.ActiveSelf, style.Theme != null);
    }

    [Fact]
    public void A_node_gets_only_what_it_asked_for_last_and_what_nobody_shows_goes()
    {
        var arrived = new List<string>();
        var (changing, gone) = (NewNode(), NewNode());
        foreach (var (node, id) in new[] { (gone, Royal), (changing, Royal), (changing, Melon) })
            AssetBundleManager.Inst.LoadAssetBundle<DiceBundle>(id, node, bundle => arrived.Add(bundle.id));
        gone.DestroyNow();
        var place = NewNode().AddComponent<Image>();
        AssetBundleManager.Inst.LoadAssetBundle<DiceBundle>(Royal, place, bundle => arrived.Add(bundle.id));
        place.Sprite = null;
        TestApp.Until(() => arrived.Count > 0 && AssetBundleManager.Inst.IsLoaded(Royal));
        Assert.Equal([Melon], arrived);
        AssetBundleManager.Inst.UnloadUnuse();
        Assert.Equal((false, true), (AssetBundleManager.Inst.IsLoaded(Royal), AssetBundleManager.Inst.IsLoaded(Melon)));

        changing.DestroyNow();
        AssetBundleManager.Inst.UnloadUnuse();
        Assert.False(AssetBundleManager.Inst.IsLoaded(Melon));
    }

    [Fact]
    public void While_the_film_of_a_wall_is_on_its_way_that_of_the_last_one_doesnt_go_on()
    {
        const string sea = "102", stage = "104";
        var node = NewNode();
        node.SizeDelta = new(300, 500);
        var (screen, player) = (node.GetOrAddComponent<VideoSurface>(), node.GetOrAddComponent<MediaPlayerDisplay>());
        player.Play(sea);
        TestApp.Until(() => screen.IsPlaying);
        player.Play(stage);
        Assert.False(screen.IsPlaying);
        TestApp.Until(() => screen.IsPlaying);
    }

    [Theory]
    [InlineData("2", true)]
    [InlineData("../../settings", false)]
    public void A_gift_whose_film_would_lie_elsewhere_has_none(string version, bool expected)
    {
        const int gift = 99999;
        ThemeManager.Inst.ParseSkinConfig($$"""{ "crgifts": [{ "id": "{{gift}}", "effect": "0,0|1,1|{{version}}" }] }""");
        Assert.Equal(expected, ThemeManager.Inst.CRGiftHasEffect(gift));
    }

    [Theory]
    [InlineData("0")]
    [InlineData("../../settings")]
    [InlineData("99999")]
    public void What_the_host_cannot_have_only_fails(string id)
    {
        Assert.NotEqual(id, Load(id));
        Assert.Empty(Directory.Exists(PersistPathFolder.AssetFolder) ? Directory.GetFiles(PersistPathFolder.AssetFolder, "*99999*") : []);
    }
}
