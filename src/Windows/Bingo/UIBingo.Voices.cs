using System.Globalization;
using BingoGame;
using Vorna.Engine;

namespace Vorna;

// At a hosted table the players talk. Its microphone floats over the cards, and a finger moves it.
public sealed partial class UIBingo
{
    const float ListAside = 118, CardsCome = 0.6f;

    [Bind] readonly Button btn_mic = null!;
    [Bind("btn_mic")] readonly DragAndAdsorb micPlace = null!;
    [Bind("btn_mic/mic")] readonly Node micFlag = null!;
    [Bind("btn_mic/saying")] readonly Node sayingFlag = null!;
    [Bind] readonly Button node_mic_list = null!;
    [Bind("node_mic_list/panel")] readonly Node micPanel = null!;
    [Bind("node_mic_list/panel/rows")] readonly Node micRows = null!;

    /// <summary>Missing until the channel is joined.</summary>
    string? voiceToken;

    static bool HasVoices => Room is { roomType: RoomType.Vip };

    void InitVoices()
    {
        Bind(btn_mic, OnClickMic);
        Bind(node_mic_list, () => WindowMotion.Show(node_mic_list.Node, false, node_mic_list.Node[0]));
        if (Logic.LogicData.MicPosition is var place && place != default)
            micPlace.Node.AnchoredPosition = place;
    }

    void RegisterVoices()
    {
        Hear(EventManager.Inst.OnBingoVideoTokenRes, OnJoinVoiceChannel);
        Hear(EventManager.Inst.onPlayerTalking, OnPlayerTalking);
    }

    void JoinVoiceChannel()
    {
        btn_mic.Node.SetActive(HasVoices);
        if (HasVoices)
            After(CardsCome, KeepMicOffCards);
        if (HasVoices && voiceToken == null)
            Logic.RequestVideoSDK();
    }

    /// <summary>Until he has chosen a place for it. Three cards and more reach to the edge.</summary>
    void KeepMicOffCards()
    {
        if (!micPlace.IsPlaced && !micPlace.IsGliding && Logic.LogicData.MicPosition == default)
            micPlace.GiveWay(FreePlace.Find(btn_mic.Node, Node, btn_mic.Node.AnchoredPosition, micPlace.Reach) ?? btn_mic.Node.AnchoredPosition);
    }

    void OnJoinVoiceChannel(VoiceSDK vendor, string token, string channel)
    {
        if (voiceToken != null || isGameFinish)
            return;
        voiceToken = token;
        VoiceFactory.Inst.StartEngine((RTCEngineType)(int)vendor);
        VoiceFactory.Inst.JoinChannel(token, channel, OnJoinVoiceRes);
    }

    void OnJoinVoiceRes()
    {
        if (DestroyFlag || voiceToken == null)
            return;
        PlayGameMusic();
        VoiceFactory.Inst.EnableMic(BingoMicItemWidget.IsMicOn, true);
        foreach (var player in Room?.Players ?? [])
            if (player.Idx != PlayerData.Inst.id)
                VoiceFactory.Inst.MuteOthers(player.Idx.ToString(CultureInfo.InvariantCulture), GameData.Inst.IsInMuteList(player.Idx));
    }

    void LeaveChannel()
    {
        if (micPlace.IsPlaced)
            Logic.LogicData.MicPosition = micPlace.Node.AnchoredPosition;
        if (voiceToken == null)
            return;
        voiceToken = null;
        VoiceFactory.Inst.StopMusic();
        VoiceFactory.Inst.QuitRoom();
    }

    /// <summary>Where people talk, music plays with their voices, and not before they can be heard.</summary>
    void PlayGameMusic()
    {
        const float volume = 0.6f;
        if (!HasVoices)
        {
            MusicManager.Inst.PlayMusic(SoundDefine.BINGO_BG, true, volume);
            return;
        }
        MusicManager.Inst.StopPlayMusic();
        if (voiceToken == null)
            return;
        VoiceFactory.Inst.PlayMusic(SoundDefine.BINGO_BG, volume);
        VoiceFactory.Inst.MuteAudioMixing(!MusicManager.Inst.MusicSwitch);
    }

    static void StopGameMusic()
    {
        VoiceFactory.Inst.StopMusic();
        MusicManager.Inst.StopPlayMusic();
    }

    /// <summary>The list opens on the side of its button. He himself comes first.</summary>
    void OnClickMic()
    {
        if (micPlace.IsGliding)
            return;
        micPanel.AnchoredPosition = new(MathF.CopySign(ListAside, btn_mic.Node.AnchoredPosition.X), micPanel.AnchoredPosition.Y);
        WindowMotion.Show(node_mic_list.Node, true, node_mic_list.Node[0]);
        micRows.ShowRows([.. (Room?.Players ?? []).OrderBy(static player => player.Idx != PlayerData.Inst.id)], static (row, player) => row.GetComponent<BingoMicItemWidget>()!.Init(player));
    }

    void OnPlayerTalking(string id, float volume)
    {
        if (volume <= 0)
            return;
        ShowSaying(true);
        After(VoiceLink.SpeaksFor, EndSaying);
    }

    void EndSaying() => ShowSaying(false);

    void ShowSaying(bool speaks)
    {
        sayingFlag.SetActive(speaks);
        micFlag.SetActive(!speaks);
    }
}
