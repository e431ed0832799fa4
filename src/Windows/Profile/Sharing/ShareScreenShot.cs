using System.Globalization;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>Shows a card to share, and makes a file of it.</summary>
public sealed class ShareScreenShot : Component
{
    const int Quality = 50;

    static readonly TimeSpan KeptFor = TimeSpan.FromDays(7);

    [Bind] readonly Node parent = null!;

    Node? m_uiBaseShare;

    static string Folder => Path.Combine(Device.PersistentDataPath, nameof(ResEnum.Share));

    static UIData? CardOf(ShareType type) => type switch
    {
        ShareType.LevelUp => UIDataMgr.UILevelUpShare,
        ShareType.Win => UIDataMgr.UIWinShare,
        ShareType.LeagueStar => UIDataMgr.UIRankShare,
        ShareType.Gobal => UIDataMgr.UIGlobalShare,
        ShareType.Amusement => UIDataMgr.UIAmusementShare,
        ShareType.League => UIDataMgr.UILeagueShare,
        _ => null,
    };

    /// <summary>False when there is nothing to picture.</summary>
    public bool OnMessageRecieve(ShareType shareType)
    {
        m_uiBaseShare?.Destroy();
        m_uiBaseShare = CardOf(shareType) is { } card ? SceneNodeAgent.Instantiate(parent, card.path, Node) : null;
        m_uiBaseShare?.GetComponent<UIBaseShare>()?.Init();
        return m_uiBaseShare != null;
    }

    /// <summary>
    /// Where the picture lies; nothing when there is none, or no room for it. The card is only written down here; its pixels come beside the frames,
    /// so that whatever is celebrated goes on.
    /// </summary>
    public async Task<string> ScreenShot()
    {
        if (m_uiBaseShare == null)
            return "";
        using var card = Painter.Record(m_uiBaseShare);
        var size = new SKSizeI((int)m_uiBaseShare.Size.X, (int)m_uiBaseShare.Size.Y);
        var folder = Folder;
        return await Workers.Run(() => Save(card, size, folder));
    }

    static string Save(SKPicture card, SKSizeI size, string place)
    {
        try
        {
            using var picture = SKImage.FromPicture(card, size);
            using var jpeg = picture.Encode(SKEncodedImageFormat.Jpeg, Quality);
            var folder = Directory.CreateDirectory(place);
            foreach (var old in folder.EnumerateFiles().Where(static file => Device.Clock.GetUtcNow() - file.LastWriteTimeUtc > KeptFor))
                Guard.Run(old.Name, old.Delete);
            var path = Path.Combine(folder.FullName, $"share{Device.Clock.GetLocalNow().ToString("yyyyMMddHHmmssffff", CultureInfo.InvariantCulture)}.jpg");
            File.WriteAllBytes(path, jpeg.ToArray());
            return path;
        }
        catch (Exception x) when (x is IOException or UnauthorizedAccessException)
        {
            Log.Exception(x, "saving a picture to share");
            return "";
        }
    }
}
