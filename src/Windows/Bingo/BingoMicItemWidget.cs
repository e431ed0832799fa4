using System.Globalization;
using BingoGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>A voice at a hosted round of bingo: the player switches his own microphone, and whom he hears.</summary>
public sealed class BingoMicItemWidget : BaseBehaviour
{
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly EmojiText.EmojiText txtName = null!;
    [Bind] readonly Toggle micToggle = null!;
    [Bind] readonly Node micFlag = null!;

    int id;

    /// <summary>Whether he wants to be heard, and has ever let the game listen.</summary>
    public static bool IsMicOn => OSUtils.CheckMicPermission() && PlayerPrefsUtil.GetBoolWithID(PPDefine.BINGO_MIC_TOGGLE, true, "_");

    bool IsOwn => id == PlayerData.Inst.id;

    protected override void OnCreated() => micToggle.onChanged.Add(OnMicValueChange);

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.onPlayerTalking, OnPlayerTalking);
        Hear(EventEnum.PelmarMicroUpdate, ShowSwitch);
    }

    public void Init(PlayerInfo player)
    {
        id = player.Idx;
        head.Show(id, player.faceUrl, player.faceId, player.GifAtlasInfo);
        txtName.Content = player.nikeName;
        ShowSwitch();
        EndSaying();
    }

    /// <summary>A microphone that can't be opened goes off by itself.</summary>
    void ShowSwitch() => micToggle.SetWithoutEvent(IsOwn ? VoiceFactory.Inst.IsEnableAudio : !GameData.Inst.IsInMuteList(id));

    void OnMicValueChange(bool isOn)
    {
        if (!IsOwn)
        {
            VoiceFactory.Inst.MuteOthers(id.ToString(CultureInfo.InvariantCulture), !isOn);
            GameData.Inst.ChangeAndSaveMutes(!isOn, id);
            UIGamePlayerInfo.TellHowFar(!isOn);
            return;
        }
        if (isOn)
            _ = OSUtils.RequestMicPermission();
        PlayerPrefsUtil.SetBoolWithID(PPDefine.BINGO_MIC_TOGGLE, isOn, "_");
        VoiceFactory.Inst.EnableMic(isOn, true);
    }

    /// <param name="speaker">Ends with his number, or with 0 for the player himself.</param>
    void OnPlayerTalking(string speaker, float volume)
    {
        var number = speaker[(speaker.LastIndexOf('-') + 1)..];
        if (volume <= 0 || !micToggle.IsOn || number != id.ToString(CultureInfo.InvariantCulture) && !(IsOwn && number == "0"))
            return;
        micFlag.SetActive(true);
        After(VoiceLink.SpeaksFor, EndSaying);
    }

    void EndSaying() => micFlag.SetActive(false);
}
