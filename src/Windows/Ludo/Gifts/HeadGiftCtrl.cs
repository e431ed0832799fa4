using Basic;
using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>The gift corner of a player's plate: opens what there is to throw at him, plays what was thrown, and keeps the last of it.</summary>
public sealed class HeadGiftCtrl : BaseBehaviour
{
    const int English = 1;
    const float PendantTime = 0.5f, TraceTime = 0.3f;

    [Bind("gift")] readonly Button m_btn = null!;
    [Bind("gift")] readonly Image back = null!;
    [Bind("gift/m_giftItem")] readonly Image m_giftItem = null!;
    [Bind("gift/m_giftIcon")] readonly Node m_giftIcon = null!;
    [Bind] readonly UIAtlasAnimation m_gif = null!;
    [Bind("giftFigure")] readonly Skeleton m_spine = null!;

    /// <summary>What is thrown at this plate is seen from the other side.</summary>
    [Bind] readonly bool yFlip;

    int m_sitId = -1, m_playerId = -1;
    bool canOpen, isBusy;
    Sprite? pendant;

    public bool IsMirrored => yFlip;

    /// <summary>Where the player chooses what he throws.</summary>
    public UIData<GiftTarget> Window { get; set; } = UIDataMgr.UILDGift;

    protected override void OnCreated()
    {
        m_btn.onClick.Add(OnBtnDown);
        m_spine.onComplete.Add(_ => Finish());
        m_gif.Finish = Finish;
    }

    protected override void OnEnabled() => Hear<int, int, Sprite>(EventEnum.GamblingSelfGiftUpdate, (seat, player, picture) =>
    {
        if (player == m_playerId && seat != m_sitId)
            SetGiftPendan(picture);
    });

    public void SetSitId(int sit, int playerId) => (m_sitId, m_playerId) = (sit, playerId);

    // The button

    /// <summary>Whoever can't throw still sees what hangs there.</summary>
    public void SetGiftBtn(bool isShow, bool isBusy)
    {
        (canOpen, this.isBusy) = (isShow, isBusy);
        ShowButton();
    }

    void ShowButton()
    {
        WindowMotion.Show(m_btn.Node, !isBusy && (canOpen || pendant != null));
        // One that is switched off would be grey, and is no button to him.
        m_btn.Enabled = canOpen;
    }

    void OnBtnDown()
    {
        EventManager.Invoke(EventEnum.OpenUndoInfo, false);
        UIManager.Inst.ShowUIForms(Window, new GiftTarget(m_btn.Node.Position, m_playerId, m_sitId));
    }

    // What hangs on it

    public void SetGiftItem(int giftId)
    {
        HideGiftItem();
        if (giftId != 0)
            AssetBundleManager.Inst.LoadAssetBundle<LDGiftBundle>(giftId, m_giftItem, bundle => SetGiftPendan(bundle.pendanIcon));
    }

    void SetGiftPendan(Sprite? picture)
    {
        if (picture == null)
            return;
        pendant = picture;
        m_giftItem.Sprite = picture;
        m_giftItem.Alpha = 0;
        m_giftItem.Node.SetActive(true);
        m_giftIcon.SetActive(false);
        back.Style = "btn white";
        ShowButton();
        Tweens.Value(0, 1, PendantTime, alpha => m_giftItem.Alpha = alpha).On(m_giftItem.Node);
    }

    public void HideGiftItem()
    {
        pendant = null;
        m_giftItem.Hide();
        m_giftIcon.SetActive(true);
        back.Style = "btn pink";
        ShowButton();
    }

    // What has hit him

    public void Play(int giftId, bool showSound) => AssetBundleManager.Inst.LoadAssetBundle<LDGiftBundle>(giftId, m_spine.Node, bundle =>
    {
        if (showSound)
            PlaySound(bundle);
        pendant = bundle.pendanIcon;
        LeaveTrace();
        if (bundle.skeData is { } figure)
            PlaySpine(figure, bundle.config?.yFlip == true);
        else if (bundle is { atlas: { } atlas, config: { } config })
            PlayGif(atlas, config);
        else
            Finish();
    });

    /// <summary>What hit him before is seen until the next thing has spread over it.</summary>
    void LeaveTrace()
    {
        if (!m_spine.Node.ActiveInHierarchy || !m_spine.IsPlaying)
            return;
        var trace = m_spine.Node.Copy(Node);
        trace.SiblingIndex = m_spine.Node.SiblingIndex;
        trace.GetComponent<Skeleton>()!.Play(m_spine.Animation, from: m_spine.Time);
        WindowMotion.Fade(trace.GetOrAddComponent<AlphaGroup>(), 1, 0, TraceTime).Then(trace.Destroy);
    }

    public static async void PlaySound(LDGiftBundle bundle)
    {
        await bundle.SoundSaved;
        if (bundle.config?.hasSound == true && KestroHelper.HasSavedAudio(bundle.id, out var path) && path.Length > 0)
            MusicManager.Inst.PlaySoundByPath(path, path, AudioType.WAV);
    }

    void PlayGif(SpriteAtlas atlas, LDGiftConfig config)
    {
        m_spine.Node.SetActive(false);
        m_gif.Node.SetActive(true);
        m_gif.Node.Scale = new Vector2(yFlip && config.yFlip ? -1 : 1, 1);
        m_gif.SetSpriteFrame(atlas, config.frameCount, config.fps, Vector2.Zero);
        m_gif.Play();
    }

    /// <summary>Some gifts have words in them, or are drawn anew for the other side.</summary>
    void PlaySpine(string figure, bool canFlip)
    {
        m_gif.Node.SetActive(false);
        m_spine.Node.SetActive(true);
        m_spine.Data = figure;
        var language = LanguageManager.Inst.LangID == English ? "" : $"_{LanguageManager.Inst.LangID}";
        var side = yFlip ? "_yflip" : "";
        const string Plain = BaseBundle.FigureAnimation;
        var name = m_spine.Has(Plain + language + side) ? Plain + language + side : m_spine.Has(Plain + side) ? Plain + side : Plain;
        m_spine.Node.Scale = new Vector2(name == Plain && yFlip && canFlip ? -1 : 1, 1);
        m_spine.Play(name);
    }

    void Finish()
    {
        m_spine.Node.SetActive(false);
        m_gif.Node.SetActive(false);
        SetGiftPendan(pendant);
        // At the card table the player himself can have two plates.
        if (pendant != null && Window == UIDataMgr.UILDGiftGambling)
            EventManager.Invoke(EventEnum.GamblingSelfGiftUpdate, m_sitId, m_playerId, pendant);
    }
}
