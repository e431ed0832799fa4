using System.Collections;
using System.Numerics;
using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>The stop is reached: a tap checks in. Stops that everybody knows have a large card.</summary>
public sealed class UICheckIn : TravelPart, ITouchFilter
{
    const float Timeout = 15, BeforeStamp = 0.25f, BeforeStar = 1.6f, StarFlies = 0.35f, ArrivedTime = 2.6f, AfterStar = 0.2f;
    const int LargeEvery = 5;

    [Bind] readonly Node imgBigSpotBg = null!;
    [Bind] readonly Node imgSmallSpotBg = null!;
    [Bind] readonly Text txtSmallSpot = null!;
    [Bind] readonly Text txtBigSpot = null!;
    [Bind] readonly Node card = null!;
    [Bind("card/view/sight")] readonly Image sight = null!;
    [Bind] readonly Image flag = null!;
    [Bind] readonly Text number = null!;
    [Bind] readonly Node rtForceField = null!;
    [Bind] readonly Node rtParticleGet = null!;
    [Bind("BtnCheckIn")] readonly Button _btnCheckIn = null!;
    [Bind("BtnCheckIn/ani")] readonly Animator _animator = null!;

    bool _isBigSpot;

    /// <summary>The stop that was shown last.</summary>
    SpotConfig? spot;

    public bool IsOpen => WindowMotion.IsShown(Node);

    protected override void OnCreated() => Bind(_btnCheckIn, OnClick);

    /// <summary>Its sheet leaves the head of the screen light, with what can be tapped there.</summary>
    public bool Accepts(Vector2 localPoint) => !Screen.IsInHead(Node.LocalToWorld(localPoint));

    // Coming and going

    public void ShowCheckIn()
    {
        Show(Data.TravelInfo.CurrentSpotId + 1);
        WindowMotion.Show(Node, true, card);
        Screen.Me.PlayAnimation(TravelPlayerAnimationEnum.Idle);
        Screen.CloseAllGamePopup();
        MakeRoom(true);
        Rules.SetStopLoopSlotNext();
    }

    /// <summary>Its prizes are shown.</summary>
    public void OnCheckinResRefresh()
    {
        Data.CheckUpLocalTopRate();
        Screen.Crystals.OnRefreshCoin();
        Screen.Energy.OnRefreshEnergy();
        HideCheckIn();
    }

    public void HideCheckIn()
    {
        WindowMotion.Show(Node, false);
        MakeRoom(false);
    }

    static void MakeRoom(bool isThere)
    {
        Screen.Entries.HideTravelEntry(isThere);
        Screen.Me.ShowPopups(!isThere);
        Screen.Me.ShowTalk(!isThere);
        if (isThere)
            Screen.Machine.Reminder.PauseRemind();
        else
            Screen.Machine.Reminder.PlayRemind();
    }

    // The card

    /// <param name="spotId">Beginning with 1.</param>
    void Show(int spotId)
    {
        if (spotId < 1 || Data.SpotAt(spotId) is not { } here)
            return;
        spot = here;
        card.KillTweens();
        SetCardAlpha(1);
        CardGroup.Interactable = true;
        card.SetActive(true);
        _animator.Play("rest");
        _isBigSpot = (spotId - 1) % LargeEvery == 0 || spot.checkSpotUrl.Length > 0;
        imgBigSpotBg.SetActive(_isBigSpot);
        txtBigSpot.Node.SetActive(_isBigSpot);
        imgSmallSpotBg.SetActive(!_isBigSpot);
        txtSmallSpot.Node.SetActive(!_isBigSpot);
        Reset();
        sight.LoadMark(spot.checkSpotUrl);
        flag.LoadMark(spot.countryImgUrl);
        number.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("travel_stop_number"), spotId);
        if (_isBigSpot)
            txtBigSpot.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("travel_check_in_big"), TravelPlaces.NameOf(spot));
    }

    void OnClick()
    {
        var requests = Rules.WebsocketRequestManager;
        if (requests.HasRequest(WebsocketRequestEnum.CheckIn))
            return;
        requests.AddRequest(WebsocketRequestEnum.CheckIn, Reset, Timeout);
        _btnCheckIn.IsBusy = true;
        VornaTravelLogic.Inst.RequestTravelClock();
        MusicManager.Inst.PlaySoundClip(_isBigSpot ? SoundDefine.TRAVEL_CHECK_IN : SoundDefine.TRAVEL_CHECK_IN_COFFEE);
        TravelSellingPoints.ClickClockIn(Data.TravelInfo.CurrentSpotId + 1);
    }

    public void Reset() => _btnCheckIn.IsBusy = false;

    /// <summary>The card makes room for the stamp, and a star flies to the others.</summary>
    public void ShowCheckinStar()
    {
        rtForceField.Position = rtParticleGet.Position = Screen.Stars.Place;
        _animator.SetTrigger("CheckIn");
        Reset();
        CardGroup.Interactable = false;
        Tweens.Value(1, 0, BeforeStamp, SetCardAlpha).On(card).Then(() => card.SetActive(false));
        if (spot != null)
            PresentStop(spot);
        Screen.StartRoutine(CoShowCheckInStar());
    }

    AlphaGroup CardGroup => card.GetOrAddComponent<AlphaGroup>();

    void SetCardAlpha(float alpha) => CardGroup.Alpha = alpha;

    static void PresentStop(SpotConfig stop) => Screen.Effects.Play("Arrived", ArrivedTime, Vector2.Zero, start: effect =>
    {
        effect.Find<Text>("name")!.Content = TravelPlaces.NameOf(stop);
        effect.Find<Image>("sight")!.LoadMark(stop.checkSpotUrl);
        effect.Find("star")!.MoveWorldTo(Screen.Stars.Place, StarFlies).After(BeforeStar - StarFlies);
    });

    static IEnumerator CoShowCheckInStar()
    {
        yield return Yielders.WaitForSeconds(BeforeStar);
        Screen.Stars.OnRefreshStar();
        yield return Yielders.WaitForSeconds(AfterStar);
        EventMarkAndExecute.MarkEvent(EventMarkAndExecute.StampShown);
    }

    /// <summary>It makes room for a lesson or a prize, and comes back.</summary>
    public void SetAlpha(float alpha)
    {
        var group = Node.Parent!.GetOrAddComponent<AlphaGroup>();
        group.Interactable = alpha > 0;
        WindowMotion.Fade(group, group.Alpha, alpha, WindowMotion.DimTime);
    }
}
