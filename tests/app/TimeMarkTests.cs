/*
 * Checks how the marks for events are placed on a graph's time axis: moved apart, hidden, restored
 * or given back to a pool. Mark builds them from the template on a shared axis, with a place, a
 * value and a Julian date, and the tests then call the providers directly and read the labels'
 * insets and the active state. One test leaves the layout aside and checks which passes are found
 * for a body over three days.
 */
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Marks on the time axis of a graph, each with its hour.</summary>
public sealed class TimeMarkTests : IDisposable
{
    private const float Gap = 20;

    /// <summary>
    /// Initialisers run in the order of the fields, so the stage stands before the axis is made.
    /// </summary>
    private readonly Stage _stage = new(draw: false);
    private readonly SceneObject _axis = new("axis");

    public TimeMarkTests() => _axis.Add<Control>(static axis => axis.DesignSize = new(600, 30));

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(5, 20, 15)]
    [InlineData(25, 25, 0)]
    [InlineData(-10, 20, 30)]
    public void Two_hours_move_apart_to_the_least_gap(float gap, float after, float inset)
    {
        var (left, right) = (Mark(100), Mark(0));
        // The right mark starts where the left label ends, plus the gap. A negative gap makes them
        // overlap.
        right.BorderMin = new(100 + Width(left) + gap, 0);
        Assert.Equal(gap, EventTimeItem.LabelsSpacing(left, right), 0.01);
        new EventTimeItemInfoProvider(1, 2, false).PlaceItems([left, right], new(), [left, right], Gap);
        Assert.Equal(after, EventTimeItem.LabelsSpacing(left, right), 0.01);
        // Both labels get the whole missing distance as an inset on the side that faces the other.
        // From 5 to 20 that is 15 each, yet the spacing grows by 15 in all, as an inset moves a
        // label by half of itself.
        Assert.Equal((inset, inset), (left.Label!.BorderMax.X, right.Label!.BorderMin.X), new CloseTo());
    }

    [Fact]
    public void A_peak_that_is_pushed_both_ways_vanishes()
    {
        // The middle one is the lowest, and both neighbours want its place.
        var marks = new[] { (0f, 3.0), (0f, 1.0), (0f, 2.0) }.Select((it, i) => Mark(0, it.Item2, i)).ToList();
        var width = Width(marks[0]);
        // Leaves 5 between neighbours where 20 are asked for, so the middle one is pushed from
        // both sides.
        for (var i = 0; i < 3; i++)
            marks[i].BorderMin = new(100 + (i * (width + 5)), 0);
        new EventTimeItemInfoProvider(1, 2, false).PlacePeaks(marks, [], Gap);
        Assert.Equal([true, false, true], marks.Select(static it => it.SceneObject.Active));
        Assert.Equal((0, 0), (marks[1].Label!.BorderMin.X, marks[1].Label!.BorderMax.X));
    }

    [Fact]
    public void Peaks_keep_their_places_when_the_graph_is_made_anew()
    {
        List<EventTimeItem> marks = [Mark(100, 1, 2461000), Mark(101, 2, 2461001), Mark(300, 3, 2461002)];
        // The remembered first peak lies 0.9 seconds beside its mark and must still be recognised,
        // with its inset of 7. The second is higher than the first and yet stays hidden, so what
        // is remembered decides here. The third isn't remembered and is shown.
        new ObjectEventsTimeItemInfoProvider(null, null).PlacePeaks(marks, [(2461000 + (0.9 / 86400), true, 7, 0), (2461001, false, 0, 0)], 0);
        Assert.Equal([true, false, true], marks.Select(static it => it.SceneObject.Active));
        Assert.Equal(7, marks[0].Label!.BorderMin.X);
    }

    [Fact]
    public void A_highest_moment_without_room_gives_way_to_rise_and_set()
    {
        var (rise, highest, set) = (Mark(100), Mark(110), Mark(0));
        // Between rise and set just one label's width is free, too little for a label with a gap
        // on both sides.
        set.BorderMin = new(100 + (2 * Width(rise)), 0);
        var (all, pool) = (new List<EventTimeItem> { rise, highest, set }, new Queue<EventTimeItem>());
        new ObjectEventsTimeItemInfoProvider(null, null).PlaceItems(all, pool, [rise, highest, set], Gap);
        Assert.Equal([rise, set], all);
        Assert.Same(highest, Assert.Single(pool));
    }

    /// <summary>Three days over Greenwich: the Sun in June, and in polar day without a rise.</summary>
    [Theory]
    [InlineData(51.48, 3, true)]
    [InlineData(78.2, 3, false)]
    public void Passes_come_from_the_peaks_of_the_altitude(double latitude, int count, bool rises)
    {
        Dispatcher.Instance!.Ensure();
        ServiceInitializer.RegisterInstance(new SkyObjectsDataProvider());
        var bodies = SolarConstructor.Detached.CreatePlanetObjects();
        var navigator = new PlanetNavigator(bodies.Single(static it => it.Id == 3), new(latitude, 0, 0));
        var times = new ObjectEventsTimeItemInfoProvider(bodies.Single(static it => it.Id == 0), navigator).EventsTimes(2461577.5, 2461580.5);
        Assert.Equal(count, times.Count);
        Assert.All(times, it =>
            Assert.Equal([NotificationType.Object_Rise, NotificationType.Object_Max, NotificationType.Object_Set], it.Select(static mark => mark.Type)));
        // A missing rise or set still has its entry, but its Julian date isn't above zero.
        Assert.All(times, it => Assert.Equal(rises, it[0].Jd > 0 && it[2].Jd > 0));
        // Julian days begin at noon, so at longitude 0 the fraction at the highest point is close
        // to zero. From 0 to 0.011 passes, up to about 16 minutes after noon; a moment before noon
        // would give nearly 1 and fail.
        Assert.All(times, static it => Assert.Equal(0.0, (it[1].Jd % 1) - 0.001, 0.01));
        Assert.Empty(new ObjectEventsTimeItemInfoProvider(null, navigator).EventsTimes(1, 2));
    }

    private static float Width(EventTimeItem mark) => mark.Label!.RealTextWidth;

    /// <summary>
    /// The same text in all marks gives them one width, so a test may measure any of them.
    /// </summary>
    private EventTimeItem Mark(float place, double value = 0, double jd = 0)
    {
        var mark = TemplateParts.Create<EventTimeItem>("Templates/Graphs/EventTimeItem", _axis)!;
        mark.Label!.Text = "12:34";
        (mark.BorderMin, mark.ValueFromJd, mark.Jd) = (new(place, 0), value, jd);
        return mark;
    }

    private sealed class CloseTo : IEqualityComparer<(float, float)>
    {
        public bool Equals((float, float) a, (float, float) b) => Math.Abs(a.Item1 - b.Item1) < 0.01 && Math.Abs(a.Item2 - b.Item2) < 0.01;
        /// <summary>
        /// Values within the tolerance count as equal, and equal values need equal hashes, so all
        /// share one.
        /// </summary>
        public int GetHashCode((float, float) it) => 0;
    }
}
