using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>Starts the client and shows templates that a test writes itself; texts and pictures are those of the game.</summary>
public sealed class OwnTemplates : IDisposable
{
    readonly TemporaryFolder folder = new();
    readonly string assets;

    public OwnTemplates()
    {
        TestApp.Start();
        assets = Templates.Root;
    }

    public void Dispose() => folder.Dispose();

    public Node Make(string content)
    {
        folder.Write("Blueprints/styles.blueprint", File.ReadAllText(Path.Combine(assets, "Blueprints/styles.blueprint")));
        folder.Write("Blueprints/Page.blueprint", $"""<Node at="stretch">{content}</Node>""");
        Templates.Root = folder.Path;
        Assert.Empty(Templates.Errors("Blueprints/Page"));
        var page = Templates.Load("Blueprints/Page")!.Copy();
        Templates.Root = assets;
        page.SetParent(Scene.Current.Root);
        TestApp.Run(0.1);
        return page;
    }
}
