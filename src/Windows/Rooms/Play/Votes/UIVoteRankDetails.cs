using System.Globalization;
using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>How a vote has ended.</summary>
public sealed class UIVoteRankDetails : PopupUIBase, IOpensWith<NotifyEndVote>
{
    /// <summary>So many lines are seen at once, each with the gap below it.</summary>
    const int Seen = 6;
    const float Step = 150;

    [Bind("Panel")] readonly Node panel = null!;
    [Bind] readonly List view = null!;
    [Bind] readonly Text text_sum = null!;

    NotifyEndVote res = new();
    float full;

    protected override void InitComponent()
    {
        full = panel.Size.Y;
        view.Rows(() => res.Users, static user => user.userId, (VoteRow row, VoteRankUser user, int index) =>
        {
            row.Show(user, res.Users[0].Score, user.Score.ToString("N0", CultureInfo.InvariantCulture));
            row.GetComponent<Image>()!.Style = index == 0 ? "row self" : "row";
        });
    }

    public void Display(NotifyEndVote result)
    {
        res = result;
        text_sum.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("vote_sum"), result.Users.Sum(static user => (long)user.Score).ToString("N0", CultureInfo.InvariantCulture));
        panel.Size = panel.Size with { Y = full - Step * Math.Max(0, Seen - Math.Max(1, result.Users.Count)) };
        view.Refresh(fromTop: true);
    }
}
