using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Where people sit in pairs, a heart lights up between two who sit side by side.</summary>
public sealed class SeatBondEffect : BaseBehaviour
{
    [Bind] readonly SeatGroupView seats = null!;
    [Bind] readonly Node heart = null!;

    /// <summary>One for each pair.</summary>
    readonly List<Node> effects = [];

    static RoomMicData Seats => RoomMicLogic.Inst.LogicData;

    protected override void OnCreated() => effects.Add(heart);

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.OnMicUp, _ => Refresh());
        Hear(EventManager.Inst.OnMicDown, (_, _) => Refresh());
        Hear(EventManager.Inst.JumpChatRoom, _ => Refresh());
        Hear(Seats.m_roomMicType, _ => Refresh());
        Hear(Seats.micList, _ => Refresh());
        After(0, Refresh);
    }

    static bool CheckBond(int micIndex) => Seats.GetUserModelByMic(micIndex) != null && Seats.GetUserModelByMic(micIndex ^ 1) != null;

    public void Refresh()
    {
        var pairs = Seats.GetCurRoomMicType() == RoomMicType.Recreation ? Seats.GetRoomMicNum() / 2 : 0;
        while (effects.Count < pairs)
            effects.Add(heart.Copy(Node));
        foreach (var (pair, effect) in effects.Index())
        {
            var isLit = pair < pairs && CheckBond(2 * pair);
            if (isLit && seats.GetSeat(2 * pair) is { } left && seats.GetSeat(2 * pair + 1) is { } right)
                effect.Position = (PlaceOf(left) + PlaceOf(right)) / 2;
            effect.SetActive(isLit);
        }
    }

    static System.Numerics.Vector2 PlaceOf(SeatPlayer seat) => seat.Node.LocalToWorld(seat.Node.Rect.Centre);
}
