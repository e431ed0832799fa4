using System.Numerics;
using GameHall;

namespace Vorna;

// Bingo lines, angles, weighted choice, and rows of a list.
public static partial class KestroHelper
{
    /// <summary>All lines of a card of five columns, by cell: columns, rows, diagonals, and the corners with the centre.</summary>
    public static readonly int[][] BingoOrder =
    [
        .. Enumerable.Range(0, 5).Select(column => Enumerable.Range(column * 5, 5).ToArray()),
        .. Enumerable.Range(0, 5).Select(row => Enumerable.Range(0, 5).Select(column => column * 5 + row).ToArray()),
        [0, 6, 12, 18, 24],
        [4, 8, 12, 16, 20],
        [0, 4, 12, 20, 24],
    ];

    public static List<int[]> CheckBingo(Xclient.BingoGameCard card, List<int> results) =>
        CheckBingo(card.Columns.SelectMany(column => column.Cells).Select(cell => (int)cell.Number).ToList(), results);

    public static List<int[]> CheckBingo(List<int> card, List<int> results) =>
        CheckBingo(card.Index().ToDictionary(cell => cell.Item, cell => cell.Index), results);

    /// <summary>The lines whose numbers have all been drawn. The map gives the cell of each number.</summary>
    public static List<int[]> CheckBingo(Dictionary<int, int> cardMap, List<int> results)
    {
        var marked = results.Where(cardMap.ContainsKey).Select(number => cardMap[number]).ToHashSet();
        return [.. BingoOrder.Where(line => line.All(marked.Contains))];
    }

    /// <summary>How a rocket that points up is turned, in degrees, to fly from one place to another.</summary>
    public static float RocketAngle(Vector2 startPos, Vector2 endPos)
    {
        var way = endPos - startPos;
        if (way.Y == 0)
            return way.X > 0 ? 90 : -90;
        if (way.X == 0)
            return way.Y > 0 ? 0 : -180;

        var toVertical = MathF.Acos(MathF.Abs(way.Y) / way.Length()) * 180 / 3.14f;
        return way switch
        {
            { X: > 0, Y: < 0 } => 90 + MathF.Abs(90 - toVertical),
            { Y: < 0 } => 180 + toVertical,
            { X: > 0 } => toVertical,
            _ => -toVertical,
        };
    }

    /// <summary>A key, the likelier the greater its weight; null from an empty table.</summary>
    public static object? RandomObjectByWeight(Dictionary<object, float> weightInfo)
    {
        var left = Random.Shared.NextSingle() * weightInfo.Values.Sum();
        foreach (var (key, weight) in weightInfo)
        {
            if (left < weight)
                return key;
            left -= weight;
        }
        return weightInfo.Keys.LastOrDefault();
    }

    /// <summary>Puts random items into the last places of a list.</summary>
    public static void RandomList<T>(IList<T> list, int randomNum)
    {
        for (var last = list.Count - 1; last >= list.Count - randomNum; last--)
        {
            var other = Random.Shared.Next(last + 1);
            (list[other], list[last]) = (list[last], list[other]);
        }
    }

    public static void RandomList<T>(IList<T> list) => RandomList(list, list.Count);

    public static void Shuffle<T>(this IList<T> list) => RandomList(list);

    /// <summary>Friends in games and rooms first, then by kind of room and by id.</summary>
    public static int SortFriendList(PlayerShowInfo a, PlayerShowInfo b)
    {
        var byPlace = Place(b).CompareTo(Place(a));
        if (byPlace != 0)
            return byPlace;
        var byRoom = a.placeRoomType.CompareTo(b.placeRoomType);
        return byRoom != 0 ? byRoom : a.Idx.CompareTo(b.Idx);

        static long Place(PlayerShowInfo player) => player.placeId <= -2 ? -(long)player.placeId : player.placeId;
    }

    /// <summary>How many rows a grid needs.</summary>
    public static int LineCount(int? length, int rowCount) => length > 0 ? (length.Value + rowCount - 1) / rowCount : 0;

    /// <summary>One row of a grid, or null past the end.</summary>
    public static List<T>? GetLineList<T>(List<T>? list, int lineIndex, int rowCount)
    {
        var first = lineIndex * rowCount;
        return list == null || first >= list.Count ? null : list.GetRange(first, Math.Min(rowCount, list.Count - first));
    }

    /// <summary>The first item stands in for one that is not there.</summary>
    public static T? ListTryGetElement<T>(IList<T>? list, int index) => list == null ? default : index < list.Count ? list[index] : list.FirstOrDefault();

    public static TValue? TryGet<TKey, TValue>(this Dictionary<TKey, TValue> dict, TKey key) where TKey : notnull => dict.GetValueOrDefault(key);

    /// <summary>The files below a folder, without those of some endings and without an ending.</summary>
    public static List<string> Recursive(string root, SearchOption searchOption, string ignoreExt) =>
        [.. Directory.EnumerateFiles(root, "*", searchOption).Where(path => !ignoreExt.Contains(Path.GetExtension(path))).Select(path => path.Replace('\\', '/'))];
}
