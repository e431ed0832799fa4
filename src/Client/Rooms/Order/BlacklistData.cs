using Vorna;
using Web;

namespace ChatRoom;

/// <summary>Those whom the room blocks. The map holds the ones that are marked, in the order in which they were.</summary>
public sealed class BlacklistData : MapContainer<long, BlackListMemberV2>
{
    const string key = "BlacklistDontPromptAgain";

    public IReadOnlyList<BlackListMemberV2> datas { get; internal set; } = [];

    /// <summary>The player knows where to find whom he has blocked.</summary>
    public bool isDontPromptAgain
    {
        get => PlayerPrefsUtil.GetBoolWithID(key, false, "_");
        set => PlayerPrefsUtil.SetBoolWithID(key, value, "_");
    }
}
