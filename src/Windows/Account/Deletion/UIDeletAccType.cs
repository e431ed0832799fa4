using Vorna.Engine;

namespace Vorna;

/// <summary>Whoever wants to delete an account shows that it is his, with one of the ways into it.</summary>
public sealed class UIDeletAccType : DeletionWindow
{
    const int Facebook = 2, Huawei = 6;

    [Bind] readonly Button phone = null!;
    [Bind] readonly Button fb = null!;
    [Bind] readonly Button huawei = null!;

    string mobile = "", areaCode = "";

    protected override void InitComponent()
    {
        base.InitComponent();
        Bind(phone, () =>
        {
            Filled.currenDeletAcctype = (int)LoginType.MOBILE;
            UIManager.Inst.ShowUIForms(UIDataMgr.UIDeletCheck, new MobileInfo(areaCode, mobile));
        });
        Bind(fb, static () =>
        {
            Filled.currenDeletAcctype = Facebook;
            FaceBookUtils.Inst.Login([]);
        });
        Bind(huawei, static () =>
        {
            Filled.currenDeletAcctype = Huawei;
            HuaWeiAccountManager.Login();
        });
    }

    protected override void Ask() => PlazaHttpRequest.Inst.SendAccountRelateInfoRequest();

    protected override void RegisterEvents()
    {
        Hear(DeletAccTypeOp.GEIINFO, ShowWays);
        Hear(DeletAccTypeOp.CONTINUE, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIDeletAccResult));
    }

    void ShowWays(List<int> ways, MobileInfo? known)
    {
        (mobile, areaCode) = (known?.strMobileNum ?? "", known?.strAreaCode ?? "");
        WindowMotion.Show(phone.Node, ways.Contains((int)LoginType.MOBILE));
        WindowMotion.Show(fb.Node, ways.Contains(Facebook));
        WindowMotion.Show(huawei.Node, ways.Contains(Huawei));
    }
}
