/*
 * Converts player records from the hall and from chess games into chat cards, and chat cards back
 * into hall records. The hall conversion and the chess conversion share one cache by player Idx,
 * so whichever meets a player first decides the card both return. The nullable
 * ConvertGamePlayerToMessagePlayer bypasses that cache.
 */
using GameHall;

namespace Vorna;

// The cards of players that private chats carry.
public sealed partial class GameData
{
    readonly Dictionary<int, MessagePlayer> m_MessagePlayers = [];

    /// <summary>The first card made of a player stays.</summary>
    public MessagePlayer ConvertHallPlayerToMessagePlayer(PlayerShowInfo? pInfo)
    {
        // The blank card is not stored, so it never takes a place in the cache.
        if (pInfo == null)
            return new MessagePlayer();
        if (m_MessagePlayers.TryGetValue(pInfo.Idx, out var known))
            return known;
        var card = MessagePlayer.Of(pInfo);
        card.isOfficial = pInfo.isOfficial;
        return m_MessagePlayers[pInfo.Idx] = card;
    }

    /// <summary>Always a new card.</summary>
    public MessagePlayer? ConvertGamePlayerToMessagePlayer(PlayerShowInfo? pInfo)
    {
        // Null in gives null out here, where the hall conversion gives a blank card.
        if (pInfo == null)
            return null;
        var card = MessagePlayer.Of(pInfo);
        card.perrtyId = pInfo.prettyId;
        return card;
    }

    public MessagePlayer ConvertGamePlayerToMessagePlayer(ChessGame.PlayerShowInfo pInfo)
    {
        var player = pInfo.fPlayerInfo;
        // If player 7 already has a card from the hall, that card comes back and this game's
        // segment and chat frame are not read.
        if (m_MessagePlayers.TryGetValue(player.Idx, out var known))
            return known;
        // Identity and looks come from the nested fPlayerInfo; pretty ID, chat frame and segment
        // come from the outer record.
        return m_MessagePlayers[player.Idx] = new MessagePlayer
        {
            faceId = player.faceId,
            faceUrl = player.faceUrl,
            country = player.Country,
            placeId = player.placeId,
            level = player.Level,
            idx = player.Idx,
            ftype = player.Ftype,
            vipLevel = player.Viplevel,
            name = player.nikeName,
            gifInfo = player.GifAtlasInfo,
            perrtyId = pInfo.prettyId,
            chat_frame = pInfo.talkSkinId,
            useSkinProto = player.useSkinProto,
            segData = new SegData { segId = pInfo.segId, Star = pInfo.starNum },
        };
    }

    /// <summary>
    /// Needs a card that is not null and makes a new record each time. The chat frame, useSkinProto
    /// and isOfficial are not carried back.
    /// </summary>
    public PlayerShowInfo ConvertMessagePlayerToHallPlayer(MessagePlayer pInfo) => new()
    {
        faceId = pInfo.faceId,
        faceUrl = pInfo.faceUrl,
        Country = pInfo.country,
        placeId = pInfo.placeId,
        Level = pInfo.level,
        Idx = pInfo.idx,
        Ftype = pInfo.ftype,
        Viplevel = pInfo.vipLevel,
        nikeName = pInfo.name,
        prettyId = pInfo.perrtyId,
        segData = pInfo.segData,
        gifUrl = pInfo.gifUrl,
        gifAtlasInfoCache = pInfo.gifInfo,
    };
}
