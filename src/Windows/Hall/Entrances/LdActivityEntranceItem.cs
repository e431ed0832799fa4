using System.Globalization;
using GameHallV2;
using Vorna.Engine;

namespace Vorna;

/// <summary>The banner of the race: the player's place, and how long it lasts.</summary>
public sealed class LdActivityEntranceItem : BaseBehaviour
{
    [Bind] readonly Node node = null!;
    [Bind] readonly Button btnEntrance = null!;
    [Bind] readonly RawImage pic = null!;
    [Bind] readonly Text title = null!;
    [Bind] readonly Text txtRanking = null!;
    [Bind] readonly Text txtTime = null!;
    [Bind] readonly Node goLoading = null!;

    /// <summary>The last part of the race, in milliseconds.</summary>
    long _sprintTime;

    string _sprintFText = "";

    /// <summary>Where the picture of the race comes from that is shown.</summary>
    string? _address;

    static GameRankConfig? Race => LdActivityLogic.Inst.ActivityConfig.Value?.gameRankConfig;

    protected override void OnCreated()
    {
        base.OnCreated();
        btnEntrance.onClick.Add(static () =>
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UILDActivity);
            TrackEventManager.TagClick("Aircraft_activities_page_into", "Aircraft_activities_page_into_show_click", "100503");
        });
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        OnLanguageChange(LanguageManager.Inst.Language);
        OnPlayers(LdActivityLogic.Inst.ActivityData.Value);
        OnConfig(LdActivityLogic.Inst.ActivityConfig.Value);
        Hear(EventManager.Inst.languageChanged, OnLanguageChange);
        Hear<GameRankPlayerListResponse>(nameof(MessageTypeV2.GameRankPlayerListCmd), OnPlayers);
        Hear<GameRankConfigResponse>(nameof(MessageTypeV2.GameRankConfigCmd), OnConfig);
        Hear(EventEnum.TIMEPASS, CheckTimeSpan);
    }

    void OnLanguageChange(GameLanguageId language) => _sprintFText = LocalizationManager.GetLocalizationData("ld_overtime_f");

    void OnPlayers(GameRankPlayerListResponse? players) =>
        txtRanking.Content = players?.gameRankPlayerInfoes.FirstOrDefault() is { NewRank: > 0 } own ? own.NewRank.ToString(CultureInfo.InvariantCulture) : "–";

    void OnConfig(GameRankConfigResponse? res)
    {
        _sprintTime = Math.Max(0, res?.sprintTime ?? 0);
        var now = TimeHelper.ServerMilliseconds;
        var address = Race is { } race && race.startTime < now && now < race.endTime ? race.homePageUrl : null;
        // What is said anew about the race that is seen takes nothing away for a moment.
        if (address != null && address == _address && node.ActiveSelf)
        {
            CheckTimeSpan();
            return;
        }
        _address = address;
        node.SetActive(false);
        goLoading.SetActive(true);
        if (address != null)
            PictureDownloader.Inst.GetRes(address, ResEnum.Pic, pic, ShowPicture);
    }

    void ShowPicture(ResCache picture)
    {
        pic.Texture = picture.texture;
        goLoading.SetActive(false);
        node.SetActive(true);
        CheckTimeSpan();
        TrackEventManager.TagExpo("3000044", "Aircraft_activities_page_show_expo", "Aircraft_activities_page_show");
    }

    /// <summary>For a player without a group the race ends with its last part.</summary>
    void CheckTimeSpan()
    {
        if (Race is not { } race)
            return;
        var now = TimeHelper.ServerMilliseconds;
        var sprintStart = race.endTime - _sprintTime;
        title.Key = race.isOpenNewTeam ? "race_teams" : "race_title";
        txtTime.Content = now < sprintStart ? Left(sprintStart - now) : TextFormat.Fill(_sprintFText, Left(race.endTime - now));
        if (now >= (LdActivityLogic.Inst.ActivityData.Value is { teamId: 0 } ? sprintStart : race.endTime))
            EventManager.Invoke(EventEnum.TopScrollEntranceRefresh);
    }

    static string Left(long milliseconds) => TimeHelper.TimeBackwardOld(milliseconds / 1000, useLessOne: true, zeroText: "0");
}
