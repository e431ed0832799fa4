namespace Vorna;

/// <summary>What all kinds of voice engine do: one open channel, told of on the main thread.</summary>
sealed class VoiceChannel
{
    /// <summary>How loud the others are for this player. It holds for this channel, also when it is joined again.</summary>
    readonly Dictionary<int, int> volumes = [];

    VoiceLink? link;

    public bool IsJoined => link != null;

    /// <summary>Who speaks now.</summary>
    public event Action<IReadOnlyList<(int Player, float Volume)>>? Speaking;

    /// <summary>The microphone could not be opened.</summary>
    public event Action? HasNoMicrophone;

    /// <summary>How much of the voices is lost, in percent.</summary>
    public event Action<int>? Losing;

    /// <summary>Whether the others get what the microphone hears.</summary>
    public bool IsSpeaking
    {
        get;
        set
        {
            field = value;
            if (link != null)
                link.IsSpeaking = value;
        }
    }

    public bool IsDeaf
    {
        get;
        set
        {
            field = value;
            if (link != null)
                link.IsDeaf = value;
        }
    }

    public SentMusic? Music
    {
        set
        {
            if (link != null)
                link.Music = value;
        }
    }

    /// <param name="token">The key that the server gave for this channel. Without a right one there are sounds, but no voices.</param>
    public void Join(string token, int player, TimeSpan reportsEvery)
    {
        Leave();
        if (VoiceKey.Parse(token) is not { } key)
            return;
        var mine = link = new VoiceLink(new Uri(DeploymentSettings.Current.VoiceRelay), key, player) { ReportsEvery = reportsEvery, IsSpeaking = IsSpeaking, IsDeaf = IsDeaf };
        EventManager.Inst.onAppQuit += Leave;
        foreach (var (other, percent) in volumes)
            mine.SetGain(other, percent / 100f);
        mine.Speaking += speakers => OnMain(() => Speaking?.Invoke(speakers));
        mine.Losing += percent => OnMain(() => Losing?.Invoke(percent));
        mine.HasNoMicrophone += () => OnMain(() =>
        {
            IsSpeaking = false;
            UIManager.Inst.MakeToast(LocalizationManager.GetLocalizationData("voice_no_microphone"), ToastDelayType.ShortDelay);
            HasNoMicrophone?.Invoke();
        });
        mine.Blocked += () => OnMain(static () =>
        {
            // While nothing gets through, the window that tells of it is open.
            if (HallNet.Inst.IsOpen())
                UIManager.Inst.MakeToast(LocalizationManager.GetLocalizationData("voice_blocked"), ToastDelayType.ShortDelay);
        });

        void OnMain(Action act) => Loom.QueueOnMainThread(() =>
        {
            if (link == mine)
                act();
        });
    }

    public void Leave()
    {
        var former = link;
        link = null;
        EventManager.Inst.onAppQuit -= Leave;
        former?.Dispose();
    }

    /// <param name="percent">100 is as loud as he speaks.</param>
    public void SetVolumeOf(int player, int percent)
    {
        volumes[player] = percent;
        link?.SetGain(player, percent / 100f);
    }
}
