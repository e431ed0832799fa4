using System.Text.Json.Nodes;

namespace Vorna;

/// <summary>A bundle that brings one figure.</summary>
public abstract class FigureBundle : BaseBundle
{
    /// <summary>Older bundles call it by another name.</summary>
    protected virtual string OtherName => FigureName;

    public string skeData { get; private set; } = "";

    public override void Unpack(AssetBundle bundle) => skeData = Needed(Figure(bundle, FigureName, OtherName), FigureName);
}

/// <summary>A gift that moves on a seat of a chat room.</summary>
public sealed class DefaultSpineBundle : FigureBundle
{
    protected override string OtherName => $"{id}_SkeletonData";
}

/// <summary>The frame round a chat room.</summary>
public sealed class RoomFrameBundle : FigureBundle;

/// <summary>How somebody enters a chat room.</summary>
public sealed class EntryEffectBundle : FigureBundle;

/// <summary>The flower of a friendship's level.</summary>
public sealed class RelationLvBundle : FigureBundle
{
    protected override string OtherName => "flower_SkeletonData";
}

/// <summary>The drive of the travel game.</summary>
public sealed class TravelVornaBundle : FigureBundle
{
    protected override string OtherName => "drive_SkeletonData";
}

/// <summary>A car of the travel game.</summary>
public sealed class TravelCarBundle : FigureBundle
{
    protected override string OtherName => "car_SkeletonData";

    public JsonNode config { get; private set; } = null!;

    public override void Unpack(AssetBundle bundle)
    {
        base.Unpack(bundle);
        config = Needed(Config(bundle), "config");
    }
}

/// <summary>A moving picture that players send.</summary>
public sealed class VornaEmojiBundle : BaseBundle
{
    public string skeleton { get; private set; } = "";

    public Vorna.Engine.Sprite? icon { get; private set; }

    public VornaEmojiConfig? config { get; private set; }

    public string AnimationName => config?.spine ?? FigureAnimation;

    public override void Unpack(AssetBundle bundle)
    {
        skeleton = Needed(Figure(bundle, FigureName, "emoji_SkeletonData"), FigureName);
        icon = bundle.Load<Vorna.Engine.Sprite>("icon");
        config = Utils.JDeserializeObject<VornaEmojiConfig>(First<string>(bundle, "config"));
    }
}

public sealed class VornaEmojiConfig
{
    public int id;

    /// <summary>The name of its animation.</summary>
    public string spine = "animation";
}

/// <summary>A moving picture for the own seat in a room.</summary>
public sealed class MicEmojiBundle : BaseBundle
{
    public string skeleton { get; private set; } = "";

    public Vorna.Engine.Sprite? icon { get; private set; }

    public override void Unpack(AssetBundle bundle)
    {
        skeleton = Needed(Figure(bundle, FigureName, $"{id}_SkeletonData"), FigureName);
        icon = bundle.Load<Vorna.Engine.Sprite>("icon");
    }
}
