using System.Numerics;

namespace Vorna.Engine.Tests;

public sealed class TemplateTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("templates").FullName;
    readonly List<string> log = [];

    public TemplateTests()
    {
        App.Restart();
        Clock.MoveByHand();
        Templates.Root = folder;
        Log.Written += (text, _, _) => log.Add(text);
    }

    public void Dispose() => Directory.Delete(folder, true);

    void Write(string name, string text)
    {
        var file = Path.Combine(folder, "Blueprints", name + ".blueprint");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }

    [Fact]
    public void A_template_fills_fields_by_name_path_and_attribute()
    {
        Write("UI/Box", """
            <Window class="BoxWindow" title="Hello" sizes="1 2.5" marks="first second">
              <Node name="panel" at="top" pos="0,54" size="640,108">
                <Button name="btn_ok" at="stretch" margin="10,20,30,40"/>
              </Node>
              <Button name="btn_ok" size="5,5"/>
              <Node name="first"/>
              <Node name="second"/>
              <BoxState label="on" node="first"/>
              <BoxState label="off"/>
            </Window>
            """);

        var box = Templates.Create("blueprints/ui/box", Scene.Current.Root)!.GetComponent<BoxWindow>()!;

        Assert.Empty(log);
        Assert.Equal("Hello", box.Title);
        Assert.Equal([1, 2.5f], box.Sizes);
        Assert.Same(box.Node.Find("panel/btn_ok"), box.Ok.Node);
        Assert.Equal(new Vector2(600, 48), box.Ok.Node.Size);
        Assert.Equal(["first", "second"], box.Marks.Select(node => node.Name));
        Assert.Equal(["on", "off"], box.States.Select(state => state.Label));
        Assert.Same(box.Marks[0], box.States[0].Node);
        Assert.Null(box.Close);
    }

    /// <summary>With a comma between its thousands it would be 566.</summary>
    [Fact]
    public void Two_numbers_in_place_of_one_are_an_error()
    {
        Write("Apart", """<HBox gap="5,66"/>""");
        Templates.Load("Blueprints/Apart");
        Assert.Equal(["""Blueprints/Apart.blueprint(1,7): gap="5,66": expected a number"""], Templates.Errors("Blueprints/Apart"));
    }

    [Fact]
    public void All_errors_of_a_file_are_told_at_once_and_the_sound_part_is_built()
    {
        Write("Broken", """
            <Window class="BoxWindow">
              <Node name="panl" size="900,62o">
                <Buton name="btn_ok"/>
                <Node name="btn_ok" hight="3" at="middle"/>
              </Node>
              <Use template="Blueprints/Missing"/>
            </Window>
            """);

        var root = Templates.Load("Blueprints/Broken");

        Assert.Equal(
        [
            """Blueprints/Broken.blueprint(2,21): size="900,62o": expected 2 numbers""",
            """Blueprints/Broken.blueprint(3,6): <Buton> is neither a node kind nor a component class; did you mean "Button"?""",
            """Blueprints/Broken.blueprint(4,35): at="middle": expected one of center, top, bottom, left, right, top-left, top-right, bottom-left, bottom-right, stretch""",
            """Blueprints/Broken.blueprint(4,25): <Node> has no attribute "hight" """.TrimEnd(),
            """Blueprints/Broken.blueprint(6,8): no template "Blueprints/Missing" """.TrimEnd(),
            """Blueprints/Broken.blueprint(1,2): BoxWindow.ok needs a node "panel/btn_ok" """.TrimEnd(),
        ], Templates.Errors("Blueprints/Broken"));
        Assert.NotNull(root!.Find("panl/btn_ok"));
        Assert.Null(Templates.Load("Blueprints/Missing"));
    }

    [Fact]
    public void A_file_that_is_not_xml_or_uses_itself_gives_errors_and_no_endless_loop()
    {
        Write("Torn", "<Window><Node></Window>");
        Write("Ring", """<Node><Use template="Blueprints/Ring"/></Node>""");

        Assert.Null(Templates.Load("Blueprints/Torn"));
        Assert.StartsWith("Blueprints/Torn.blueprint(1,", Templates.Errors("Blueprints/Torn").Single());
        Assert.Contains("no template", Templates.Errors("Blueprints/Ring").Single());
    }

    [Fact]
    public void A_used_template_keeps_its_own_bindings_and_takes_new_attributes()
    {
        Write("Part", """<Window class="BoxWindow" title="inner"><Node name="panel"><Button name="btn_ok"/></Node></Window>""");
        Write("Plain", """<Node><Node name="panel"><Button name="btn_ok"/></Node></Node>""");
        Write("Whole", """
            <Node>
              <Node name="panel"><Button name="btn_ok"/></Node>
              <Use name="a" template="Blueprints/Part" pos="5,0"/>
              <Use name="b" template="Blueprints/Part" title="other" tag="second"/>
              <Use name="c" template="Blueprints/Plain"><BoxWindow/></Use>
            </Node>
            """);

        var whole = Templates.Load("Blueprints/Whole")!;

        Assert.Empty(log);
        var a = whole.Find("a")!.GetComponent<BoxWindow>()!;
        Assert.Same(whole.Find("a/panel/btn_ok"), a.Ok.Node);
        Assert.Equal(("inner", 5), (a.Title, a.Node.AnchoredPosition.X));
        var b = whole.Find("b")!.GetComponent<BoxWindow>()!;
        Assert.Equal(("other", "second", "second"), (b.Title, b.Tag, b.Node.Tag));
        Assert.Same(whole.Find("c/panel/btn_ok"), whole.Find("c")!.GetComponent<BoxWindow>()!.Ok.Node);
    }

    [Fact]
    public void Whoever_uses_a_template_changes_how_large_it_wants_to_be()
    {
        Write("Part", """<HBox name="box"><HBox name="inner"><LayoutElement width="30" height="36"/></HBox></HBox>""");
        Write("Whole", """<Use template="Blueprints/Part"><Part name="inner"><LayoutElement height="60"/></Part></Use>""");

        var inner = Templates.Load("Blueprints/Whole")!.FindBelow("inner")!;

        Assert.Empty(log);
        var wish = Assert.Single(inner.Components.OfType<LayoutElement>());
        Assert.Equal((30, 60), (wish.PreferredWidth, wish.PreferredHeight));
    }

    [Fact]
    public void Copies_refer_to_their_own_parts_keep_outer_references_and_lose_listeners()
    {
        Write("Box", """<Window class="BoxWindow" title="x" marks="panel"><Node name="panel"><Button name="btn_ok"/></Node><BoxState node="panel"/></Window>""");
        var first = Templates.Create("Blueprints/Box", Scene.Current.Root)!.GetComponent<BoxWindow>()!;
        var outside = new Node("outside", Scene.Current.Root);
        first.States[0].Node = outside;
        first.Ok.onClick.Add(() => { });

        var second = first.Node.Copy(Scene.Current.Root).GetComponent<BoxWindow>()!;

        Assert.Equal("Box(Clone)(Clone)", second.Node.Name);
        Assert.Same(second.Node.Find("panel/btn_ok"), second.Ok.Node);
        Assert.Same(second.Node.Find("panel"), second.Marks[0]);
        Assert.Same(outside, second.States[0].Node);
        Assert.NotSame(first.States[0], second.States[0]);
        Assert.Equal(0, second.Ok.onClick.Count);
    }

    [Fact]
    public void A_changed_file_is_read_again_when_asked_for()
    {
        Write("Part", """<Node size="1,1"/>""");
        Write("Whole", """<Node><Use name="part" template="Blueprints/Part"/></Node>""");
        Templates.ReadsChanges = true;
        Assert.Equal(1, Templates.Load("Blueprints/Whole")!.Find("part")!.Size.X);

        Write("Part", """<Node size="2,2"/>""");
        File.SetLastWriteTimeUtc(Path.Combine(folder, "Blueprints/Part.blueprint"), DateTime.UtcNow.AddSeconds(5));
        Assert.Equal(2, Templates.Load("Blueprints/Whole")!.Find("part")!.Size.X);
    }
}

public class BoxWindow : Component
{
    [Bind] string title = "";
    [Bind] string tag = "";
    [Bind] float[] sizes = [];
    [Bind] List<Node> marks = [];
    [Bind("panel/btn_ok")] Button ok = null!;
    [Bind("panel/btn_close")] Button? close = null;
    [Bind] BoxState[] states = [];

    public string Title => title;

    public string Tag => tag;

    public float[] Sizes => sizes;

    public List<Node> Marks => marks;

    public Button Ok => ok;

    public Button? Close => close;

    public BoxState[] States => states;
}

public class BoxState
{
    public string Label = "";
    public Node? Node;
}
