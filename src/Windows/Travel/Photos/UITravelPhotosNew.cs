using System.Globalization;
using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>The photos of a country.</summary>
public sealed class TravelNationPhotosInfo
{
    public int NationId;
    public int Length;

    /// <summary>So many of them the player has.</summary>
    public int Current;

    public readonly List<SpotConfig> Spots = [];
    public int Index;
    public string NationUrl = "";
}

/// <summary>The player's album: countries in the order of the road, and the photos of each.</summary>
public sealed class UITravelPhotosNew : PopupUIBase
{
    const int NationPageNum = 9, PhotoPageNum = 6, PhotoEvery = 5;
    const float TurnTime = 0.16f, TurnWay = 60;

    [Bind] readonly Text title = null!;
    [Bind] readonly Node goNations = null!;
    [Bind] readonly Node goSpots = null!;
    [Bind] readonly Button btnPrevious = null!;
    [Bind] readonly Button btnNext = null!;
    [Bind] readonly Text txtPage = null!;
    [Bind] readonly Button btnBack = null!;

    readonly Dictionary<int, TravelNationPhotosInfo> nations = [];
    int nationPage = 1, photoPage = 1;
    TravelNationPhotosInfo? selected;

    /// <summary>A page on its way in or out.</summary>
    Tween? sliding;

    static VornaTravelData Data => VornaTravelLogic.Inst.LogicData;

    public static bool HasPhoto(SpotConfig spot) => (spot.spotId - 1) % PhotoEvery == 0;

    public static bool IsReached(SpotConfig spot) => spot.spotId <= Data.TravelInfo.CurrentSpotId;

    int Pages => selected == null ? KestroHelper.LineCount(nations.Count, NationPageNum) : KestroHelper.LineCount(selected.Spots.Count, PhotoPageNum);

    int Page => selected == null ? nationPage : photoPage;

    protected override void InitComponent()
    {
        Bind(btnPrevious, () => Turn(-1));
        Bind(btnNext, () => Turn(1));
        Bind(btnBack, Back);
    }

    protected override void UpdateInfo()
    {
        Arrive();
        selected = null;
        Collect();
        // The page of the latest photo.
        var spot = Math.Max(1, Data.TravelInfo.CurrentSpotId);
        var latest = Data.SpotAt(spot - (spot - 1) % PhotoEvery);
        nationPage = latest != null && nations.TryGetValue(latest.Country, out var nation) ? nation.Index / NationPageNum + 1 : 1;
        Fill();
        TravelSellingPoints.ExpoAlbum();
    }

    void Collect()
    {
        nations.Clear();
        foreach (var spot in Data.SpotConfigs.Where(HasPhoto))
        {
            if (!nations.TryGetValue(spot.Country, out var nation))
                nations[spot.Country] = nation = new TravelNationPhotosInfo { NationId = spot.Country, Index = nations.Count };
            nation.Length++;
            nation.Current += IsReached(spot) ? 1 : 0;
            nation.Spots.Add(spot);
            if (nation.NationUrl.Length == 0)
                nation.NationUrl = spot.countryImgUrl;
        }
    }

    void Fill()
    {
        goNations.SetActive(selected == null);
        goSpots.SetActive(selected != null);
        btnBack.Node.SetActive(selected != null);
        title.Content = selected == null ? LocalizationManager.GetLocalizationData("travel_my_photos") : TravelPlaces.CountryOf(selected.NationId)?.LocalizeName ?? "";
        if (selected is { } nation)
            goSpots.ShowRows([.. nation.Spots.Skip((photoPage - 1) * PhotoPageNum).Take(PhotoPageNum)], (photo, spot) => photo.GetComponent<TravelPhotoItem>()!.LoadData(spot, MarkSeen));
        else
            goNations.ShowRows([.. nations.Values.Skip((nationPage - 1) * NationPageNum).Take(NationPageNum)], (place, country) => place.GetComponent<NationPhotoInfoItem>()!.Load(country, Enter));
        txtPage.Content = Page.ToString(CultureInfo.InvariantCulture);
        (btnPrevious.Interactable, btnNext.Interactable) = (Page > 1, Page < Pages);
    }

    void Enter(int nation)
    {
        if (sliding is { IsOver: false })
            return;
        TravelSellingPoints.ExpoNation(nation);
        Slide(1, () => (selected, photoPage) = (nations.GetValueOrDefault(nation), 1));
    }

    void Back()
    {
        Arrive();
        MarkSeen();
        TravelSellingPoints.ClickNationReturn();
        Slide(-1, () => selected = null);
    }

    void Turn(int by)
    {
        Arrive();
        if (Page + by < 1 || Page + by > Pages)
            return;
        Slide(by, () =>
        {
            if (selected == null)
                nationPage += by;
            else
                photoPage += by;
        });
    }

    /// <summary>The page goes to one side, and the next one comes from the other.</summary>
    void Slide(int by, Action change)
    {
        var leaving = selected == null ? goNations : goSpots;
        sliding = Move(leaving, 0, -by * TurnWay, 1, 0, () =>
        {
            change();
            Fill();
            sliding = Move(selected == null ? goNations : goSpots, by * TurnWay, 0, 0, 1);
        });
    }

    /// <summary>Whoever turns on sooner than the pages slide means the one after the next.</summary>
    void Arrive()
    {
        while (sliding is { IsOver: false } page)
            page.Kill(complete: true);
    }

    static Tween Move(Node page, float from, float to, float alphaFrom, float alphaTo, Action? done = null)
    {
        var (group, place) = (page.GetOrAddComponent<AlphaGroup>(), page.AnchoredPosition);
        return Tweens.Value(0, 1, TurnTime, part =>
        {
            group.Alpha = alphaFrom + (alphaTo - alphaFrom) * part;
            page.AnchoredPosition = place with { X = place.X + from + (to - from) * part };
        }).On(page).Then(() =>
        {
            (page.AnchoredPosition, group.Alpha) = (place, 1);
            done?.Invoke();
        });
    }

    /// <summary>Whatever is new in this country has been seen.</summary>
    void MarkSeen()
    {
        foreach (var spot in selected?.Spots ?? [])
            Data.PhotoUncheckListCache.Remove(spot.spotId);
    }

    protected override void BeforeClose()
    {
        MarkSeen();
        TravelSellingPoints.ClickAlbumClose();
    }
}

/// <summary>A country in the album.</summary>
public sealed class NationPhotoInfoItem : BaseBehaviour
{
    [Bind] readonly TravelSight sight = null!;
    [Bind("sight/veil")] readonly Node veil = null!;
    [Bind] readonly Image flag = null!;
    [Bind] readonly Text txtName = null!;
    [Bind("progress/bar")] readonly Image bar = null!;
    [Bind("progress/text")] readonly Text txtProgress = null!;
    [Bind] readonly RedDotItem mark = null!;

    int nationId;
    Action<int>? enter;

    protected override void OnCreated() => Bind(GetComponent<Button>(), () => enter?.Invoke(nationId));

    public void Load(TravelNationPhotosInfo data, Action<int> callback)
    {
        (nationId, enter) = (data.NationId, callback);
        sight.Show(data.Spots.FindLast(UITravelPhotosNew.IsReached) ?? data.Spots[0], data.Current > 0);
        veil.SetActive(data.Current == 0);
        AssetLoader.GetCountryPic(nationId, flag);
        txtName.Content = TravelPlaces.CountryOf(nationId)?.LocalizeName ?? "";
        bar.FillAmount = (float)data.Current / data.Length;
        bar.Style = data.Current == data.Length ? "bar green" : "bar";
        txtProgress.Content = string.Create(CultureInfo.InvariantCulture, $"{data.Current}/{data.Length}");
        mark.Tag = $"@{nationId}";
    }
}

/// <summary>A photo in the album. Where the player has not been, it is pale.</summary>
public sealed class TravelPhotoItem : BaseBehaviour
{
    [Bind] readonly TravelSight sight = null!;
    [Bind] readonly Text txtName = null!;
    [Bind] readonly Node locked = null!;
    [Bind] readonly RedDotItem mark = null!;

    SpotConfig? config;
    Action? seen;

    protected override void OnCreated() => Bind(GetComponent<Button>(), Open);

    public void LoadData(SpotConfig spot, Action delRedDotAction)
    {
        (config, seen) = (spot, delRedDotAction);
        var isReached = UITravelPhotosNew.IsReached(spot);
        sight.Show(spot, isReached);
        txtName.Content = TravelPlaces.NameOf(spot);
        txtName.Color = StyleSheet.Colour(isReached ? "ink" : "ink-faint");
        locked.SetActive(!isReached);
        GetComponent<Button>()!.Interactable = isReached;
        mark.Tag = $"{spot.spotId}";
    }

    void Open()
    {
        if (config == null || !UITravelPhotosNew.IsReached(config))
            return;
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravelDetailPhoto, new UITravelDetailPhotoData(config));
        seen?.Invoke();
    }
}
