using System.Globalization;

namespace Vorna;

/// <summary>Where the player uses what he has got.</summary>
public enum RewardPlace
{
    Nowhere,
    Frames,
    Skins,
    Rooms,
}

/// <summary>
/// What the player sees of a kind of reward. Every kind has its row here, and without one nothing compiles. Which goods are which kind of reward stands in <see cref="GoodsTraits"/>;
/// a picture that comes with the game, in OfflineIconConfig.
/// </summary>
/// <param name="Name">The key of what it is, in a few words; null where only the picture says it. Helpers at bingo have a number in it.</param>
/// <param name="Got">The key of what stands on its card when he has got it.</param>
/// <param name="AmountOf">What stands below its picture, by its number and how many there are.</param>
/// <param name="Tip">The key of what it is good for.</param>
/// <param name="Renew">Asks the server anew for what it has changed.</param>
public sealed record RewardKind(string? Name, string? Got, Func<int, long, string> AmountOf, RewardPlace Place, string? Tip, params Action[] Renew)
{
    const int SecondsOfHour = 3600, SecondsOfDay = 86_400;

    /// <summary>In days. Larger numbers are those of frames.</summary>
    const int LongestLoan = 1000;

    /// <summary>The prop of bingo games that counts in hours.</summary>
    const int DoubleBingo = 10;

    const string TipForRooms = "newplayerpack_tip_chat", TipForSkins = "newplayerpack_tip_frag";

    static readonly Dictionary<LocalAssetType, RewardKind> all = Enum.GetValues<LocalAssetType>().ToDictionary(static type => type, RowOf);

    /// <summary>A server can know more kinds than this client.</summary>
    public static RewardKind Of(LocalAssetType type) => all.GetValueOrDefault(type) ?? all[LocalAssetType.None];

    /// <summary>Its amount is a number of hours.</summary>
    public bool IsTime => AmountOf == Hours;

    /// <summary>What it is; null where only the picture says it.</summary>
    /// <param name="helper">Which one of those that help at bingo.</param>
    public string? Say(long count, int helper) => Say(Name, count, helper);

    /// <summary>What stands below it when he gets it.</summary>
    public string? SayGot(long count, int helper) => Say(Got, count, helper);

    static string? Say(string? key, long count, int helper) =>
        key == null ? null : TextFormat.Fill(LocalizationManager.GetLocalizationData(string.Format(CultureInfo.InvariantCulture, key, helper)), count);

    // Every name has its row; numbers without a name never come here.
#pragma warning disable CS8524
    static RewardKind RowOf(LocalAssetType type) => type switch
    {
        LocalAssetType.None => new(null, null, Times, RewardPlace.Nowhere, null),
        LocalAssetType.Coin => new("goldpass_31", "reward_got_coins", InFull, RewardPlace.Nowhere, null, RenewMoney),
        LocalAssetType.Diamond => new("goldpass_33", "reward_got_diamonds", InFull, RewardPlace.Nowhere, null, RenewMoney),
        LocalAssetType.Exp => new("reward_experience", "reward_experience", InFull, RewardPlace.Nowhere, null, RenewMoney),
        LocalAssetType.DoubleExp => new("goldpass_32", "reward_double_experience", Hours, RewardPlace.Nowhere, "newplayerpack_tip_double_exp", static () => PlazaHttpRequest.Inst.SendExperienceAdd()),
        LocalAssetType.Vip => new("reward_vip", "reward_vip", Hours, RewardPlace.Nowhere, null, RenewVip),
        LocalAssetType.VipRoomTicket => new("reward_ticket", "reward_ticket", Hours, RewardPlace.Nowhere, null, static () => HallNet.Inst.SendGetVipRoomCouponInfo()),
        LocalAssetType.HeadFrame => new("goldpass_37", "reward_frame", Frame, RewardPlace.Frames, "newplayerpack_tip_head", RenewFrames),
        LocalAssetType.Frag => new("goldpass_35", "reward_parts", Times, RewardPlace.Skins, TipForSkins, RenewSkins),
        LocalAssetType.Skin => new("reward_skin", "reward_skin", Times, RewardPlace.Skins, TipForSkins, RenewSkins),
        LocalAssetType.Bingo => new("bingo_prop_{0}", "bingo_prop_{0}", Helper, RewardPlace.Nowhere, null),
        LocalAssetType.Chest1 or LocalAssetType.Chest2 or LocalAssetType.Chest3 or LocalAssetType.Chest4 => new("goldpass_34", null, Times, RewardPlace.Nowhere, null),
        LocalAssetType.TravelCrystal => new("reward_crystals", "reward_crystals", InShort, RewardPlace.Nowhere, null),
        LocalAssetType.TravelStrength => new("reward_energy", "reward_energy", InShort, RewardPlace.Nowhere, null),
        LocalAssetType.ChatGift => new("reward_room_gift", "reward_room_gift", Times, RewardPlace.Rooms, TipForRooms),
        LocalAssetType.ChatAsset or LocalAssetType.ChatBg or LocalAssetType.ChatProp or LocalAssetType.MaiBo => new(null, null, Times, RewardPlace.Rooms, TipForRooms),
        LocalAssetType.ChatEmotions or LocalAssetType.InteractiveProps or LocalAssetType.Medal or LocalAssetType.Integrate => new(null, null, Times, RewardPlace.Nowhere, null),
        // Of what has only a picture nobody knows the kind.
        LocalAssetType.URL => new(null, null, InShort, RewardPlace.Nowhere, null, RenewSkins, RenewFrames),
    };
#pragma warning restore CS8524

    // Amounts

    static string Times(int id, long count) => "×" + KestroHelper.OptimizeMoney(count);

    static string InFull(int id, long count) => count.ToString("N0", CultureInfo.InvariantCulture);

    static string InShort(int id, long count) => RewardPicture.Short(count);

    static string Hours(int id, long count) => Duration(count * SecondsOfHour);

    static string Helper(int id, long count) => id == DoubleBingo ? Hours(id, count) : Times(id, count);

    static string Frame(int id, long count) => id is > 0 and < LongestLoan ? Duration((long)id * SecondsOfDay) : LocalizationManager.GetLocalizationData("reward_frame");

    static string Duration(long seconds) => TimeHelper.TimeSpan(seconds, false, false, "0");

    // What follows

    static void RenewMoney() => HallNet.Inst.SendFlushCurrency();

    static void RenewSkins() => SkinLogic.Inst.SendSkinRequest();

    static void RenewFrames() => SkinLogic.Inst.SendOrnamentsRequest(FrameOp.Fetch_All, 0);

    static void RenewVip()
    {
        PlazaHttpRequest.Inst.SendStoreAccountVipInfo();
        SkinBoxLogic.Inst.RequestSkinChestSlot();
        SkinBoxLogic.Inst.RequestSkinChests();
    }
}
