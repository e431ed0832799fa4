using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>Marks that float up from a plate while its player can be heard.</summary>
public sealed class VoiceFloatCtrl : Component
{
    const string Own = "0";

    [Bind("talk/Float")] readonly Node floats = null!;

    string m_pid = "";

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.onPlayerTalking, PlayerChat);
        ResetFloat();
    }

    public void SetBasicInfo(int pid)
    {
        m_pid = pid == PlayerData.Inst.id ? Own : pid.ToString(CultureInfo.InvariantCulture);
        ResetFloat();
    }

    void ResetFloat()
    {
        CancelScheduled(nameof(ResetFloat));
        floats.SetActive(false);
    }

    void PlayerChat(string pid, float volume)
    {
        var id = pid[(pid.LastIndexOf('-') + 1)..];
        if (id != m_pid && (m_pid != Own || id != PlayerData.Inst.id.ToString(CultureInfo.InvariantCulture)))
            return;
        ResetFloat();
        if (volume <= 0)
            return;
        floats.SetActive(true);
        After(VoiceLink.SpeaksFor, ResetFloat);
    }
}
