using System.Numerics;
using Game.Hall.PlayerInfo;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>Shows a skin as it will be in the game: dice roll, pieces hop, somebody speaks in the bubble or arrives at the table.</summary>
public sealed class SkinPreview : BaseBehaviour
{
    const float InAir = 0.9f, Landing = 0.4f, HopTime = 0.3f, HopHeight = 46, Apart = 0.18f;
    const float MomentTime = 1.6f;
    const int Faces = 6;

    /// <summary>Shows the picture; it is hidden when the skin itself is there.</summary>
    [Bind] readonly Node place = null!;

    [Bind("place/still")] readonly Image picture = null!;
    [Bind] readonly Node die = null!;
    [Bind] readonly Node pieces = null!;
    [Bind] readonly BubbleSkinItem bubble = null!;
    [Bind] readonly Node table = null!;
    [Bind("table/back")] readonly Image tableBack = null!;
    [Bind("table/moving")] readonly Skeleton tableFigure = null!;
    [Bind("table/board")] readonly Image board = null!;
    [Bind] readonly PlayerCover cover = null!;
    [Bind] readonly PlayerAdornment adornment = null!;
    [Bind] readonly StyleGroup page = null!;
    [Bind] readonly PlayerEnterVfx entrance = null!;

    /// <summary>A piece to which something happens.</summary>
    [Bind] readonly Node moment = null!;

    [Bind("moment/burst")] readonly Node burst = null!;
    [Bind] readonly Button roll = null!;
    [Bind("roll/row/label")] readonly Text rollText = null!;

    DiceBundle? dice;
    string? effect;
    SkinItem? lost;
    SkinType type;
    int skinId;

    TumblingDie Cube => field ??= die.GetOrAddComponent<TumblingDie>();

    Node[] Players => [die, pieces, bubble.Node, table, cover.Node, adornment.Node, page.Node, entrance.Node, moment];

    public bool IsEmpty => skinId == 0;

    protected override void OnCreated() => Bind(roll, Play);

    /// <summary>Nothing of a skin stays when nobody looks at it any more.</summary>
    protected override void OnDisabled() => Clear();

    void Clear()
    {
        CancelScheduled();
        (dice, effect, lost, skinId) = (null, null, null, 0);
        cover.Show(0);
        adornment.Show(0);
        page.LoadTheme(0, false);
        tableBack.Sprite = board.Sprite = null;
        foreach (var player in Players)
        {
            player.SetActive(false);
            AssetWatchExtends.DestroyAssetObserver<SkinCacheWidget>(player);
        }
    }

    /// <summary>Its picture stands there until the skin itself has arrived.</summary>
    public void Show(SkinItem skin)
    {
        Clear();
        (type, skinId) = (skin.skinType, skin.skinId);
        var hasPicture = type is not (SkinType.Bubble or SkinType.Cover or SkinType.Decoration or SkinType.PlayerInfoTheme);
        picture.LoadUrl(hasPicture ? skin.SkinConfig?.imageUrl : null);
        place.SetActive(hasPicture);
        roll.Node.SetActive(type is SkinType.Dice or SkinType.EntryAnimation or SkinType.ChessFightAnimation or SkinType.ChessEndAnimation);
        rollText.Key = type == SkinType.Dice ? "skin_roll" : "skin_play";
        var bundles = AssetBundleManager.Inst;
        switch (type)
        {
            case SkinType.Dice when skinId != ConstValue.DEFAULT_DICE_SKINID:
                bundles.LoadAssetBundle<DiceBundle>(skinId, die, bundle => dice = bundle, _ => lost = skin);
                break;
            case SkinType.ChessFightAnimation:
                bundles.LoadAssetBundle<ChessFightBundle>(skinId, moment, bundle => effect = bundle.vfxBlueprint, _ => lost = skin);
                break;
            case SkinType.ChessEndAnimation:
                bundles.LoadAssetBundle<ChessEndBundle>(skinId, moment, bundle => effect = bundle.vfxBlueprint, _ => lost = skin);
                break;
            case SkinType.Token when skinId != ConstValue.DEFAULT_CHESS_SKINID:
                bundles.LoadAssetBundle<PieceBundle>(skinId, pieces, ShowPieces);
                break;
            case SkinType.Theme when skinId != ConstValue.DEFAULT_PELMAR_SKIN:
                bundles.LoadAssetBundle<ThemeBundle>(skinId, table, ShowBoard);
                break;
            case SkinType.Bubble:
                bubble.Node.SetActive(true);
                bubble.Load(skinId);
                break;
            case SkinType.Cover:
                cover.Node.SetActive(true);
                cover.Show(skinId);
                break;
            case SkinType.Decoration:
                adornment.Node.SetActive(true);
                adornment.Show(skinId);
                break;
            case SkinType.PlayerInfoTheme:
                page.Node.SetActive(true);
                page.LoadTheme(skinId, false);
                break;
        }
    }

    void Play()
    {
        if (lost != null)
        {
            UIManager.Inst.ToastByID("ids_toast_noNetError");
            Show(lost);
            return;
        }
        var isOnItsWay = type switch
        {
            SkinType.Dice => dice == null && skinId != ConstValue.DEFAULT_DICE_SKINID,
            SkinType.ChessFightAnimation or SkinType.ChessEndAnimation => effect == null,
            _ => false,
        };
        if (!place.ActiveSelf || isOnItsWay)
            return;
        place.SetActive(false);
        if (type == SkinType.Dice)
            Roll();
        else if (effect != null)
            ShowMoment(effect);
        else
            entrance.Preview(skinId, () => WindowMotion.Show(place, !IsEmpty));
    }

    void Roll()
    {
        var face = Random.Shared.Next(1, Faces + 1);
        die.SetActive(true);
        Cube.Skin = dice;
        Cube.Toss(Random.Shared.Next(1, Faces + 1));
        After(InAir, () => Cube.ComeToRest(face, Landing));
        After(InAir + Landing, () =>
        {
            die.SetActive(false);
            place.SetActive(true);
            picture.Show(dice?.Face(face) ?? Pictures.Load($"Textures/Look/dice-{face}"));
        });
    }

    void ShowMoment(string template)
    {
        foreach (var old in burst.Children.ToArray())
            old.Destroy();
        moment.SetActive(true);
        Templates.Create(template, burst);
        After(MomentTime, () =>
        {
            moment.SetActive(false);
            place.SetActive(true);
        });
    }

    void ShowPieces(PieceBundle bundle)
    {
        place.SetActive(false);
        pieces.SetActive(true);
        foreach (var (number, sprite) in bundle.m_pieces.Index())
        {
            var piece = pieces.Children[number].Find<Image>("piece")!;
            piece.Sprite = sprite;
            piece.Node.AnchoredPosition = Vector2.Zero;
            piece.Node.MoveTo(new Vector2(0, HopHeight), HopTime).With(Eases.OutQuad).Repeat(4, backAndForth: true).After(number * Apart);
        }
    }

    void ShowBoard(ThemeBundle bundle)
    {
        place.SetActive(false);
        table.SetActive(true);
        tableBack.Sprite = bundle.Table;
        board.Sprite = bundle.Board(0);
        tableFigure.Node.SetActive(bundle.spine != null);
        if (bundle.spine is not { } moving)
            return;
        tableFigure.Data = moving;
        tableFigure.Play(BaseBundle.FigureAnimation, loop: true);
    }
}
