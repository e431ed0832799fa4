using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Shows pictures by their address. The node is hidden until its picture has come.</summary>
public static class RawImageExtension
{
    /// <summary>Nothing is seen there, nor what is still on its way for whoever had the place before.</summary>
    public static void Hide(this Graphic place)
    {
        place.AwaitNothing();
        place.Node.SetActive(false);
    }

    /// <summary>With its own size when a size of −1 is asked for, else with its longer side in that size.</summary>
    public static void LoadUrl(this RawImage image, string? url, bool isSetNativeSize = false, float size = -1, Action<bool>? onFinish = null, ResEnum type = ResEnum.Pic)
    {
        image.Node.SetActive(false);
        PictureDownloader.Inst.GetRes(url, type, image, entry =>
        {
            if (entry.IsNull)
                return;
            image.Show(entry.texture, isSetNativeSize, size);
            onFinish?.Invoke(true);
        }, () => onFinish?.Invoke(false));
    }

    /// <summary>What stands there is seen until its picture has come.</summary>
    public static void LoadInPlace(this RawImage image, string? url, ResEnum kind) =>
        PictureDownloader.Inst.GetRes(url, kind, image, entry => image.Texture = entry.texture);

    static void Show(this RawImage image, Texture? texture, bool isSetNativeSize, float size)
    {
        image.UvRect = new Rect(0, 0, 1, 1);
        image.Texture = texture;
        if (isSetNativeSize && size == -1)
            image.SetNativeSize();
        else if (isSetNativeSize)
            KestroHelper.SetClampSize(image, size);
        image.Node.SetActive(true);
    }

    /// <summary>The largest size of the shown picture that has room.</summary>
    public static Vector2 FitInto(this RawImage image, Vector2 room) =>
        image.PreferredSize is { X: > 0, Y: > 0 } size ? size * Math.Min(room.X / size.X, room.Y / size.Y) : room;

    public static void LoadUrlHeight(this RawImage image, string? url, float height, Action? onLoadedFinished = null)
    {
        image.Node.SetActive(false);
        PictureDownloader.Inst.GetRes(url, ResEnum.Pic, image, entry =>
        {
            image.Texture = entry.texture;
            KestroHelper.SetNativeHeight(image, height);
            image.Node.SetActive(true);
            onLoadedFinished?.Invoke();
        });
    }

    /// <summary>The picture of a reward.</summary>
    public static void Load(this RawImage image, string? url, LocalAssetType type, bool isSetNativeSize = false, float size = -1, Action<bool>? onFinished = null)
    {
        image.Hide();
        Util.LoadRewardIcon(url, type, asset =>
        {
            if (asset != null)
                image.Show(asset.texture ?? asset.sprite?.Texture, isSetNativeSize, size);
            onFinished?.Invoke(asset != null);
        }, image);
    }

    /// <inheritdoc cref="ImageExtension.LoadGift"/>
    public static void LoadGift(this RawImage image, long id, Action<bool>? onFinish = null)
    {
        image.Node.SetActive(false);
        AssetBundleManager.Inst.LoadAssetBundle<CRGiftBundle>((int)id, image, bundle =>
        {
            image.Texture = bundle.PictureFor(LanguageManager.Inst.LangID);
            image.Node.SetActive(image.Texture != null);
            onFinish?.Invoke(image.Texture != null);
        }, _ => onFinish?.Invoke(false));
    }

    /// <summary>By its address, or a packaged one when it has none.</summary>
    public static void LoadAsset(this RawImage image, string? url, LocalAssetType type, bool isSetNativeSize = false, float width = -1, Action<bool>? onFinished = null)
    {
        if (string.IsNullOrEmpty(url))
            image.Load(url, type, isSetNativeSize, width, onFinished);
        else
            image.LoadUrl(url, isSetNativeSize, width, onFinished);
    }

    public static void SizeSetting(this RawImage image, NativeSizeSetting? setting)
    {
        if (setting?.type == NativeSizeType.Width)
            KestroHelper.SetNativeWidth(image, setting.width);
        else if (setting?.type == NativeSizeType.Default)
            image.SetNativeSize();
    }

    /// <summary>Shows a sprite in the width that the image has.</summary>
    public static void RawImageSet(this RawImage? image, Sprite? sprite)
    {
        if (image == null || sprite == null)
            return;
        var (texture, area) = (sprite.Texture, sprite.Area);
        image.Texture = texture;
        image.UvRect = new Rect(
            (float)area.Left / texture.Width, 1 - (float)area.Bottom / texture.Height, (float)area.Width / texture.Width, (float)area.Height / texture.Height);
        image.Node.Size = image.Node.Size with { Y = image.Node.Size.X * area.Height / area.Width };
    }
}

/// <inheritdoc cref="RawImageExtension"/>
public static class ImageExtension
{
    public static void LoadUrl(this Image image, string? url, bool isSetNativeSize = false, float width = 0, Action<bool>? onFinish = null)
    {
        image.AwaitNothing();
        if (string.IsNullOrEmpty(url))
            return;
        image.Node.SetActive(false);
        PictureDownloader.Inst.GetRes(url, ResEnum.Pic, image, entry =>
        {
            image.Sprite = entry.sprite;
            if (isSetNativeSize && width > 0)
                KestroHelper.SetNativeWidth(image, width);
            else if (isSetNativeSize)
                image.SetNativeSize();
            image.Node.SetActive(true);
            onFinish?.Invoke(true);
        }, () => onFinish?.Invoke(false));
    }

    /// <inheritdoc cref="RawImageExtension.LoadInPlace"/>
    public static void LoadInPlace(this Image image, string? url, ResEnum kind) =>
        PictureDownloader.Inst.GetRes(url, kind, image, entry => image.Sprite = entry.sprite);

    /// <summary>Shows what is at hand.</summary>
    public static void Show(this Image image, Sprite? picture)
    {
        image.Sprite = picture;
        image.Node.SetActive(true);
    }

    /// <summary>For what only some of many have, such as a mark: without an address nothing is seen.</summary>
    public static void LoadMark(this Image image, string? url)
    {
        image.Hide();
        image.LoadUrl(url);
    }

    /// <summary>A gift or a vehicle of the chat rooms, in the player's language.</summary>
    public static void LoadGift(this Image image, long id)
    {
        image.Sprite = null;
        AssetBundleManager.Inst.LoadAssetBundle<CRGiftBundle>((int)id, image, bundle =>
        {
            if (bundle.PictureFor(LanguageManager.Inst.LangID) is { } loaded)
                image.Sprite = new Sprite(loaded);
        });
    }

    /// <summary>A size of 0 keeps the image's own, −1 takes the picture's.</summary>
    public static void LoadRewardIcon(this Image image, string? url, LocalAssetType type, float nativeSize = 0, Action<bool>? onFinished = null)
    {
        image.Hide();
        Util.LoadRewardIcon(url, type, asset =>
        {
            if (asset != null)
            {
                image.Sprite = asset.sprite;
                if (nativeSize == -1)
                    image.SetNativeSize();
                else if (nativeSize != 0)
                    KestroHelper.SetClampSize(image, nativeSize);
                image.Node.SetActive(true);
            }
            onFinished?.Invoke(asset != null);
        }, image);
    }

    public static void Load(this Image image, Common.ItemType itemType)
    {
        image.Hide();
        Util.Load(itemType, image.Show);
    }

    public static void SizeSetting(this Image image, NativeSizeSetting? setting)
    {
        if (setting == null)
            return;
        if (setting.type == NativeSizeType.Width)
            KestroHelper.SetNativeWidth(image, setting.width);
        else
            image.SetNativeSize();
        if (setting.type == NativeSizeType.Scale)
            image.Node.Scale = new Vector2(setting.scaleValue);
    }

    public static void LoadGiftGradeSprite(this Image image, Web.GiftExhibitionCls grade, bool isPlayerInfoUI, int themeId)
    {
        var number = (int)grade is 0 or 1 ? isPlayerInfoUI && themeId <= 0 ? 0 : 1 : (int)grade;
        image.Sprite = AssetLoader.LoadAtlasSprite(AtlasName.GiftGrade, $"GiftGrade_{number}", image);
    }
}
