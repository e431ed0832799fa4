using System.Collections;
using System.Globalization;
using System.Numerics;
using Common;
using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

// The road that moves past the car, and the stops.
public sealed partial class UITravel
{
    /// <summary>So wide is what is seen of the road.</summary>
    public const float SceneSize = 1080;

    const float Half = SceneSize / 2, SlowFactor = 1.2f, BeforeStar = 1.6f, ArrivedTime = 2.6f, AfterStar = 0.2f;
    const int LeftHalf = 112, RightHalf = 386;
    const string IsOut = "IsOut", Idle = "Idle", MoveOut = "MoveOut", Fill = "{0:0.00}%";

    [Bind("Layout/Top/node_scene/layer")] readonly Node meLayer = null!;
    [Bind("blueprint")] readonly Node travelBlueprint = null!;
    [Bind] readonly string spotEnvTexture = "Textures/Travel/place";
    [Bind("Layout/Top/node_scene/layer/player")] readonly MeTravelPlayer meTravelPlayer = null!;
    [Bind("TopMask/CheckInMask")] readonly UICheckIn checkIn = null!;
    [Bind("Layout/Top/node_base/left_entry")] readonly Animator leftEntry = null!;
    [Bind("Layout/Top/node_base/top_entry")] readonly Animator topEntry = null!;
    [Bind("Layout/Top/node_base/star_entry")] readonly Animator starEntry = null!;
    [Bind("Layout/Top/node_base/bottom_entry")] readonly Animator bottomEntry = null!;
    [Bind("Layout/Top/node_base/ActivityGroup")] readonly Animator rightEntry = null!;
    [Bind("Layout/Top/node_base/ActivityGroup")] readonly TravelActivityGroup activityGroup = null!;
    [Bind("Layout/Top/node_base/EntryMask")] readonly Node entryMask = null!;
    [Bind("Layout/Top/node_base/bottom_entry/node_progress")] readonly Slider travelProgress = null!;
    [Bind("Layout/Top/node_base/bottom_entry/node_start/Text")] readonly Text txtCurrentTravelLevel = null!;
    [Bind("Layout/Top/node_base/bottom_entry/node_end/Text")] readonly Text txtNextTravelLevel = null!;
    [Bind("Layout/Top/node_base/bottom_entry/percent/txt_progress")] readonly Text txtTravelProgress = null!;
    [Bind("Layout/Top/node_base/bottom_entry/node_speed/txt_speed")] readonly Text txtSpeed = null!;
    [Bind("Layout/Top/node_base/bottom_entry/node_speed/txt_speed")] readonly Animator txtSpeedAnimator = null!;

    TravelLayerInfo[] travelLayers = [];

    public TravelActivityGroup ActivityGroup => activityGroup;

    TravelLayerInfo Towns => travelLayers[(int)TravelLayer.Environment];

    bool IsAtTop => Data.TravelInfo.IsReachTop;

    void InitJourney()
    {
        travelLayers = [.. Enumerable.Range(0, (int)TravelLayer.Max).Select(layer => meLayer.Find($"{(TravelLayer)layer}")!.GetComponent<TravelLayerInfo>()!)];
        travelProgress.Value = 0;
    }

    // The layers

    public (int First, int Last) GetCurrentNeedLayerIndex(int layer) => travelLayers[layer].Need(SceneSize);

    public void LoadScene()
    {
        foreach (var layer in travelLayers)
        {
            if (travelController.travelState == TravelState.Traveling)
                layer.Renumber();
            layer.Load(SceneSize, travelBlueprint);
        }
    }

    public void UnloadAllLayerImg(int layer) => travelLayers[layer].Unload();

    public Node LoadLayerImg(int index, TravelLayerInfo layer) => layer.Make(index, travelBlueprint);

    public static void ReplaceNearbyLayerImg(TravelLayerInfo layer, int index, Node tile) => layer.Replace(index, tile);

    public void UpdateTravelScene(float seconds)
    {
        if (travelController.moveSpeed != 0)
            MoveLayers(travelController.moveSpeed * seconds);
    }

    void MoveLayers(float way)
    {
        foreach (var layer in travelLayers)
            layer.X -= way * layer.speed;
    }

    // How far it is

    static string Percent(float part) => string.Format(CultureInfo.InvariantCulture, Fill, Math.Min(part * 100, 100));

    /// <summary>On that half of the bar where the rider is not.</summary>
    void ShowPercent(float part)
    {
        txtTravelProgress.Content = Percent(part);
        txtTravelProgress.Node.Parent!.AnchoredPosition = new Vector2(part < 0.5f ? RightHalf : LeftHalf, 0);
    }

    public void UpdateTravelProgress(bool writeText)
    {
        var journey = Data.TravelInfo;
        var part = travelController.travelState switch
        {
            TravelState.Arriving => Math.Max(travelProgress.Value, Math.Min(journey.FakeProgress, 1)),
            TravelState.Traveling => journey.InferProgress == 0 ? 0 : Math.Max(journey.InferProgress, travelProgress.Value),
            _ => -1,
        };
        if (part < 0)
            return;
        travelProgress.Value = part;
        if (writeText)
            ShowPercent(part);
    }

    public void UpdateTravelInfo(float progress, long currentDistance, TravelInfo journey, bool loginPush, bool restart)
    {
        if (restart)
            travelProgress.Value = 0;
        var part = currentDistance == 0 ? 0 : Math.Max(progress, travelProgress.Value);
        UpdateSpeed(loginPush);
        travelProgress.Value = part;
        ShowPercent(loginPush ? journey.InferProgress : part);
        txtCurrentTravelLevel.Content = journey.CurrentSpotId.ToString(CultureInfo.InvariantCulture);
        txtNextTravelLevel.Content = journey.NextSpotId.ToString(CultureInfo.InvariantCulture);
    }

    public void UpdateSpeed(bool loginPush)
    {
        var speed = Data.TravelInfo.SpeedInfo;
        if (speed == txtSpeed.Content || meTravelPlayer.IsAboutToBeHit)
            return;
        txtSpeed.Content = speed;
        if (!loginPush)
            txtSpeedAnimator.SetTrigger("Trigger");
    }

    // Arriving

    public void OnArriveTravelDestination()
    {
        if (travelController.travelState is not (TravelState.Arriving or TravelState.WaitingClock))
            StartRoutine(CoGoCheckTarget());
    }

    /// <summary>A tile on which the next stop's sight stands.</summary>
    Node MakeSight(int index, int spotId)
    {
        var tile = Towns.Take(index, travelBlueprint);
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
        travelController.travelState = TravelState.Arriving;
        LoadScene();
        var (width, speed) = (towns.TileWidth, Math.Max(travelController.moveSpeed, TravelDefine.BaseSpeedMax / 2));
        var index = (int)MathF.Ceiling((SceneSize - towns.X) / width);
        var sight = MakeSight(index, -1);
        if (towns.loadIdxes.Contains(index))
            ReplaceNearbyLayerImg(towns, index, sight);
        travelController.moveSpeed = 0;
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
        yield return CoSlowdownTarget(slowing, townSpeed, (Half - townSpeed * slowing) * 2 / (slowing * slowing), Half, [.. travelLayers.Select(static layer => layer.X)]);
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
        travelProgress.Value = 1;
        ShowPercent(1);
        PlayMePlayerAnimation(TravelPlayerAnimationEnum.Idle);
        while (!travelController.isServerCheckCanCheckIn)
            yield return Await(TravelWait.Arrival);
        travelController.travelState = TravelState.WaitingClock;
        while (travelController.pvpState != TravelPvpState.None || travelController.slotStateMachine.GetCurrentState() is not SlotIdleState || travelController.IsDropping)
        {
            if (travelController.IsDropping)
                yield return Await(TravelWait.Drops);
            yield return null;
        }
        ShowCheckIn();

        void Place(float way)
        {
            foreach (var (i, layer) in travelLayers.Index())
                layer.X = starts[i] - way * layer.speed / measure;
        }
    }

    /// <summary>The car has arrived while nobody looked.</summary>
    public void LoginSetToTravelDestination()
    {
        if (travelController.travelState == TravelState.WaitingClock)
            return;
        StandAt(-1);
        travelController.travelState = TravelState.WaitingClock;
        travelProgress.Value = 1;
        ShowPercent(1);
        ShowCheckIn();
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
        bottomEntry.SetBool(IsOut, true);
        StandAt(last.spotId);
        if (Data.TravelInfo.CurrentFlushType is FlushTravelType.LoginTf or FlushTravelType.Clockin)
            UIManager.Inst.MakeToast(TravelWords.Say(TravelWords.Inst.finish), ToastDelayType.LongDelay);
    }

    /// <param name="image">Without one the picture is only fetched ahead.</param>
    /// <param name="spotId">−1 for the next stop.</param>
    public void LoadSpotCheckRawImg(Image? image, int spotId)
    {
        if (Data.SpotAt(spotId < 0 ? Data.TravelInfo.CurrentSpotId + 1 : spotId) is not { checkSpotUrl.Length: > 0 } spot)
            return;
        if (image == null)
            PictureDownloader.Inst.GetRes(spot.checkSpotUrl, ResEnum.Pic, null);
        else
            image.LoadUrl(spot.checkSpotUrl);
    }

    void SetCountry(FlushCurrentTravelResponse news)
    {
        if (Data.SpotConfigs.Count > 0)
            meTravelPlayer.SetTalkCountry(Data.SpotAt(news.currentSpotId)?.Country ?? -1);
    }

    // Checking in

    public void ShowCheckIn()
    {
        checkIn.Node.SetActive(true);
        checkIn.Show(Data.TravelInfo.CurrentSpotId + 1);
        PlayMePlayerAnimation(TravelPlayerAnimationEnum.Idle);
        meTravelPlayer.ShowPopups(false);
        CloseAllGamePopup();
        HideTravelEntry(true);
        travelController.SetStopLoopSlotNext();
        machine.Reminder.PauseRemind();
        meTravelPlayer.ShowTalk(false);
    }

    public void HideCheckIn()
    {
        checkIn.Node.SetActive(false);
        HideTravelEntry(false);
        meTravelPlayer.ShowPopups(true);
        machine.Reminder.PlayRemind();
        meTravelPlayer.ShowTalk(true);
    }

    public void HideTravelEntry(bool isOut)
    {
        foreach (var entry in (Animator[])[rightEntry, leftEntry])
            entry.SetBool(IsOut, isOut);
        // Shields and stars can be seen over the card of a stop.
        foreach (var entry in (Animator[])[topEntry, starEntry])
            entry.SetBool(IsOut, false);
        bottomEntry.SetBool(IsOut, isOut || IsAtTop);
        entryMask.SetActive(isOut);
    }

    public void ConfirmCheckIn() => checkIn.ConfirmCheckIn();

    public void ResetCheckIn() => checkIn.Reset();

    public void SetCheckInAlpha(float alpha) => checkIn.SetAlpha(alpha);

    public void CheckInUpSortingOrder()
    {
        foreach (var entry in (Animator[])[topEntry, starEntry, leftEntry])
            entry.SetBool(IsOut, false);
        entryMask.SetActive(false);
    }

    public void ShowCheckinStar(Action done)
    {
        ShowStarEntryDirectly();
        checkIn.SetParticlePos(rtStar.Position);
        checkIn.PlayCheckInEffect();
        if (checkIn.Spot is { } spot)
            PresentStop(spot);
        StartRoutine(CoShowCheckInStar(done));
    }

    void PresentStop(SpotConfig spot) => effects.Play("Arrived", ArrivedTime, Vector2.Zero, start: effect =>
    {
        effect.Find<Text>("name")!.Content = TravelPlaces.NameOf(spot);
        var sight = effect.Find<Image>("sight")!;
        sight.Node.SetActive(spot.checkSpotUrl.Length > 0);
        if (spot.checkSpotUrl.Length > 0)
            sight.LoadUrl(spot.checkSpotUrl);
    });

    IEnumerator CoShowCheckInStar(Action done)
    {
        yield return Yielders.WaitForSeconds(BeforeStar);
        OnRefreshStar();
        yield return Yielders.WaitForSeconds(AfterStar);
        HideStarEntryDirectly();
        done();
    }

    public void ShowStarEntryDirectly()
    {
        starEntry.Play(Idle);
        starEntry.SetBool(IsOut, false);
    }

    public void HideStarEntryDirectly()
    {
        starEntry.Play(MoveOut);
        starEntry.SetBool(IsOut, true);
    }

    public void OnCheckinResRefresh(ClockInResponse reply)
    {
        Data.CheckUpLocalTopRate();
        OnRefreshCoin();
        OnRefreshEnergy();
        HideCheckIn();
    }

    public void ContinueTravel()
    {
        HideCheckIn();
        PlayMePlayerAnimation(TravelPlayerAnimationEnum.Run);
    }

    /// <summary>What stood at the edges before a raid stands there again.</summary>
    public void ReplayShowOrHideCheckInAni()
    {
        if (checkIn.Node.ActiveSelf)
            return;
        foreach (var entry in (Animator[])[rightEntry, leftEntry, topEntry, starEntry])
            entry.Play(Idle);
        if (IsAtTop)
            bottomEntry.SetBool(IsOut, true);
        else
            bottomEntry.Play(Idle);
    }

    // The own car

    public void PlayMePlayerAnimation(TravelPlayerAnimationEnum animation) => meTravelPlayer.PlayAnimation(animation);

    public void InitMePlayerSkeleton() => PlayMePlayerAnimation(
        travelController.travelState is TravelState.Traveling or TravelState.Arriving && !IsAtTop ? TravelPlayerAnimationEnum.Run : TravelPlayerAnimationEnum.Idle);

    public void CheckCarResFirstTime() => meTravelPlayer.PreloadCarBundle(Data.TravelCarLv, () =>
    {
        if (!IsDestroyed)
            ShowOwnCar();
    });

    void ShowOwnCar()
    {
        meTravelPlayer.SetAnimationCarLv(-1);
        meTravelPlayer.SetFaultLv(-1);
        InitMePlayerSkeleton();
    }

    public void UpdateCarState()
    {
        if (meTravelPlayer.IsAboutToBeHit)
            return;
        ShowOffers();
        meTravelPlayer.UpdateCarState();
    }

    void RefreshMyTravel()
    {
        meTravelPlayer.SetFaultLv(-1);
        InitMePlayerSkeleton();
        UpdateTravelScene(Clock.FrameTime);
        LoadScene();
    }
}
