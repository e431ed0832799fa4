namespace Vorna;

/// <summary>Whoever owns a voice engine, and hears from it.</summary>
public interface IRTCFacotry
{
    void OnJoinChannelSuccessHandler(string channelName, string uid);

    void VolumeIndicationHandler(string uid, float volume);
}
