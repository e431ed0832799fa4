using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>The head and name of a room or person in the ranks by diamonds. A tap opens his card or leads into the room.</summary>
public abstract class DiamondPlaceView : Component
{
    const int AnyCountry = 1;

    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly PlayerName who = null!;
    [Bind] readonly Image country = null!;
    [Bind("number")] readonly Text diamonds = null!;

    DiamondPlace? shown;
    bool isAwaited;

    Node[] Parts => [head.Node, who.Node.Parent!, diamonds.Node.Parent!];

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(Open);

    /// <param name="place">Null while nobody has it.</param>
    public virtual void SetInfo(DiamondPlace? place)
    {
        shown = place;
        if (isAwaited)
        {
            foreach (var part in Parts)
                WindowMotion.Fade(part.GetOrAddComponent<AlphaGroup>(), 0, 1, WindowMotion.DimTime);
        }
        isAwaited = false;
        country.Node.Parent!.SetActive(place is { Person: null });
        diamonds.Content = place == null ? "–" : KestroHelper.ShortSum(place.Diamonds);
        if (place?.Person is { } person)
        {
            head.Show(person);
            who.Show(person);
            return;
        }
        who.Show(place?.Name ?? "–");
        if (place == null)
        {
            head.Show(null);
            return;
        }
        head.Show((int)place.Id, place.Picture);
        AssetLoader.GetCountryPic(PlayerData.Inst.GetCountryData(place.Country, AnyCountry)?.flagUrl, country);
    }

    /// <summary>Before the answer nobody knows whether somebody has it.</summary>
    public void Await()
    {
        SetInfo(null);
        isAwaited = true;
        foreach (var part in Parts)
        {
            part.KillTweens();
            part.GetOrAddComponent<AlphaGroup>().Alpha = 0;
        }
    }

    void Open()
    {
        if (shown is { Person: null })
            UIHelper.EnterChatRoom(shown.Id);
        else if (shown?.Person is { } person)
            global::Game.GameHallMgr.Inst?.GameInfoMgr?.ShowPlayerInfo(new BasicPlayerInfoData
            {
                PlayerId = person.GetIdx(),
                PlayerInfo = person,
                basicInfo = [true, false, true, false, false],
                rModule = ReportModule.GAME,
                PlayerInfoStyle = PlayerInfoStyle.Hall,
            }, false);
    }
}

/// <summary>One of the first three, on his step of the podium.</summary>
public sealed class DiamondTop3 : DiamondPlaceView;

/// <summary>A row of the ranks, and the own place below them.</summary>
public sealed class DiamondRankItem : DiamondPlaceView
{
    const int LastTold = 100;

    [Bind] readonly RankMark mark = null!;

    public override void SetInfo(DiamondPlace? place)
    {
        Node.SetActive(place != null);
        if (place == null)
            return;
        base.SetInfo(place);
        mark.Show(place.Rank, place.Rank < 1 ? "–" : place.Rank > LastTold ? $"{LastTold}+" : null);
    }
}
