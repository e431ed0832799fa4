using Vorna.Engine;

namespace Vorna;

/// <summary>Asks again when the privacy notice has changed. Who refuses is logged out.</summary>
public sealed class UIAgreementAuto : PopupUIBase
{
    [Bind("agree")] readonly Button agree = null!;
    [Bind("refuse")] readonly Button refuse = null!;

    protected override void InitComponent()
    {
        Bind(agree, OnAgree);
        Bind(refuse, Refuse);
    }

    /// <summary>The back key is no agreement.</summary>
    public override bool GoBack()
    {
        Refuse();
        return true;
    }

    void OnAgree()
    {
        GameData.Inst.AgreePrivacy();
        UIDataMgr.UIStart.Tell(StartOP.PRIVACEUPDATE);
        CloseUIForm();
        TrackEventManager.TagClick("privacy_policy", "oldp_policy_click", "100572");
    }

    void Refuse()
    {
        GameData.Inst.DisAgreePrivate();
        if (Intel.NetworkReachability != NetworkReachability.None)
        {
            LoginHttpRequest.Inst.LoginOut();
        }
        else
        {
            UIManager.Inst.HideBigLoading();
            HallManager.m_inst.LogOut(false);
        }
        PlayerPrefs.SetInt(PPDefine.int_guestLogin, 1);
    }
}
