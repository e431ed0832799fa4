using System.Globalization;

namespace Vorna;

/// <summary>A voice engine that reports to its owner. The kinds differ in how loud things are.</summary>
public abstract class RtcBase : ChannelSounds
{
    static readonly TimeSpan reportsEvery = TimeSpan.FromMilliseconds(500);

    readonly VoiceChannel channel = new();
    IRTCFacotry? owner;

    protected RtcBase() => channel.Speaking += speakers =>
    {
        foreach (var (player, volume) in speakers)
            owner?.VolumeIndicationHandler(player.ToString(CultureInfo.InvariantCulture), volume);
    };

    public bool Enable { get; private set; }

    public void InitEngine(IRTCFacotry rtcFacotry) => (owner, Enable) = (rtcFacotry, true);

    public void JoinChannel(string token, string channelName, Action? finish)
    {
        if (channel.IsJoined || channelName.Length == 0)
            return;
        channel.Join(token, PlayerData.Inst.id, reportsEvery);
        owner?.OnJoinChannelSuccessHandler(channelName, PlayerData.Inst.IDStr);
        finish?.Invoke();
    }

    public void LeaveChannel() => channel.Leave();

    public void DestroyEngine()
    {
        LeaveChannel();
        Effects.StopAll();
        Enable = false;
    }

    public void EnableMic(bool isEnable) => channel.IsSpeaking = isEnable;

    public void MuteRemote(string uid, bool mute) => channel.SetVolumeOf(int.TryParse(uid, CultureInfo.InvariantCulture, out var player) ? player : 0, mute ? 0 : 100);

    public void MuteRemoteAll(bool mute) => channel.IsDeaf = mute;
}

sealed class TrtcEngine : RtcBase
{
    protected override int EffectVolume => 60;

    protected override int FullMusic => 50;
}

sealed class AgoraEngine : RtcBase
{
    protected override int EffectVolume => 100;

    protected override int FullMusic => 100;
}
