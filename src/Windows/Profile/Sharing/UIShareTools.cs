using Vorna.Engine;

namespace Vorna;

/// <summary>Shares what the player has done, as a picture with a few words.</summary>
public sealed class UIShareTools : PopupUIBase, IOpensWith<(ShareType type, bool hasPicture)>
{
    [Bind] readonly Button facebookButton = null!;
    [Bind] readonly Button whatAppsButton = null!;
    [Bind] readonly Button ohterButton = null!;
    [Bind] readonly Button saveImageToGalleryButton = null!;
    [Bind] readonly ShareScreenShot m_share = null!;

    ShareType m_shareType;
    string m_path = "";

    /// <summary>The system's folder for pictures. Tests take one of their own.</summary>
    public static string Gallery { get; set; } = Environment.GetFolderPath(Environment.SpecialFolder.MyPictures, Environment.SpecialFolderOption.DoNotVerify);

    string Text => (m_shareType == ShareType.InviteCode ? Sharing.Invitation : LocalizationManager.GetLocalizationData("sharedes_01")) + ShareDefine.DefaultShareLink;

    protected override void InitComponent()
    {
        Bind(facebookButton, () => ShareLink(SharePathType.Facebook));
        Bind(whatAppsButton, () => ShareLink(SharePathType.WhatsApp));
        Bind(ohterButton, ShareWithPicture);
        Bind(saveImageToGalleryButton, SaveImageToGallery);
    }

    /// <param name="arg">The kind, whether its picture is shown, and whether there is one: an array of three.</param>
    public void Display((ShareType type, bool hasPicture) arg)
    {
        var (type, hasPicture) = arg;
        (m_shareType, m_path) = (type, "");
        hasPicture = hasPicture && m_share.OnMessageRecieve(type);
        m_share.Node.SetActive(hasPicture);
        saveImageToGalleryButton.Node.Parent!.SetActive(hasPicture);
    }

    protected override void OnCloseBtnDown() => DestroyUIForm();

    /// <summary>Made when it is wanted, so that nothing in it is still on its way.</summary>
    async Task<string?> MakePicture()
    {
        if (!m_share.Node.ActiveSelf)
            return null;
        if (m_path.Length == 0)
            m_path = await m_share.ScreenShot();
        return m_path;
    }

    void ShareLink(SharePathType way)
    {
        PlazaHttpRequest.Inst.SendShareStatistic(m_shareType, way);
        Sharing.Share(Text);
    }

    async void ShareWithPicture()
    {
        PlazaHttpRequest.Inst.SendShareStatistic(m_shareType, SharePathType.Other);
        Sharing.Share(Text, await MakePicture());
    }

    async void SaveImageToGallery()
    {
        PlazaHttpRequest.Inst.SendShareStatistic(m_shareType, SharePathType.SaveImage);
        var picture = await MakePicture();
        try
        {
            var saved = Path.Combine(Directory.CreateDirectory(Path.Combine(Gallery, "Vorna")).FullName, Path.GetFileName(picture)!);
            File.Copy(picture!, saved, true);
            UIManager.Inst.ToastByID("share_02", ToastDelayType.MiddleDelay, saved);
        }
        catch (Exception x) when (x is IOException or UnauthorizedAccessException or ArgumentException)
        {
            Log.Exception(x, "saving a picture for the player");
            UIManager.Inst.ToastByID("share_03", ToastDelayType.MiddleDelay);
        }
    }
}
