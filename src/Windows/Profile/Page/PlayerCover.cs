using GameHall;
using Vorna;
using Vorna.Engine;

namespace Game.Hall.PlayerInfo;

/// <summary>The picture over a player's page. The usual one stands there until the worn one has come.</summary>
public sealed class PlayerCover : Component
{
    const float Width = 1080;

    [Bind] readonly Node usual = null!;
    [Bind] readonly RawImage picture = null!;
    [Bind] readonly Skeleton figure = null!;

    int wanted;

    public void Show(IPlayerInfo? player) => Show(PageLook.Of(player, SkinType.Cover));

    /// <summary>What a broken line keeps from coming is asked for again at the next look.</summary>
    /// <param name="id">0 for the usual one.</param>
    public void Show(int id)
    {
        if (id == wanted)
            return;
        wanted = id;
        ShowOnly(usual);
        if (id > 0)
            AssetBundleManager.Inst.LoadAssetBundle<PlayerInfoCoverBundle>(id, Node, bundle =>
            {
                if (wanted == id)
                    Show(bundle);
            }, _ => wanted = 0);
    }

    void Show(PlayerInfoCoverBundle bundle)
    {
        if (bundle.SkelData is { } data)
        {
            figure.Data = data;
            figure.Play(BaseBundle.FigureAnimation, loop: true);
            ShowOnly(figure.Node);
        }
        else if (bundle.Tex is { } texture)
        {
            picture.Texture = texture;
            picture.Node.SizeDelta = new(Width, Width * texture.Height / texture.Width);
            ShowOnly(picture.Node);
        }
    }

    void ShowOnly(Node shown)
    {
        foreach (var node in (Node[])[usual, picture.Node, figure.Node])
            node.SetActive(node == shown);
    }
}

/// <summary>What a player has put on his page.</summary>
public sealed class PlayerAdornment : Component
{
    [Bind] readonly Image picture = null!;
    [Bind] readonly Skeleton figure = null!;

    int wanted;

    public void Show(IPlayerInfo? player) => Show(PageLook.Of(player, SkinType.Decoration));

    /// <param name="id">0 for nothing.</param>
    public void Show(int id)
    {
        if (id == wanted)
            return;
        wanted = id;
        picture.Node.SetActive(false);
        figure.Node.SetActive(false);
        if (id > 0)
            AssetBundleManager.Inst.LoadAssetBundle<PlayerInfoAdornmentBundle>(id, Node, bundle =>
            {
                if (wanted == id)
                    Show(bundle);
            }, _ => wanted = 0);
    }

    void Show(PlayerInfoAdornmentBundle bundle)
    {
        var info = bundle.Info;
        if (bundle.SkelData is { } data)
        {
            figure.Data = data;
            Place(figure.Node, info.dynamicPosX, info.dynamicPosY, info.dynamicScale);
            figure.Play(BaseBundle.FigureAnimation, loop: true);
        }
        else if (bundle.Sprite is { } sprite)
        {
            picture.Sprite = sprite;
            picture.Node.SizeDelta = new(sprite.Width, sprite.Height);
            Place(picture.Node, info.posX, info.posY, info.scale);
        }
    }

    static void Place(Node node, float x, float y, float scale)
    {
        node.AnchoredPosition = new(x, y);
        node.Scale = new(scale);
        node.SetActive(true);
    }
}
