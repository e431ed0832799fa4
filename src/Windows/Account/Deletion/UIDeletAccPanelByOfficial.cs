using Vorna.Engine;

namespace Vorna;

/// <summary>The number with which the player proves on the web page whose account he wants to delete.</summary>
public sealed class UIDeletAccPanelByOfficial : PopupUIBase, IOpensWith<string?>
{
    [Bind] readonly Node Pin = null!;
    [Bind("Pin/Text")] readonly Text pinText = null!;
    [Bind] readonly Button Copy = null!;
    [Bind] readonly Button Create = null!;
    [Bind] readonly Button Website = null!;

    string pinCode = "";

    protected override void InitComponent()
    {
        Bind(Create, PlazaHttpRequest.Inst.RequestDeleteAccountPin);
        Bind(Copy, OnCopyDown);
        Bind(Website, OSUtils.JumpToOfficialDeleteAccount);
    }

    protected override void RegisterEvents() => Hear(EventManager.Inst.GeneratePinCodeResponse, OnPinCode);

    public void Display(string? pin)
    {
        pinCode = pin ?? "";
        Pin.SetActive(pinCode.Length > 0);
        Create.Node.SetActive(pinCode.Length == 0);
        pinText.Content = string.Join(' ', pinCode.AsEnumerable());
    }

    void OnPinCode(string created)
    {
        Display(created);
        if (created.Length == 0)
            UIManager.Inst.MakeSpecifyToast("create_pin_failed");
    }

    void OnCopyDown()
    {
        Clipboard.Text = pinCode;
        UIManager.Inst.MakeSpecifyToast("token_copy_success");
    }
}
