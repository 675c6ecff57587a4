using Ostrel.Astronomy.Satellites;
using Xunit;

namespace Ostrel.Tests;

public class PassDataTests
{
    [Fact]
    public void A_pass_cut_by_the_end_of_a_search_takes_its_rest_from_the_next_one()
    {
        PassPoint rise = new(0, 10), low = new(0.2, 12), high = new(0.5, 15), set = new(0, 20);
        var cut = new PassData(rise, null, low);
        Assert.Equal(new PassData(rise, set, high), cut.Merge(new(null, set, high)));
        Assert.Equal(new PassData(rise, set, low), cut.Merge(new(null, set)));
        var whole = new PassData(rise, set, low);
        Assert.Same(whole, whole.Merge(new(null, new(0, 30), high)));
    }

    [Fact]
    public void The_share_that_is_seen_counts_whole_seconds()
    {
        // A minute seen of four.
        Assert.Equal(25, PassData.Availability([new(0, 59 / 60.0, true), new(1, 3 + (59 / 60.0), false)]), 1e-9);
        Assert.Equal(0, PassData.Availability([]));
        Assert.Throws<ArgumentException>(() => new PassSegment(2, 1, true));
    }
}
