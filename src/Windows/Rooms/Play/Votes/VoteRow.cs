using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>Somebody in the ranking of a vote: his place, and how far he is behind the first.</summary>
public sealed class VoteRow : Component
{
    const float GrowTime = 0.3f;

    static readonly string[] colours = ["saffron", "lagoon", "rose", "stone"];

    [Bind] readonly RankMark rank = null!;
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly EmojiText.EmojiText nickname = null!;
    [Bind] readonly Image bar = null!;
    [Bind] readonly Text text_num = null!;

    float share;

    protected override void OnEnabled()
    {
        bar.Node.AnchorMax = bar.Node.AnchorMax with { X = 0 };
        Grow();
        WindowMotion.Fade(Node.GetOrAddComponent<AlphaGroup>(), 0, 1, WindowMotion.DimTime);
    }

    public void Show(VoteRankUser user, int best, string score)
    {
        rank.Show(user.Rank);
        head.Show((int)user.userId, user.headPhoto, user.headStyle);
        nickname.OptimizeName(user.nickName ?? "", 16, maxWidth: 400);
        bar.Fill = colours[Math.Clamp(user.Rank - 1, 0, colours.Length - 1)];
        share = best == 0 ? 0 : (float)user.Score / best;
        Grow();
        text_num.Content = score;
    }

    void Grow()
    {
        bar.Node.KillTweens();
        Tweens.Value(bar.Node.AnchorMax.X, share, GrowTime, end => bar.Node.AnchorMax = bar.Node.AnchorMax with { X = end }).On(bar.Node);
    }
}
