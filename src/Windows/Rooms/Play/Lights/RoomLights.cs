using System.Numerics;
using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>The place where the lights of the room are served while they are on. The stars that people send fly from here to the seats.</summary>
public sealed class RoomLights : Component
{
    /// <summary>More stars than these at once nobody can tell apart.</summary>
    const int MostFlying = 24, MostOfOne = 5;

    const float Journey = 0.9f, Between = 0.09f, Bend = 140;

    /// <summary>What is said ends above the panel.</summary>
    const float Covered = 250;

    [Bind] readonly SeatGroupView seats = null!;
    [Bind] readonly RoomActivityManager activities = null!;
    [Bind] readonly Node talk = null!;
    [Bind] readonly Node star = null!;

    readonly Stack<Node> resting = [];
    int flying;
    float below;
    RoomLightingGameView? view;

    /// <summary>They went on while the player looked elsewhere. When he is back he sees them, or hears what came of them.</summary>
    NoticeLightingGame? missed;

    /// <summary>Their panel covers the ways beside what is said.</summary>
    public bool IsOpen { get; private set; }

    /// <summary>The panel has come or gone.</summary>
    public Action? Changed { get; set; }

    static RoomData Room => RoomLogic.Inst.LogicData;

    protected override void OnCreated()
    {
        star.SetActive(false);
        below = talk.OffsetMin.Y;
        Follow(EventManager.Inst.OnRoomLightingGameShow, () => Show(Room.roomNoticeLightingGame.Value));
    }

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.JumpChatRoom, _ => Show());
        Hear(EventManager.Inst.OnSeatStars, (seat, count) => Launch(seat, Math.Min(count, MostOfOne)));
        Show();
    }

    void Show() => Show(Room.roomNoticeLightingGame.Value is { Game: { } game } running && game.endedAt > TimeHelper.ServerSeconds ? running : missed);

    /// <summary>A new minute takes the place of the last one.</summary>
    void Show(NoticeLightingGame? notice)
    {
        missed = IsLive ? null : notice;
        if (!IsLive || notice is not { Game: { } game } || game.roomId != Room.roomId || view is { IsDestroyed: false } && view.Game == game.Uuid)
            return;
        UIManager.Inst.CloseUIForms(UIDataMgr.UILightingGameTips);
        if (view is { IsDestroyed: false } last)
        {
            // It gives back its place now: later it would take that of the new one.
            last.Node.SetActive(false);
            last.Node.Destroy();
        }
        view = Templates.Create("Blueprints/UI/Room/RoomLightingGameView", Node)!.GetComponent<RoomLightingGameView>()!;
        view.Tapped = (seat, from) => Launch(seat, 1, from);
        view.Covers = isCovered =>
        {
            talk.OffsetMin = talk.OffsetMin with { Y = below + (isCovered ? Covered : 0) };
            IsOpen = isCovered;
            Changed?.Invoke();
            if (isCovered)
                activities.Fold();
        };
        view.Begin(notice, activities);
    }

    /// <summary>Of two panels only the last one stays open.</summary>
    public void MakeRoom(bool hasPanel)
    {
        if (view is { IsDestroyed: false } lights)
            lights.StepAside(hasPanel);
    }

    void Launch(int seat, int count, Vector2? from = null)
    {
        if (count < 1)
            return;
        Fly(seat, from);
        After(Between, () => Launch(seat, count - 1, from));
    }

    void Fly(int seat, Vector2? from)
    {
        if (flying >= MostFlying || seats.GetSeat(seat) is not { } target)
            return;
        flying++;
        var picture = resting.TryPop(out var rested) ? rested : star.Copy(Node);
        var begin = from ?? Node.LocalToWorld(new((Random.Shared.NextSingle() - 0.5f) * Node.Size.X, -Node.Size.Y / 2));
        var bend = (Random.Shared.NextSingle() * 2 - 1) * Bend * Node.WorldScale.X;
        picture.SetActive(true);
        Tweens.Value(0, 1, Journey, part =>
        {
            picture.Position = Vector2.Lerp(begin, target.Middle, part) + new Vector2(MathF.Sin(part * MathF.PI) * bend, 0);
            picture.Angle = part * 270;
            picture.Scale = new(1 - 0.4f * part);
        }).With(Eases.OutQuad).On(picture).Then(() =>
        {
            picture.SetActive(false);
            resting.Push(picture);
            flying--;
        });
    }
}
