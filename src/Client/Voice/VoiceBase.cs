using System.Globalization;

namespace Vorna;

/// <summary>The voices and sounds of a game. The kinds differ in how loud things are.</summary>
public abstract class VoiceBase : ChannelSounds
{
    readonly VoiceChannel channel = new();

    /// <summary>Whom the player has muted.</summary>
    readonly List<string> m_lefts = [];

    protected VoiceBase()
    {
        channel.Speaking += TellSpeakers;
        channel.Losing += new LossReport().Add;
        channel.HasNoMicrophone += () =>
        {
            IsEnableAudio = false;
            PlayerPrefsUtil.SetBool(PPDefine.UserVoiceOn, false);
            EventManager.Invoke(EventEnum.PelmarMicroUpdate);
        };
    }

    /// <summary>The engine runs, and plays the sounds.</summary>
    public bool Enable { get; private set; }

    /// <summary>What the player has chosen for his microphone. It comes back after a pause.</summary>
    public bool IsEnableAudio { get; private set; }

    protected abstract TimeSpan ReportsEvery { get; }

    public void InitEngine() => Enable = true;

    public void EngineEnable()
    {
        EngineDisable();
        EventManager.Inst.onApplicationPause += OnEnginePause;
        EventManager.Inst.onApplicationResume += OnEngineResume;
    }

    public void EngineDisable()
    {
        EventManager.Inst.onApplicationPause -= OnEnginePause;
        EventManager.Inst.onApplicationResume -= OnEngineResume;
    }

    void OnEnginePause()
    {
        EnableLocalAudio(false, false);
        MuteAllOthers(true);
    }

    void OnEngineResume(int time)
    {
        EnableLocalAudio(IsEnableAudio, false);
        MuteAllOthers(false);
    }

    /// <param name="finish">Runs when he is in, which doesn't wait for the voices.</param>
    public void JoinChannel(string token, string channelName, Action? finish)
    {
        if (channelName.Length == 0 || channel.IsJoined)
            return;
        InitEngine();
        channel.Join(token, PlayerData.Inst.id, ReportsEvery);
        m_lefts.ForEach(Mute);
        finish?.Invoke();
    }

    public void EngineDestroy()
    {
        EngineDisable();
        channel.Leave();
        // When the game closes, its sounds may be gone before its voices.
        if (!EffectPlayer.IsApplicationQuit)
            Effects.StopAll();
        Enable = false;
    }

    public void EnableLocalAudio(bool isEnable, bool isRemember)
    {
        if (isRemember)
            IsEnableAudio = isEnable;
        channel.IsSpeaking = isEnable;
    }

    public void MuteOthers(string uid, bool isMute)
    {
        if (!isMute)
        {
            m_lefts.Remove(uid);
            channel.SetVolumeOf(Number(uid), 100);
            return;
        }
        if (!m_lefts.Contains(uid))
            m_lefts.Add(uid);
        Mute(uid);
    }

    void Mute(string uid) => channel.SetVolumeOf(Number(uid), 0);

    static int Number(string uid) => int.TryParse(uid, CultureInfo.InvariantCulture, out var number) ? number : 0;

    public void MuteAllOthers(bool isMute) => channel.IsDeaf = isMute;

    static void TellSpeakers(IReadOnlyList<(int Player, float Volume)> speakers)
    {
        foreach (var (player, volume) in speakers)
            EventManager.Inst.onPlayerTalking.Invoke(player.ToString(CultureInfo.InvariantCulture), volume);
    }
}
