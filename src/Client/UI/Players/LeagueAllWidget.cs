using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>A player's league: cup, name, and the stars of the highest one. It belongs to the template "Widgets/League".</summary>
public sealed class LeagueAllWidget : Component
{
    const int FirstLevel = 4, Leagues = 6, MedalPlaces = 3;

    [Bind] readonly LeagueMark m_cup = null!;
    [Bind] readonly Text title = null!;
    [Bind] readonly Node m_star = null!;
    [Bind("m_star/m_starNum")] readonly Text m_starNum = null!;

    /// <summary>The cup of those who have not reached the leagues.</summary>
    [Bind] readonly Node m_noleague = null!;

    /// <summary>Worn medals take the place of the name.</summary>
    [Bind] readonly Image[] m_rawMedal = [];

    int playerId;

    public void Show(IPlayerInfo player)
    {
        playerId = player.GetIdx();
        RefreshLeague(player.GetSegId(), player.GetStarNum(), player.GetLevel());
    }

    public void RefreshLeague(int segId, int star, int level)
    {
        var plays = level >= FirstLevel;
        var league = segId is >= 1 and <= Leagues ? segId : 1;
        m_noleague.SetActive(!plays);
        m_cup.Show(plays ? league : 0);
        title.Key = plays ? Vars.GetSegLangKey(league) : "league_none";
        m_star.SetActive(plays && league == Leagues && star > 0);
        m_starNum.Content = star.ToString(CultureInfo.InvariantCulture);
        ShowMedals();
    }

    void ShowMedals()
    {
        var worn = GameData.Inst.GetPlayerWearedMedalInfo(playerId)?.wearedMedalInfoes ?? [];
        title.Node.SetActive(worn.Count == 0);
        for (var place = 0; place < Math.Min(MedalPlaces, m_rawMedal.Length); place++)
        {
            var (image, medal) = (m_rawMedal[place], worn.Find(medal => medal.Site == place + 1));
            image.Node.SetActive(medal != null);
            if (medal == null)
                continue;
            image.Sprite = AssetLoader.GetDefaultMedal(DefaultMedalType.Small) is { } usual ? new Sprite(usual) : null;
            image.LoadInPlace(medal.smallUrl, ResEnum.Medal);
        }
    }
}
