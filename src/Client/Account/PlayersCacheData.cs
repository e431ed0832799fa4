using GameHall;

namespace Vorna;

/// <summary>Profiles of other players, fresh for a minute.</summary>
public sealed class PlayersCacheData : SingletonTemplate<PlayersCacheData>
{
    const int CacheDuration = 60;

    readonly Dictionary<long, PlayerShowInfo> _players = [];

    public void UpdatePlayer(PlayerShowInfo? player)
    {
        if (player != null)
            _players[player.Idx] = player;
    }

    /// <summary>Hands out what is known, and answers whether it is still fresh.</summary>
    public bool GetPlayer(long playerId, out PlayerShowInfo? player) =>
        _players.TryGetValue(playerId, out player) && TimeHelper.ServerSeconds - CacheDuration < player.CacheTime;

    public void Clear() => _players.Clear();
}
