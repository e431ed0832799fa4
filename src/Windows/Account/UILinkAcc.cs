using Vorna.Engine;

namespace Vorna;

/// <summary>The ways into the account: phone, mail box, and the network that the player came with.</summary>
public sealed class UILinkAcc : PopupUIBase
{
    const int Facebook = 2, Apple = 4, Huawei = 6;
    const int LongestName = 16;

    [Bind("PhoneItem/Txt")] readonly Text phone = null!;
    [Bind("PhoneItem/Btn")] readonly Button phoneButton = null!;
    [Bind("PhoneItem/Btn/Text")] readonly Text phoneButtonText = null!;
    [Bind("EmailItem/Txt")] readonly Text mail = null!;
    [Bind("EmailItem/Btn")] readonly Button mailButton = null!;
    [Bind("EmailItem/Btn/Text")] readonly Text mailButtonText = null!;
    [Bind] readonly Node ThirdItem = null!;
    [Bind("ThirdItem/Name")] readonly Text thirdName = null!;
    [Bind("ThirdItem/Txt")] readonly Text thirdPlayer = null!;

    protected override void InitComponent()
    {
        Bind(phoneButton, OnPhoneDown);
        Bind(mailButton, OnMailDown);
    }

    protected override void Ask() => PlazaHttpRequest.Inst.SendAccountRelateInfoRequest();

    protected override void UpdateInfo()
    {
        var known = PlayerData.Inst.NewAccuntBindMobile;
        RefreshLinkNumber($"{known}");
        // Nobody is asked to link what may be linked already.
        OfferLinks(known != null);
        var way = PlayerPrefs.GetInt(PPDefine.UserLoginType);
        ThirdItem.SetActive(way is Facebook or Apple or Huawei);
        thirdName.Content = way == Facebook ? "Facebook" : way == Apple ? "Apple" : "HuaWei";
        thirdPlayer.Content = KestroHelper.OptimizeName(PlayerData.Inst.name, LongestName);
    }

    protected override void RegisterEvents()
    {
        Hear(LinkAccOp.Close, CloseUIForm);
        Hear(LinkAccOp.ShowLinkInfo, number =>
        {
            RefreshLinkNumber(number);
            OfferLinks(true);
        });
    }

    void OfferLinks(bool isKnown)
    {
        phoneButton.Node.SetActive(isKnown);
        mailButton.Node.SetActive(isKnown);
    }

    void RefreshLinkNumber(string number)
    {
        Show(phone, phoneButton, phoneButtonText, number, "phone_not_linked");
        Show(mail, mailButton, mailButtonText, PlayerData.Inst.AccuntBindMail, "mail_not_linked");
    }

    /// <summary>What is there can be changed; what is missing is linked.</summary>
    static void Show(Text label, Button button, Text buttonText, string address, string missing)
    {
        if (address.Length > 0)
            label.Content = address;
        else
            label.Key = missing;
        button.GetComponent<Image>()!.Style = address.Length > 0 ? "btn white" : "btn green";
        buttonText.Key = address.Length > 0 ? "change" : "link";
    }

    static void OnPhoneDown()
    {
        if (PlayerData.Inst.NewAccuntBindMobile != null)
            UIManager.Inst.ShowUIForms(UIDataMgr.UILinkToMobile);
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UILogin, (false, null, LoginPanelType.LinkAcc));
    }

    static void OnMailDown()
    {
        if (PlayerData.Inst.NewAccuntBindMobile != null)
            UIManager.Inst.ShowUIForms(UIDataMgr.UILinkToMail);
        else
            UIManager.Inst.MakeSpecifyToast("bingMail_bindMobileFirst_toast");
    }
}
