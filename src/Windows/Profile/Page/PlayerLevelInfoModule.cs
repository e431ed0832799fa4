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

    public void Load()
    {
        var player = PlayerData.Inst;
        if (player.GetLevelModel(player.level) is not { } row)
            return;
        var (done, whole) = row.WayOf(player.exp);
        txtLevel.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("profile_level"), player.level);
        txtExp.Content = whole > 0 ? string.Create(CultureInfo.InvariantCulture, $"{done:N0} / {whole:N0}") : "";
        sliderExp.FillAmount = whole > 0 ? (float)done / whole : 1;
    }
}
