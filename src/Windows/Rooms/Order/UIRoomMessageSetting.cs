using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>Says who may write in the room. It stays until the room has answered.</summary>
public sealed class UIRoomMessageSetting : PopupUIBase
{
    [Bind] readonly Toggle btn_All = null!;
    [Bind] readonly Toggle btn_OwnerAndController = null!;
    [Bind] readonly Toggle btn_Member = null!;
    [Bind] readonly Toggle btn_AllMute = null!;

    Toggle[] Levels => field ??= [btn_All, btn_OwnerAndController, btn_Member, btn_AllMute];

    protected override void InitComponent()
    {
        foreach (var (level, choice) in Levels.Index())
            Bind(choice, isOn => Choose(level, isOn));
    }

    /// <summary>Somebody else who runs the room may choose too.</summary>
    protected override void RegisterEvents() => Hear(RoomLogic.Inst.LogicData.webRoomInfo, _ => ShowLevel());

    protected override void UpdateInfo() => ShowLevel();

    void ShowLevel()
    {
        var current = RoomLogic.Inst.LogicData.webRoomInfo.Value?.ChatLimitLevel ?? 0;
        foreach (var (level, choice) in Levels.Index())
            choice.SetWithoutEvent(level == current);
    }

    /// <summary>The mark stays where it is until the room agrees.</summary>
    void Choose(int level, bool isOn)
    {
        ShowLevel();
        if (isOn)
            RoomNet.Inst.SendMsg(Enums.Pck.RoomChatSetting, new ChatPermissionSettingReq { Value = level });
    }
}
