using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Four colours: the player's own seat shines as long as he holds one, and he can slide from one to the next.</summary>
public sealed class ColourPad : Component
{
    /// <summary>So often the others are told, at most.</summary>
    const int MostPerSecond = 10;

    [Bind] readonly Node colours = null!;

    int held, sent;
    double told, second;

    static int Seat => RoomMicLogic.Inst.LogicData.GetMyUserModel()?.GetMicOrder() ?? -1;

    protected override void OnUpdate()
    {
        var under = Pointer.IsDown ? Find() : 0;
        if (under != held || held > 0 && Clock.Time - told >= 1)
            Hold(under);
    }

    protected override void OnDisabled()
    {
        if (held > 0)
            Hold(0);
    }

    /// <summary>The colour under the finger; 0 for none, also where another window lies over them.</summary>
    int Find() => Pointer.Over is { } over && over.Parent == colours ? over.SiblingIndex + 1 : 0;

    /// <summary>The own seat follows at once. That it is dark again is told in any case.</summary>
    void Hold(int colour)
    {
        for (var index = 0; index < colours.Children.Count; index++)
            colours.Children[index].Scale = new(index + 1 == colour ? 0.88f : 1);
        held = colour;
        told = Clock.Time;
        if (Seat < 0)
            return;
        EventManager.Inst.OnSeatLight.Invoke(Seat, colour);
        if (Clock.Time - second >= 1)
            (second, sent) = (Clock.Time, 0);
        if (colour > 0 && ++sent > MostPerSecond)
            return;
        SeatLights.Shine(Seat, colour);
    }
}
