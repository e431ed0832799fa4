using ChessGame;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>A bubble beside something that matters for the first time. Whoever has seen it never sees it again.</summary>
public abstract class NewModuelTip : BaseBehaviour
{
    const float ShownFor = 10;

    [Bind] protected readonly Node node = null!;
    [Bind] protected readonly AccountAnimationType moduleType;

    protected virtual float Time => ShownFor;

    protected virtual bool IsDue => NewModuelLogic.Inst.IsModuleRemind(moduleType);

    protected override void OnEnabled()
    {
        Hear(EventEnum.NewModuelUpdate, IsActive);
        IsActive();
    }

    /// <summary>What he has no longer before him is told again.</summary>
    protected virtual void IsActive()
    {
        CancelScheduled(nameof(AutoHide));
        WindowMotion.Show(node, IsDue);
        if (WindowMotion.IsShown(node))
            AfterIfSeen(Time, AutoHide);
    }

    protected void AutoHide() => NewModuelLogic.Inst.RequestRemindNewModuel(moduleType);
}

/// <summary>One that waits until its moment has come.</summary>
public abstract class NoticedTip : NewModuelTip
{
    bool isNoticed;

    protected override bool IsDue => isNoticed && base.IsDue;

    protected override void OnEnabled()
    {
        Hear<AccountAnimationType>(EventEnum.NewModuleNotice, Notice);
        base.OnEnabled();
    }

    void Notice(AccountAnimationType type)
    {
        if (type != moduleType)
            return;
        isNoticed = true;
        IsActive();
    }
}

/// <summary>That a throw can be taken back. It comes with the first throw for which that holds: before it, nobody knows what is meant.</summary>
public sealed class UndoTip : NoticedTip
{
    [Bind("node")] readonly Button btnSelf = null!;

    protected override float Time => 3;

    protected override bool IsDue => base.IsDue && LDGameManager.Inst is { isGuide: false, IsWatching: false, RoomInfo.IgnoreUndo: false };

    protected override void OnCreated() => btnSelf.onClick.Add(AutoHide);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        TrackEventManager.TagExpo("3000036", "guidance_undo_bubbles_expo", "battle_pelmar");
    }
}

/// <summary>That a film has paid for a throw.</summary>
public sealed class FirstAdUndoTip : NoticedTip
{
    [Bind("node")] readonly Button btnSelf = null!;

    protected override void OnCreated() => btnSelf.onClick.Add(AutoHide);
}

/// <summary>That the next throw costs diamonds.</summary>
public sealed class FirstCostUndoTip : NoticedTip
{
    [Bind] readonly Button cancel = null!;
    [Bind] readonly Button confirm = null!;
    [Bind] readonly Text txt = null!;

    /// <summary>As long as the throw can be taken back.</summary>
    protected override float Time => LDConfig.rethrowCountTime;

    protected override void OnCreated()
    {
        cancel.onClick.Add(AutoHide);
        confirm.onClick.Add(() =>
        {
            AutoHide();
            EventManager.Inst.UseUndo.Invoke();
        });
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Hear<GamePlayerStatusResponse, int, bool>(EventEnum.PelmarPlayerStatusChange, (status, _, _) =>
        {
            if (status.Idx != PlayerData.Inst.id || status.Status == PlayerTurnStatus.RethrowEnd)
                Leave();
        });
        Hear<ChessMoveResponse>(EventEnum.ChessMoveStart, _ => Leave());
    }

    /// <summary>It lies over the dice of whoever sits there, and offers what is over after the first step.</summary>
    void Leave()
    {
        if (WindowMotion.IsShown(node))
            AutoHide();
    }

    protected override void IsActive()
    {
        txt.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("undo_first_diamond"), LDGameManager.Inst.UndoInfo.undoCost);
        if (!WindowMotion.IsShown(node))
            Surprise.Note(node, isOther: true);
        base.IsActive();
    }
}

/// <summary>That the next game begins by itself, when, and what it costs.</summary>
public sealed class PlayAgainTip : NoticedTip
{
    [Bind] readonly Text txt = null!;

    protected override void OnEnabled()
    {
        Hide();
        base.OnEnabled();
    }

    /// <summary>It counts as seen at once, however soon he goes on.</summary>
    protected override void IsActive()
    {
        if (!IsDue)
            return;
        WindowMotion.Show(node, true);
        CountDown(Game.GameHallMgr.Inst?.MiniModeMgr?.GetCountTime() ?? 0, ShowTime);
        After(Time, Hide);
        AutoHide();
    }

    public void Hide()
    {
        WindowMotion.Show(node, false);
        CancelScheduled();
    }

    void ShowTime(int left)
    {
        var game = LDGameManager.Inst;
        var cost = game.lastGameId == GameID.BINGO ? BingoLogic.Inst.LogicData.LastCost : game.RoomInfo.cost;
        // Whoever came back to his bingo on another device hasn't told this one how many cards he wanted.
        txt.Content = Say(cost > 0 ? "next_game_begins" : "next_round_begins", left, cost);
    }
}
