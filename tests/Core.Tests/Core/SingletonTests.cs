using Vorna.Engine;

namespace Vorna.Tests;

public class SingletonTests
{
    public SingletonTests() => TestApp.Start();

    [Fact]
    public void A_component_is_found_in_the_scene_or_added_to_the_root_and_replaced_once_destroyed()
    {
        var placed = new Node("elsewhere", Scene.Current.Root).AddComponent<Placed>();
        Assert.Same(placed, Placed.Inst);
        Assert.Equal(1, placed.Inits);

        var added = Added.Inst;
        Assert.Same(added, Added.Inst);
        Assert.Equal("GameMain", added.Node.Name);

        added.DestroyNow();
        Assert.NotSame(added, Added.Inst);
        Assert.Equal(1, Added.Inst.Inits);
    }

    [Fact]
    public void After_quit_nothing_is_created()
    {
        var known = Placed.Inst;
        Scene.Current.Quit();
        Assert.Same(known, Placed.Inst);
        Assert.Null(Added.Inst);
    }

    [Fact]
    public void A_component_may_use_its_own_instance_while_it_is_created()
    {
        var item = SelfUser.Inst;
        Assert.Same(item, item.Seen);
        Assert.Single(Scene.Current.Root.GetComponentsInChildren<SelfUser>());
    }

    [Fact]
    public void Threads_wait_for_the_initialisation_which_itself_may_use_the_instance()
    {
        var items = TestApp.Await(Task.WhenAll(Enumerable.Range(0, 8).Select(_ => Task.Run(() => (Slow.Inst, Slow.Inst.IsReady)))));
        Assert.All(items, item => Assert.True(item.IsReady && ReferenceEquals(item.Inst, Slow.Inst)));
        Assert.Equal(1, Slow.Inst.Inits);
        Assert.NotNull(Feature.Inst.LogicData);
    }

    [Fact]
    public void A_failed_initialisation_reaches_the_first_caller_only()
    {
        Assert.Throws<InvalidOperationException>(() => Failing.Inst);
        Assert.NotNull(Failing.Inst);
    }

    sealed class Placed : Counting<Placed>;

    sealed class Added : Counting<Added>;

    abstract class Counting<T> : Singleton<T> where T : Counting<T>, new()
    {
        public int Inits;

        public override void Init() => Inits++;
    }

    sealed class SelfUser : Singleton<SelfUser>
    {
        public SelfUser? Seen;

        protected override void OnCreated() => Seen = Inst;
    }

    sealed class Slow : SingletonTemplate<Slow>
    {
        public int Inits;
        public bool IsReady;

        protected override void Init()
        {
            Inits++;
            Thread.Sleep(30);
            Inst.IsReady = true;
        }
    }

    sealed class Failing : SingletonTemplate<Failing>
    {
        protected override void Init() => throw new InvalidOperationException("on purpose");
    }

    sealed class Feature : SingletonLogic<Feature, List<int>>;
}
