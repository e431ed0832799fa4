using System.Collections;
using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>The player's own road, which moves past his car, and the sights at its stops.</summary>
public sealed class TravelRoad : TravelPart
{
    /// <summary>So wide is what is seen of the road.</summary>
    public const float SceneSize = 1080;

    const float Half = SceneSize / 2, SlowFactor = 1.2f;
    const string spotEnvTexture = "Textures/Travel/place";

    [Bind] readonly Node layer = null!;

    /// <summary>Of one tile.</summary>
    public Node Blueprint { get; set; } = null!;

    TravelLayerInfo[] Layers => field ??= [.. Enumerable.Range(0, (int)TravelLayer.Max).Select(kind => layer.Find($"{(TravelLayer)kind}")!.GetComponent<TravelLayerInfo>()!)];

    TravelLayerInfo Towns => Layers[(int)TravelLayer.Environment];

    public Sprite? AnyTown => Towns.textures is { Length: > 0 } towns ? towns[Random.Shared.Next(towns.Length)] : null;

    // The layers

    public void LoadScene()
    {
        foreach (var part in Layers)
        {
            if (Rules.travelState == TravelState.Traveling)
                part.Renumber();
            part.Load(SceneSize, Blueprint);
        }
    }

    public void UpdateTravelScene(float seconds)
    {
        if (Rules.moveSpeed != 0)
            MoveLayers(Rules.moveSpeed * seconds);
    }

    void MoveLayers(float way)
    {
        foreach (var part in Layers)
            part.X -= way * part.speed;
    }

    // Arriving

    public void OnArriveTravelDestination()
    {
        if (Rules.travelState is not (TravelState.Arriving or TravelState.WaitingClock))
            Screen.StartRoutine(CoGoCheckTarget());
    }

    /// <summary>A tile on which the next stop's sight stands.</summary>
    Node MakeSight(int index, int spotId)
    {
        var tile = Towns.Take(index, Blueprint);
        var place = Pictures.Load(spotEnvTexture)!;
        tile.GetComponent<Image>()!.Sprite = place;
        tile.Size = new(Towns.TileWidth, place.Height);
        LoadSpotCheckRawImg(tile.Find(TravelLayerInfo.Sight)!.GetComponent<Image>(), spotId);
        return tile;
    }

    /// <summary>The road goes on until the sight, which comes next beyond the edge, has reached the middle.</summary>
    IEnumerator CoGoCheckTarget()
    {
        var towns = Towns;
        Rules.travelState = TravelState.Arriving;
        LoadScene();
        var (width, speed) = (towns.TileWidth, Math.Max(Rules.moveSpeed, TravelDefine.BaseSpeedMax / 2));
        var index = (int)MathF.Ceiling((SceneSize - towns.X) / width);
        var sight = MakeSight(index, -1);
        if (towns.loadIdxes.Contains(index))
            towns.Replace(index, sight);
        Rules.moveSpeed = 0;
        var townSpeed = speed * towns.speed;
        var steady = ((width - SceneSize) * 0.5f + width * index + towns.X - Half) / townSpeed;
        var slowing = Half / townSpeed * SlowFactor;
        Data.TravelInfo.EnterFakeTime(steady + slowing);
        for (var time = 0f; time < steady;)
        {
            var seconds = Math.Min(Clock.FrameTime, steady - time);
            time += Clock.FrameTime;
            MoveLayers(speed * seconds);
            yield return null;
        }
        yield return CoSlowdownTarget(slowing, townSpeed, (Half - townSpeed * slowing) * 2 / (slowing * slowing), Half, [.. Layers.Select(static part => part.X)]);
    }

    IEnumerator CoSlowdownTarget(float duration, float speed, float acceleration, float distance, float[] starts)
    {
        var measure = Towns.speed;
        for (var time = 0f; time < duration;)
        {
            yield return null;
            time += Clock.FrameTime;
            Place(speed * time + acceleration * time * time / 2);
        }
        Place(distance);
        Screen.Progress.ShowArrived();
        Screen.Me.PlayAnimation(TravelPlayerAnimationEnum.Idle);
        while (!Rules.isServerCheckCanCheckIn)
            yield return Screen.Await(TravelWait.Arrival);
        Rules.travelState = TravelState.WaitingClock;
        while (Rules.pvpState != TravelPvpState.None || Rules.slotStateMachine.GetCurrentState() is not SlotIdleState || Rules.IsDropping)
        {
            if (Rules.IsDropping)
                yield return Screen.Await(TravelWait.Drops);
            yield return null;
        }
        Screen.CheckIn.ShowCheckIn();

        void Place(float way)
        {
            foreach (var (i, part) in Layers.Index())
                part.X = starts[i] - way * part.speed / measure;
        }
    }

    /// <summary>The car has arrived while nobody looked.</summary>
    public void LoginSetToTravelDestination()
    {
        if (Rules.travelState == TravelState.WaitingClock)
            return;
        StandAt(-1);
        Rules.travelState = TravelState.WaitingClock;
        Screen.Progress.ShowArrived();
        Screen.CheckIn.ShowCheckIn();
    }

    void StandAt(int spotId)
    {
        var towns = Towns;
        towns.Unload();
        towns.objs.Add(MakeSight(0, spotId));
        towns.loadIdxes.Add(0);
        towns.X = (SceneSize - towns.TileWidth) * 0.5f;
        LoadScene();
    }

    /// <summary>The end of the road.</summary>
    public void ReachTop()
    {
        if (Data.SpotConfigs is not [.., var last])
            return;
        Screen.Entries.HideWay();
        StandAt(last.spotId);
        if (Data.TravelInfo.CurrentFlushType == FlushTravelType.Clockin)
            Screen.StartRoutine(CoTellEnd());
    }

    /// <summary>First he sees the last stamp and its prize.</summary>
    static IEnumerator CoTellEnd()
    {
        while (Screen.CheckIn.IsOpen || UIManager.Inst.HasOpenedPopup)
            yield return null;
        UIManager.Inst.MakeToast(TravelWords.Say(TravelWords.Inst.finish), ToastDelayType.LongDelay);
    }

    /// <param name="image">Without one the picture is only fetched ahead.</param>
    /// <param name="spotId">−1 for the next stop.</param>
    public static void LoadSpotCheckRawImg(Image? image, int spotId)
    {
        if (Data.SpotAt(spotId < 0 ? Data.TravelInfo.CurrentSpotId + 1 : spotId) is not { } spot)
            return;
        if (image == null)
        {
            PictureDownloader.Inst.GetRes(spot.checkSpotUrl, ResEnum.Pic, null);
            PictureDownloader.Inst.GetRes(spot.countryImgUrl, ResEnum.Pic, null);
        }
        else if (spot.checkSpotUrl.Length > 0)
        {
            image.LoadUrl(spot.checkSpotUrl);
        }
    }
}
