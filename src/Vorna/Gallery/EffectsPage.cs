using Vorna.Engine;

namespace Vorna;

/// <summary>Fills the page of effects: what is seen when pieces capture and arrive, and when players come, again and again.</summary>
public sealed class EffectsPage : Component
{
    const float Period = 4, Wait = 1;

    [Bind] readonly Node effects = null!;
    [Bind] readonly Node entrances = null!;

    protected override void OnCreated()
    {
        PlayersPage.InstallSkins();
        var goods = GoodsCatalogue.Load(Templates.Root);
        foreach (var good in goods.Of(GoodsKind.Captures).Concat(goods.Of(GoodsKind.Arrivals)))
        {
            var place = new Node(good.Art, effects);
            AssetBundleManager.Inst.LoadAssetBundle<ChessFightBundle>(good.Id, place, bundle => Every(Wait, Period, () => Burst(bundle.vfxBlueprint, place)));
        }
        var best = new Node("double", effects);
        AssetBundleManager.Inst.LoadAssetBundle<DiceBundle>(goods.Of(GoodsKind.Dice).MaxBy(static dice => dice.Quality)!.Id, best, bundle => Every(Wait, Period, () => Burst(bundle.vfxData!, best)));
        foreach (var good in goods.Of(GoodsKind.Entrances))
            Show(good, new Node(good.Art, entrances));
    }

    static void Burst(string template, Node place)
    {
        foreach (var old in place.Children.ToArray())
            old.Destroy();
        Templates.Create(template, place);
    }

    void Show(Good good, Node place)
    {
        var entrance = Templates.Create("Blueprints/UI/Game/Ludo/Entrance", place)!.GetComponent<PlayerEnterVfx>()!;
        var player = new ChessGame.PlayerShowInfo
        {
            fPlayerInfo = new() { Idx = good.Id, nikeName = good.Name["en"], vipLevel2 = 3, faceId = -1, useSkinProto = new() { entryAnimation = good.Id } },
        };
        Every(0, Period, () => entrance.Display(player, static () => { }));
    }
}
