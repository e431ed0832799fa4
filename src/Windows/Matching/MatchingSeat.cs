using Vorna.Engine;

namespace Vorna;

/// <summary>A seat that is being filled: somebody is looked for, or has been found.</summary>
public abstract class MatchingSeat : Component
{
    const string Searching = "pipei_banzi_xunhuan", Found = "pipei_banzi_final";
    const int NameLength = 14;
    const float NameWidth = 400;

    [Bind("Head")] protected readonly CircleImage m_imgHead = null!;
    [Bind("proName")] readonly EmojiText.EmojiText m_txtHead = null!;
    [Bind("proName")] readonly ChatRoom.VIPNameEffect nameEffect = null!;
    [Bind("found")] readonly Node found = null!;
    [Bind("taken")] readonly Node taken = null!;
    [Bind("empty")] readonly Node empty = null!;
    [Bind("sousuo1")] readonly Node m_sousuo = null!;
    [Bind("baodian")] readonly Particles m_bao = null!;
    [Bind("penchu")] readonly Particles m_ParticleSystem = null!;

    /// <summary>Where the stars gather before the game.</summary>
    [Bind] readonly Node? target_Trans = null;

    Animator m_animator => field ??= GetComponent<Animator>()!;

    protected override void OnCreated() => m_ParticleSystem.Target = target_Trans;

    /// <param name="effect">The skin that colours his name.</param>
    protected void ShowTaken(string? name, int? effect)
    {
        nameEffect.ShowEffect(effect);
        m_txtHead.Color = StyleSheet.Colour("ink");
        m_txtHead.OptimizeName(name ?? "", NameLength, maxWidth: NameWidth);
        Show(true);
    }

    protected void ShowFree()
    {
        nameEffect.ShowEffect(NameEffectEnum.None);
        m_txtHead.Color = StyleSheet.Colour("ink-soft");
        m_txtHead.Key = "match";
        Show(false);
        m_animator.Play(Searching);
    }

    void Show(bool isTaken)
    {
        found.SetActive(isTaken);
        taken.SetActive(isTaken);
        empty.SetActive(!isTaken);
        m_sousuo.SetActive(!isTaken);
    }

    protected void Welcome(bool withStars)
    {
        m_animator.Play(Found);
        if (withStars)
            m_bao.Play();
        MusicManager.Inst.PlaySoundClip(SoundDefine.pass);
    }

    public void Play()
    {
        if (!m_ParticleSystem.IsPlaying)
            m_ParticleSystem.Play();
    }

    public void Stop() => m_ParticleSystem.Stop();
}
