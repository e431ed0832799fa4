using GameHall;

namespace Vorna;

/// <summary>What a medal shows, by its configuration and the level reached.</summary>
public static class MedalRules
{
    /// <summary>The kind of medals that can be won only for a while.</summary>
    public const int OfEvents = 3;

    static string SeenKey(int medalId) => $"show_activity_medal_redPoint_{PlayerData.Inst.id}_{medalId}";

    /// <summary>The player knows that this medal can be won now.</summary>
    public static bool IsEventSeen(int medalId) => PlayerPrefs.HasKey(SeenKey(medalId));

    /// <summary>He has looked at the medals.</summary>
    public static void MarkEventsSeen()
    {
        foreach (var medal in MedalLogic.Inst.GetActivityMedalAvailable())
            PlayerPrefs.SetInt(SeenKey(medal.medalConfigId), 1);
    }

    /// <summary>Whether there are such medals of which the player has not been told yet. From now on he has.</summary>
    public static bool TellOfEvents()
    {
        var news = MedalLogic.Inst.GetActivityMedalAvailable()
            .ConvertAll(static medal => $"show_activity_medal_bubble_{PlayerData.Inst.id}_{medal.medalConfigId}").FindAll(static key => !PlayerPrefs.HasKey(key));
        foreach (var key in news)
            PlayerPrefs.SetInt(key, 1);
        return news.Count > 0;
    }

    extension(MedalConfig config)
    {
        /// <summary>Nothing when the medal has no text in the language of the app.</summary>
        public MedalText? MedalText => config.MedalTexts.Count == 0
            ? new MedalText()
            : config.MedalTexts.FirstOrDefault(text => text.LanguageId == LanguageManager.Inst.LangID);

        /// <summary>The event that runs now and in which the medal can be won.</summary>
        public ActivityMedalConfig? OpenEvent => config.MedalLevelConfigs.Select(static level => level.activityMedalConfig)
            .FirstOrDefault(static time => time != null && time.activityStartTime < TimeHelper.ServerMilliseconds && TimeHelper.ServerMilliseconds < time.activityEndTime);

        public bool IsEventOpen => config.OpenEvent != null;
    }

    extension(MedalCurrentValue medal)
    {
        public MedalConfig config => MedalLogic.Inst.GetMedalConfig(medal.medalConfigId) ?? MedalConfig.Default;

        public bool unlock => medal.medalLevel >= 1 && medal.expireTime / 1000 >= TimeHelper.ServerSeconds;

        /// <summary>How far he is now: with each event its medals begin anew, and what was won stays beside that.</summary>
        public int levelNow => medal.config.IsEventOpen ? medal.config.MedalLevelConfigs.Count(level => medal.medalCurrentValue >= level.achievementValue) : medal.medalLevel;

        public bool canBeWeared => medal.medalLevel >= medal.config.canBeWearLevel && medal.unlock;

        /// <summary>The player has not yet seen that he reached this level.</summary>
        public bool Available => medal.playedAnimationLevel < medal.medalLevel;

        public string? imageUrl => medal.unlock ? medal.config.Item(medal.medalLevel - 1)?.imageUrl : medal.config.unlockImageUrl;

        public string? samllUrl =>
            medal.medalLevel != 0 ? medal.config.Item(medal.medalLevel - 1)?.smallImageUrl : medal.config.unlockSmallImageUrl;

        public MedalText? MedalText => medal.config.MedalText;
    }

    extension(WearedMedalInfo medal)
    {
        public MedalConfig? MedalConfig => MedalLogic.Inst.GetMedalConfig(medal.medalConfigId);

        public string? imageUrl => medal.MedalConfig?.Item(medal.medalLevel - 1)?.imageUrl;

        public string? smallUrl => medal.MedalConfig?.Item(medal.medalLevel - 1)?.smallImageUrl;
    }
}
