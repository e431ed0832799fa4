using Vorna;

namespace Xclient;

public partial class UserModel : IRoomPerson
{
    long IRoomPerson.Useridx { get => prettyId; set => prettyId = value; }

    /// <summary>A score that a list shows with the user; stays on this side.</summary>
    public int giftScore;

    public UserModel DeepCopy()
    {
        var copy = Messages.Decode<UserModel>(Messages.Encode(this));
        copy.giftScore = giftScore;
        return copy;
    }
}

public partial class UserSkinInfo
{
    GifAtlasInfo? gifAtlasInfoCache;

    public GifAtlasInfo GifAtlasInfo => gifAtlasInfoCache ??= GifAtlasInfo.Read(dynamicHeaderUrl);
    public string? AtlasUrl => GifAtlasInfo.AtlasUrl;
    public int FrameCount => GifAtlasInfo.FrameCount;
    public int FrameRate => GifAtlasInfo.FrameRate;
    public bool IsShowGif => GifAtlasInfo.IsShow;
}
