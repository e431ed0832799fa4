using System.Numerics;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>Makes the particles below its node smaller on narrow screens, and turns them round for languages that are read from the right.</summary>
public sealed class UIParticleScale : Component
{
    const float NarrowBelow = 9 / 16f;

    [Bind] readonly bool m_isReverse = false;

    readonly List<(Node Node, Vector2 Scale)> scaleDatas = [];

    protected override void OnCreated()
    {
        foreach (var particles in Node.GetComponentsInChildren<Particles>(withInactive: true))
            scaleDatas.Add((particles.Node, particles.Node.Scale));
    }

    protected override void OnStarted() => Change();

    protected override void OnEnabled() => Hear(EventManager.Inst.languageChanged, OnLanguageChange);

    void OnLanguageChange(GameLanguageId language) => Change();

    void Change()
    {
        var screen = Scene.Current.Root.Size;
        var scale = new Vector2(Math.Min(1, screen.X / screen.Y / NarrowBelow));
        if (m_isReverse && LanguageManager.Inst.Language == GameLanguageId.Arabic)
            scale.X = -scale.X;
        foreach (var (node, usual) in scaleDatas)
            node.Alive()?.Scale = usual * scale;
    }
}

/// <summary>Lets a light run over the picture on its node.</summary>
public sealed class LightingFlowProperty : Component
{
    [Bind] readonly bool initAwake = false;

    Gleam? light;

    protected override void OnCreated()
    {
        if (initAwake)
            SetUVRect();
    }

    /// <summary>Begins, on whatever picture is shown there.</summary>
    public void SetUVRect()
    {
        if (light != null || GetComponent<Image>() is not { } image)
            return;
        light = new Node("Light", Node) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One, OffsetMin = Vector2.Zero, OffsetMax = Vector2.Zero }.AddComponent<Gleam>();
        (light.Picture, light.Touchable) = (image, false);
    }

    /// <summary>On a picture that needs it only at times.</summary>
    public void Show(bool isLit)
    {
        if (isLit)
            SetUVRect();
        light?.Node.SetActive(isLit);
    }
}

/// <summary>Starts the particles below its node now and then, whenever they have come to rest.</summary>
public sealed class FXRandomPlay : Component
{
    const int ShortestPause = 5, LongestPause = 9;

    protected override void OnEnabled() => AfterIfSeen(Random.Shared.Next(ShortestPause, LongestPause + 1), Play);

    void Play()
    {
        foreach (var particles in Node.GetComponentsInChildren<Particles>().Where(static particles => !particles.IsPlaying))
            particles.Play();
        OnEnabled();
    }
}

/// <summary>Starts an effect again and again.</summary>
public sealed class PaticleRepeating : Component
{
    const float FirstTime = 0.1f;

    [Bind] readonly Node m_par = null!;
    [Bind] readonly float repeatTime = 5;

    protected override void OnCreated() => Every(FirstTime, repeatTime, Restart);

    public void SetPartcle(bool isShow)
    {
        CancelScheduled();
        m_par.SetActive(isShow);
        if (isShow)
            Every(FirstTime, repeatTime, Restart, inTheDark: true);
    }

    void Restart()
    {
        m_par.SetActive(false);
        m_par.SetActive(true);
    }
}

/// <summary>Tells when the particles on its node have come to rest.</summary>
public sealed class ParticleEvents : Component
{
    public Action? Stopped { get; set; }

    protected override void OnCreated() => GetComponent<Particles>()?.onStopped.Add(() => Stopped?.Invoke());
}

/// <summary>Particles that arrive somewhere set off two bursts; the first of them sounds.</summary>
public sealed class CheckParticle : Component
{
    [Bind] readonly Particles m_baodian1 = null!;
    [Bind] readonly Particles m_baodian2 = null!;

    bool m_playMusic;

    protected override void OnCreated() => GetComponent<Particles>()?.onStopped.Add(Arrive);

    protected override void OnEnabled() => m_playMusic = false;

    void Arrive()
    {
        if (!m_playMusic)
            MusicManager.Inst.PlaySoundCleverly(SoundDefine.addbet);
        m_playMusic = true;
        foreach (var burst in new[] { m_baodian1, m_baodian2 })
        {
            if (!burst.IsPlaying)
                burst.Play();
        }
    }
}

/// <summary>Switches its part "off" on and off.</summary>
public sealed class Circle : Component
{
    [Bind("off")] readonly Node? m_off = null;

    public void SetOff(bool isoff) => m_off?.SetActive(isoff);
}

/// <summary>Shows another picture for a special occasion.</summary>
public sealed class OverrideImage : Component
{
    [Bind] readonly Sprite? OverrideSprite = null;

    public Image? Image => field ??= GetComponent<Image>();

    public Sprite? Sprite => Image?.Sprite;

    public bool EnableOverride { set => Image?.OverrideSprite = value ? OverrideSprite : null; }
}

/// <summary>Hands the marks of the clips beside it on to the game.</summary>
public sealed class AnimationEvents : Component
{
    public Action? OnFinish { get; set; }

    public Action? OnFinish1 { get; set; }

    public Action<string>? OnAniStatus { get; set; }

    protected override void OnCreated() => GetComponent<Animator>()?.onEvent.Add(Tell);

    protected override void OnDestroyed() => (OnFinish, OnFinish1, OnAniStatus) = (null, null, null);

    void Tell(string mark)
    {
        if (mark == "OnAniFinish")
            OnFinish?.Invoke();
        else if (mark == "OnAniFinish1")
            OnFinish1?.Invoke();
        else
            OnAniStatus?.Invoke(mark);
    }
}

/// <summary>Colours the letters, the picture or the plain area on its node from top to bottom.</summary>
public abstract class ColourRun : Component
{
    protected override void OnEnabled() => Show(string.Join(' ', Colours().Select(static colour => $"#{colour.Red:X2}{colour.Green:X2}{colour.Blue:X2}{colour.Alpha:X2}")));

    protected override void OnDisabled() => Show("");

    /// <summary>The colour that the graphic has by itself.</summary>
    protected SKColor Own => GetComponent<Graphic>()?.Color ?? SKColors.White;

    protected abstract IEnumerable<SKColor> Colours();

    void Show(string colours)
    {
        if (GetComponent<Text>() is { } text)
            text.Gradient = colours;
        else if (GetComponent<Image>() is { Sprite: not null } picture)
            picture.Gradient = colours;
        else if (GetComponent<Image>() is { } image)
            image.Fill = colours;
    }
}

public sealed class TwoColorGradient : ColourRun
{
    [Bind] readonly SKColor topColor = SKColors.White;
    [Bind] readonly SKColor bottomColor = SKColors.Black;

    protected override IEnumerable<SKColor> Colours() => [topColor, bottomColor];
}

/// <summary>Half of the letters' own colour, half of the two others.</summary>
public sealed class TextGradient : ColourRun
{
    [Bind] readonly SKColor topColor = SKColors.White;
    [Bind] readonly SKColor bottomColor = SKColors.Black;

    protected override IEnumerable<SKColor> Colours() => [Mix(topColor), Mix(bottomColor)];

    SKColor Mix(SKColor other) => new((byte)((Own.Red + other.Red) / 2), (byte)((Own.Green + other.Green) / 2), (byte)((Own.Blue + other.Blue) / 2));
}

public sealed class ThreeColorGradient : ColourRun
{
    [Bind] readonly SKColor colorTop = SKColors.White;
    [Bind] readonly SKColor colorCenter = SKColors.Gray;
    [Bind] readonly SKColor colorBottom = SKColors.Black;
    [Bind] readonly bool MultiplyTextColor;

    protected override IEnumerable<SKColor> Colours() =>
        new[] { colorTop, colorCenter, colorBottom }.Select(colour => MultiplyTextColor ? Times(colour, Own) : colour);

    static SKColor Times(SKColor a, SKColor b) => new(Part(a.Red, b.Red), Part(a.Green, b.Green), Part(a.Blue, b.Blue), Part(a.Alpha, b.Alpha));

    static byte Part(byte a, byte b) => (byte)((a * b + 127) / 255);
}
