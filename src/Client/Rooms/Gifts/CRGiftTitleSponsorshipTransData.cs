namespace ChatRoom;

/// <summary>Whose gift, which one, and the look of his page for when he is not in the room.</summary>
/// <param name="wall">The owner of the wall to which the way leads back, or null.</param>
public sealed record CRGiftTitleSponsorshipTransData(long giftId, long lPlayerId, int iThemeId, ClientUserModel? wall = null)
{
    public bool bIsFromCRGiftWall => wall != null;
}
