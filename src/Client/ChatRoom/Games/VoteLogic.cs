using Vorna;
using Web;

namespace ChatRoom;

/// <summary>Votes with gifts.</summary>
public sealed class VoteLogic : SingletonLogic<VoteLogic, VoteData>;

public sealed class VoteData
{
    public RespVoteConfig? config;
}
