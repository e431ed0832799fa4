namespace Vorna;

/// <summary>A text table that is newer than the game; its id is the name of the table that it replaces.</summary>
public sealed class LocalizationBundle : BaseBundle
{
    public string json { get; private set; } = "";

    public long timeStamp { get; private set; }

    public override void Unpack(AssetBundle bundle)
    {
        json = bundle.Load<string>(id) ?? "";
        timeStamp = Utils.TryGetMember(Utils.ToJsonData(json), "timestamp").ToLong();
    }
}
