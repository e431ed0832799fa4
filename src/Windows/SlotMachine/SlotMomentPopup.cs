using System.Numerics;
using Vorna;
using Vorna.Engine;

namespace SlotMachine;

/// <summary>
/// A great moment over the machine: a film, and then a page with the same things at the same places. It closes by itself after a while, or when the player has
/// seen it; the machine waits for that.
/// </summary>
public abstract class SlotMomentPopup : PopupUIBase, IAutoClosePopup
{
    const float Pop = 0.3f, PageTime = 4, PageComes = 0.3f;

    [Bind("Behind")] readonly AlphaGroup ground = null!;
    [Bind] readonly SimpleVideoPlayer film = null!;
    [Bind] readonly Node page = null!;
    [Bind("page/btnOk")] readonly Button btnOk = null!;
    [Bind("page/btnOk/progress")] readonly Image imgCloseProgress = null!;

    Action? _closeAction;
    float _passTime, _remainTime;

    /// <summary>Seconds until the page takes over.</summary>
    protected abstract float FilmTime { get; }

    protected static bool IsEnglish => LanguageManager.Inst.LangID == 1;

    protected override void InitComponent() => Bind(btnOk, OnClickOK);

    /// <summary>The film is its way in, and only the dark comes beneath it.</summary>
    protected override void DisPlayTween()
    {
        (m_canvas.Alpha, m_canvas.Interactable, m_panel.Scale) = (1, true, Vector2.One);
        WindowMotion.Fade(ground, 0, 1, WindowMotion.DimTime);
        OnDisPlayFinish();
    }

    protected void Begin(string effect, Action? closeAction)
    {
        (_passTime, _remainTime, _closeAction) = (0, FilmTime + PageTime, closeAction);
        page.SetActive(false);
        imgCloseProgress.FillAmount = 0;
        film.OnOpenVideoFile(effect);
    }

    /// <summary>Shows something at its moment of the film.</summary>
    protected static void PopIn(Node node, float at)
    {
        node.Scale = default;
        node.ScaleTo(1, Pop).With(Eases.OutBack).After(at);
    }

    /// <summary>A word that is spoken, and the sound under it.</summary>
    protected static void Say(string english, string other, string? sound = null)
    {
        MusicManager.Inst.PlaySoundCleverly(IsEnglish ? english : other);
        if (sound != null)
            MusicManager.Inst.PlaySoundCleverly(sound);
    }

    protected override void OnUpdate()
    {
        if (_remainTime <= 0)
            return;
        _passTime += Clock.FrameTime;
        _remainTime -= Clock.FrameTime;
        if (_passTime >= FilmTime - PageComes && !page.ActiveSelf)
            ShowPage();
        imgCloseProgress.FillAmount = Math.Clamp((_passTime - FilmTime) / PageTime, 0, 1);
        if (_remainTime <= 0)
            OnClickOK();
    }

    /// <summary>Over the last moments of the film: the machine behind it and all that still falls don't vanish at once.</summary>
    void ShowPage()
    {
        page.SetActive(true);
        WindowMotion.Fade(page.GetOrAddComponent<AlphaGroup>(), 0, 1, PageComes).Then(film.Clear);
    }

    public virtual void OnClickOK()
    {
        if (_passTime < FilmTime)
            return;
        CloseUIForm();
    }

    public override bool GoBack()
    {
        OnClickOK();
        return true;
    }

    protected override void BeforeClose()
    {
        base.BeforeClose();
        _remainTime = -1;
        film.Clear();
        var action = _closeAction;
        _closeAction = null;
        action?.Invoke();
    }
}
