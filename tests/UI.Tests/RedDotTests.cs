using GameHall;
using Vorna.Engine;

namespace Vorna.Tests;

public sealed class RedDotTests : IDisposable
{
    readonly OwnTemplates templates = new();

    public void Dispose() => templates.Dispose();

    RedDotItem Make(string attributes) => templates.Make($"""
        <Node>
          <RedDotItem {attributes}/>
          <Node name="dot" active="false"/>
          <Node name="badge" active="false"><Text name="text"/></Node>
        </Node>
        """).GetComponentInChildren<RedDotItem>()!;

    static void Like(int count) => PlayerData.Inst.LikeData.UpdateLiked(new LikesListReddotResponseNew { Num = count });

    static string? Number(RedDotItem mark) => mark.IsShown ? mark.Node.Find("badge/text")!.GetComponent<Text>()!.Content : null;

    [Fact]
    public void A_mark_is_there_as_long_as_something_of_one_of_its_kinds_waits()
    {
        var mark = Make("""types="Social FeedBack_UnReadMsg NewLike" """);
        Assert.False(mark.IsShown);

        Like(1);
        Assert.True(mark.IsShown);
        HallData.Inst.feedbackHasNew = true;
        Like(0);
        Assert.True(mark.IsShown);

        HallData.Inst.feedbackHasNew = false;
        RedDotManager.Inst.NotifyAll(RedDotType.Social);
        Assert.False(mark.IsShown);
    }

    [Fact]
    public void A_mark_counts_what_is_new()
    {
        HallData.Inst.feedbackHasNew = true;
        var mark = Make("""types="FeedBack_UnReadMsg NewLike" redDotStyle="Number" """);
        Assert.Equal("1", Number(mark));
        Like(99);
        Assert.Equal("99", Number(mark));
        Like(100);
        Assert.Equal("99+", Number(mark));
    }

    [Fact]
    public void A_mark_that_was_hidden_knows_what_came_meanwhile_and_one_that_is_gone_is_forgotten()
    {
        var mark = Make("""types="NewLike" """);
        mark.Node.SetActive(false);
        Like(1);
        mark.Node.SetActive(true);
        Assert.True(mark.IsShown);

        mark.Node.DestroyNow();
        Like(0);
    }
}
