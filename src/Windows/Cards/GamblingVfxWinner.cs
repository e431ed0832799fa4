using System.Globalization;
using MiniBetGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>Who has won most in a round, and how much.</summary>
public sealed class GamblingVfxWinner : Component
{
    [Bind] readonly float vfxDuaration = 2.8f;
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly EmojiText.EmojiText txtName = null!;
    [Bind] readonly Text txtWin = null!;

    public void Show(Winner winner)
    {
        CancelScheduled(nameof(Hide));
        Node.SetActive(true);
        Node.SetAsLastSibling();
        head.Show(new MiniBetGame.SeatPlayer { playerInfo = winner.playerInfo });
        txtName.OptimizeName(winner.playerInfo.nikeName, 16);
        txtWin.Node.KillTweens();
        Write(0);
        Tweens.Value(0, 1, 0.5f, part => Write(part >= 1 ? winner.Money : (long)(winner.Money * (double)part))).After(0.5f).On(txtWin.Node);
        Node.KillTweens();
        Node.Scale = default;
        Node.ScaleTo(1, 0.35f).With(Eases.OutBack);
        After(vfxDuaration, Hide);

        void Write(long won) => txtWin.Content = $"+{won.ToString("N0", CultureInfo.InvariantCulture)}";
    }

    public void Hide()
    {
        CancelScheduled(nameof(Hide));
        Node.SetActive(false);
    }
}

/// <summary>A new dealer takes the cards.</summary>
public sealed class GamblingNewDealer : Component
{
    const float Comes = 0.72f, NameComes = 0.95f, Goes = 2.24f, Length = 2.8f;

    [Bind] readonly SimpleVideoPlayer film = null!;
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly Text name = null!;

    public void Show(Common.PlayerInfo dealer)
    {
        CancelScheduled();
        Node.SetActive(true);
        film.OnOpenVideoFile("Effects/dealer");
        head.Show(new MiniBetGame.SeatPlayer { playerInfo = dealer });
        name.Content = Text.Literal(dealer.nikeName);
        Pop(head.Node, Comes);
        Pop(name.Node, NameComes);
        After(Length, () => Node.SetActive(false));
    }

    void Pop(Node node, float from)
    {
        node.KillTweens();
        node.Scale = default;
        node.ScaleTo(1, 0.3f).With(Eases.OutBack).After(from);
        After(Goes, () => node.Scale = default);
    }
}
