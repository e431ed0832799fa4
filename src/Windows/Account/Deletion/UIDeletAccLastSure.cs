using Vorna.Engine;

namespace Vorna;

/// <summary>The last question. Its yes stops the account.</summary>
public sealed class UIDeletAccLastSure : DeletionWindow
{
    [Bind] readonly Text tips = null!;
    [Bind] readonly Button Sure = null!;

    protected override void InitComponent()
    {
        base.InitComponent();
        Bind(Sure, OnSureDown);
    }

    protected override void UpdateInfo() => tips.Content = Say("deletacc23", RedName);

    static void OnSureDown()
    {
        var request = PlazaHttpRequest.Inst;
        if (PlayerData.Inst.IsTourist)
            request.SendStopUseAccount(Filled.currenDeletAccResonId, (int)LoginType.GUEST, "", "", "", "", "", "");
        else if (Filled.currenDeletAcctype == (int)LoginType.MOBILE)
            request.SendStopUseAccount(Filled.currenDeletAccResonId, Filled.currenDeletAcctype, Filled.currenDeletAccsmsCode, Filled.currenDeletAccMobile, Filled.currenDeletAccAreaCode, "", "", Filled.currenDeletAccResonTxt);
        else
            request.SendStopUseAccount(Filled.currenDeletAccResonId, Filled.currenDeletAcctype, "", "", "", FaceBookUtils.Inst.m_id, FaceBookUtils.Inst.m_token, Filled.currenDeletAccResonTxt);
    }
}
