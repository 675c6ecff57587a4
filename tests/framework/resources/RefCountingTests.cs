/*
 * Checks how `IdentifiedRefCounting` counts holders by key: the first object given for a key
 * stays, later ones only raise the count, and it is dropped when the count reaches 0.
 */
using Xunit;

namespace Ostrel.Tests;

public class RefCountingTests
{
    [Fact]
    public void The_first_object_stays_until_its_last_holder_is_gone()
    {
        using var log = new LogLines();
        var cache = new IdentifiedRefCounting<string, object>();
        var (first, other) = (new object(), new object());

        Assert.Equal([1, 2], [cache.IncrementRefCount("a", first), cache.IncrementRefCount("a", other)]);
        Assert.Same(first, cache.GetCachedObj("a"));
        // An object and its key lead to the same count, here from 2 to 1 to 0.
        Assert.Equal([1, 0], [cache.DecrementRefCount(first), cache.DecrementRefCount("a")]);
        Assert.Null(cache.GetCachedObj("a"));

        // An object no longer held and a null key give `int.MinValue` without an error, while the
        // misuses below give 0 and are logged.
        Assert.Equal([int.MinValue, int.MinValue, int.MinValue],
            [cache.DecrementRefCount(first), cache.DecrementRefCount((string?)null), cache.IncrementRefCount(null, first)]);
        Assert.Empty(log.Errors);
        Assert.Equal([0, 0], [cache.DecrementRefCount("a"), cache.IncrementRefCount("b", null)]);
        Assert.Equal(
            ["IdentifiedRefCounting.DecrementRefCount: ref count is already 0 for a",
                "IdentifiedRefCounting.IncrementRefCount: null obj for the first ref increment: b"],
            log.Errors);
    }
}
