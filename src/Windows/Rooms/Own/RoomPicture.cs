using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>The picture that the owner of a room has chosen for it, on the image beside.</summary>
public sealed class RoomPicture : Component
{
    Image Picture => field ??= GetComponent<Image>()!;

    public void Show(string? url) => Show(url, null);

    /// <param name="other">Shows the same.</param>
    public void Show(string? url, Image? other)
    {
        // Another room's would be taken for this one's until it is there.
        Picture.Sprite = null;
        other?.Sprite = null;
        PictureDownloader.Inst.GetRes(url, ResEnum.RoomPic, Picture, picture =>
        {
            Picture.Sprite = picture.sprite;
            other?.Sprite = picture.sprite;
        });
    }
}
