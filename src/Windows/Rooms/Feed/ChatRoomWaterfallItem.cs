using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>A page of the feed: the room's picture and name, until the room itself is there.</summary>
public sealed class ChatRoomWaterfallItem : Component
{
    [Bind] readonly RawImage back = null!;
    [Bind] readonly RawImage cover = null!;
    [Bind] readonly EmojiText.EmojiText roomName = null!;

    /// <summary>Where the room lies while the player looks into it.</summary>
    [Bind] public readonly Node roomRoot = null!;

    public void Load(int index)
    {
        var cell = RoomWaterfallLogic.Inst.LogicData.GetData(index);
        roomName.Content = cell?.Name ?? "";
        back.Texture = cover.Texture = null;
        if (cell != null)
            PictureDownloader.Inst.GetRes(cell.Image, ResEnum.RoomPic, cover, picture => back.Texture = cover.Texture = picture.texture);
    }
}
