using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>A seat of the matching window: searching, or with somebody on it.</summary>
public sealed class MatchingHead : Component
{
    const string Searching = "pipei_banzi_xunhuan", Found = "pipei_banzi_final";
    const int NameLength = 14;
    const float NameWidth = 400;

    [Bind("Head")] readonly CircleImage m_imgHead = null!;
    [Bind("proName")] readonly EmojiText.EmojiText m_txtHead = null!;
    [Bind("found")] readonly Node found = null!;
    [Bind("taken")] readonly Node taken = null!;
    [Bind("empty")] readonly Node empty = null!;
    [Bind("sousuo1")] readonly Node m_sousuo = null!;
    [Bind("baodian")] readonly Particles m_bao = null!;
    [Bind("penchu")] readonly Particles m_ParticleSystem = null!;

    PlayerShowInfo? m_playerInfo;

    Animator m_animator => field ??= GetComponent<Animator>()!;

    public void SetMyselfInfo()
    {
        ShowName(PlayerData.Inst.name);
        m_imgHead.LoadMe();
        Show(true);
    }

    public void SetOtherDefaultInfo()
    {
        m_playerInfo = null;
        m_txtHead.Color = StyleSheet.Colour("ink-soft");
        m_txtHead.Key = "match";
        Show(false);
        SetAnimatorStatus(true);
    }

    public void SetOtherInfo(PlayerShowInfo? playerInfo)
    {
        if (playerInfo == null)
        {
            if (m_playerInfo != null)
                SetOtherDefaultInfo();
            return;
        }
        if (m_playerInfo?.Idx == playerInfo.Idx)
            return;
        var wasEmpty = m_playerInfo == null;
        m_playerInfo = playerInfo;
        SetHeadInfo(playerInfo);
        if (wasEmpty)
            SetAnimatorStatus(false);
    }

    void SetHeadInfo(PlayerShowInfo playerInfo)
    {
        ShowName(playerInfo.nikeName);
        m_imgHead.LoadOther(playerInfo);
        Show(true);
    }

    void ShowName(string? name)
    {
        m_txtHead.Color = StyleSheet.Colour("ink");
        m_txtHead.OptimizeName(name ?? "", NameLength, maxWidth: NameWidth);
    }

    void Show(bool isTaken)
    {
        found.SetActive(isTaken);
        taken.SetActive(isTaken);
        empty.SetActive(!isTaken);
        m_sousuo.SetActive(!isTaken);
    }

    public void SetAnimatorStatus(bool isSearch)
    {
        m_animator.Play(isSearch ? Searching : Found);
        if (isSearch)
            return;
        m_bao.Play();
        MusicManager.Inst.PlaySoundClip(SoundDefine.pass);
    }

    public void Play() => m_ParticleSystem.Play();

    public void Stop() => m_ParticleSystem.Stop();
}
