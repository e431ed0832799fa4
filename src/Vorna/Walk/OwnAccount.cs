using System.Globalization;
using System.Text.RegularExpressions;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// A guest keeps his account with a phone number and gives himself a picture. Then he signs in on a second device, which ends the first one's
/// game, deletes the account on the first, and takes it back.
/// </summary>
static partial class OwnAccount
{
    internal const string Password = "river7stones";

    const string Number = "612345678";

    [Way(HasCompany = true, InRealTime = true)]
    public static async Task Owner(Walker me)
    {
        await me.Go("hall");
        await me.Tap("Setting");
        await me.See(UIDataMgr.UISetting);
        await me.Tap("Mobile");
        await me.See(UIDataMgr.UILogin);
        await TypeNumber(me);
        await TypeCode(me);
        await me.Until("the new password", () => Scene.Find("Set") != null);
        await me.Type("Number", Password);
        await me.See("new-password");
        await me.Tap("Login");
        await me.Until("the number to be his", static () => !PlayerData.Inst.IsTourist);

        await ChoosePicture(me);
        me.Bring(SecondDevice, PlayerData.Inst.id.ToString(CultureInfo.InvariantCulture));
        await me.Until("the start, because he plays elsewhere", static () => UIManager.Inst.ExistUI(UIDataMgr.UIStart));
        await me.See(UIDataMgr.UIStart);
        await SignIn(me);
        await Delete(me);

        await me.Until("the start after the deletion", static () => UIManager.Inst.ExistUI(UIDataMgr.UIStart) && PlayerData.Inst.id == 0);
        await SignIn(me);
        await me.See(UIDataMgr.UIActivityAcc);
        await me.Tap("Activity");
        await me.Until("the hall", static () => PlayerData.Inst.IsLogined && UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        await me.See("back");
    }

    /// <summary>The same account, with all that is his.</summary>
    static async Task SecondDevice(Walker me)
    {
        await me.See(UIDataMgr.UIPrivacyAsk);
        await me.Tap("btn_cancel");
        await SignIn(me);
        await me.Until("the hall", static () => PlayerData.Inst.IsLogined && UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        await me.See("second-device");
        if (PlayerData.Inst.IDStr != me.Words[0] || !PlayerData.Inst.avatarUrl.Contains("/uploads/"))
            throw new InvalidOperationException("this is not his account, or not his picture");
    }

    /// <summary>A guest wanted something that needs an account of his own.</summary>
    internal static async Task LinkPhone(Walker me)
    {
        await me.See(UIDataMgr.UIFaceBookLogin);
        await me.Tap("Mb");
        await me.Pause(1);
        if (UIManager.Inst.ExistUI(UIDataMgr.UIPrivacyAsk))
            await me.Tap("btn_ok");
        await me.See(UIDataMgr.UILogin);
        await TypeNumber(me);
        await TypeCode(me);
        await me.Until("the new password", () => Scene.Find("Set") != null);
        await me.Type("Number", Password);
        await me.Tap("Login");
    }

    internal static async Task TypeNumber(Walker me)
    {
        // It is one from Morocco, wherever this computer is.
        PPDefine.SetUserCountryIDLogin(PlayerData.Inst.countryDatas.First(static country => country.shortName == "MA"));
        await me.Type("Number", Number);
        await me.Tap("Login");
    }

    static async Task SignIn(Walker me)
    {
        await me.Tap("Mb");
        await me.Pause(1);
        if (UIManager.Inst.ExistUI(UIDataMgr.UIPrivacyAsk))
            await me.Tap("btn_ok");
        await me.See(UIDataMgr.UILogin);
        if (UIManager.Inst.GetUI(UIDataMgr.UILogin)!.Node.GetComponentInChildren<InputField>()!.Content.Length == 0)
            await TypeNumber(me);
        else
            await me.Tap("Login");
        await me.Until("the password", () => Scene.Find("PassLogin") != null);
        await me.Type("Number", Password);
        await me.Tap("Login");
    }

    /// <summary>The code stands in the notice at the top, as on a phone.</summary>
    internal static async Task TypeCode(Walker me)
    {
        var code = "";
        await me.Until("the code", () => (code = Shown()).Length > 0);
        await me.See("code");
        Keys.Type(code);
    }

    static string Shown() => Scene.FindComponent<UITopNotice>()?.Node.GetComponentsInChildren<Text>().Select(static text => SixDigits().Match(text.Content).Value).FirstOrDefault(static code => code.Length > 0) ?? "";

    static async Task ChoosePicture(Walker me)
    {
        var before = PlayerData.Inst.avatarUrl;
        var file = Path.Combine(Device.PersistentDataPath, "holiday.png");
        using (var picture = Painter.Picture(Scene.Current.Root, 1))
        using (var png = picture.Encode(SKEncodedImageFormat.Png, 100))
            await File.WriteAllBytesAsync(file, png.ToArray());
        GivenFiles.Dialog = (_, _) => Task.FromResult(new FileAnswer(true, file));
        await me.Tap("Head");
        await me.See(UIDataMgr.UIPlayerInfoPage);
        await me.Tap("btnHead");
        await me.See(UIDataMgr.UIHead);
        await me.Tap("heads");
        await me.Tap("upload");
        await me.See(UIDataMgr.UIUpload);
        await me.Tap("Photos");
        await me.Until("the picture to cut", static () => Scene.FindComponent<ImageCropper>() != null);
        await me.See("crop");
        await me.Tap("confirm");
        await me.Until("the new picture", () => PlayerData.Inst.avatarUrl != before);
        await me.See("own-picture");
        await me.Tap("Close");
        await me.Tap("btnClose");
    }

    static async Task Delete(Walker me)
    {
        await me.Go("hall");
        await me.Tap("Setting");
        await me.See(UIDataMgr.UISetting);
        await me.Tap("DeletAccount");
        await me.See(UIDataMgr.UIDeletAccPanel);
        await me.Tap("InApp");
        await me.See(UIDataMgr.UIDeletAccountAgree);
        await me.Tap("Confirm");
        await me.See(UIDataMgr.UIDeletAccreson);
        await me.Tap("toggle");
        await me.Tap("comfirm");
        await me.See(UIDataMgr.UIDeletAccType);
        await me.Tap("phone");
        await me.See(UIDataMgr.UIDeletCheck);
        await TypeCode(me);
        await me.See(UIDataMgr.UIDeletAccResult);
        await me.Tap("Continue");
        await me.See(UIDataMgr.UIDeletAccSure);
        await me.Tap("Continue");
        await me.See(UIDataMgr.UIDeletAccLastSure);
        await me.Tap("Sure");
    }

    [GeneratedRegex(@"(?<!\d)\d{6}(?!\d)")]
    private static partial Regex SixDigits();
}
