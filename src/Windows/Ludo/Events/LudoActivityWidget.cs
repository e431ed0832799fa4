using System.Numerics;
using ChessGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>The points of an event that the player gathers with captures and arrivals. New ones fly in from where they were earned.</summary>
public sealed class LudoActivityWidget : BaseBehaviour
{
    const float Flight = 0.37f, Swap = 0.2f, Way = 50;

    /// <summary>Where the rounds of a short game take the middle.</summary>
    static readonly Vector2 besideRounds = new(165, -116);

    [Bind] readonly Node nodeBody = null!;
    [Bind] readonly RawImage icon = null!;
    [Bind] readonly RawImage vfxIcon = null!;
    [Bind] readonly Text txtValue = null!;
    [Bind] readonly Text txtNew = null!;
    [Bind] readonly Node vfx = null!;
    [Bind] readonly Node topUp = null!;

    int score;

    static LDGameManager Game => LDGameManager.Inst;

    protected override void OnEnabled()
    {
        txtNew.Node.SetActive(false);
        vfx.SetActive(false);
        Hear<QuickEnterRoomResponse>(EventEnum.PelmarQuickStart, _ => OnRefreshUI());
        Hear<Vector2, LdActivityActionType>(EventEnum.LdActivityActionCheck, OnCheckAction);
        Hear<GameHallV2.GameRankPlayerListResponse>(nameof(MessageTypeV2.GameRankPlayerListCmd), static res =>
        {
            if (res.matchSuccess)
                GameNet.Inst.FlushLdActivityRank();
        });
        Hear<FlushGameRankInfoResponse>(nameof(Command.FlushGamerankinfo), _ => OnRefreshUI());
        OnRefreshUI();
    }

    protected override void OnDisabled() => Stop();

    void Stop()
    {
        vfx.KillTweens();
        txtValue.Node.KillTweens();
        txtNew.Node.KillTweens();
    }

    void OnRefreshUI()
    {
        if (Game.RoomInfo.roomType == RoomType.Gank)
            Node.AnchoredPosition = besideRounds;
        nodeBody.SetActive(Game.GameRankData != null && !Game.IsWatching);
        if (Game.GameRankData is not { } data)
            return;
        score = data.GetScore();
        icon.LoadUrl(data.integralIconUrl, true, 64);
        vfxIcon.LoadUrl(data.integralIconUrl, true, 64);
        ShowScore();
    }

    void ShowScore()
    {
        txtValue.Content = score.ToString();
        txtValue.Node.AnchoredPosition = Vector2.Zero;
        txtValue.Alpha = 1;
        txtNew.Node.SetActive(false);
        topUp.SetActive(Game.GameRankData is { IsTop: true });
    }

    void OnCheckAction(Vector2 position, LdActivityActionType action)
    {
        if (Game.GameRankData is not { IsTop: false } data || !Game.IsLdActivityActionValid(action))
            return;
        Stop();
        ShowScore();
        score = data.AddScore((int)action);
        vfx.Position = position;
        vfx.Scale = Vector2.One;
        vfx.SetActive(true);
        vfx.MoveWorldTo(icon.Node.Position, Flight).With(Eases.OutQuad).After(0.03f);
        vfx.ScaleTo(3, 0.1f).With(Eases.OutQuad).Then(() => vfx.ScaleTo(1, 0.7f).With(Eases.InQuad).After(0.2f).Then(SwapScore));
        (txtNew.Content, txtNew.Alpha) = (score.ToString(), 0);
        txtNew.Node.AnchoredPosition = new Vector2(0, -Way);
        txtNew.Node.SetActive(true);
    }

    void SwapScore()
    {
        vfx.SetActive(false);
        txtValue.Node.MoveTo(new Vector2(0, Way), Swap);
        Tweens.Value(0, 1, Swap, part => (txtNew.Alpha, txtValue.Alpha) = (part, 1 - part)).On(txtValue.Node);
        txtNew.Node.MoveTo(Vector2.Zero, Swap).Then(ShowScore);
    }
}
