using ChatRoom;
using Vorna.Engine;

namespace Vorna.Tests;

public class UtilTests
{
    readonly Node parent;

    public UtilTests()
    {
        TestApp.Start();
        parent = new Node("Parent", Scene.Current.Root);
    }

    Node[] Children(int count) => [.. Enumerable.Range(0, count).Select(i => new Node($"{i}", parent))];

    [Fact]
    public void Places_are_counted_from_the_last_visible_one()
    {
        var nodes = Children(4);
        nodes[2].SetActive(false);
        Assert.Equal([3, 2, -1, 1], nodes.Select(Util.GetVisibleSiblingRankFromBottom));
        Assert.Equal(-1, Util.GetVisibleSiblingRankFromBottom(new Node()));
    }

    [Theory]
    [InlineData(null, "")]
    [InlineData(new[] { "a", "b" }, "0a 1b")]
    [InlineData(new[] { "a", "b", "c", "d" }, "0a 1b 2c")]
    public void Each_item_shows_a_node(string[]? items, string shown)
    {
        var nodes = Children(3);
        var filled = new List<string>();
        Util.SetActiveByDatas(nodes, items, (node, item) => filled.Add(node.Name + item));
        Assert.Equal(shown, string.Join(' ', filled));
        Assert.Equal(filled.Count, nodes.Count(node => node.ActiveSelf));
    }

    [Theory]
    [InlineData(LocalAssetType.Coin, "", "a sprite")]
    [InlineData(LocalAssetType.Skin, "", "nothing")]
    public void A_reward_has_a_packaged_picture_or_one_with_an_address(LocalAssetType type, string url, string found)
    {
        var told = new List<string>();
        Util.LoadRewardIcon(url, type, asset => told.Add(asset is { sprite: not null, texture: null } ? "a sprite" : asset == null ? "nothing" : "a texture"), parent.AddComponent<Image>());
        Assert.Equal([found], told);
    }

    [Fact]
    public void A_number_is_taken_from_an_array_only_where_it_has_one()
    {
        int[] numbers = [1, 2];
        Assert.Equal([7, 1, 2, 7], new[] { -1, 0, 1, 2 }.Select(index => Util.GetSafeValue(numbers, index, 7)));
        Assert.Equal(7, Util.GetSafeValue([], 0, 7));
    }

    [Fact]
    public void The_own_head_is_shown_as_the_player_knows_it()
    {
        using var pages = new OwnTemplates();
        var page = pages.Make("""<RawImage name="circle" class="CircleImage"><AvatarDisplay imgCircle="circle"/></RawImage>""");
        var (display, circle) = (page.GetComponentInChildren<AvatarDisplay>()!, page.GetComponentInChildren<CircleImage>()!);
        PlayerData.Inst.id = 42;
        PlayerData.Inst.head.serverUrl = "own";
        GameData.Inst.HeadDic["own"] = new Head { localUrl = "system" };
        GameData.Inst.HeadDic["other"] = new Head { localUrl = "MysteryMan" };

        display.Load(new ClientUserModel(new Xclient.UserModel { Userid = 42, headPhoto = "other" }));
        Assert.Equal("Textures/Head/system", circle.texture!.Name);
        display.Load(new ClientUserModel(new Xclient.UserModel { Userid = 43, headPhoto = "other" }));
        Assert.Equal("Textures/Head/MysteryMan", circle.texture!.Name);
    }
}
