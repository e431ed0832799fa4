using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>What a layer of the road is. The towns carry the sights, and their speed is the measure.</summary>
public enum TravelLayer
{
    Background = 0,
    Environment = 1,
    Building = 2,
    Road = 3,
    Foreground = 4,
    Max = 5,
}

/// <summary>
/// A layer of the road: pictures side by side that move past the car. Only those are there that can be seen, and one or two round them. Tile k lies k widths
/// from the layer's beginning.
/// </summary>
public sealed class TravelLayerInfo : Component
{
    /// <summary>So much wider is each picture than its place, so that no seam shows in windows of odd sizes.</summary>
    const float Overlap = 2;

    /// <summary>What stands on a tile where there is something to see.</summary>
    public const string Sight = "sight";

    /// <summary>How much faster than the car it moves.</summary>
    [field: Bind] public float speed { get; } = 1;

    [field: Bind] public float scale { get; } = 1;

    [field: Bind] public Sprite[] textures { get; } = [];

    /// <summary>The tiles that are there, in their order, and their numbers.</summary>
    public readonly List<Node> objs = [];
    public readonly List<int> loadIdxes = [];

    readonly Stack<Node> resting = [];
    float start;

    public Node root => Node;

    /// <summary>How far it has moved; to the left below 0.</summary>
    public float X
    {
        get => root.AnchoredPosition.X;
        set => root.AnchoredPosition = root.AnchoredPosition with { X = value };
    }

    public float TileWidth => textures.Length == 0 ? 0 : MathF.Round(scale * textures[0].Width);

    protected override void OnCreated() => start = X;

    /// <summary>The numbers of the tiles that a window of this width needs.</summary>
    public (int First, int Last) Need(float seen)
    {
        var width = TileWidth;
        return (Math.Max((int)MathF.Floor(-X / width) - 1, 0), (int)MathF.Ceiling((seen - X) / width) + 2);
    }

    public void Load(float seen, Node blueprint)
    {
        if (TileWidth <= 0)
            return;
        var (first, last) = Need(seen);
        for (var i = objs.Count - 1; i >= 0; i--)
            if (loadIdxes[i] < first || loadIdxes[i] > last)
                Remove(i);
        if (objs.Count == 0)
        {
            for (var k = first; k <= last; k++)
                Insert(objs.Count, k, Make(k, blueprint));
            return;
        }
        for (var k = loadIdxes[0] - 1; k >= first; k--)
            Insert(0, k, Make(k, blueprint));
        for (var k = loadIdxes[^1] + 1; k <= last; k++)
            Insert(objs.Count, k, Make(k, blueprint));
    }

    void Insert(int at, int k, Node tile)
    {
        objs.Insert(at, tile);
        loadIdxes.Insert(at, k);
    }

    /// <summary>The first one is always the same, so that every journey begins in one place.</summary>
    public Node Make(int k, Node blueprint)
    {
        var tile = Take(k, blueprint);
        var picture = textures[k == 0 ? 0 : Random.Shared.Next(textures.Length)];
        tile.GetComponent<Image>()!.Sprite = picture;
        tile.Size = new Vector2(TileWidth + Overlap, MathF.Round(scale * picture.Height));
        return tile;
    }

    /// <summary>An empty tile in the place of a number.</summary>
    public Node Take(int k, Node blueprint)
    {
        if (!resting.TryPop(out var tile))
            tile = blueprint.Copy(root);
        tile.AnchoredPosition = new Vector2(k * TileWidth, 0);
        tile.Find(Sight)!.SetActive(false);
        tile.SetActive(true);
        return tile;
    }

    void Remove(int i)
    {
        Return(objs[i]);
        objs.RemoveAt(i);
        loadIdxes.RemoveAt(i);
    }

    void Return(Node tile)
    {
        tile.SetActive(false);
        resting.Push(tile);
    }

    /// <summary>Something takes the place of a tile that is there.</summary>
    public void Replace(int k, Node other)
    {
        var i = loadIdxes.IndexOf(k);
        if (i < 0)
            return;
        Return(objs[i]);
        objs[i] = other;
    }

    public void Unload()
    {
        for (var i = objs.Count - 1; i >= 0; i--)
            Remove(i);
    }

    public void BeginAnew()
    {
        Unload();
        X = start;
    }

    /// <summary>After hours on the road the places would be too large to be exact: the numbers begin again, and nothing is seen of it.</summary>
    public void Renumber()
    {
        const float far = -100_000;
        if (X > far || objs.Count == 0)
            return;
        var passed = loadIdxes[0] - 1;
        for (var i = 0; i < objs.Count; i++)
        {
            loadIdxes[i] -= passed;
            objs[i].AnchoredPosition = new Vector2(loadIdxes[i] * TileWidth, 0);
        }
        X += passed * TileWidth;
    }
}
