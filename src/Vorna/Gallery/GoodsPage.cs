using Vorna.Engine;

namespace Vorna;

/// <summary>Fills the page of things: what is given, what lies in a bag, and what is used.</summary>
public sealed class GoodsPage : Component
{
    const long Days = 86400;

    [Bind] readonly Node rewards = null!;
    [Bind] readonly Node things = null!;
    [Bind] readonly Node owned = null!;
    [Bind] readonly Node marks = null!;

    protected override void OnCreated()
    {
        PlayersPage.InstallSkins();
        foreach (var (type, count) in ((LocalAssetType, long)[])[(LocalAssetType.Coin, 24000), (LocalAssetType.Diamond, 300), (LocalAssetType.DoubleExp, 72)])
            Templates.Create("Blueprints/Widgets/Reward", rewards)!.GetComponent<RewardWidget>()!.Load(null, type, 0, count);
        foreach (var (index, tag) in Enum.GetValues<GameHall.GoodsTagType>().Index())
            Templates.Create("Blueprints/Widgets/Thing", things)!.GetComponent<ObjectShowBase>()!.Show(index, SamplePlayers.NameOf(index), null, index + 1, index % 2 * (index * Days + TimeHelper.ServerSeconds), tag);
        for (var i = 0; i < 3; i++)
            Templates.Create("Blueprints/Widgets/OwnedThing", owned)!.GetComponent<UseShowItem>()!.Show(i, SamplePlayers.NameOf(i), null, i == 1 ? TimeHelper.ServerSeconds + 9 * Days : 0, i == 0, i == 1);
        for (var i = 0; i < 4; i++)
        {
            Templates.Create("Blueprints/Widgets/ClubTag", marks)!.GetComponent<ClubTagShow>()!.Show(3, i * 12, i == 0 ? "" : "Lagoon");
            Templates.Create("Blueprints/Widgets/League", marks)!.GetComponent<LeagueAllWidget>()!.RefreshLeague(i * 2, 12, i * 4);
        }
    }
}
