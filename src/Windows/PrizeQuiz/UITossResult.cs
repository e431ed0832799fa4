using Game;
using Game.Proto;
using SkiaSharp;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>The last throw, the last win, and the last rounds as a line.</summary>
public sealed class UITossResult : PopupUIBase
{
    [Bind] readonly PrizeDie left = null!;
    [Bind] readonly PrizeDie right = null!;
    [Bind] readonly Node none = null!;
    [Bind] readonly Text m_rewardNum = null!;
    [Bind] readonly Node ranges = null!;
    [Bind] readonly TossChart chart = null!;

    protected override void RegisterEvents() => Hear(EventManager.Inst.OnPrizeHistoryUpdate, AskAgain);

    protected override void UpdateInfo() =>
        ranges.ShowRows(PrizeQuizLogic.Inst.LogicData.PrizeQuizModel?.wagerModels ?? [], static (node, range) => node.GetComponentInChildren<Text>(true)!.Content = StakeWidget.NameOf(range));

    protected override void RemoveEvents() => GameProtoUtilsMgr.Inst.RemoveData(GameProto.GET_DATA_TOSS_HISTORY_RECORD);

    protected override void Ask()
    {
        if (PrizeQuizLogic.Inst.LogicData.PrizeQuizModel is { id: > 0 } season)
            GameProtoUtilsMgr.Inst.RequestData(GameProto.GET_DATA_TOSS_HISTORY_RECORD, season.id, Node, (code, answer) =>
            {
                if (code != 1)
                    UIManager.Inst.ToastSocketError(code);
                else if (answer is PrizeQuizLastResultModel history)
                    Show(history);
            }, check: false);
    }

    void Show(PrizeQuizLastResultModel history)
    {
        m_rewardNum.Content = UINumUpdateEffect.Write(history.lastWin);
        // On a new day nobody has thrown yet.
        none.SetActive(string.IsNullOrEmpty(history.lastResult));
        foreach (var die in (PrizeDie[])[left, right])
            die.Node.SetActive(!none.ActiveSelf);
        if (history.lastResult?.Split(',') is [var one, var other] && int.TryParse(one, out var first) && int.TryParse(other, out var second))
        {
            left.Show(first);
            right.Show(second);
        }
        var rounds = history.resultDetailModels ?? [];
        chart.Show([.. rounds.Take(TossChart.Rounds).Select(static round => round.wagerId)]);
        EventManager.Inst.OnPrizeFirst3Record.Invoke([.. rounds.Take(3).Select(static round => round.wagerResult ?? "")]);
    }
}

/// <summary>Which field won in each of the last rounds.</summary>
public sealed class TossChart : Graphic
{
    public const int Rounds = 10;

    const int Fields = 8;

    int[] won = [];

    /// <param name="fields">From 1 on, the newest first.</param>
    public void Show(int[] fields) => Set(ref won, fields);

    public override void Paint(SKCanvas canvas, SKSize size, float alpha)
    {
        using var restore = new SKAutoCanvasRestore(canvas);
        // The newest round lies where a line of text ends.
        if (Node.ReadsFromRight)
            canvas.Scale(-1, 1, size.Width / 2, 0);
        var (across, down) = (size.Width / Rounds, size.Height / Fields);
        using var paint = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 4, Color = Tint("#F0DDB6"), StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round };
        for (var field = 0; field < Fields; field++)
            canvas.DrawLine(0, (field + 0.5f) * down, size.Width, (field + 0.5f) * down, paint);
        (paint.StrokeWidth, paint.Color) = (3, Tint("#F7ECD3"));
        for (var round = 0; round < Rounds; round++)
            canvas.DrawLine(round * across, 0, round * across, size.Height, paint);

        SKPoint[] points = [.. won.Select((field, age) => new SKPoint((Rounds - age - 0.5f) * across, (field - 0.5f) * down))];
        if (points.Length < 2)
            return;
        (paint.StrokeWidth, paint.Color) = (11, Tint("#1C9DB0"));
        for (var point = 1; point < points.Length; point++)
            canvas.DrawLine(points[point - 1], points[point], paint);
        for (var point = points.Length - 1; point >= 0; point--)
        {
            var isNewest = point == 0;
            (paint.Style, paint.Color) = (SKPaintStyle.Fill, Tint(isNewest ? "#FFB521" : "#FFFFFF"));
            canvas.DrawCircle(points[point], isNewest ? 26 : 18, paint);
            (paint.Style, paint.StrokeWidth, paint.Color) = (SKPaintStyle.Stroke, 8, Tint(isNewest ? "#C9650A" : "#1C9DB0"));
            canvas.DrawCircle(points[point], isNewest ? 26 : 18, paint);
        }

        SKColor Tint(string colour) => SKColor.Parse(colour).WithAlpha((byte)(255 * alpha));
    }
}
