using ChatRoom;
using Vorna.Engine;

namespace Vorna;

/// <summary>The room in which the player still is while he does something else: back into it, or out of it.</summary>
public sealed class UIRoomMinify : BaseUI
{
    [Bind] readonly Button back = null!;
    [Bind] readonly Button leave = null!;
    [Bind] readonly RawImage cover = null!;
    [Bind] readonly Text count = null!;

    static RoomData Room => RoomLogic.Inst.LogicData;

    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.Fixed, UIFormShowMode.Normal, UIFormLucenyType.None);

    protected override void InitComponent()
    {
        Bind(back, UIHelper.RecoverChatRoom);
        Bind(leave, () => UIHelper.ExitChatRoom(false, true, true, true, LeaveRoomReason.Null));
    }

    protected override void RegisterEvents()
    {
        EventManager.Inst.QuitRoomMinify += CloseUIForm;
        Room.onlineCnt.OnValueChanged += ShowCount;
    }

    protected override void RemoveEvents()
    {
        EventManager.Inst.QuitRoomMinify -= CloseUIForm;
        Room.onlineCnt.OnValueChanged -= ShowCount;
    }

    public override void Display(object? arg)
    {
        base.Display(arg);
        Room.roomIsMinify = true;
        ShowCount(Room.onlineCnt.Value);
        PictureDownloader.Inst.GetRes(Room.roomModel.Value?.GetRoomImage(), ResEnum.Pic, cover.Node, picture => cover.Texture = picture.texture);
    }

    void ShowCount(int online) => count.Content = $"{online:N0}";
}
