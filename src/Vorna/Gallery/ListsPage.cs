using Vorna.Engine;

namespace Vorna;

public sealed class ListsPage : Component
{
    const int Rows = 10_000, TipHeight = 100;

    static readonly string[] pictures = ["coin", "gem", "dice-5", "logo", "chest-gold", "piece-red", "piece-blue"];

    [Bind] List pages = null!;
    [Bind] List rows = null!;

    int rounds;

    protected override void OnCreated()
    {
        pages.Init(-1, (list, index) => Fill(list.NewItem("card")!, index, $"Page {index}"));

        rows.RefreshTip.Update = ShowTip;
        rows.RefreshTip.Request = done => After(1.5f, () =>
        {
            rounds++;
            done(0);
        });
        rows.Init(Rows + 1, MakeRow);
    }

    ListItem MakeRow(List list, int index)
    {
        if (index == 0)
        {
            var tip = list.NewItem("refresh")!;
            ShowTip(tip);
            return tip;
        }
        var row = Fill(list.NewItem("row")!, index, $"Row {index:N0}");
        row.Length = index % 5 == 0 ? 168 : 120;
        row.Node.Find("note")!.GetComponent<Text>()!.Content = rounds == 0 ? "" : $"{rounds} times new";
        return row;
    }

    static ListItem Fill(ListItem item, int index, string title)
    {
        item.Node.Find("title")!.GetComponent<Text>()!.Content = title;
        item.Node.Find("picture")!.GetComponent<Image>()!.Sprite = Pictures.Load($"Textures/Look/{pictures[Math.Abs(index) % pictures.Length]}");
        return item;
    }

    void ShowTip(ListItem tip)
    {
        var state = rows.RefreshTip.State;
        tip.Length = state is TipState.WaitRelease or TipState.WaitLoad ? TipHeight : 0;
        tip.Node.Find("title")!.GetComponent<Text>()!.Content = state switch
        {
            TipState.WaitRelease => "Let go to refresh",
            TipState.WaitLoad => "Refreshing…",
            _ => "",
        };
    }
}
