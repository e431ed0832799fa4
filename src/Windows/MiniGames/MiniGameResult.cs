using System.Collections;
using System.Globalization;
using System.Numerics;
using MiniGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>How a puzzle game ended. Its buttons ask first while the server has not said that the score counts.</summary>
public abstract class MiniGameResult : PopupUIBase
{
    [Bind] readonly ScrollText txtScore = null!;
    [Bind] readonly Text title = null!;
    [Bind] readonly Button btnRestart = null!;
    [Bind] readonly Button btnQuit = null!;
    [Bind] readonly Node goEffect = null!;

    protected abstract IMiniGame Game { get; }

    /// <summary>Only blocks tell of a record.</summary>
    protected virtual bool IsRecord => false;

    bool IsOver => Game.Controller?.CurState == MiniGameState.GameOver;

    protected override void InitComponent()
    {
        Bind(btnQuit, OnQuitGame);
        Bind(btnRestart, OnRestartGame);
    }

    public override void Display()
    {
        base.Display();
        title.Key = IsRecord ? "puzzle_record" : "puzzle_well_done";
        Count("score", Game.Windows.FirstPopup, Game.Data.Score);
        Count("operate", Game.Windows.FirstPopup + 1, Game.Data.MoveCount);
        foreach (var part in (Node[])[btnRestart.Node, btnQuit.Node, txtScore.Node, goEffect])
        {
            part.KillTweens();
            part.Scale = Vector2.Zero;
        }
        txtScore.SetTargetDirectly(0);
        StartRoutine(CoShow());
    }

    void Count(string what, int number, long value) => TrackEventManager.TagVisit(number.ToString(CultureInfo.InvariantCulture), Game.Windows.Page, Game.Windows.Page,
        ["popup_name", $"{Game.Windows.Page}_{what}", $"{Game.Windows.Page}_{what}", value.ToString(CultureInfo.InvariantCulture)]);

    IEnumerator CoShow()
    {
        yield return Wait.Seconds(0.2f);
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.EliminationMiniGameResult);
        goEffect.ScaleTo(1, 0.4f).With(Eases.OutBack);
        yield return Wait.Seconds(0.5f);
        txtScore.Node.ScaleTo(1, 0.3f).With(Eases.OutBack);
        txtScore.SetTargetDynamic(Game.Data.Score, false);
        yield return Wait.Seconds(0.7f);
        btnRestart.Node.ScaleTo(1, 0.25f).With(Eases.OutQuad);
        yield return Wait.Seconds(0.1f);
        btnQuit.Node.ScaleTo(1, 0.25f).With(Eases.OutQuad);
    }

    void Click(string button, int number) =>
        TrackEventManager.TagClick(Game.Windows.Page, button, (Game.Windows.FirstClick + number).ToString(CultureInfo.InvariantCulture));

    void OnQuitGame()
    {
        Click("result_out_click", 3);
        IfCounted(Leave);
    }

    void OnRestartGame()
    {
        if (!Game.IsInGame)
            return;
        Click("result_regame_click", 4);
        IfCounted(Again);
    }

    void Leave()
    {
        CloseUIForm();
        UIManager.Inst.CloseUIForms(Game.Windows.Game);
    }

    void Again()
    {
        CloseUIForm();
        Game.Controller!.OnRestart();
    }

    void IfCounted(Action next)
    {
        if (IsOver)
            next();
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UIEndRequestTips, new EndRequestTipsData(SendAgain, next));
    }

    void SendAgain()
    {
        if (Game.IsInGame && !IsOver && !Game.HasEndRequest)
            Game.RequestEndGame();
    }
}

public sealed class UIBlockEliminationResult : MiniGameResult
{
    protected override IMiniGame Game => MiniGame.BlockElimination.BlockEliminationLogic.Inst;

    protected override bool IsRecord => Game.Data.Score > Game.Data.BestBefore;
}

public sealed class UISyntheticFruitsResult : MiniGameResult
{
    protected override IMiniGame Game => SyntheticFruits.SyntheticFruitsLogic.Inst;
}
