using Vorna.Engine;

namespace Vorna;

/// <summary>What players bring for the moments of their pieces: a start, a capture, an arrival. Until it is there, the usual effect is seen.</summary>
public sealed class SkinEffects : BaseBehaviour
{
    readonly Dictionary<int, string> paths = [];

    protected override void OnEnabled() => Hear<Common.UseSkinProto>(EventEnum.PreloadGameSkin, OnPreloadSkin);

    void OnPreloadSkin(Common.UseSkinProto skins)
    {
        Load<ChessBornBundle>(skins.chessBornAnimation);
        Load<ChessFightBundle>(skins.chessFightAnimation);
        Load<ChessEndBundle>(skins.chessEndAnimation);
    }

    /// <summary>Each has a node that holds its bundle as long as the board is there.</summary>
    void Load<T>(int id) where T : PieceEffectBundle, new()
    {
        if (id > 0 && paths.TryAdd(id, ""))
            AssetBundleManager.Inst.LoadAssetBundle<T>(id, new Node("holder", Node), bundle => paths[id] = bundle.vfxBlueprint);
    }

    /// <summary>The template of an effect; null when there is none yet.</summary>
    public string? PathOf(int id) => paths.GetValueOrDefault(id) is { Length: > 0 } path ? path : null;
}
