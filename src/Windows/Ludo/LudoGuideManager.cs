using System.Collections;
using ChessGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// Leads through the scripted first game. Nothing is sent: after each tap the board is told what a server would tell it of that move.
/// </summary>
public sealed class LudoGuideManager : BaseBehaviour
{
    /// <summary>The piece that walks.</summary>
    const int Walker = 3;

    const float ThrowTime = 1.1f, EndPause = 1, LongestMove = 6;

    static readonly string[] exposures = ["1", "2", "3", "4", "", "5", "", "", "6"];

    /// <summary>What happens when the thing of each step has been tapped.</summary>
    static readonly Act[] script =
    [
        new(),
        new(ChessMapArea.Red, 5) { Throw = 5 },
        new(ChessMapArea.Red, 10, 5),
        new() { Throw = 3 },
        new(ChessMapArea.Red, 13, 3, Hit: 5),
        new(ChessMapArea.Green, 16, LDConfig.fightAward, Hit: 6, Combo: 2),
        new(ChessMapArea.Blue, 2, LDConfig.fightAward, Hit: 7, Combo: 3),
        new(ChessMapArea.Red, -5, LDConfig.fightAward),
        new(ChessMapArea.Red, LDConfig.ServerArrivePos, 3),
    ];

    GuideSteps steps = null!;

    /// <param name="Steps">How far the piece walks; 0 when it comes out of its corner, or stays.</param>
    /// <param name="Hit">The piece that it captures.</param>
    readonly record struct Act(ChessMapArea Area, int Cell, int Steps = 0, int Hit = 0, int Combo = 0)
    {
        /// <summary>What both dice show.</summary>
        public int Throw { get; init; }

        public bool HasMove => Cell != 0;
    }

    static Piece? Piece => PieceManager.Inst?.GetChessById(Walker);

    protected override void OnEnabled() => Hear(EventManager.Inst.LudoGuidePress, LudoGuidePress);

    protected override void OnDestroyed() => LDGameManager.Inst?.isGuide = false;

    public void Begin(Queue<LudoGuideConfig> guides)
    {
        steps = new GuideSteps(guides, GuideGameMode.PELMAR);
        ShowGuideDatas();
    }

    void ShowGuideDatas()
    {
        if (!steps.ShowNext())
            Expose("3000035", "7");
    }

    void LudoGuidePress(int step)
    {
        if (step < 0 || step >= script.Length)
            return;
        GuideSteps.Clear(hasResult: script[step] != default);
        StartRoutine(GoOn(step));
        Track(step);
    }

    /// <summary>The lesson goes on, also when the board fails to show what a step does.</summary>
    IEnumerator GoOn(int step)
    {
        yield return StartRoutine(Play(step));
        yield return Wait.Seconds(step + 1 < script.Length ? steps.Pause : EndPause);
        ShowGuideDatas();
    }

    IEnumerator Play(int step)
    {
        var act = script[step];
        if (act.Throw > 0)
        {
            DiceManager.Inst?.RotateToDiceNet(LDConfig.MyselfSitId, PlayerData.Inst.id, act.Throw, act.Throw);
            yield return Wait.Seconds(ThrowTime);
        }
        if (act.HasMove)
        {
            Move(act);
            yield return Wait.Frame;
            var end = Clock.Time + LongestMove;
            yield return Wait.While(() => Piece is { Moves.IsMoving: true } && Clock.Time < end);
        }
        if (act.Combo > 0)
            EventManager.Invoke(EventEnum.PlayPelmarCombo, act.Combo);
        if (act.Hit > 0)
        {
            PieceManager.Inst?.ShowPieceEmoji(Walker, false);
            yield return Wait.Seconds(LDConfig.HitTime);
            DiceManager.Inst?.ShowAddDice(LDConfig.MyselfSitId, LDConfig.fightAward);
        }
        if (step + 1 < script.Length)
            Offer(script[step + 1]);
    }

    static void Move(Act act) => EventManager.Invoke(EventEnum.ChessMoveStart, new ChessMoveResponse
    {
        chessId = Walker,
        Area = act.Area,
        gridPosition = act.Cell,
        Type = ChessMoveType.MoveNormal,
        fightId = act.Hit,
    });

    /// <summary>The board shows what can be done now: the dice wait, or the piece says how far it can go.</summary>
    static void Offer(Act next)
    {
        if (next.Throw > 0)
        {
            DiceManager.Inst?.ActiveDice(LDConfig.MyselfSitId);
            // The guide has a hand of its own.
            DiceManager.Inst?.SetArrowStatus(LDConfig.MyselfSitId, false);
            return;
        }
        EventManager.Invoke(EventEnum.PelmarUpdateMoveList, new GameChessCanMoveListResponse
        {
            Items = [new ChessMoveItem { chessId = Walker, Area = next.Area, gridPosition = next.Cell, Num = next.Steps }],
        });
    }

    // What the statistics are told

    static void Track(int step)
    {
        if (exposures[step].Length > 0)
            Expose($"{3000028 + int.Parse(exposures[step])}", exposures[step]);
        if (step > 0)
            TrackEventManager.PostGuideImmediately("game_guide_pelmar", "btn_name", script[step].Throw > 0 ? $"guide_{step}_throw_dice" : $"guide_{step}_move_token", "btn_id", $"10030{step}");
    }

    static void Expose(string id, string bubble) => TrackEventManager.PostEventImmediately((int)TrackEventType.EXPO, id, $"guidance_beginner_step{bubble}_bubbles_expo",
        "page_name", "battle_pelmar", "version", GameData.Inst.Version, "code", $"{GameDefine.buildVersion}");
}
