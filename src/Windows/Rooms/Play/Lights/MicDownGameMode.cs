using System.Numerics;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>The faces of those who sit there. Each tap sends one a star; they are told once a second.</summary>
public sealed class MicDownGameMode : BaseBehaviour
{
    /// <summary>For one seat in a second.</summary>
    const int MostStars = 10;

    [Bind] readonly Node micPlayers = null!;

    /// <summary>By seat: for whom, and how many taps haven't been sent.</summary>
    readonly Dictionary<int, (long Player, int Count)> dictSendStarCache = [];

    static RoomMicData Seats => RoomMicLogic.Inst.LogicData;

    public Action<int, Vector2>? Tapped { get; set; }

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.OnMicUp, _ => Show());
        Hear(EventManager.Inst.OnMicDown, (seat, _) =>
        {
            Send(seat);
            Show();
        });
        Hear(Seats.m_roomMicType, _ => Show());
        Hear(Seats.micList, _ => Show());
        Show();
        Every(1, 1, SendAll);
    }

    protected override void OnDisabled() => SendAll();

    void Show() => micPlayers.ShowRows([.. Enumerable.Range(0, Seats.GetRoomMicNum())], (node, seat) =>
    {
        var user = Seats.GetUserModelByMic(seat);
        var button = node.Find("face")!.GetComponent<Button>()!;
        button.Node.SetActive(user != null);
        node.Find("free")!.SetActive(user == null);
        var face = button.GetComponentInChildren<HeadInfo>(true)!;
        if (face.PlayerId != (int)(user?.GetUserId() ?? 0))
            Surprise.Note(button.Node);
        face.Show(user);
        Bind(button, () => PlayerSendStar(seat), clear: true);
    });

    void PlayerSendStar(int seat)
    {
        if (Seats.GetUserModelByMic(seat)?.GetUserId() is not { } player)
            return;
        var (before, count) = dictSendStarCache.GetValueOrDefault(seat);
        dictSendStarCache[seat] = (player, before == player ? count + 1 : 1);
        Tapped?.Invoke(seat, Pointer.Position);
    }

    void SendAll()
    {
        foreach (var seat in dictSendStarCache.Keys.ToArray())
            Send(seat);
    }

    void Send(int seat)
    {
        if (dictSendStarCache.Remove(seat, out var stars))
            SeatLights.SendStars(seat, stars.Player, Math.Min(MostStars, stars.Count));
    }
}
