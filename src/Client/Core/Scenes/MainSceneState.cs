using Vorna.Engine;

namespace Vorna;

/// <summary>The hall: looks for new mail and answers now and then, and renews what has expired.</summary>
public sealed class MainSceneState : ISceneState
{
    /// <summary>Seconds past its end after which a subscription counts as over.</summary>
    const double Grace = 0.5;

    /// <summary>Seconds after which the hall has been seen, so that its news can be asked for.</summary>
    const double AskDelay = 0.1;

    static readonly AppStatic<bool> isSending = new(static () => false);

    double m_sendMessageTime;
    bool m_isVip;

    public override SceneStateType CurrentState => SceneStateType.MAIN;

    /// <summary>The renewal of the subscribed skins is under way; its answer ends it.</summary>
    public static bool IsSending
    {
        get => isSending.Value;
        set => isSending.Value = value;
    }

    public override void Enter()
    {
        PlazaHttpRequest.Inst.SendStoreAccountVipInfo();
        m_sendMessageTime = Clock.RealTime + AskDelay;
        m_isVip = false;
    }

    public override void Update()
    {
        CheckVip();
        if (m_sendMessageTime < Clock.RealTime)
            AskForNews();
        RenewSkins();
    }

    public override void Exit() => Log.Info("Exit Scene MAIN");

    void AskForNews()
    {
        PlazaHttpRequest.Inst.FeedbackMsgHasNew();
        MailLogic.Inst.RequestMailList(true);
        m_sendMessageTime = Clock.RealTime + GameDefine.SendMessageWaitTime;
    }

    void CheckVip()
    {
        var vip = SkinScribeVIPModel.Inst.vipInfo;
        if (vip.expireTimeSpan.Value <= 0 || vip.GetSubscribeLeftTime() >= -Grace)
        {
            m_isVip = false;
            return;
        }
        if (m_isVip)
            return;
        m_isVip = true;
        PlazaHttpRequest.Inst.SendStoreAccountVipInfo();
    }

    void RenewSkins()
    {
        var themes = ThemeManager.Inst;
        if (!themes.m_SubscribeNeedUpdate || themes.m_CurrentPackExpireTime <= 0 || themes.m_CurrentPackExpireTime + 1 >= TimeHelper.ServerSeconds)
            return;
        // An answer that got lost with the connection must not keep the skins from being renewed.
        if (!HallNet.Inst.IsOpen())
        {
            IsSending = false;
            return;
        }
        if (IsSending || !LoginHttpRequest.Inst.initTime)
            return;
        HallNet.Inst.SendUpdateSubscribeSkinRequest();
        IsSending = true;
    }
}
