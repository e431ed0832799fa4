using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>The stretch to the next stop. Between two answers of the server the car drives on by the clock.</summary>
public sealed class TravelInfo
{
    const float MetersToHours = 3.6f;

    /// <summary>The drawn way is so many seconds longer than the true one, so that the car never stands still while the server is asked.</summary>
    const int SecondsBehind = 5;

    /// <summary>Units in a second.</summary>
    public int CurrentSpeed { get; private set; }

    public long CurrentDistance { get; private set; }

    public long TotalDistance { get; private set; } = 1;

    public int CurrentSpotId { get; private set; }

    public int NextSpotId { get; private set; }

    /// <summary>On the clock of this device, which no change of its time touches.</summary>
    public double LastUpdateTime { get; set; }

    public float FakeDistance { get; private set; }

    public float FakeTime { get; private set; }

    public double EndTravelTime { get; private set; }

    public double EnterWaitClockTime { get; private set; }

    public bool IsServeArriving { get; private set; }

    public FlushTravelType CurrentFlushType { get; private set; } = FlushTravelType.ReqTf;

    /// <summary>No stop is left.</summary>
    public bool IsReachTop { get; private set; }

    static double Now => Clock.RealTime;

    public double InferDistance => Math.Min(TotalDistance, CurrentDistance + Math.Max(0, Now - LastUpdateTime) * CurrentSpeed);

    public float InferProgress => (float)(InferDistance / (FakeDistance + TotalDistance));

    /// <summary>While the car drives into the stop.</summary>
    public float FakeProgress => FakeTime <= 0 ? 1 : (float)(((Now - EnterWaitClockTime) / FakeTime * FakeDistance + TotalDistance) / (FakeDistance + TotalDistance));

    public bool IsReachActualDistance => Now >= EndTravelTime;

    public string SpeedInfo => TextFormat.Fill(LocalizationManager.GetLocalizationData("travel_speed"), (int)(CurrentSpeed * MetersToHours));

    public void EnterFakeTime(float fakeDuration) => (FakeTime, EnterWaitClockTime) = (fakeDuration, Now);

    /// <param name="spots">How many stops the road has, 0 while that is not known.</param>
    /// <param name="isArriving">The end of the stretch is being driven; its time stays.</param>
    public void Update(FlushCurrentTravelResponse news, int spots, bool isArriving)
    {
        CurrentSpeed = news.currentSpeed;
        TotalDistance = Math.Max(1, news.endDistance);
        CurrentDistance = Math.Min(news.currentDistance, TotalDistance);
        CurrentSpotId = news.currentSpotId;
        NextSpotId = Math.Max(news.nextSpotId, news.currentSpotId + 1);
        LastUpdateTime = Now;
        IsReachTop = spots > 0 && CurrentSpotId >= spots;
        if (!isArriving)
            EndTravelTime = LastUpdateTime + (CurrentSpeed > 0 ? (double)(TotalDistance - CurrentDistance) / CurrentSpeed : double.MaxValue / 2);
        if (news.flushType is FlushTravelType.LoginTf or FlushTravelType.Clockin or FlushTravelType.TurnSlotmachine)
            FakeDistance = CurrentSpeed * SecondsBehind;
        (CurrentFlushType, IsServeArriving) = (news.flushType, news.Arriving);
    }
}
