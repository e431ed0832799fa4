using Vorna;
using Web;

namespace ChatRoom;

/// <summary>The waves that the player can have round his head while he speaks.</summary>
public sealed class MicRippleData
{
    const long Fresh = 300;

    public readonly BindProperty<List<RoomBadge>> rippleList = new();

    /// <summary>Those in use, and those that he looks at.</summary>
    public readonly BindProperty<long> currentMicRipple = new(), selectMicRipple = new();

    /// <summary>They have just ended.</summary>
    public readonly BindProperty<RoomBadge> expiredMicRipple = new();

    public long RequestTime;

    public bool IsTimeout() => !TimeHelper.IsRecent(RequestTime, Fresh);
}

/// <inheritdoc cref="MicRippleData"/>
public sealed class MicRippleLogic : SingletonLogic<MicRippleLogic, MicRippleData>
{
    static RoomData Room => RoomLogic.Inst.LogicData;

    public void Set(RespRoomMicWave? data)
    {
        LogicData.RequestTime = TimeHelper.ServerSeconds;
        if (data == null)
            return;
        if (LogicData.selectMicRipple.Value == 0)
            LogicData.selectMicRipple.SilentValue = data.CurrentMicwaveId;
        LogicData.currentMicRipple.SilentValue = data.CurrentMicwaveId;
        LogicData.rippleList.ForceValue = data.Lists;
        if (data.ExpiredMicwave == null)
            return;
        LogicData.expiredMicRipple.Value = data.ExpiredMicwave;
        LogicData.currentMicRipple.ForceUpdate();
        Room.userModel.Value?.SetMicWave((int)data.CurrentMicwaveId);
        RoomMicLogic.Inst.LogicData.GetUserModelByUid(PlayerData.Inst.id)?.micRipple.Value = (int)data.CurrentMicwaveId;
    }

    public void UpdateCurrentID(long currentMicwaveId)
    {
        LogicData.selectMicRipple.Value = currentMicwaveId;
        LogicData.currentMicRipple.Value = currentMicwaveId;
        Room.userModel.Value?.SetMicWave((int)currentMicwaveId);
    }
}
