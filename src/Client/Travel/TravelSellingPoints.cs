using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>What is counted of the journey: the taps, and what was seen.</summary>
public static class TravelSellingPoints
{
    const string Page = "travel", Guide = "travel_guide", Vehicle = "travel_vehicle", Contest = "travel_tournament", Pack = "travel_pack_expo";

    static readonly AppStatic<AutoRun> run = new(static () => new AutoRun());

    /// <summary>The reels turn by themselves, since when and at what price.</summary>
    sealed class AutoRun
    {
        public long start_time;
        public int cost_strength, turn_count;
    }

    static string Text(long number) => number.ToString(CultureInfo.InvariantCulture);

    static void Click(string page, string name, string id, params string[] more) => TrackEventManager.TagClick(page, name, id, more);

    /// <summary>An event with the name of its page.</summary>
    static void Seen(string id, string page, string popup, params string[] more) => Expo(id, page, page, popup, more);

    static void Expo(string id, string name, string page, string popup, params string[] more) => TrackEventManager.TagExpo(id, name, page, ["popup_name", popup, .. more]);

    // Coming and going

    public static void ClickTravelEnter2() => Click("travel_pack", "travel", "100436");

    public static void ClickTravelEnter3() => Click(Page, "travel_enter_click", "100437");

    public static void ClickTravelExit() => Click(Page, "travel_exit_click", "100438");

    public static void ClickMenu() => Click(Page, "travel_menu_click", "100453");

    // The reels

    public static void ClickTurn(int rate, int energy) => Click(Page, "travel_turn_click", "100446", "ratio_time", Text(rate), "turn_click_energy_amount", Text(energy));

    public static void ClickLongStart() => run.Value = new AutoRun { start_time = TimeHelper.ServerSeconds };

    public static void LongTurn(int strength)
    {
        run.Value.cost_strength += strength;
        run.Value.turn_count++;
    }

    public static void ClickLongTurnEnd() => Click(Page, "travel_autoturn_click", "100447", "autoturn_duration", Text(TimeHelper.ServerSeconds - run.Value.start_time),
        "autoturn_click_energy_amount", Text(run.Value.cost_strength), "autoturn_turn_count", Text(run.Value.turn_count));

    // The car and the stops

    public static void ClickCarUpgrade(int carId) => Click(Vehicle, "travel_vehicle_levelup_click", "100442", "vehicle_id", Text(carId));

    public static void ClickCarUpgrade2(int carId) => Click(Vehicle, "travel_levelup_click", "100443", "vehicle_id", Text(carId));

    public static void ClickRepair(int carId) => Click(Vehicle, "travel_vehicle_fix_click", "100444", "vehicle_id", Text(carId));

    public static void ClickRepair2(int carId) => Click(Page, "travel_fix_click", "100445", "vehicle_id", Text(carId));

    public static void ExpoCarList(bool autoOpen) => Seen("3000020", Vehicle, "travel_vehicle_expo");

    public static void ClickClockIn(int spot_id) => Click("travel_spot", "travel_spot_click", "100439", "spot_id", Text(spot_id));

    public static void ClickSpotAward(int id) => Click("travel_spot_reward", "travel_spot_reward_click", "100440", "spot_id", Text(id));

    // Raids

    public static void ClickFriend() => Click("travel_attack", "travel_attack_friend_click", "100448");

    public static void ClickFriendAttack() => Click(" travel_attack_friend", "travel_attack_friend_attackbtn_click", "100449");

    public static void ClickRevenge() => Click("travel_attack_revenge", "travel_attack_revenge_click", "100450");

    public static void ClickRevengeAttack() => Click(" travel_attack_revenge", "travel_attack_revenge_revengebtn_click", "100468");

    public static void ClickBoom() => Click("travel_attack", "travel_attack_click", "100451");

    public static void ClickSteal() => Click("travel_steal", "travel_steal_click", "100452");

    public static void ExpoFriendList() => Seen("3000021", "travel_attack", "travel_attack_friend_expo");

    public static void ExpoRevengeList() => Seen("3000022", "travel_attack_revenge", "travel_attack_revenge_expo");

    // Lessons

    public static void ClickFirstEnterTravel() => Click(Guide, "travel_enter_initial_click", "100461");

    public static void ClickGuideTurn() => Click(Guide, "travel_guide_gambling_turn_click", "100462");

    public static void ClickGuideBoom() => Click("travel_guide_attack", "travel_guide_attack_bomb_click", "100463");

    public static void ClickGuideSteal() => Click("travel_guide_steal", "travel_guide_attack_star_three_click", "100464");

    public static void ClickGuideUpgradeCar() => Click(Guide, "travel_guide_levelup_click", "100465");

    public static void ClickEmptyGuideShield() => Click("travel_guide_shield", "travel_guide_shield_turn_click", "100485");

    public static void ClickLongGuide() => Click(Guide, "travel_guide_long_press_click", "100488");

    /// <param name="step">Of whichever lesson; only those of the road are counted.</param>
    public static void ClickGuide(string? step)
    {
        Action? count = step switch
        {
            "travel_enter_initial_click_initial" => ClickFirstEnterTravel,
            "travel_guide_turn_click_initial" => ClickGuideTurn,
            "travel_guide_attack_click" => ClickGuideBoom,
            "travel_guide_steal_click" => ClickGuideSteal,
            "travel_guide_levelup_click" => ClickGuideUpgradeCar,
            "travel_guide_shield_turn_click" => ClickEmptyGuideShield,
            _ => null,
        };
        count?.Invoke();
    }

    public static void ExpoGuideShield() => Seen("3000027", "travel_guide_shield", "travel_guide_shield_expo");

    // Map and photos

    public static void ExpoMap() => Seen("3000023", "travel_menu_map", "travel_menu_map_expo");

    public static void ExpoAlbum() => Expo("3000024", "travel_menu_map_album_expo", "travel_map_album", "travel_menu_map_album_expo");

    public static void ExpoPicture(int photo_id) => Expo("3000025", "travel_menu_map_album_photo_expo", "travel_map_album_photo", "travel_menu_map_album_photo_expo", "photo_id", Text(photo_id));

    public static void ExpoClockInPicture(int id) => Seen("3000019", "travel_spot_photo", "travel_spot_photo_expo", "photo_id", Text(id));

    public static void ExpoNation(int nationId) =>
        Expo("3000027", "travel_menu_map_album_country_expo", "travel_map_album_country", "travel_menu_map_album_country_expo", "country_id", Text(nationId));

    public static void ClickNationReturn() => Click("album_back", "travel_menu_album_back_click", "100461");

    public static void ClickAlbumClose() => Click("album_close", "travel_menu_album_close_click", "100462");

    // Contests

    public static void ClickChampionshipProgressAward(int state) => Click(Contest, "travel_tournament_personalreward_click", "100458", "personalreward_state", Text(state));

    public static void ClickChampionshipBox() => Click(Contest, "travel_tournament_rankingreward_click", "100459");

    public static void ClickChampionshipRule() => Click(Page, "travel_tournament_rules_click", "100460");

    public static void ExpoChampionship(int autoOpen, int state) =>
        Expo("3000026", "travel_tournament_expo", Contest, "travel_tournament_expo", "travel_tournament_state", Text(state), "travel_tournament_open", Text(autoOpen));

    public static void ExpoStepAward() => TrackEventManager.TagExpo("3000009", Pack, Pack, "page_name", Pack);

    public static void ExpoStepAwardGet(IEnumerable<int> step_ids) => TrackEventManager.TagExpo("3000010", Pack, Pack, "page_name", Pack, "Rewards_id", string.Join('_', step_ids));

    // Friends

    public static void ClickTravelInvite() => Click("travel_pack_Invitation", "travel_pack_Invitation_click", "100470");

    public static void ClickTravelMessageInvite() => Click("travel_pack_private_message_invitation", "travel_pack_private_message_invitation_click", "100469");

    public static void ExpoTravelInvite() => Seen("3000028", "travel_pack_Invitation", "travel_pack_Invitation_expo");

    // Packs

    /// <param name="pack_id">Several are parted by commas.</param>
    public static void ExpoPack(string pack_id, int display_method, int display_count) =>
        Expo("", Page, Page, Pack, "page_name", Page, "pack_id", pack_id, "display_method", Text(display_method), "display_count", Text(display_count));

    public static void ClickPackDetailView(string pack_id) => Click(Page, "travel_pack_detail_view_click", "100422", "page_name", Page, "pack_id", pack_id, "items_viewed", "xxxx");

    /// <param name="time">Seconds for which the player has thought.</param>
    public static void ClickPackBuy(string pack_id, long price, string currency, long time) =>
        Click("", "travel_pack_purchase_click", "100423", "pack_id", pack_id, "price", Text(price), "currency", currency, "decision_time", Text(time));

    public static void ClickSidePack(int type, long pack_id) => Click("", "travel_popup_pack_icon_click", "100424", "user_id", Text(PlayerData.Inst.id), "type", Text(type), "pack_id", Text(pack_id));
}
