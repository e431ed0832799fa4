using System.Numerics;
using ChessGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>The magic things on the board: shows what the server has laid out, until a piece takes it.</summary>
public sealed class MagicPropsManager : BaseBehaviour
{
    const float DropTime = 0.8f;
    const float SettleTime = 0.6f;
    const float DropSize = 1.3f;
    const float EffectTime = 0.6f;
    const int LeastProps = 8;

    [Bind] Node nodeVfx = null!;
    [Bind] Node nodeParent = null!;

    /// <summary>Over pieces and heads.</summary>
    [Bind] Node nodeFlight = null!;

    /// <summary>The icons by cell; some things have none.</summary>
    readonly Dictionary<int, Node> PropObjs = [];
    readonly Dictionary<int, PropGrid> PropGrids = [];
    Node? vfxGold;

    /// <summary>Ends the flight of a golden dice that is on its way.</summary>
    Action? landGold;

    protected override void OnEnabled() => Hear(EventEnum.PelmarFlushGameRequest, CompleteMotion);

    protected override void OnDisabled() => CompleteMotion();

    void CompleteMotion()
    {
        foreach (var icon in PropObjs.Values)
            icon.KillTweens(complete: true);
        landGold?.Invoke();
    }

    // What lies where

    public void GameMapWeatherChange(GameMapPropChangeResponse res)
    {
        if (res.propGrids.Count == 0)
            return;
        var grids = res.propGrids.Count >= res.allPropGrids.Count ? res.propGrids : res.allPropGrids;
        if (res.allPropGrids.Count > 0)
            CheckMapProps(grids);
        foreach (var prop in grids)
            InsProp(prop, true);
    }

    /// <summary>Removes what the server no longer has.</summary>
    public void CheckMapProps(List<PropGrid> grids)
    {
        if (grids.Count == 0)
            return;
        var cells = grids.Select(CellOf).ToHashSet();
        foreach (var cell in PropGrids.Keys.Where(cell => !cells.Contains(cell)).ToArray())
            Remove(cell);
    }

    static int CellOf(PropGrid prop) => LDConfig.GetCorrectPos(prop.gridPosition, prop.Area);

    void Remove(int cell)
    {
        PropGrids.Remove(cell);
        if (PropObjs.Remove(cell, out var icon))
            icon.Destroy();
    }

    public void InsProp(PropGrid prop, bool playVfx)
    {
        var cell = CellOf(prop);
        PropGrids[cell] = prop;
        if (!LDConfig.MagicSupportProps.Contains((int)prop.Prop) || PropObjs.ContainsKey(cell))
            return;
        if (Templates.Create(AssetDefine.PelmarMagicProp, nodeParent) is not { } icon)
            return;
        PropObjs[cell] = icon;
        icon.AnchoredPosition = LDConfig.LD_MAP_POS[cell];
        icon.Find("picture")!.GetComponent<Image>()!.Sprite = Pictures.Load(PictureOf((int)prop.Prop));
        if (!playVfx)
            return;
        icon.Scale = Vector2.Zero;
        Tweens.Sequence()
            .Append(icon.ScaleTo(DropSize, DropTime).With(Eases.OutCubic))
            .Append(icon.ScaleTo(1, SettleTime).With(Eases.OutBack))
            .Then(() => ShowSparks(icon))
            .On(icon);
    }

    public static string PictureOf(int prop) => prop switch
    {
        LDConfig.Dice => "Textures/Look/dice-6-gold",
        LDConfig.CLOAK => "Textures/Emoji/ghost",
        LDConfig.SHIELD => "Textures/Emoji/shield",
        (int)Prop.PropGankRocketChest => "Textures/Emoji/box",
        _ => "Textures/Emoji/rocket",
    };

    void ShowSparks(Node icon) =>
        VFXController.Trigger(nodeVfx, new VFXConfig { res = AssetDefine.PelmarPropDropVdx, position = icon.AnchoredPosition, Duration = EffectTime }, this);

    /// <summary>A piece has taken what lay on its cell.</summary>
    public void HideMapProp(GridEventResponse res)
    {
        var cell = LDConfig.GetCorrectPos(res.gridPosition, res.Area);
        if (res.Prop == Prop.PropGankRocketChest && PropObjs.TryGetValue(cell, out var icon))
            ShowSparks(icon);
        Remove(cell);
    }

    /// <summary>What lies on a cell, for the marks of the step choice.</summary>
    public Prop? GetGridProp(int mapIndex) => PropGrids.GetValueOrDefault(mapIndex)?.Prop;

    /// <summary>Too few things on the board are a fault that only the server can mend.</summary>
    public void CheckMagicProps()
    {
        var shown = nodeParent.Children.Count(icon => icon.ActiveSelf);
        if (shown < LeastProps)
            CLogPost.Inst.PostLog(HttpLogLevel.Error, $"Pelmar magic type active prop is :{shown}", LogTag.Pelmar, -1);
    }

    // The golden dice

    /// <summary>The golden dice flies from its cell to the head of its player.</summary>
    public void GetGoldenDice(int gridPosition, ChessMapArea area, int seat, Action arrived)
    {
        if (GetComponentInParent<LudoBoard>() is not { } board)
        {
            arrived();
            return;
        }
        MusicManager.Inst.PlayGameSound(SoundDefine.magicDice);
        vfxGold ??= Templates.Create(AssetDefine.PelmarGoldenVfx, nodeFlight)!;
        vfxGold.SetActive(true);
        vfxGold.Position = nodeVfx.LocalToWorld(LDConfig.LD_MAP_POS[LDConfig.GetCorrectPos(gridPosition, area)]);
        vfxGold.Scale = Vector2.One;
        vfxGold.ScaleTo(2, LDConfig.GOLDEN_DICE_SCALE_TIME).Repeat(2, backAndForth: true);
        landGold = Land;
        vfxGold.MoveTo(nodeFlight.WorldToLocal(board.GetHeadPos(seat)), LDConfig.GLODEN_DICE_MOVE_TIME).With(Eases.InOutQuad).Then(Land);

        void Land()
        {
            if (landGold != Land)
                return;
            landGold = null;
            vfxGold.KillTweens();
            vfxGold.SetActive(false);
            EventManager.Invoke(EventEnum.PelmarGoldenDicePlayed, seat);
            arrived();
        }
    }

    /// <summary>The board closes.</summary>
    public void RecoverProps()
    {
        landGold = null;
        vfxGold?.KillTweens();
        vfxGold?.SetActive(false);
        foreach (var icon in PropObjs.Values)
            icon.Destroy();
        PropObjs.Clear();
        PropGrids.Clear();
    }
}
