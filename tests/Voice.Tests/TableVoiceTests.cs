using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna.Tests;

public sealed class TableVoiceTests : IDisposable
{
    const int Spectator = 999_999;

    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void At_the_table_the_others_hear_a_player_once_he_has_switched_his_microphone_on()
    {
        client.GoToTable();
        VoiceLink.OpenInput = () => new Tone();
        // Voices take their time in life, and the game would be over meanwhile.
        TestApp.Until(() => VoiceFactory.Inst.IsJoined, TestApp.Standstill);
        var key = client.Server.Play((VoiceRelay relay) => relay.KeyFor(Spectator, $"table {LDGameManager.Inst.RoomInfo.roomId}", () => false));
        using var other = new VoiceLink(new Uri(client.Server.Settings.VoiceRelay), VoiceKey.Parse(key)!, Spectator);
        var heard = 0;
        other.Speaking += speakers => heard = speakers[0].Player;
        TestApp.Run(1);
        Thread.Sleep(500);
        Assert.Equal(0, heard);

        UIManager.Inst.GetUI(UIDataMgr.UILudo)!.Node.GetComponentsInChildren<LudoHead>().First(head => head.PlayerId == PlayerData.Inst.id).Node.FindBelow("voice")!.GetComponent<Button>()!.onClick.Invoke();
        TestApp.Until(() => heard == PlayerData.Inst.id, TestApp.Standstill);
    }

    [Fact]
    public void Whoever_is_let_speak_again_as_soon_as_the_voices_are_there_stays_heard()
    {
        VoiceFactory.Inst.MuteOthers($"{Spectator}", true);
        client.GoToTable();
        TestApp.Until(() => VoiceFactory.Inst.IsJoined, TestApp.Standstill);
        VoiceFactory.Inst.MuteOthers($"{Spectator}", false);
        TestApp.Run(3);
        VoiceLink.OpenInput = static () => new Tone();
        var key = client.Server.Play((VoiceRelay relay) => relay.KeyFor(Spectator, $"table {LDGameManager.Inst.RoomInfo.roomId}", () => true));
        using var other = new VoiceLink(new Uri(client.Server.Settings.VoiceRelay), VoiceKey.Parse(key)!, Spectator) { IsSpeaking = true };
        var isHeard = false;
        EventManager.Inst.onPlayerTalking += (speaker, _) => isHeard |= speaker == $"{Spectator}";
        TestApp.Until(() => isHeard, TestApp.Standstill);
    }
}
