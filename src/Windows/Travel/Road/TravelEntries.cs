using Vorna.Engine;

namespace Vorna;

/// <summary>What stands at the edges of the own road, and makes room for the card of a stop.</summary>
public sealed class TravelEntries : TravelPart
{
    const string IsOut = "IsOut", Idle = "Idle", MoveOut = "MoveOut";

    [Bind("left_entry")] readonly Animator leftEntry = null!;
    [Bind("bottom_entry")] readonly Animator bottomEntry = null!;
    [Bind("ActivityGroup")] readonly Animator rightEntry = null!;
    [Bind("EntryMask")] readonly Node entryMask = null!;

    static bool IsAtTop => Data.TravelInfo.IsReachTop;

    /// <summary>Newcomers don't see them yet.</summary>
    public Node Offers => leftEntry.Node;

    /// <summary>Shields and stars stay: they can be seen over the card of a stop.</summary>
    public void HideTravelEntry(bool isOut)
    {
        foreach (var entry in (Animator[])[rightEntry, leftEntry])
            entry.SetBool(IsOut, isOut);
        bottomEntry.SetBool(IsOut, isOut || IsAtTop);
        Block(isOut);
    }

    /// <summary>Nothing here takes a tap.</summary>
    public void Block(bool isBlocked) => entryMask.SetActive(isBlocked);

    /// <summary>There is no way left to be driven.</summary>
    /// <param name="directly">Nobody has seen it yet.</param>
    public void HideWay(bool directly = false)
    {
        if (directly)
            bottomEntry.Play(MoveOut, 1);
        bottomEntry.SetBool(IsOut, true);
    }

    /// <summary>Half of it would look out above the dark reels of a raid.</summary>
    public void ShowWay(bool isThere) => bottomEntry.SetBool(IsOut, !isThere || IsAtTop || Screen.CheckIn.IsOpen);

    public void CheckInUpSortingOrder()
    {
        leftEntry.SetBool(IsOut, false);
        Block(false);
    }

    /// <summary>What stood at the edges before a raid stands there again.</summary>
    public void ReplayShowOrHideCheckInAni()
    {
        foreach (var entry in (Animator[])[rightEntry, leftEntry])
            entry.Play(Idle);
        if (IsAtTop)
            HideWay();
        else
            bottomEntry.Play(Idle);
    }
}
