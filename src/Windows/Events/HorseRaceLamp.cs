using System.Globalization;
using System.Numerics;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>Who has won in the prize quiz runs through a window, once for each piece of news.</summary>
public sealed class HorseRaceLamp : BaseBehaviour
{
    const float First = 10, Again = 120, Longest = 120, Beyond = 100;
    const string Apart = "     ";

    /// <summary>By the kind of the prize, from 1 on.</summary>
    static readonly string[] lines = ["turn_table15", "turn_table14", "turn_table17", "turn_table18", "turn_table19", "turn_table16", "turn_table20"];

    [Bind] readonly Node nodeRace = null!;
    [Bind] readonly Text txtMsg = null!;
    [Bind] readonly Node raceMask = null!;
    [Bind] readonly float speed = 250;

    /// <summary>On a slow line the winners are asked for as soon as the game is known.</summary>
    bool awaitsGame;

    protected override void OnEnabled()
    {
        nodeRace.SetActive(false);
        Hear(EventManager.Inst.BroadcastInfoCallBackByGame, ShowWinners);
        Hear(EventManager.Inst.OnPrizeQuizUpdate, _ =>
        {
            if (awaitsGame)
                AskForWinners();
        });
        awaitsGame = false;
        Every(First, Again, AskForWinners);
    }

    void AskForWinners()
    {
        awaitsGame = PrizeQuizLogic.Inst.LogicData.PrizeQuizModel == null;
        TimeLimitedActivitiesLogic.Inst.SendPrizeQuizBroadcastModel();
    }

    void ShowWinners(List<PrizeQuizBroadcastModel> winners) => Show(string.Concat(winners.Select(static winner => Apart + LineOf(winner))));

    static string LineOf(PrizeQuizBroadcastModel winner) => lines.ElementAtOrDefault(winner.rewardType - 1) is { } key
        ? TextFormat.Fill(LocalizationManager.GetLocalizationData(key), Masked(winner.prettyId), winner.name ?? "", winner.rewardCount)
        : "";

    /// <summary>Only the first two and the last two digits are told.</summary>
    public static string Masked(long id)
    {
        var digits = id.ToString(CultureInfo.InvariantCulture);
        return digits.Length <= 4 ? digits : digits[..2] + new string('*', digits.Length - 4) + digits[^2..];
    }

    void Show(string text)
    {
        nodeRace.SetActive(text.Length > 0);
        txtMsg.Node.KillTweens();
        if (text.Length == 0)
            return;
        txtMsg.Content = text;
        var (from, to) = (raceMask.Size.X, -Beyond - txtMsg.PreferredWidth);
        txtMsg.Node.AnchoredPosition = new Vector2(from, 0);
        txtMsg.Node.MoveTo(new Vector2(to, 0), Math.Min(Longest, (from - to) / speed)).With(Eases.Linear).Then(() => nodeRace.SetActive(false));
    }
}
