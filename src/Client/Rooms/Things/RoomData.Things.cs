using System.Globalization;
using Vorna;
using Web;

namespace ChatRoom;

// What the player has for rooms: vehicles, and badges beside his name.
public sealed partial class RoomData
{
    /// <summary>The player's vehicles, and which of them he uses.</summary>
    public readonly BindProperty<RespRoomCars> roomTransportations = new();

    public List<RoomBadge>? badgeList { get; set; }

    /// <summary>All that there are.</summary>
    public List<RoomBadge>? badgeConfig { get; set; }

    public readonly BindProperty<long> currentBadgeId = new();

    /// <summary>It has just ended, and he was not told yet.</summary>
    public RoomBadge? expiredBadge { get; set; }

    public void ClearBadgeData() => expiredBadge = null;

    public RoomBadge? GetBadgeConfigByID(long id) => badgeConfig?.Find(badge => badge.BadgeId == id);

    public void UpdateCurrentBadge(long id)
    {
        currentBadgeId.Value = id;
        userModel.Value?.SetBadge(id);
        GetOnlineUserModelByUid(PlayerData.Inst.id)?.SetBadge(id);
    }

    /// <summary>His own words show the first of them. The room has told only those with which he came.</summary>
    public void UpdateMedals(WearedMedals worn, int player)
    {
        if (player != PlayerData.Inst.id)
            return;
        List<Xclient.MedalInfo> medals = [.. worn.WearedList.Select(static medal => new Xclient.MedalInfo { medalConfigId = medal.medalConfigId, medalLevel = medal.medalLevel, Site = medal.Site })];
        userModel.Value?.SetMedals(medals);
        GetOnlineUserModelByUid(PlayerData.Inst.id)?.SetMedals(medals);
    }

    /// <summary>How long something of his can still be used, or that it no longer can.</summary>
    /// <param name="until">Server seconds.</param>
    public static string AvailableUtilString(long until, bool showHours = false, bool showMins = false, bool showSeconds = false) =>
        until - TimeHelper.ServerSeconds is >= 1 and var left ? THelper.MaxTimeType(left, true, showHours, showMins, showSeconds) : LocalizationManager.GetLocalizationToastData("gift_info7");

    /// <summary>Whether he has the badge, and may still wear it; one that has ended is taken off.</summary>
    public bool CheckNotExpireOrHave(long id)
    {
        if (badgeList?.Find(badge => badge.BadgeId == id) is not { } own)
            return false;
        if (own.ExpireAt == 0 || own.ExpireAt > TimeHelper.ServerSeconds)
            return true;
        if (currentBadgeId.Value == id)
            UpdateCurrentBadge(0);
        return false;
    }

    /// <summary>The vehicle that he looks at among his own; 0 is the one in which he comes.</summary>
    public long SelectedCar { get; set; }

    /// <summary>The same of the frames of his room.</summary>
    public long SelectedFrame { get; set; }

    // Vehicles that end are kept on this device, so that he can be told once they have

    /// <summary>Number, end and name of a vehicle.</summary>
    public sealed record KnownCar(long Id, long Until, string Name)
    {
        public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{Id}|{Until}|{Name.Replace('|', ' ').Replace('&', ' ')}");

        public static KnownCar? Read(string text) =>
            text.Split('|') is [var id, var until, .. var name] && long.TryParse(id, CultureInfo.InvariantCulture, out var car) && long.TryParse(until, CultureInfo.InvariantCulture, out var end)
                ? new(car, end, name.FirstOrDefault() ?? "") : null;
    }

    static string CarKey => string.Create(CultureInfo.InvariantCulture, $"{PPDefine.User_Room_Car_Setting}{PlayerData.Inst.id}");

    public static List<KnownCar> KnownCars
    {
        get => [.. PlayerPrefs.GetString(CarKey).Split('&').Select(KnownCar.Read).OfType<KnownCar>()];
        set => PlayerPrefs.SetString(CarKey, string.Join('&', value));
    }

    public void SaveRoomTransportationsDataToLocal()
    {
        var known = KnownCars;
        foreach (var car in roomTransportations.Value?.Lists ?? [])
        {
            known.RemoveAll(other => other.Id == car.CarId);
            if (car.ExpireAt != 0)
                known.Add(new KnownCar(car.CarId, car.ExpireAt, car.CarName));
        }
        KnownCars = known;
    }
}
