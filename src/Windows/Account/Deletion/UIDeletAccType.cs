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

    protected override bool HandleMsg(object key, object?[]? objs)
    {
        if ((key, objs) is (DeletAccTypeOp.GEIINFO, [List<int> ways, string number, string area]))
        {
            (mobile, areaCode) = (number, area);
            WindowMotion.Show(phone.Node, ways.Contains((int)LoginType.MOBILE));
            WindowMotion.Show(fb.Node, ways.Contains(Facebook));
            WindowMotion.Show(huawei.Node, ways.Contains(Huawei));
        }
        else if (key is DeletAccTypeOp.CONTINUE)
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIDeletAccResult);
        }
        return key is DeletAccTypeOp;
    }
}
