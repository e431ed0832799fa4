using Common;
using GameHall;

namespace Vorna;

/// <summary>A player's card, as messages of a private chat carry it.</summary>
public sealed class MessagePlayer
{
    public int faceId;
    public string? faceUrl;
    public int country;
    public int placeId;
    public int level;
    public int idx;
    public int ftype;
    public int vipLevel;
    public string? name;
    public bool isOfficial;
    public int chat_frame;
    public int royalLevel;
    public long perrtyId;
    public SegData? segData;
    public string? gifUrl;
    public UseSkinProto? useSkinProto;
    public GifAtlasInfo? gifInfo;
}
