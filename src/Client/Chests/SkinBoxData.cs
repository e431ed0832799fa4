using VornaSwagger;

namespace Vorna;

public sealed class SkinBoxData
{
    public List<SkinChestModel> Chests { get; set; } = [];

    /// <summary>When the rented place ends, in server seconds.</summary>
    public double ChestSlotExpireTimeSpan { get; set; }

    public bool ChestSlotIsExpired { get; set; } = true;

    /// <summary>Minutes until friends can help again.</summary>
    public int HelperRemainTime { get; set; }

    /// <summary>Until when the gold pass runs, in server seconds; with it chests can wait in line.</summary>
    public long PassEnd { get; set; }

    public bool IsBuyPass => PassEnd > TimeHelper.ServerSeconds;

    public bool IsValidSkinSlot() => !ChestSlotIsExpired && ChestSlotExpireTimeSpan > TimeHelper.ServerSeconds;
}
