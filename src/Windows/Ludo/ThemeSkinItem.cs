using System.Numerics;
using ChessGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>The board that is played on, and the table under it. The house's own stands there until another has arrived.</summary>
public sealed class ThemeSkinItem : BaseBehaviour
{
    [Bind] readonly Image m_board = null!;

    /// <summary>Where the table of a skin is shown. A board inside another screen has none.</summary>
    [Bind] readonly Image? m_bg = null;

    ThemeBundle? skin;
    Skeleton? m_bgSpine;
    ChessMapArea side;

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.QuitLDRoom, LoadDefaultSkin);
        Hear<int>(EventEnum.SetPelmarSkin, SetSkin);
        SetSkin(LDGameManager.Inst.PelmarSkinId);
    }

    /// <summary>The colour of the local player lies at the lower left. Each turn of the board is a picture of its own, with upright signs and the light from above.</summary>
    public void Turn(ChessMapArea area)
    {
        side = area;
        Show();
    }

    public void SetSkin(int skinId)
    {
        if (skinId is 0 or ConstValue.DEFAULT_PELMAR_SKIN)
            LoadDefaultSkin(false);
        else
        {
            var isLate = false;
            AssetBundleManager.Inst.LoadAssetBundle<ThemeBundle>(skinId, Node, bundle =>
            {
                var isNew = skin != bundle;
                skin = bundle;
                Show();
                // The house's table has been seen already.
                if (isLate && isNew && m_bg != null)
                    WindowMotion.Fade(m_bg.Node.GetOrAddComponent<AlphaGroup>(), 0, 1, WindowMotion.EnterTime);
            });
            isLate = true;
        }
    }

    /// <summary>A game that ends in a chat room doesn't change the table of the game window.</summary>
    public void LoadDefaultSkin(bool isChatRoom)
    {
        if (isChatRoom && UIManager.Inst.ExistUI(UIDataMgr.UILudo))
            return;
        AssetWatchExtends.DestroyAssetObserver<SkinCacheWidget>(Node);
        skin = null;
        Show();
    }

    void Show()
    {
        m_board.Sprite = skin?.Board(LDTools.SideOf(side)) ?? Pictures.Load($"Textures/Look/board-{LDTools.PictureName(side)}");
        m_bg?.Sprite = skin?.Table;
        m_bg?.Node.SetActive(skin != null);
        m_bgSpine?.Node.SetActive(skin?.spine != null);
        if (skin?.spine is not { } moving || m_bg == null)
            return;
        m_bgSpine ??= new Node("moving", m_bg.Node) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One, SizeDelta = Vector2.Zero }.AddComponent<Skeleton>();
        (m_bgSpine.Touchable, m_bgSpine.Rests) = (false, true);
        if (m_bgSpine.Data == moving && m_bgSpine.IsPlaying)
            return;
        m_bgSpine.Data = moving;
        m_bgSpine.Play(BaseBundle.FigureAnimation, loop: true);
    }
}
