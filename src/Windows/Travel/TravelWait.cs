namespace Vorna;

/// <summary>
/// Who waits for whom on the travel screen. Much wants to happen there at once, so every wait stands here, each with an end: a lost answer or a picture that
/// does not come never stops the journey.
/// <code>
/// who waits                           for what                                  at most
/// the reels                           the spin's answer                         as long as one can come, then the spin is none
/// what the reels have dropped         the reels                                 they always stop
/// the reels that turn by themselves   drops, raids, the prize of a contest      3 s, see below, 10 s
/// the car at a stop                   the server, which has to see it there     5 s, then it is asked again
/// the check-in                        reels, drops, a raid                      drops 3 s; a raid ends by its own time
/// a raid                              the player's tap                          600 s of the server
/// the tap                             the server                                as long as it can answer, then he may tap again
/// the curtain before a raid           the other one's car                       5 s, then he walks
/// the hint to take revenge            the list of those who owe one             as long as the raid
/// the road after a check-in           the prize's window                        it closes by itself
/// windows that open by themselves     each other                                the next spin ends them all
/// the whole screen at its beginning   what the player has, the road, the cars   30 s, then the line is opened again
/// </code>
/// </summary>
public sealed record TravelWait(float AtMost, Func<UITravel, bool> IsOver, Action<UITravel>? Late = null)
{
    /// <summary>The line knows sooner that no answer will come; none is silent for so long.</summary>
    public static readonly TravelWait Spin = new(15, static screen => screen.Controller.HasSlotResult || screen.Controller.SlotError, static screen => screen.Controller.SetSlotError());

    public static readonly TravelWait Arrival = new(5, static screen => screen.Controller.isServerCheckCanCheckIn, static _ => VornaTravelLogic.Inst.RequestTravelInfo());

    /// <summary>Only the drops have a time: the reels stop by themselves, and so does a raid.</summary>
    public static readonly TravelWait Drops = new(3, static screen => !screen.Controller.IsDropping, static screen => screen.Controller.ResetTempState());

    public static readonly TravelWait OtherCar = new(5, static screen => screen.Curtain.Arriving is not { State: TravelResLoadState.Loading }, static screen => screen.Curtain.Arriving!.State = TravelResLoadState.Error);
}
