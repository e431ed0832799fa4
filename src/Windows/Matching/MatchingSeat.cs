using Vorna.Engine;

namespace Vorna;

/// <summary>A seat that is being filled: somebody is looked for, or has been found.</summary>
public abstract class MatchingSeat : Component
{
    const string Searching = "pipei_banzi_xunhuan", Found = "pipei_banzi_final";

    [Bind("proName")] readonly PlayerName who = null!;
    [Bind("found")] readonly HeadInfo found = null!;
    [Bind("taken")] readonly Node taken = null!;
    [Bind("empty")] readonly Node empty = null!;
    [Bind("sousuo1")] readonly Node m_sousuo = null!;
    [Bind("baodian")] readonly Particles m_bao = null!;
    [Bind("penchu")] readonly Particles m_ParticleSystem = null!;

    /// <summary>Where the stars gather before the game.</summary>
    [Bind] readonly Node? target_Trans = null;

    Animator m_animator => field ??= GetComponent<Animator>()!;

    protected override void OnCreated() => m_ParticleSystem.Target = target_Trans;

    protected void ShowTaken(IPlayerInfo player)
    {
        found.Show(player);
        who.Label.Color = StyleSheet.Colour("ink");
        who.Show(player);
        Show(true);
    }

    protected void ShowFree()
    {
        who.Label.Color = StyleSheet.Colour("ink-soft");
        who.Show(LocalizationManager.GetLocalizationData("match"));
        Show(false);
        m_animator.Play(Searching);
    }

    void Show(bool isTaken)
    {
        found.Node.SetActive(isTaken);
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
