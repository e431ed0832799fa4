using Vorna.Engine;

namespace Vorna.Tests;

public class PoolTests
{
    readonly Node template;

    public PoolTests()
    {
        TestApp.Start();
        template = new Node("Coin", Scene.Current.Root);
    }

    static SceneNodePoolManager Pools => SceneNodePoolManager.Inst;

    Node Fetch() => SceneNodeAgent.FetchObject(Scene.Current.Root, template, this)!;

    [Fact]
    public void A_returned_node_rests_after_a_while_and_comes_back_as_new()
    {
        var first = Fetch();
        first.Scale *= 3;
        SceneNodeAgent.ReturnObjects(this);
        TestApp.Run(0.5);
        Assert.True(first.ActiveSelf);
        TestApp.Run(0.7);
        Assert.False(first.ActiveSelf);

        Assert.Same(first, Fetch());
        Assert.True(first.ActiveInHierarchy);
        Assert.Equal(template.Scale, first.Scale);
    }

    [Fact]
    public void A_node_that_is_given_back_twice_is_handed_out_to_nobody()
    {
        var node = Fetch();
        Pools.ReleaseObject(node);
        Pools.ReleaseObject(node);
        Assert.NotSame(node, Fetch());
        Assert.True(node.IsDestroyed);
    }

    [Fact]
    public void Too_many_parked_nodes_go_a_few_at_a_time()
    {
        Pools.PreloadObjects(template, 140);
        Pools.PreloadObjects(template, -1);
        var pool = Pools.GetPool<SceneNodePool>(template);
        TestApp.Run(0.9);
        Assert.Equal(140, pool.Count);
        TestApp.Run(0.2);
        Assert.Equal(128, pool.Count);
    }

    [Fact]
    public void Clearing_one_kind_leaves_the_others()
    {
        Pools.PreloadObjects<ChessPool>(template, 2);
        Pools.PreloadObjects(template, 3);
        Pools.ClearPool<SceneNodePool>();
        Assert.Equal((2, 0), (Pools.GetPool<ChessPool>(template).Count, Pools.GetPool<SceneNodePool>(template).Count));
    }

    [Fact]
    public void Nodes_of_several_templates_are_found_by_name()
    {
        var pool = new MultiNodePool();
        var node = pool.GetFromPool(template)!;
        pool.RecycleItem(node);
        pool.RecycleItem(node);
        Assert.Same(node, pool.GetFromPool(null, "Blueprints/Coin"));
        Assert.NotSame(node, pool.GetFromPool(template));
        Assert.Null(pool.GetFromPool(null, "Blueprints/Nowhere"));
    }

    [Fact]
    public void Twenty_records_of_a_kind_are_kept()
    {
        Assert.Null(ObjectPoolManager.New<MemoryStream>());
        ObjectPoolManager.RegistCreator(() => new MemoryStream());
        var records = Enumerable.Range(0, 21).Select(_ => ObjectPoolManager.New<MemoryStream>()!).ToArray();
        foreach (var record in records.Append(records[0]))
            ObjectPoolManager.Recover(record);
        Assert.Equal(records[..20], Enumerable.Range(0, 20).Select(_ => ObjectPoolManager.New<MemoryStream>()!));
        Assert.DoesNotContain(ObjectPoolManager.New<MemoryStream>(), records);
    }

    [Fact]
    public void One_copy_is_made_in_each_frame()
    {
        var parent = new Node("Parent", Scene.Current.Root);
        var maker = parent.AddComponent<PerFrameInstantiate>();
        for (var i = 0; i < 3; i++)
            maker.Add(new PerFrameInstantiateData(template, parent));
        var counts = new List<int>();
        for (var i = 0; i < 4; i++)
        {
            Scene.Current.Step();
            counts.Add(parent.Children.Count);
        }
        Assert.Equal([1, 2, 3, 3], counts);
    }
}
