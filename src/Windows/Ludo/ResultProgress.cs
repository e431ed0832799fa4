/*
 * Requests the current experience after a game and, if it has grown, opens the panel and counts up
 * from the old value to the new one. Show stores the old value before Learn can compare with it.
 * LevelOf and Write turn each value on the way into a level, a text and a bar.
 */
using System.Globalization;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>What the game has brought on the way to the next level: the bar fills from where it stood before the game, over a new level too.</summary>
public sealed class ResultProgress : BaseBehaviour
{
    const float Delay = 1.4f, BarTime = 0.9f, StarTime = 0.35f;

    [Bind] readonly Node star = null!;
    [Bind] readonly Text level = null!;
    [Bind("progress/bar")] readonly Image bar = null!;
    [Bind("progress/text")] readonly Text text = null!;
    [Bind] readonly Text gain = null!;

    int before;

    /// <param name="experience">What he had when he sat down.</param>
    public void Show(int experience)
    {
        before = experience;
        Hear<FlushCurrencyResponse>(nameof(Command.FlushCurrency), Learn);
        HallNet.Inst.SendFlushCurrency();
    }

    void Learn(FlushCurrencyResponse news)
    {
        // A reply without a gain leaves the listener in place, so a later one can still start the
        // bar.
        if (news.Exp <= before || Node.ActiveSelf)
            return;
        StopHearing(nameof(Command.FlushCurrency), Learn);
        WindowMotion.Show(Node, true, Node);
        gain.Content = string.Create(CultureInfo.InvariantCulture, $"+{news.Exp - before}");
        Write(before);
        var known = LevelOf(before);
        // Each level gained adds another BarTime: from level 3 to 5 it runs 0.9 * 3 = 2.7 seconds.
        Tweens.Value(before, news.Exp, BarTime * (1 + LevelOf(news.Exp) - known), now =>
        {
            Write((int)now);
            // known rises along with it, so a level reached is celebrated in one frame only.
            if (LevelOf((int)now) is var reached && reached > known)
                Celebrate(known = reached);
        }).With(Eases.InOutSine).After(Delay).On(Node).Then(() => Write(news.Exp));
    }

    void Celebrate(int reached)
    {
        MusicManager.Inst.PlayGameSound(SoundDefine.expAdd);
        star.Scale = new(1.6f);
        star.ScaleTo(1, StarTime).With(Eases.OutBack);
    }

    void Write(int experience)
    {
        var now = LevelOf(experience);
        level.Content = now.ToString(CultureInfo.InvariantCulture);
        if (PlayerData.Inst.GetLevelModel(now) is not { } row)
            return;
        var (done, whole) = row.WayOf(experience);
        // A whole of 0 gives an empty text and a full bar, without a division by zero.
        text.Content = whole > 0 ? string.Create(CultureInfo.InvariantCulture, $"{done:N0} / {whole:N0}") : "";
        bar.FillAmount = whole > 0 ? (float)done / whole : 1;
    }

    static int LevelOf(int experience)
    {
        var level = 1;
        // Exactly maxExperience already belongs to the next level; the climb stops at a row marked
        // isMax or at a missing one.
        while (PlayerData.Inst.GetLevelModel(level) is { isMax: false } row && experience >= row.maxExperience)
            level++;
        return level;
    }
}
