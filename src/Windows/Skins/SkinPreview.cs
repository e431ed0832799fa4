using System.Numerics;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>Shows a skin as it will be in the game: dice roll, pieces hop, somebody speaks in the bubble.</summary>
public sealed class SkinPreview : BaseBehaviour
{
    const float InAir = 0.9f, Landing = 0.4f, HopTime = 0.3f, HopHeight = 46, Apart = 0.18f;
    const int Faces = 6;

    [Bind] readonly Image picture = null!;
    [Bind] readonly Node die = null!;
    [Bind] readonly Node pieces = null!;
    [Bind] readonly BubbleSkinItem bubble = null!;
    [Bind] readonly Skeleton behind = null!;
    [Bind] readonly Skeleton before = null!;
    [Bind] readonly Button roll = null!;

    DiceBundle? dice;

    TumblingDie Cube => field ??= die.GetOrAddComponent<TumblingDie>();

    protected override void OnCreated() => Bind(roll, Roll);

    /// <summary>Nothing of a skin stays when nobody looks at it any more.</summary>
    protected override void OnDisabled()
    {
        CancelScheduled();
        foreach (var holder in (Node[])[die, pieces, bubble.Node, behind.Node])
            AssetWatchExtends.DestroyAssetObserver<SkinCacheWidget>(holder);
    }

    public void Show(SkinItem skin)
    {
        CancelScheduled();
        dice = null;
        var bundles = AssetBundleManager.Inst;
        var isBubble = skin.skinType == SkinType.Bubble;
        picture.Node.SetActive(!isBubble);
        if (!isBubble)
            picture.LoadUrl(skin.SkinConfig?.imageUrl);
        die.SetActive(false);
        pieces.SetActive(false);
        bubble.Node.SetActive(isBubble);
        behind.Node.SetActive(false);
        before.Node.SetActive(false);
        roll.Node.SetActive(skin.skinType == SkinType.Dice);
        switch (skin.skinType)
        {
            case SkinType.Dice when skin.skinId != ConstValue.DEFAULT_DICE_SKINID:
                bundles.LoadAssetBundle<DiceBundle>(skin.skinId, die, bundle => dice = bundle);
                break;
            case SkinType.Token:
                bundles.LoadAssetBundle<PieceBundle>(skin.skinId, pieces, ShowPieces);
                break;
            case SkinType.Bubble:
                bubble.Load(skin.skinId);
                break;
            case SkinType.EntryAnimation:
                bundles.LoadAssetBundle<EntryEffectBundle>(skin.skinId, behind.Node, ShowEntrance);
                break;
        }
    }

    void Roll()
    {
        if (die.ActiveSelf)
            return;
        var face = Random.Shared.Next(1, Faces + 1);
        picture.Node.SetActive(false);
        die.SetActive(true);
        Cube.Skin = dice;
        Cube.Toss(Random.Shared.Next(1, Faces + 1));
        After(InAir, () => Cube.ComeToRest(face, Landing));
        After(InAir + Landing, () =>
        {
            die.SetActive(false);
            picture.Node.SetActive(true);
            picture.Sprite = dice?.Face(face) ?? Pictures.Load($"Textures/Look/dice-{face}");
        });
    }

    void ShowPieces(PieceBundle bundle)
    {
        picture.Node.SetActive(false);
        pieces.SetActive(true);
        foreach (var (place, sprite) in bundle.m_pieces.Index())
        {
            var piece = pieces.Children[place].Find<Image>("piece")!;
            piece.Sprite = sprite;
            piece.Node.KillTweens();
            piece.Node.AnchoredPosition = Vector2.Zero;
            piece.Node.MoveTo(new Vector2(0, HopHeight), HopTime).With(Eases.OutQuad).Repeat(4, backAndForth: true).After(place * Apart);
        }
    }

    void ShowEntrance(EntryEffectBundle bundle)
    {
        behind.Node.SetActive(true);
        before.Node.SetActive(true);
        behind.Data = before.Data = bundle.skeData;
        behind.Play("game_board", loop: true);
        before.Play("game_effect", loop: true);
    }
}
