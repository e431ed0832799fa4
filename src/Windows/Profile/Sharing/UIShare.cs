using Vorna.Engine;

namespace Vorna;

/// <summary>Shares the words that its opener brings, with a picture if the server has one for them.</summary>
public sealed class UIShare : PopupUIBase, IOpensWith<ShareInfo?>
{
    [Bind] readonly Button facebookButton = null!;
    [Bind] readonly Button whatAppsButton = null!;
    [Bind] readonly Button ohterButton = null!;
    [Bind] readonly Image imgShare = null!;
    [Bind] readonly Text txtShare = null!;

    ShareInfo? shareInfo;
    string _shareImagePath = "";

    protected override void InitComponent()
    {
        Bind(facebookButton, () => Share(null));
        Bind(whatAppsButton, () => Share(null));
        Bind(ohterButton, () => Share(_shareImagePath));
    }

    public void Display(ShareInfo? arg)
    {
        shareInfo = arg;
        txtShare.Content = shareInfo?.shareText ?? "";
        LoadPicture();
    }

    protected override void BeforeClose()
    {
        base.BeforeClose();
        imgShare.Sprite = null;
        _shareImagePath = "";
    }

    void LoadPicture()
    {
        _shareImagePath = "";
        imgShare.Node.SetActive(false);
        if (shareInfo is not { showImage: true, imageShareType: not 0 } info || GameData.Inst.ShareConfigs?.Find(config => config.shareId == info.imageShareType) is not { } config)
            return;
        PictureDownloader.Inst.GetRes(config.imageUrl, ResEnum.Share, imgShare, picture =>
        {
            _shareImagePath = picture.saveUrl;
            imgShare.Show(picture.sprite);
        });
    }

    void Share(string? picture)
    {
        if (shareInfo is { } info)
            Sharing.Share(info.shareText, picture, info.shareCallback);
    }
}
