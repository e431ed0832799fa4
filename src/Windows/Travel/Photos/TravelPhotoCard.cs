using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>A photo of a stop: its sight, the day, and who was there in which car.</summary>
public sealed class TravelPhotoCard : BaseBehaviour
{
    const int LongestName = 20;

    [Bind] readonly TravelSight sight = null!;
    [Bind] readonly DisplayTravelPlayer car = null!;
    [Bind] readonly Node date = null!;
    [Bind] readonly Text txtDate = null!;
    [Bind] readonly Text txtSpot = null!;
    [Bind] readonly Image flag = null!;
    [Bind] readonly Text txtCountry = null!;
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly Text txtName = null!;
    [Bind] readonly Text txtId = null!;

    SpotConfig? shown;

    protected override void OnEnabled() => Hear<SpotSignedInTimeResponse>(MessageTypeV2.SpotSignedInTimeCmd, OnLoadTime);

    public void Show(SpotConfig spot)
    {
        shown = spot;
        sight.Show(spot, true);
        txtSpot.Content = TravelPlaces.NameOf(spot);
        var country = TravelPlaces.CountryOf(spot.Country);
        flag.Node.SetActive(country != null);
        txtCountry.Content = country?.LocalizeName ?? "";
        if (country != null)
            AssetLoader.GetCountryPic(spot.Country, flag);
        head.ShowMe();
        txtName.Content = Text.Literal(KestroHelper.OptimizeName(PlayerData.Inst.name, LongestName));
        txtId.Content = $"ID: {PlayerData.Inst.m_prettyID}";
        var known = VornaTravelLogic.Inst.LogicData.Visits.GetValueOrDefault(spot.spotId);
        date.SetActive(known?.signedInTime > 0);
        car.Node.SetActive(known != null);
        if (known != null)
            ShowVisit(known);
        VornaTravelLogic.Inst.SpotSignedInTimeRequest(spot.spotId);
    }

    /// <summary>The day, and the car of that day, only the server knows at first.</summary>
    void OnLoadTime(SpotSignedInTimeResponse reply)
    {
        if (reply.spotSignedInTimes.FirstOrDefault() is { } visit && visit.spotId == shown?.spotId)
            ShowVisit(visit);
    }

    void ShowVisit(SpotSignedInTime visit)
    {
        WindowMotion.Show(date, visit.signedInTime > 0);
        txtDate.Content = TimeHelper.OwnDateTime(visit.signedInTime / 1000, "yyyy-MM-dd");
        WindowMotion.Show(car.Node, true);
        car.Load(visit.carLevel, null);
    }
}

/// <summary>A photo of the album.</summary>
public sealed class UITravelDetailPhoto : PopupUIBase, IOpensWith<UITravelDetailPhotoData>
{
    [Bind] readonly TravelPhotoCard card = null!;

    Action? closed;

    public void Display(UITravelDetailPhotoData data)
    {
        closed = data.Callback;
        card.Show(data.Config);
        TravelSellingPoints.ExpoClockInPicture(data.Config.spotId);
        TravelSellingPoints.ExpoPicture(data.Config.spotId);
    }

    protected override void BeforeClose()
    {
        var call = closed;
        closed = null;
        call?.Invoke();
    }
}

/// <summary>A photo that the player has just got. It flies into the menu, where the album is.</summary>
public sealed class UITravelAutoCloseDetailPhoto : BaseAutoClosePopup, IOpensWith<UITravelAutoCloseDetailPhotoData>
{
    const float FlyTime = 0.583f, Small = 0.05f;

    [Bind] readonly TravelPhotoCard card = null!;

    bool isFlying;

    public void Display(UITravelAutoCloseDetailPhotoData data)
    {
        SetFlying(false);
        card.Node.KillTweens();
        (card.Node.AnchoredPosition, card.Node.Scale) = (System.Numerics.Vector2.Zero, System.Numerics.Vector2.One);
        if (data.Config != null)
            card.Show(data.Config);
        ShowAutoClose(data.Duration, data.Callback);
    }

    protected override void OnClickOK()
    {
        if (isFlying)
            return;
        SetFlying(true);
        // It grows small first, or it would leave the screen on its way.
        card.Node.ScaleTo(Small, FlyTime).With(Eases.OutQuad);
        card.Node.MoveWorldTo(UITravel.Current?.GetMenuPos ?? card.Node.Position, FlyTime).With(Eases.InQuad).Then(Surprise.Following(base.OnClickOK)!);
    }

    /// <summary>It would fly below the button that has sent it away.</summary>
    void SetFlying(bool flies)
    {
        isFlying = flies;
        btnOk!.Node.SetActive(!flies);
        txtCountdown.Node.SetActive(!flies);
    }
}
