using System.Numerics;
using Common;
using Vorna.Engine;

namespace Vorna;

/// <summary>The stop is reached: a tap checks in. Stops that everybody knows have a large card.</summary>
public sealed class UICheckIn : BaseBehaviour
{
    const float Timeout = 15;
    const int LargeEvery = 5;

    [Bind] readonly Node imgBigSpotBg = null!;
    [Bind] readonly Node imgSmallSpotBg = null!;
    [Bind] readonly Text txtSmallSpot = null!;
    [Bind] readonly Text txtBigSpot = null!;
    [Bind] readonly Node rtForceField = null!;
    [Bind] readonly Node rtParticleGet = null!;
    [Bind("BtnCheckIn")] readonly Button _btnCheckIn = null!;
    [Bind("BtnCheckIn/ani")] readonly Animator _animator = null!;

    bool _isBigSpot;

    static VornaTravelData Data => VornaTravelLogic.Inst.LogicData;

    protected override void OnCreated() => Bind(_btnCheckIn, OnClick);

    /// <param name="spotId">Beginning with 1.</param>
    public void Show(int spotId)
    {
        if (spotId < 1 || Data.SpotAt(spotId) is not { } spot)
            return;
        _isBigSpot = (spotId - 1) % LargeEvery == 0 || spot.checkSpotUrl.Length > 0;
        imgBigSpotBg.SetActive(_isBigSpot);
        txtBigSpot.Node.SetActive(_isBigSpot);
        imgSmallSpotBg.SetActive(!_isBigSpot);
        txtSmallSpot.Node.SetActive(!_isBigSpot);
        Reset();
        if (_isBigSpot)
            txtBigSpot.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("travel_check_in_big"), TravelPlaces.NameOf(spot));
    }

    void OnClick()
    {
        if (UITravel.Current?.Controller.WebsocketRequestManager is not { } requests || requests.HasRequest(WebsocketRequestEnum.CheckIn))
            return;
        requests.AddRequest(WebsocketRequestEnum.CheckIn, Reset, Timeout);
        _btnCheckIn.Interactable = false;
        VornaTravelLogic.Inst.RequestTravelClock();
        MusicManager.Inst.PlaySoundClip(_isBigSpot ? SoundDefine.TRAVEL_CHECK_IN : SoundDefine.TRAVEL_CHECK_IN_COFFEE);
        TravelSellingPoints.ClickClockIn(Data.TravelInfo.CurrentSpotId + 1);
    }

    public void Reset() => _btnCheckIn.Interactable = true;

    public void ConfirmCheckIn() => _btnCheckIn.Interactable = false;

    /// <summary>Where the stars come from.</summary>
    public void SetParticlePos(Vector2 position) => rtForceField.Position = rtParticleGet.Position = position;

    public void PlayCheckInEffect() => _animator.SetTrigger("CheckIn");

    public Vector2 GetCheckBtnPos => _btnCheckIn.Node.Position;

    public void SetAlpha(float alpha)
    {
        var group = Node.GetOrAddComponent<AlphaGroup>();
        (group.Alpha, group.Interactable) = (alpha, alpha > 0);
    }
}
