using Xunit;

namespace Ostrel.Tests;

public class CollectionTests
{
    [Fact]
    public void Elements_keep_their_index_while_the_window_slides()
    {
        var deque = new IndexedDeque<int>();
        Assert.Equal((0, 0, -1), (deque.Count, deque.FirstIndex, deque.LastIndex));

        // Each element is its own index, whatever happens at the ends; the ring grows and wraps meanwhile.
        deque.AddLast(0);
        for (var i = 1; i < 100; i++)
        {
            deque.AddLast(i);
            deque.AddFirst(-i);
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
        deque.AddFirst("a");
        deque.AddFirst("b");
        Assert.Equal(("b", "a", 4), (deque[4], deque[5], deque.FirstIndex));
        deque.RemoveLast();
        deque.RemoveFirst();
        Assert.Equal((5, 4), (deque.FirstIndex, deque.LastIndex));
        Assert.Throws<InvalidOperationException>(deque.RemoveFirst);
        Assert.Equal(5, deque.FirstIndex);
        deque.AddFirst("c");
        Assert.Equal("c", deque[5]);
    }
}
