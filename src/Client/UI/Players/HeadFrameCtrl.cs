using System.Globalization;
using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>The frame round a head: a picture or a moving figure, by its id. The plain one stands there while another takes long to arrive.</summary>
public sealed class HeadFrameCtrl : BaseBehaviour
{
    const int NoFrame = -1;

    /// <summary>Most frames are there after so many seconds. A plain one before them would only flash.</summary>
    const float Patience = 0.2f;

    /// <summary>What a head without a frame has round it.</summary>
    [Bind] string plain = "Textures/Look/frame-plain";

    /// <summary>Made for the first moving frame. A copy knows its own.</summary>
    [Bind] Skeleton? figure;

    int frameId = NoFrame;

    /// <summary>Which of those that are fetched is seen.</summary>
    int shownId = NoFrame;
    ScheduledCall? plainLater;

    Image Picture => field ??= Node.GetOrAddComponent<Image>();

    public string Plain
    {
        get => plain;
        set
        {
            plain = value;
            ReloadFrame();
        }
    }

    /// <summary>Whether the player wears one.</summary>
    public bool HasFrame => frameId > 0;

    protected override void OnEnabled() => Hear(EventEnum.AssetListUpdate, ReloadFrame);

    public void ReloadFrame() => PlayFrame(frameId);

    public void PlayFrame(int id)
    {
        frameId = id;
        if (!HasFrame)
            ShowPicture(Pictures.Load(plain));
        else if (BuiltIn(id) is { } known)
            ShowFigure(known, id.ToString(CultureInfo.InvariantCulture));
        else if (ThemeManager.Inst.GetFrameConfig(id) is { path.Length: > 0 } config)
            ShowPicture(Pictures.Load(config.path));
        else
            LoadFrame(id);
    }

    static string? BuiltIn(int id) =>
        ConstValue.defaultFrameIds1.Contains(id) ? AssetLoader.LoadDefaultFrame(DefaultFrameType.frame1)
        : ConstValue.defaultFrameIds2.Contains(id) ? AssetLoader.LoadDefaultFrame(DefaultFrameType.frame2)
        : null;

    void LoadFrame(int id)
    {
        if (id != shownId)
        {
            ShowPicture(Pictures.Load(plain));
            Picture.Enabled = false;
            plainLater = After(Patience, () => Picture.Enabled = true);
        }
        AssetBundleManager.Inst.LoadAssetBundle<FrameBundle>(id, Picture, bundle =>
        {
            if (bundle.IsAnimation)
                ShowFigure(bundle.skeData!, BaseBundle.FigureAnimation);
            else
                ShowPicture(bundle.frame);
            shownId = id;
        });
    }

    void ShowPicture(Sprite? picture)
    {
        Forget();
        figure?.Node.SetActive(false);
        Picture.Enabled = true;
        Picture.Sprite = picture;
    }

    void Forget()
    {
        plainLater?.Cancel();
        shownId = NoFrame;
    }

    void ShowFigure(string data, string animation)
    {
        Forget();
        (Picture.Sprite, Picture.Enabled) = (null, false);
        if (figure == null)
        {
            figure = new Node("figure", Node) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One }.AddComponent<Skeleton>();
            (figure.Touchable, figure.Rests) = (false, true);
        }
        figure.Node.SetActive(true);
        figure.Data = data;
        figure.Play(animation, loop: true);
    }
}
