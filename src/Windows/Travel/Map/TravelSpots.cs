using System.Globalization;
using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>A stop on the map.</summary>
public abstract class BaseTravelSpot : BaseBehaviour
{
    [Bind] readonly Image disc = null!;
    [Bind] readonly Text txtIndex = null!;
    [Bind] readonly MapLocationContainer location = null!;

    /// <summary>Where the way round the world ends.</summary>
    [Bind] readonly Node rtEndContainer = null!;

    protected int Index { get; private set; }

    protected bool IsReached { get; private set; }

    protected SpotConfig? Config => VornaTravelLogic.Inst.LogicData.SpotAt(Index + 1);

    /// <summary>How far below the page's upper edge it lies.</summary>
    public float GetTopY => -Node.AnchoredPosition.Y;

    protected override void OnCreated() => Bind(disc.Node.GetComponent<Button>(), OnClick);

    /// <param name="visitedIdx">Where the player stands, −1 before the first stop.</param>
    public void LoadData(int currentIdx, int visitedIdx, UITravelMap.SpotFriendInfo? friendInfo)
    {
        (Index, IsReached) = (currentIdx, visitedIdx >= currentIdx);
        txtIndex.Content = (currentIdx + 1).ToString(CultureInfo.InvariantCulture);
        disc.Style = visitedIdx == currentIdx ? "btn green" : IsReached ? "btn saffron" : "stop";
        txtIndex.Color = IsReached ? SkiaSharp.SKColors.White : StyleSheet.Colour("stone-ink");
        rtEndContainer.SetActive(currentIdx == VornaTravelLogic.Inst.LogicData.SpotConfigs.Count - 1);
        location.Load(friendInfo);
        if (friendInfo != null)
            Node.SetAsLastSibling();
    }

    /// <summary>The town and its country.</summary>
    protected string Place => Config is { } spot ? $"{TravelPlaces.NameOf(spot)} · {TravelPlaces.CountryOf(spot.Country)?.LocalizeName}" : "";

    protected abstract void OnClick();
}

/// <summary>A plain one: it tells its name.</summary>
public sealed class TravelSpot : BaseTravelSpot
{
    protected override void OnClick() => UIManager.Inst.MakeToast(Place);
}

/// <summary>One with a photo. Whoever has been there sees it; for all others it tells what waits there.</summary>
public sealed class TravelSceneSpot : BaseTravelSpot
{
    protected override void OnClick()
    {
        if (Config is not { } spot)
            return;
        if (IsReached)
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UITravelDetailPhoto, new UITravelDetailPhotoData(spot));
            return;
        }
        TravelSellingPoints.ClickSpotAward(Index + 1);
        if (spot.commonRewards.Count == 0)
            UIManager.Inst.MakeToast(Place);
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UIUnpackInfo, new UnpackInfo
            {
                title = Place,
                anchored = Node.Position,
                size = Node.Size,
                rewards = [.. spot.commonRewards.OrderByDescending(static reward => reward.specialReward).Select(static reward => new RewardConfig { type = (int)reward.Type, imgUrl = reward.imgUrl, count = (int)reward.Num })],
            });
    }
}

/// <summary>Who stands at a stop: one face, and how many they are.</summary>
public sealed class MapLocationContainer : BaseBehaviour
{
    const float Large = 1.6f;

    [Bind] readonly Image pin = null!;
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly Node goMoreLocation = null!;
    [Bind("goMoreLocation/text")] readonly Text number = null!;

    public void Load(UITravelMap.SpotFriendInfo? info)
    {
        Node.SetActive(info is { Count: > 0 });
        if (info is not { Count: > 0 })
            return;
        Node.Scale = new System.Numerics.Vector2(info.IsMe ? Large : 1);
        pin.Sprite = Pictures.Load(info.IsMe ? "Textures/Travel/pin-me" : "Textures/Travel/pin");
        head.Show(info.Info);
        goMoreLocation.SetActive(info.Count > 1);
        number.Content = info.Count.ToString(CultureInfo.InvariantCulture);
    }
}
