/*
 * Measures a ranking of a thousand invented players, once while it scrolls and once while it
 * opens. Both ways go through Open, which enters the hall and hands the page its finished list.
 */
using System.Numerics;
using Game.Hall;
using Game.Proto;
using GameHall;
using Vorna.Engine;

namespace Vorna.Benchmarks;

/// <summary>A long ranking of people whose frames and names move.</summary>
static class Ranks
{
    const int Lines = 1000, FirstMoving = 100_018;

    [Moving("a ranking of 1,000 scrolls", HasNews = true, IsLong = true)]
    static void Scroll(Stage stage)
    {
        Open(stage);
        // The opening is to be over before scrolling is measured; Opening leaves this wait out,
        // because those frames are what it looks for.
        stage.Wait(2);
        var list = UIManager.Inst.GetUI(UIDataMgr.UIRankLegendStar)!.Node.GetComponentInChildren<List>()!;
        stage.EachFrame = () => list.View.Velocity = new Vector2(0, 2500);
    }

    [Measured("a ranking of 1,000 opens")]
    static IEnumerable<Figure> Opening()
    {
        using var stage = new Stage();
        Open(stage);
        return [new Figure("slowest frame", Profiles.Slowest(stage, 3), 50)];
    }

    static void Open(Stage stage)
    {
        Profiles.EnterHall(stage);
        var mode = new RankUIMode(RankBoard.LeagueStar, UIDataMgr.UIRankLegendStar, "legend_star", "rank_stars", "Textures/Emoji/star", H5RuleType.LeagueStarRule, GameProto.GET_UI_DATA_LEAGUESTAR);
        // Points fall as the rank grows: place 1 has 999, place 1,000 has 0. Names take turns with
        // three colourful effects, numbered from 1: place 7 gets 1 + 7 % 3 = 2.
        UIManager.Inst.ShowUIForms(mode.window, new RankPage(mode, Enumerable.Range(1, Lines).Select(static place => new RankItem
        {
            Rank = place,
            winMoneyNew = Lines - place,
            Player = new PlayerShowInfo
            {
                Idx = 5000 + place,
                nikeName = $"Player {place}",
                faceId = FirstMoving,
                Level = 1 + place % 60,
                Country = 1 + place % 20,
                vipLevel2 = place % 4,
                segData = new SegData { segId = 6 },
                useSkinProto = new() { colorfulNickname = 1 + place % 3 },
            },
        }).ToList(), IsWaiting: false));
    }
}
