using System.Text.Json.Nodes;
using Vorna.Engine;

namespace Vorna;

/// <summary>What the file host had under one id, taken out of its file: pictures, figures and values that the screens can use at once.</summary>
public abstract class BaseBundle
{
    /// <summary>The usual figure of a bundle, and the animation that it plays.</summary>
    public const string FigureName = "animation_SkeletonData";
    public const string FigureAnimation = "animation";

    public string id { get; internal set; } = "";

    /// <summary>How many nodes show it.</summary>
    public int refCount { get; internal set; }

    /// <summary>Takes what this kind needs. Something that it can't do without and that isn't there is an error.</summary>
    public abstract void Unpack(AssetBundle bundle);

    /// <summary>A path for <see cref="Skeleton.Data"/>; null when the bundle has no such figure.</summary>
    protected string? Figure(AssetBundle bundle, params string[] names) =>
        Array.Find(names, name => bundle.Has(name, "skeleton") || bundle.Has(name, "template")) is { } found ? $"{AssetBundleManager.Folder}/{id}/{found}" : null;

    /// <summary>The first of the names that the bundle has.</summary>
    protected static T? First<T>(AssetBundle bundle, params string[] names) where T : class => names.Select(bundle.Load<T>).FirstOrDefault(static found => found != null);

    /// <summary>The text "config", read as JSON.</summary>
    protected static JsonNode? Config(AssetBundle bundle, string otherName = "") => Utils.ToJsonData(First<string>(bundle, "config", otherName));

    protected T Needed<T>(T? asset, string name) where T : class => asset ?? throw new InvalidDataException($"{name} is missing in {id}");
}
