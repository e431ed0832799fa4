using System.Globalization;
using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>The moment of victory or defeat on the board, between the last arrival and the result. A tap goes on at once.</summary>
public sealed class EndMoment : Component
{
    const float TitleFrom = 0.9f, PrizeFrom = 1.05f, TextTime = 0.3f, Longest = 4.2f;

    /// <summary>When cup or fox leave their film, and the words with them.</summary>
    const float VictoryLeaves = 3.3f, DefeatLeaves = 3.1f;

    /// <summary>The ribbon under the prize is gone as quickly.</summary>
    const float PrizeLeave = 0.16f;

    [Bind] readonly SimpleVideoPlayer film = null!;
    [Bind] readonly Text title = null!;
    [Bind] readonly Text prize = null!;

    /// <summary>How a game is won that ends by its rounds.</summary>
    [Bind] readonly Node reason = null!;
    [Bind] readonly Button skip = null!;

    Action? then;

    public static void Play(Node board, GameResults result, Action then) =>
        Templates.Create("Blueprints/UI/Game/Ludo/EndMoment", board)!.GetComponent<EndMoment>()!.Play(result, then);

    void Play(GameResults result, Action next)
    {
        then = next;
        skip.onClick.Add(End);
        Surprise.Note(skip.Node);
        WindowMotion.Fade(skip.Node.AddComponent<AlphaGroup>(), 0, 1, WindowMotion.DimTime);
        film.VideoEvent = (kind, _) =>
        {
            if (kind == VideoEventType.Started)
                ShowWords(result.isWin ? VictoryLeaves : DefeatLeaves);
            else
                End();
        };
        film.OnOpenVideoFile(result.isWin ? "Effects/victory" : "Effects/defeat");
        title.Key = result.isWin ? "ids_ui_result_win" : "ids_ui_result_loss";
        reason.SetActive(LDGameManager.Inst.GankModeInfo.AreRoundsOver);
        var won = result.isWin ? result.infos.Find(static player => player.info?.fPlayerInfo?.Idx == PlayerData.Inst.id)?.money ?? 0 : 0;
        // The ribbon of the victory names the winner where nothing can be won.
        prize.Node.SetActive(result.isWin);
        prize.Content = won > 0 ? string.Create(CultureInfo.InvariantCulture, $"+{won:N0}") : Text.Literal(PlayerData.Inst.name ?? "");
        title.Node.Scale = reason.Scale = prize.Node.Scale = Vector2.Zero;
        After(Longest, End);
    }

    void ShowWords(float leaves)
    {
        foreach (var (text, from) in ((Node, float)[])[(title.Node, TitleFrom), (reason, TitleFrom), (prize.Node, PrizeFrom)])
            After(from, () => text.ScaleTo(1, TextTime).With(Eases.OutBack));
        After(leaves, () =>
        {
            title.Node.ScaleTo(0, TextTime).With(Eases.InBack);
            reason.ScaleTo(0, TextTime).With(Eases.InBack);
            prize.Node.ScaleTo(0, PrizeLeave).With(Eases.InQuad);
        });
    }

    void End()
    {
        var next = then;
        then = null;
        if (next == null)
            return;
        Node.Destroy();
        // Whoever taps on has not seen yet that the next game lies there, for his stake.
        Surprise.Follow(0, next);
    }
}
