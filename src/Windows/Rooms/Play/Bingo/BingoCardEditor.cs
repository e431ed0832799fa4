using System.Globalization;
using SkiaSharp;
using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>Lets the player choose the numbers of a card: a cell, and one of the fifteen numbers of its column. The last step can be taken back.</summary>
public sealed class BingoCardEditor : BaseBehaviour
{
    const float Faint = 0.5f, RollTime = 1.2f;
    const int NoCell = BingoGameCard.Size;

    /// <summary>Both sides count whole seconds, so with one left the cards can be dealt already.</summary>
    const int LastSeconds = 2;

    static readonly int[] cellsByRow = [.. Enumerable.Range(0, BingoGameCard.Size)], choices = [.. Enumerable.Range(0, BingoGameCard.NumbersOfColumn)];

    [Bind] readonly Node numberList = null!;
    [Bind] readonly Node card = null!;
    [Bind] readonly Button btn_random = null!;
    [Bind("btn_random/die")] readonly PrizeDie die = null!;
    [Bind] readonly Button btn_conform = null!;
    [Bind] readonly Button btn_revocation = null!;
    [Bind] readonly Button btn_history = null!;
    [Bind] readonly Button object_history = null!;
    [Bind("object_history/lastCards")] readonly Node lastCards = null!;
    [Bind] readonly Button leaveEditor = null!;
    [Bind] readonly Text text_randomCount = null!;
    [Bind("timeToFill")] readonly CountDownTimer timer = null!;

    int[] cardValus = new int[BingoGameCard.Size];
    int fillIndex, sn, randomLeft;
    (int[] Numbers, int Cell)? before;
    IReadOnlyList<int[]> history = [];

    public Action<int>? OnRandom { get; set; }

    public Action<BingoGameCard>? OnConfirm { get; set; }

    /// <summary>Whether he is asked before he leaves cells empty.</summary>
    public bool AsksForEmpty { get; set; }

    protected override void OnCreated()
    {
        Bind(btn_random, () =>
        {
            if (randomLeft == 0)
                return;
            OnRandom?.Invoke(sn);
            Roll();
        });
        Bind(btn_conform, Confirm);
        Bind(btn_revocation, TakeBack);
        Bind(btn_history, ShowHistory);
        Bind(object_history, () => WindowMotion.Show(object_history.Node, false));
        Bind(leaveEditor, Close);
    }

    public void Close() => WindowMotion.Lower(Node);

    /// <param name="seconds">So long he can choose.</param>
    /// <param name="last">Cards that he has played with before; null where none are kept.</param>
    public void Edit(BingoGameCard own, float seconds, IReadOnlyList<int[]>? last = null)
    {
        (sn, history, before, cardValus) = (own.Sn, last ?? [], null, own.Numbers);
        WindowMotion.Raise(Node);
        object_history.Node.SetActive(false);
        btn_history.Node.SetActive(last != null);
        // What stands there when the time is nearly over counts. Where he would be asked about empty cells, he has yet to buy the card.
        timer.SetPassPoint(LastSeconds, () =>
        {
            if (!AsksForEmpty)
                Submit();
        });
        timer.Play(seconds);
        ShowRandom(own.randCnt);
        Roll();
        Select(Math.Max(0, Array.IndexOf(cardValus, 0)));
    }

    /// <summary>What it shows has nothing to do with the numbers.</summary>
    void Roll() => die.Throw(Random.Shared.Next(1, 7), RollTime);

    void ShowHistory()
    {
        if (history.Count == 0)
        {
            UIHelper.Toast("no_edit");
            return;
        }
        WindowMotion.Show(object_history.Node, true, lastCards);
        lastCards.ShowRows(history, (place, numbers) =>
        {
            place.GetComponentInChildren<BingoSmallCard>()!.Show(numbers);
            place.GetComponent<Button>().AddClick(() => Load(numbers), true);
        });
    }

    /// <summary>The server has drawn a card for him.</summary>
    public void TakeRandom(BingoGameCard drawn)
    {
        if (!WindowMotion.IsShown(Node) || drawn.Sn != sn)
            return;
        Load(drawn.Numbers);
        ShowRandom(drawn.randCnt);
    }

    void ShowRandom(int left)
    {
        randomLeft = left;
        text_randomCount.Content = string.Create(CultureInfo.InvariantCulture, $"×{left}");
        btn_random.Node.GetOrAddComponent<AlphaGroup>().Alpha = left > 0 ? 1 : Faint;
    }

    void Keep() => before = ((int[])cardValus.Clone(), fillIndex);

    void Load(int[] numbers)
    {
        Keep();
        cardValus = (int[])numbers.Clone();
        WindowMotion.Show(object_history.Node, false);
        Select(NoCell);
    }

    void TakeBack()
    {
        if (before is not var (numbers, cell))
            return;
        (cardValus, before) = (numbers, null);
        Select(cell);
    }

    void Select(int cell)
    {
        fillIndex = cell;
        btn_revocation.Node.GetOrAddComponent<AlphaGroup>().Alpha = before == null ? Faint : 1;
        card.ShowRows(cellsByRow, (node, place) =>
        {
            var index = place % BingoGameCard.Side * BingoGameCard.Side + place / BingoGameCard.Side;
            node.Find("select")!.SetActive(index == fillIndex);
            node.GetComponentInChildren<Text>()!.Content = cardValus[index] == 0 ? "" : cardValus[index].ToString(CultureInfo.InvariantCulture);
            node.GetComponent<Button>().AddClick(() => Select(index), true);
        });
        var first = Math.Min(fillIndex, NoCell - 1) / BingoGameCard.Side * BingoGameCard.NumbersOfColumn + 1;
        numberList.ShowRows(choices, (node, choice) =>
        {
            var number = first + choice;
            var text = node.GetComponentInChildren<Text>()!;
            text.Content = number.ToString(CultureInfo.InvariantCulture);
            text.Color = cardValus.Contains(number) ? SKColors.White.WithAlpha(110) : SKColors.White;
            node.GetComponent<Button>().AddClick(() => Choose(number), true);
        });
    }

    /// <summary>A number stands on a card once: where it was, the cell is empty again.</summary>
    void Choose(int number)
    {
        if (fillIndex == NoCell)
            return;
        Keep();
        if (Array.IndexOf(cardValus, number) is >= 0 and var former)
            cardValus[former] = 0;
        cardValus[fillIndex] = number;
        Select(fillIndex + 1);
    }

    void Confirm()
    {
        if (!AsksForEmpty || !cardValus.Contains(0))
        {
            Submit();
            return;
        }
        UIManager.Inst.ShowUIForms(UIDataMgr.UIYesAndNoTips2, new YesAndNoData
        {
            title = LocalizationManager.GetLocalizationData("tip"),
            content = LocalizationManager.GetLocalizationData("bingo_tips_1"),
            yes = LocalizationManager.GetLocalizationData("save"),
            no = LocalizationManager.GetLocalizationData("bingo_go_on"),
            yesStyle = "btn green",
            OnYes = () =>
            {
                Submit();
                return true;
            },
        });
    }

    void Submit() => OnConfirm?.Invoke(BingoGameCard.Of(sn, cardValus));
}
