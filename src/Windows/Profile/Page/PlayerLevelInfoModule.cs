using System.Globalization;
using Vorna;
using Vorna.Engine;

namespace Game.Hall.PlayerInfo;

/// <summary>The player's level, how far it is to the next one, and the presents that wait there.</summary>
public sealed class PlayerLevelInfoModule : Component
{
    [Bind] readonly Text txtLevel = null!;
    [Bind("slider/text")] readonly Text txtExp = null!;
    [Bind("slider/bar")] readonly Image sliderExp = null!;
    [Bind] readonly Button btnLevelInfo = null!;

    protected override void OnCreated() => btnLevelInfo.onClick.Add(static () => UIManager.Inst.ShowUIForms(UIDataMgr.UILevelReward));

    /// <summary>Asks which presents wait.</summary>
    public void OnDisplay() => EventsUIRequest.Inst.GetLevelRewardModelsNew();

    public void Load(int min, int maxExp, int level)
    {
        var reached = Math.Min(min, maxExp);
        txtLevel.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("profile_level"), level);
        txtExp.Content = string.Create(CultureInfo.InvariantCulture, $"{reached:N0} / {maxExp:N0}");
        sliderExp.FillAmount = maxExp > 0 ? (float)reached / maxExp : 0;
    }
}
