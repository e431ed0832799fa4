/*
 * Tests three collections: a priority queue, a container that keeps the order in which keys were
 * added, and a dictionary that is sorted on demand. Each test builds its own collection and
 * compares the resulting order with a known one. Only the container needs the app, because it
 * reports duplicate keys to the log.
 */
using Vorna.Engine;

namespace Vorna.Tests;

public class CollectionTests
{
    [Fact]
    public void The_smallest_item_comes_first_also_after_others_were_taken_out()
    {
        // The fixed seed gives the same shuffle in each run, so a failure can be repeated.
        var random = new Random(5);
        var queue = new PriorityQueue<int>();
        var items = Enumerable.Range(0, 200).OrderBy(_ => random.Next()).ToList();
        items.ForEach(queue.Enqueue);
        foreach (var item in items.Take(80))
            queue.Remove(item);
        // Removing an item that is not there must change nothing.
        queue.Remove(-1);
        var left = new List<int>();
        while (!queue.IsEmpty)
            left.Add(queue.Dequeue());
        Assert.Equal(items.Skip(80).Order(), left);
        Assert.Equal("Queue is empty", Assert.Throws<InvalidOperationException>(() => queue.Dequeue()).Message);
    }

    [Fact]
    public void A_container_keeps_the_order_of_its_keys()
    {
        TestApp.Start();
        var log = TestApp.ListenToLog();
        var map = new MapContainer<string, int>();
        map.Add("a", 1);
        map.Add("b", 2);
        map.Add("c", 3);
        // Add refuses the known key and logs it, whereas Set overwrites in place. The removed b
        // returns at the end, which gives 5, 3, 4.
        map.Add("a", 9);
        map.Remove("b");
        map.Set("b", 4);
        map.Set("a", 5);
        Assert.Equal([5, 3, 4], map.ToValueList());
        Assert.Equal(1, map.IndexOf("c"));
        Assert.Equal(0, map.GetByIndex(-1));
        Assert.Equal(7, map.MustGet("d", () => 7));
        Assert.Equal((LogType.Error, "重复添加 key :a"), Assert.Single(log));
    }

    [Fact]
    public void Keys_are_sorted_only_when_asked()
    {
        var map = new NDictionary<int, string>();
        map.Add(3, "x");
        map.Add(1, "y");
        map.Add(2, "z");
        Assert.Equal("x", map.First);
        map.Sort();
        // Here a known key is overwritten where it stands: y becomes w.
        map.Add(1, "w");
        Assert.Equal(["w", "z", "x"], Values(map));

        static IEnumerable<string> Values(NDictionary<int, string> map)
        {
            foreach (var (_, value) in map)
                yield return value;
        }
    }
}
