using System.Globalization;
using BingoGame;
using Vorna.Engine;
using Grid = BingoGame.Grid;

namespace Vorna;

/// <summary>A cell of a card. A mark stays when the server confirms it, and a wrong one goes after two seconds.</summary>
public sealed class BingoGridWidget : BaseBehaviour
{
    const float WrongTime = 2, AskAgainAfter = 0.5f, StampTime = 0.22f, BlinkTime = 0.35f, FlyTime = 1, GuessAlpha = 0.55f;

    [Bind] readonly Node line = null!;
    [Bind] readonly Node lack = null!;
    [Bind] readonly Text number = null!;
    [Bind] readonly Node mark = null!;
    [Bind("mark/marked")] readonly Text marked = null!;
    [Bind] readonly Image reward = null!;
    [Bind("mark/petal")] readonly Image? petal = null;
    [Bind("mark/stamp")] readonly Image? stamp = null;

    /// <summary>Cells of two colours take turns.</summary>
    [Bind] readonly bool isChecked = true;

    static readonly string[] petalColours = ["#86D2FFBF", "#FF9C88BF", "#CBA6FFBF", "#93E37ABF", "#FFE28ABF"];
    const string PetalOfLine = "#FFF3C4E6";

    BingoMapWidget map = null!;
    double askedAt;

    public Grid Info { get; private set; } = new();

    bool IsCalled => map.IsCalled(Info.Num);

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(Tap);

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.BingoBallOut, OnBall);
        Hear(EventManager.Inst.OnBingoRes, _ => Blink());
    }

    protected override void OnDisabled() => number.Node.KillTweens();

    public void SetInfo(BingoMapWidget card, Grid cell)
    {
        (map, Info, askedAt) = (card, cell, -AskAgainAfter);
        if (isChecked)
            GetComponent<Image>()!.Fill = (cell.X + cell.Y) % 2 == 0 ? "#FFFFFF" : "#FFF6E2";
        petal?.Color = StyleSheet.Colour(petalColours[cell.X]);
        number.Content = marked.Content = cell.Num.ToString(CultureInfo.InvariantCulture);
        line.SetActive(false);
        lack.SetActive(false);
        ShowMark(cell.Click, 1);
        ShowReward();
        Blink();
    }

    /// <param name="own">What the player marks his numbers with; null for the house's stamp.</param>
    public void Stamp(Sprite? own) => stamp?.Sprite = own ?? Pictures.Load("Textures/Look/stamp");

    void ShowMark(bool isShown, float alpha)
    {
        CancelScheduled(nameof(ForgetGuess));
        mark.SetActive(isShown);
        mark.Scale = System.Numerics.Vector2.One;
        mark.GetOrAddComponent<AlphaGroup>().Alpha = alpha;
        number.Node.SetActive(!isShown);
    }

    // The player taps

    void Tap()
    {
        if (Info.Click)
            return;
        var wasGuessed = mark.ActiveSelf;
        if (wasGuessed && !IsCalled)
        {
            ForgetGuess();
            return;
        }
        if (!wasGuessed)
        {
            ShowMark(true, GuessAlpha);
            After(WrongTime, ForgetGuess);
        }
        if (!IsCalled || Clock.RealTime - askedAt <= AskAgainAfter)
            return;
        askedAt = Clock.RealTime;
        map.OnMark(Info);
    }

    void ForgetGuess()
    {
        if (!Info.Click)
            ShowMark(false, 1);
        Blink();
    }

    // What the server says

    /// <summary>The mark counts.</summary>
    public void Confirm(ClickResponse reply)
    {
        Info.Click = true;
        ShowMark(true, 1);
        lack.SetActive(false);
        mark.Scale = new(1.5f);
        mark.ScaleTo(1, StampTime).With(Eases.OutBack);
        reward.Node.SetActive(false);
        Blink();
        if (reply.Exp > 0)
            map.Collect(Node, new Reward { Enum = RewardEnum.Exp, Num = reply.Exp });
        foreach (var (place, found) in reply.Rewards.Index())
            After(place * AskAgainAfter, () => Collect(found));
    }

    void Collect(Reward found)
    {
        if (found.Enum is RewardEnum.Coin or RewardEnum.Diamond or RewardEnum.Box)
            MusicManager.Inst.PlaySoundCleverly($"Sound/bingo/gather_{found.Enum.ToString().ToLowerInvariant()}");
        map.Collect(Node, found);
    }

    /// <summary>A helper has dropped something here.</summary>
    public void Take(Grid cell, bool isNew)
    {
        Info = cell;
        ShowReward();
        if (!isNew || !reward.Node.ActiveSelf)
            return;
        reward.Node.Scale = new(2.4f);
        reward.Node.ScaleTo(1, StampTime * 2).With(Eases.OutBounce);
    }

    void ShowReward()
    {
        var isThere = !Info.Click && (Info.isStar || Info.Reward != null);
        reward.Node.SetActive(isThere);
        if (isThere)
            reward.Sprite = OfflineIconLoader.LoadIcon(OfflineIconType.BingoReward, Info.isStar ? (int)RewardEnum.StarReward : (int)Info.Reward!.Enum);
    }

    // Lines

    public void ShowLine(int turn)
    {
        if (line.ActiveSelf)
            return;
        line.SetActive(true);
        petal?.Color = StyleSheet.Colour(PetalOfLine);
        line.Scale = default;
        line.ScaleTo(1, StampTime).With(Eases.OutBack).After(turn * 0.05f);
    }

    /// <summary>This one is missing in a line.</summary>
    public void ShowLack() => lack.SetActive(!Info.Click);

    // Hints

    void OnBall(int ball, float delay)
    {
        if (ball == Info.Num)
            Blink(delay);
    }

    /// <summary>Whoever has hints sees a called number blink until he marks it.</summary>
    void Blink(float delay = 0)
    {
        number.Node.KillTweens();
        number.Node.Scale = System.Numerics.Vector2.One;
        if (map != null && !Info.Click && map.GameMap.Bingo == 0 && IsCalled && map.HasHints())
            number.Node.ScaleTo(1.35f, BlinkTime).After(delay).Repeat(backAndForth: true);
    }
}
