using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>Shows the background that the room has, and lets the former one fade away. Without any, what the window has itself is seen.</summary>
public sealed class BackgroundBehavior : BaseBehaviour
{
    const float DissolveDuration = 1.5f;

    [Bind] readonly Image image = null!;
    [Bind] readonly Image imgTransition = null!;
    [Bind] readonly MediaPlayerDisplay mediaPlayerDisplay = null!;
    [Bind] readonly Node veil = null!;

    long m_CurrentID;
    RespBackgroundImg? bgInfo;

    static ClientRoomLocalSetting Setting => ClientRoomLocalSetting.instance;

    /// <summary>Picture, film and veil together.</summary>
    AlphaGroup Whole => field ??= Node.GetOrAddComponent<AlphaGroup>();

    AlphaGroup Former => field ??= imgTransition.GetComponent<AlphaGroup>()!;

    bool IsPlayTransitionAnimation => Setting.transitionBackground && bgInfo?.Animation is null or 0;

    protected override void OnCreated()
    {
        Hear(EventManager.Inst.OnBackgroundSkinChanged, OnBackgroundSkinChanged);
        Hear(EventManager.Inst.JumpChatRoom, JumpChatRoom);
        Hear(EventEnum.UpdateAnimationBackgroundSetting, UpdateAnimationBackgroundSetting);
        Show(BackgroundLogic.Inst.LogicData.ShownHere, isNew: true);
    }

    protected override void OnEnabled()
    {
        if (m_CurrentID == 0)
            ShowDefault();
        else
            ClearTransition();
    }

    void ClearTransition()
    {
        Tweens.Kill(this);
        Whole.Alpha = 1;
        imgTransition.Node.SetActive(false);
        imgTransition.Sprite = null;
    }

    /// <summary>Of a room into which he only looks nothing is known yet.</summary>
    void JumpChatRoom(bool isPreEnter)
    {
        if (isPreEnter)
            ShowDefault();
        else
            BeginAnew();
    }

    /// <summary>The picture that the room has is there, if it has any.</summary>
    public bool IsThere => m_CurrentID == BackgroundLogic.Inst.LogicData.ShownHere && (m_CurrentID == 0 || image.Sprite != null);

    /// <summary>What the last room had is not seen any more.</summary>
    public void BeginAnew()
    {
        ShowDefault();
        Show(BackgroundLogic.Inst.LogicData.ShownHere, isNew: true);
    }

    void ShowDefault()
    {
        ClearTransition();
        (m_CurrentID, bgInfo, image.Sprite) = (0, null, null);
        foreach (var part in (Node[])[image.Node, mediaPlayerDisplay.Node, veil])
            part.SetActive(false);
    }

    void UpdateAnimationBackgroundSetting()
    {
        if (m_CurrentID != 0)
            ShowMoving();
    }

    void OnBackgroundSkinChanged(long id) => Show(id);

    /// <param name="isNew">Nobody has seen what the room had before.</param>
    void Show(long id, bool isNew = false)
    {
        if (id < 0 || id == m_CurrentID)
            return;
        if (id == 0)
        {
            if (isNew || !Setting.transitionBackground)
                ShowDefault();
            else
                FadeAway();
            return;
        }
        var former = IsPlayTransitionAnimation ? m_CurrentID : 0;
        var fadesIn = IsPlayTransitionAnimation && m_CurrentID == 0 && !isNew;
        (m_CurrentID, bgInfo) = (id, null);
        SetNormalBackground(id, former, fadesIn);
        BackgroundLogic.RequestBackgroundInfo(id, info =>
        {
            if (IsDestroyed || info.Id != m_CurrentID)
                return;
            bgInfo = info;
            ShowMoving();
        });
    }

    void ShowMoving()
    {
        var moves = Setting.animationBackground && bgInfo is { Animation: 1 };
        mediaPlayerDisplay.Node.SetActive(moves);
        if (moves)
            mediaPlayerDisplay.Play($"10{m_CurrentID}");
    }

    /// <param name="former">What fades away; 0 for nothing.</param>
    /// <param name="fadesIn">Over what the window has itself.</param>
    void SetNormalBackground(long id, long former, bool fadesIn)
    {
        ClearTransition();
        mediaPlayerDisplay.Node.SetActive(false);
        if (former != 0)
            Load(former, imgTransition);
        Load(id, image, () =>
        {
            veil.SetActive(true);
            if (former != 0)
                Dissolve();
            else if (fadesIn)
            {
                Whole.Alpha = 0;
                Fade(1);
            }
        });
    }

    /// <summary>What the window has itself comes out from below.</summary>
    void FadeAway()
    {
        ClearTransition();
        m_CurrentID = 0;
        Fade(0).Then(ShowDefault);
    }

    Tween Fade(float to) => Tweens.Value(Whole.Alpha, to, DissolveDuration, alpha => Whole.Alpha = alpha).With(Eases.InOutQuad).Named(this);

    /// <summary>The node of the picture keeps its bundle as long as it shows it.</summary>
    void Load(long id, Image picture, Action? shown = null) =>
        AssetBundleManager.Inst.LoadAssetBundle<TextureBundle>($"{id + ChatBackgroundSkinGoods.BundleOffset}", picture, bundle =>
        {
            if (bundle.texture == null)
                return;
            picture.Show(new Sprite(bundle.texture));
            shown?.Invoke();
        });

    void Dissolve()
    {
        Former.Alpha = 1;
        Tweens.Value(1, 0, DissolveDuration, alpha => Former.Alpha = alpha).With(Eases.InOutQuad).Named(this).Then(ClearTransition);
    }
}
