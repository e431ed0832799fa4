using System.Globalization;
using MiniBetGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>Who has won most in a round, and how much.</summary>
public sealed class GamblingVfxWinner : Component
{
    [Bind] readonly float vfxDuaration = 2.8f;
    [Bind] readonly SimpleVideoPlayer film = null!;
    [Bind] readonly string effect = "";
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly EmojiText.EmojiText txtName = null!;
    [Bind("txtName")] readonly ChatRoom.VIPNameEffect nameEffect = null!;
    [Bind] readonly Text txtWin = null!;

    public void Show(Winner winner)
    {
        Node.KillTweens(complete: true);
        WindowMotion.ShowFor(vfxDuaration, Node);
        Node.SetAsLastSibling();
        film.OnOpenVideoFile(effect);
        head.Show(new MiniBetGame.SeatPlayer { playerInfo = winner.playerInfo });
        txtName.OptimizeName(winner.playerInfo.nikeName, 16);
        nameEffect.ShowEffect(winner.playerInfo.colorfulNickname);
        txtWin.Node.KillTweens();
        Write(0);
        Tweens.Value(0, 1, 0.5f, part => Write(part >= 1 ? winner.Money : (long)(winner.Money * (double)part))).On(txtWin.Node);
        Node.Scale = default;
        Node.ScaleTo(1, 0.35f).With(Eases.OutBack);

        void Write(long won) => txtWin.Content = $"+{won.ToString("N0", CultureInfo.InvariantCulture)}";
    }

    public void Hide() => WindowMotion.Show(Node, false);
}

/// <summary>A film over the table, in which people and sums have their places.</summary>
public abstract class GamblingFilm : Component
{
    [Bind] readonly SimpleVideoPlayer film = null!;

    protected void Play(string effect, float length)
    {
        CancelScheduled();
        WindowMotion.Show(Node, true);
        Node.SetAsLastSibling();
        film.OnOpenVideoFile(effect);
        After(length - WindowMotion.LeaveTime, () => WindowMotion.Show(Node, false));
    }

    /// <summary>Shows something at its moment of the film.</summary>
    protected void Pop(Node node, float from, float until)
    {
        node.Scale = default;
        node.ScaleTo(1, 0.3f).With(Eases.OutBack).After(from);
        After(until, () => node.Scale = default);
    }
}

/// <summary>A new dealer takes the cards.</summary>
public sealed class GamblingNewDealer : GamblingFilm
{
    const float Comes = 0.72f, NameComes = 0.95f, Goes = 2.24f, Length = 2.8f;

    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly Text name = null!;

    public void Show(Common.PlayerInfo dealer)
    {
        Play("Effects/dealer", Length);
        head.Show(new MiniBetGame.SeatPlayer { playerInfo = dealer });
        name.Content = Text.Literal(dealer.nikeName);
        Pop(head.Node, Comes, Goes);
        Pop(name.Node, NameComes, Goes);
    }
}

/// <summary>Who has won most of the jackpot.</summary>
public sealed class GamblingStarPlayer : GamblingFilm
{
    public const float Length = 3.2f;
    const float TitleComes = 1.45f, SumComes = 1.7f, Counts = 0.5f;

    [Bind] readonly Node title = null!;
    [Bind] readonly Node sum = null!;
    [Bind("sum/text")] readonly Text won = null!;
    [Bind] readonly Node who = null!;
    [Bind("who/head")] readonly HeadInfo head = null!;
    [Bind("who/name")] readonly EmojiText.EmojiText txtName = null!;

    public void Show(Winner winner)
    {
        Play("Effects/jackpot", Length);
        head.Show(new MiniBetGame.SeatPlayer { playerInfo = winner.playerInfo });
        txtName.OptimizeName(winner.playerInfo.nikeName, 16);
        Pop(title, TitleComes, Length);
        Pop(sum, SumComes, Length);
        Pop(who, SumComes, Length);
        won.Node.KillTweens();
        Write(0);
        Tweens.Value(0, 1, Counts, Write).After(SumComes).On(won.Node);

        void Write(float part) => won.Content = $"+{(part >= 1 ? winner.Money : (long)(winner.Money * (double)part)).ToString("N0", CultureInfo.InvariantCulture)}";
    }
}
