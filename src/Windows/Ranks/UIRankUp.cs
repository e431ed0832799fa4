using Vorna.Engine;

namespace Vorna;

/// <summary>A season of the league has ended. Whoever moves up sees his cup change.</summary>
public sealed class UIRankUp : PopupUIBase, IOpensWith<LeagueChange>
{
    const int Medals = 3;

    /// <summary>What the film leaves to the window: the cups, and the name of the new league.</summary>
    const float Kept = 0.55f, Turn = 0.35f, Named = 0.45f, Longest = 4;

    [Bind] readonly Text what = null!;
    [Bind] readonly Node party = null!;
    [Bind] readonly Node still = null!;
    [Bind] readonly SimpleVideoPlayer film = null!;
    [Bind] readonly Image cup = null!;
    [Bind("qizi1/name")] readonly Text title = null!;
    [Bind] readonly Node place = null!;
    [Bind] readonly Image medal = null!;
    [Bind] readonly Text txt_rank = null!;
    [Bind] readonly Node goOn = null!;
    [Bind] readonly Button mask = null!;

    protected override void OnCloseBtnDown() => DestroyUIForm();

    public override bool GoBack()
    {
        if (mask.Node.ActiveSelf)
            OnCloseBtnDown();
        return true;
    }

    public void Display(LeagueChange change)
    {
        var (before, after) = (UILeague.LeagueOf(change.Before), UILeague.LeagueOf(change.After));
        var isUp = before < after;
        what.Key = isUp ? "league_up" : before > after ? "league_down" : "league_stay";
        medal.Node.SetActive(change.Rank is >= 1 and <= Medals);
        if (medal.Node.ActiveSelf)
            medal.Sprite = Pictures.Load($"Textures/Emoji/medal{change.Rank}");
        txt_rank.Content = LeagueChange.Finished(change.Rank);
        Show(isUp ? before : after);
        SetDone(!isUp);
        if (before > after)
            party.SetActive(false);
        if (isUp)
            Rise(after);
    }

    void Rise(int league)
    {
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.rewards);
        film.VideoEvent = (kind, _) =>
        {
            if (kind != VideoEventType.Started)
                SetDone(true);
        };
        film.OnOpenVideoFile("Effects/league-up");
        After(Longest, () => SetDone(true));
        title.Node.Scale = default;
        cup.Node.TurnTo(4, 0.11f).Repeat(5, backAndForth: true);
        After(Kept, () => cup.Node.ScaleTo(0, Turn).With(Eases.InBack).Then(() =>
        {
            cup.Node.Angle = 0;
            Show(league);
            cup.Node.ScaleTo(1, Turn).With(Eases.OutBack);
            title.Node.ScaleTo(1, Turn).With(Eases.OutBack).After(Named);
        }));
    }

    void Show(int league)
    {
        cup.Sprite = Pictures.Load($"Textures/Look/cup-{league}");
        title.Key = Vars.GetSegLangKey(league);
    }

    /// <summary>Until the new cup is there a tap does nothing.</summary>
    void SetDone(bool isDone)
    {
        foreach (var node in (Node[])[party, still, place, goOn, mask.Node])
            node.SetActive(isDone);
    }
}
