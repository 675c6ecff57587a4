/*
 * Pins down the index rules of IndexedDeque, when Cache and CacheEx compute again, and what a
 * Graph lists as neighbours. Each test builds its own objects and shares nothing, so their order
 * does not matter. The cache tests count calls inside the computed result, which shows whether a
 * value is fresh or kept.
 */
using Xunit;

namespace Ostrel.Tests;

public class CollectionTests
{
    [Fact]
    public void Elements_keep_their_index_while_the_window_slides()
    {
        var deque = new IndexedDeque<int>();
        // An empty deque has its last index one below its first.
        Assert.Equal((0, 0, -1), (deque.Count, deque.FirstIndex, deque.LastIndex));

        // Each element is its own index, whatever happens at the ends; the ring grows and wraps meanwhile.
        deque.AddLast(0);
        for (var i = 1; i < 100; i++)
        {
            deque.AddLast(i);
            deque.AddFirst(-i);
            // Taking one element off each end and putting it back must restore the same indexes.
            if (i % 3 == 0)
            {
                deque.RemoveFirst();
                deque.RemoveLast();
                deque.AddLast(i);
                deque.AddFirst(-i);
            }
        }

        for (var i = 0; i < 60; i++)
        {
            deque.RemoveFirst();
        }

        // The loops leave -99 to 99; 60 removals in front move the start to -39, and 99 + 39 + 1 =
        // 139 remain.
        Assert.Equal((-39, 99, 139), (deque.FirstIndex, deque.LastIndex, deque.Count));
        Assert.All(Enumerable.Range(-39, 139), i => Assert.Equal(i, deque[i]));
        Assert.Throws<ArgumentOutOfRangeException>(() => deque[-40]);
        Assert.Throws<ArgumentOutOfRangeException>(() => deque[100]);
        deque.Clear();
        Assert.Equal((0, 0), (deque.Count, deque.FirstIndex));
    }

    [Fact]
    public void An_empty_deque_remembers_where_it_was()
    {
        var deque = new IndexedDeque<string> { FirstIndex = 5 };
        // The first element added to an empty deque takes FirstIndex itself, here 5; only the next
        // one in front goes to 4.
        deque.AddFirst("a");
        deque.AddFirst("b");
        Assert.Equal(("b", "a", 4), (deque[4], deque[5], deque.FirstIndex));
        deque.RemoveLast();
        deque.RemoveFirst();
        Assert.Equal((5, 4), (deque.FirstIndex, deque.LastIndex));
        // A failed removal must not move FirstIndex, or the next element would land elsewhere.
        Assert.Throws<InvalidOperationException>(deque.RemoveFirst);
        Assert.Equal(5, deque.FirstIndex);
        deque.AddFirst("c");
        Assert.Equal("c", deque[5]);
    }

    [Fact]
    public void A_cache_computes_once_for_each_new_key()
    {
        var calls = 0;
        var cache = new Cache<string, double, string>((text, key) => $"{text} {key} {++calls}");
        // Zero is the default key, and a fresh cache takes it as already known: it returns null
        // and computes nothing, so the next call is number 1.
        Assert.Null(cache.CachedData("a", 0));
        Assert.Equal("a 7 1", cache.CachedData("a", 7));
        // Only the key is compared; another text with the key 7 still gets the kept result.
        Assert.Equal("a 7 1", cache.CachedData("b", 7));
        // Data computes without storing: key 7 is still cached afterwards.
        Assert.Equal("b 8 2", cache.Data("b", 8));
        Assert.Equal("a 7 1", cache.CachedData("a", 7));
        cache.Invalidate();
        Assert.Equal("a 7 3", cache.CachedData("a", 7));
        // NaN must match itself as a key, though == says otherwise, or each read would compute
        // again.
        Assert.Equal("a NaN 4", cache.CachedData("a", double.NaN));
        Assert.Equal("a NaN 4", cache.CachedData("a", double.NaN));
        Assert.True(cache.IsNew("a", double.NaN));
    }

    [Fact]
    public void A_failed_computation_leaves_the_cache_as_it_was()
    {
        var cache = new Cache<bool, int, int>((fails, key) => fails ? throw new InvalidOperationException() : key * 10);
        Assert.Equal(10, cache.CachedData(false, 1));
        Assert.Throws<InvalidOperationException>(() => cache.CachedData(true, 2));
        // The failed key 2 has not displaced key 1, so this read does not compute and cannot
        // throw. Key 2 was not stored either, so the next line computes it.
        Assert.Equal(10, cache.CachedData(true, 1));
        Assert.Equal(20, cache.CachedData(false, 2));
    }

    [Fact]
    public void The_larger_cache_has_a_result_for_each_object()
    {
        var calls = 0;
        var cache = new CacheEx<string, int, int>((text, key) => (100 * ++calls) + (text.Length * key));
        // The hundreds count the calls and the rest is length times key: 100 + 1 * 2, then 200 + 3
        // * 2. The third read repeats 102 because each text keeps its own result.
        Assert.Equal((102, 206, 102), (cache.CachedData("a", 2), cache.CachedData("abc", 2), cache.CachedData("a", 2)));
        Assert.Equal(303, cache.CachedData("a", 3));
        Assert.True(cache.IsNew("a", 3));
        Assert.Equal(403, cache.CachedData("a", 3));
        cache.Invalidate();
        Assert.Equal(503, cache.CachedData("a", 3));
    }

    [Fact]
    public void A_graph_knows_the_neighbours_in_both_directions()
    {
        var graph = new Graph<string>([("A", "B"), ("C", "A"), ("A", "A")]);
        Assert.Equal(["A", "B", "C"], graph.Vertices);
        Assert.Equal(["B", "A"], graph.Neighbour("A", 1));
        Assert.Equal(["C", "A"], graph.Neighbour("A", -1));
        // Direction 1 follows arcs out, -1 follows them in, and 0 takes both in the order of the
        // arcs. The loop from A to A counts once each way, so A appears twice.
        Assert.Equal(["B", "C", "A", "A"], graph.Neighbour("A", 0));
        Assert.Equal("[Graph]\nvertices:\narcs:\n", new Graph<string>(3).ToString());
        Assert.EndsWith("arcs:\nA <-> B\nC <-> A\nA <-> A\n", graph.ToString());
    }
}
