using System.Globalization;
using MiniGame;
using SyntheticFruits;
using Vorna.Engine;

namespace Vorna;

/// <summary>Lets whoever tunes the game choose the next fruit, and change how often each comes and what it brings.</summary>
public sealed class SyntheticFruitsDebugUI : BaseBehaviour
{
    static readonly int[] levels = [.. Enumerable.Range(0, SynthetisFruitsDefine.FruitTypeCount)];

    [Bind] readonly Node panel = null!;
    [Bind] readonly Node missing = null!;
    [Bind] readonly Node box = null!;
    [Bind] readonly Node select = null!;
    [Bind] readonly Node weights = null!;
    [Bind] readonly Node scores = null!;
    [Bind] readonly Button saveWeights = null!;
    [Bind] readonly Button saveScores = null!;
    [Bind] readonly Button close = null!;
    [Bind] readonly Button toggle = null!;

    static SyntheticFruitsController? Controller => SyntheticFruitsLogic.Inst.Controller as SyntheticFruitsController;

    static bool IsInGame => SyntheticFruitsLogic.Inst.IsInGame;

    protected override void OnCreated()
    {
        close.onClick.Add(Node.Destroy);
        toggle.onClick.Add(() => Show(!panel.ActiveSelf));
        saveWeights.onClick.Add(() => SaveWeights(Read<float>(weights, "weight")));
        saveScores.onClick.Add(() => SaveScores(Read<int>(scores, "drop"), Read<int>(scores, "merge")));
    }

    /// <summary>While it is seen nothing else can be touched.</summary>
    void Show(bool isOn)
    {
        panel.SetActive(isOn);
        missing.SetActive(Controller == null);
        box.SetActive(Controller != null);
        select.ShowRows(levels, static (row, level) =>
        {
            row.Find<Text>("name")!.Content = $"{(FruitType)level}";
            var button = row.GetComponent<Button>()!;
            button.onClick.Clear();
            button.onClick.Add(() => Choose(level));
        });
        foreach (var table in (Node[])[weights, scores])
            table.ShowRows(levels, static (row, level) => row.Find<Text>("name")!.Content = $"{(FruitType)level}");
    }

    static void Choose(int level)
    {
        if (!IsInGame)
            return;
        Controller?.SyncFruitSelector(level);
        Log.Info($"Replaced Fruit at index with {(FruitType)level}");
    }

    static void SaveWeights(Dictionary<int, float> table)
    {
        if (IsInGame)
            SyntheticFruitsLogic.Inst.LogicData.SyncFruitCustomWeight(table);
    }

    static void SaveScores(Dictionary<int, int> drops, Dictionary<int, int> merges)
    {
        if (IsInGame)
            SyntheticFruitsLogic.Inst.LogicData.SyncFruitCustomScore(drops, merges);
    }

    /// <summary>By level, what was typed. Empty fields change nothing.</summary>
    static Dictionary<int, T> Read<T>(Node table, string field) where T : struct, IParsable<T>
    {
        var found = new Dictionary<int, T>();
        foreach (var (level, row) in table.Children.Index())
        {
            var typed = row.Find<InputField>(field)!.Content.Trim();
            if (T.TryParse(typed, CultureInfo.InvariantCulture, out var value))
                found[level] = value;
            else if (typed.Length > 0)
                Log.Warning($"{(FruitType)level}: {typed} is no number");
        }
        return found;
    }
}
