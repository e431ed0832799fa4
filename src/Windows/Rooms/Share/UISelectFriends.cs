using GameHall;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Friends who can be ticked, ten at most.</summary>
public sealed class UISelectFriends : Component
{
    public const int MostFriends = 10;

    /// <summary>Choosing somebody forgets whoever was chosen before.</summary>
    [Bind] readonly bool onlyOneSelect;

    [Bind] readonly List view = null!;

    readonly Dictionary<int, PlayerShowInfo> dictSelectPlayers = [];
    List<PlayerShowInfo>? shown;

    public PlayerShowInfo[] selectFriends => [.. dictSelectPlayers.Values];

    public Listeners OnSelectFirendsChanged { get; } = new();

    protected override void OnCreated() =>
        view.Rows(() => shown, static friend => friend.Idx, (ShareRoomRow row, PlayerShowInfo friend) => row.Show(friend, dictSelectPlayers.ContainsKey(friend.Idx), Choose));

    /// <summary>Whoever is gone is not chosen any more.</summary>
    public void Show(List<PlayerShowInfo> friends)
    {
        shown = friends;
        foreach (var gone in dictSelectPlayers.Keys.Except(friends.Select(static friend => friend.Idx)).ToArray())
            dictSelectPlayers.Remove(gone);
        view.Refresh();
    }

    /// <summary>Nobody is chosen yet, and whoever is first stands on top.</summary>
    public void Begin()
    {
        Clear();
        view.Reset();
    }

    public void Clear()
    {
        dictSelectPlayers.Clear();
        view.Refresh();
    }

    void Choose(PlayerShowInfo friend)
    {
        if (!dictSelectPlayers.Remove(friend.Idx) && CanChooseMore())
            dictSelectPlayers[friend.Idx] = friend;
        view.Refresh();
        OnSelectFirendsChanged.Invoke();
    }

    bool CanChooseMore()
    {
        if (onlyOneSelect)
            dictSelectPlayers.Clear();
        if (dictSelectPlayers.Count < MostFriends)
            return true;
        UIManager.Inst.ToastByID("choose_friends_too_much", ToastDelayType.ShortDelay);
        return false;
    }
}

/// <summary>A friend who can be ticked.</summary>
public sealed class ShareRoomRow : Component
{
    [Bind] readonly PlayerDataShow line = null!;
    [Bind("line/end/tick")] readonly Toggle tick = null!;
    [Bind("line/presence")] readonly Image presence = null!;

    PlayerShowInfo friend = null!;
    Action<PlayerShowInfo> choose = null!;

    protected override void OnCreated()
    {
        GetComponent<Button>()!.onClick.Add(() => choose(friend));
        tick.onChanged.Add(_ => choose(friend));
    }

    public void Show(PlayerShowInfo player, bool isChosen, Action<PlayerShowInfo> onChosen)
    {
        (friend, choose) = (player, onChosen);
        Presence.Show(line, presence, player);
        line.GetComponent<Image>()!.Style = isChosen ? "row self" : "row";
        tick.SetWithoutEvent(isChosen);
    }
}
