using ChessGame;
using Vorna.Engine;

namespace Vorna;

// Voices, and what spectators write.
public sealed partial class UILudo
{
    [Bind("node_chat")] readonly Node nodeChat = null!;
    [Bind] readonly BulletChat m_bulletChat = null!;

    /// <summary>Missing until the voice channel is joined.</summary>
    string? voiceToken;

    // Voice

    /// <summary>The board can be there before the table has let him in and said where people talk.</summary>
    void OnPelmarLoginRes()
    {
        LeaveTable.ForgetQuestion();
        if (voiceToken == null && Game.SDKType != VoiceSDK.Null)
            GameNet.Inst.SendGetVoiceToken(Game.SDKType);
        CheckMicShow();
    }

    public void CheckMicShow() => ludoBoard.MicShow(Game.isMicrophone);

    void OnPelmarVideoTokenRes(RTCEngineType vendor, string token, string roomId)
    {
        VoiceFactory.Inst.StartEngine(vendor);
        VoiceFactory.Inst.JoinChannel(token, roomId, () => OnJoinVoiceRes(token));
    }

    void OnJoinVoiceRes(string token)
    {
        voiceToken = token;
        if (DestroyFlag)
            return;
        if (Game.IsWatching)
            VoiceFactory.Inst.EnableMic(false, true);
        else
            EventManager.Invoke(EventEnum.PelmarMicroUpdate);
    }

    void OnLudoMicTipShow()
    {
        LDGameManager.LudoMicOpenTipShowSave();
        WindowMotion.ShowFor(MicTipTime, goMicTip);
    }

    // Spectators

    /// <summary>A new one for each game: what he has begun to write is for those of this one.</summary>
    void InsLudoChat()
    {
        if (Game.IsWatching)
            SceneNodeAgent.Instantiate(nodeChat, "Blueprints/UI/Game/Ludo/ludochat", Node);
    }

    void OnShowBulletChat()
    {
        var isShown = Game.IsWatching && PlayerPrefsUtil.GetBool(PPDefine.BulletChatToggle, true);
        if (!isShown)
            m_bulletChat.RecycleAll();
        m_bulletChat.Node.SetActive(isShown);
    }

    /// <summary>Only what spectators write flies over the board; who has turned the chat off sees his own lines.</summary>
    void OnPelmarChatRes(GameRoomPlayerChatToAllRequestAndResponse res)
    {
        if (Game.GetPlayerSitInfo(res.Idx) is not { SitId: LDConfig.InvaildSitId })
            return;
        if (res.Idx == PlayerData.Inst.id || !PlayerPrefsUtil.GetBoolWithID(PPDefine.GameChatoff, false, ""))
            AddBulletMsg(res);
    }

    public void AddBulletMsg(GameRoomPlayerChatToAllRequestAndResponse res) => m_bulletChat.AddMessage(res);

    void AddBulletGiftMsg(ChatGift gift, int senderId, bool noble)
    {
        if (Game.IsWatching)
            m_bulletChat.AddMessage(gift, senderId, noble);
    }
}
