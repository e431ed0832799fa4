using Common;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>Shows players in their looks. The bundles, which come from the server, are taken from where the build has packed them.</summary>
public sealed class PlayersPage : Component
{
    const int Heads = 24;

    static readonly int[] colours = [0, (int)NameEffectEnum.Vip3, 0, (int)NameEffectEnum.Royal3, (int)NameEffectEnum.Royal4, 0];

    [Bind] readonly Node heads = null!;
    [Bind] readonly Node lines = null!;

    protected override void OnCreated()
    {
        InstallSkins();
        var frames = GoodsCatalogue.Load(Templates.Root).Of(GoodsKind.Frames).Where(frame => frame.Art.Length > 0).ToArray();
        for (var i = 0; i < Heads; i++)
            Templates.Create("Blueprints/Widgets/Head", heads)!.GetComponent<HeadInfo>()!.Show(Sample(i, frames[i % frames.Length].Id));
        for (var i = 0; i < colours.Length; i++)
            Templates.Create("Blueprints/Widgets/PlayerLine", lines)!.GetComponent<PlayerDataShow>()!.Show(Sample(i, frames[i * 4 % frames.Length].Id), "…");
    }

    static GameHall.PlayerShowInfo Sample(int index, int frame) => new()
    {
        Idx = index + 1,
        nikeName = SamplePlayers.NameOf(index),
        faceId = frame,
        Level = 3 + index * 7,
        vipLevel2 = index % 3 * 2,
        nobleLevel = index % 4 * 2,
        segData = new SegData { segId = index % 7 },
        Country = 81,
        useSkinProto = new UseSkinProto { colorfulNickname = colours[index % colours.Length] },
    };

    internal static void InstallSkins()
    {
        var packed = Path.Combine(Templates.Root, AssetBundleManager.Folder);
        if (!File.Exists(Path.Combine(packed, GoodsCatalogue.BundleList)))
            return;
        var themes = ThemeManager.Inst;
        themes.ParseSkinConfig(File.ReadAllText(Path.Combine(packed, GoodsCatalogue.BundleList)));
        foreach (var bundle in Directory.EnumerateFiles(packed, "*" + GoodsCatalogue.BundleEnding))
            Utils.SaveFile(themes.GetSkinFilePath(Path.GetFileNameWithoutExtension(bundle)), File.ReadAllBytes(bundle));
    }
}
