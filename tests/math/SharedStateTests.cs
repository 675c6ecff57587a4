/*
 * Checks the static screen size, random generator and clock, which outlive a test. Each test
 * therefore ends by resetting, restoring or releasing what it changed, and the collection keeps
 * other users of that state from running at the same time.
 */
using Xunit;

namespace Ostrel.Tests;

/// <summary>What all of the program shares: each test puts it back.</summary>
[Collection("Shared state")]
public class SharedStateTests
{
    [Fact]
    public void The_latest_use_of_the_sky_counts_until_it_ends()
    {
        SkyScreen.Reset();
        var told = new List<int>();
        SkyScreen.Changed += () => told.Add(SkyScreen.Width);

        var photo = SkyScreen.Use(4000, 3000);
        var preview = SkyScreen.Use(400, 300);
        SkyScreen.SetWindow(1920, 1080);
        // Ending the older use leaves the newer one in force, so the size stays 400 by 300.
        photo.Dispose();
        Assert.Equal((400, 300), (SkyScreen.Width, SkyScreen.Height));
        preview.Dispose();
        // A second Dispose must do nothing: the list ends with a single 1920, the window size
        // uncovered by the first.
        preview.Dispose();

        Assert.Equal([4000, 400, 400, 1920], told);
        SkyScreen.Reset();
    }

    [Fact]
    public void Chance_repeats_from_a_saved_state()
    {
        var before = RandomSource.State;
        RandomSource.Seed(7);
        // A tuple is evaluated from left to right, so both runs draw in the same order.
        var first = (RandomSource.Value, RandomSource.InCircle, RandomSource.InSphere, RandomSource.Rotation, RandomSource.Range(0, 100));
        RandomSource.Seed(7);
        Assert.Equal(first, (RandomSource.Value, RandomSource.InCircle, RandomSource.InSphere, RandomSource.Rotation, RandomSource.Range(0, 100)));

        var (counts, octants) = (new int[5], new int[8]);
        for (var i = 0; i < 10000; i++)
        {
            // The upper bound is excluded: -2 to 2 fill five counters, about 2000 each.
            counts[RandomSource.Range(-2, 3) + 2]++;
            var place = RandomSource.InSphere;
            Assert.InRange(place.Length(), 0, 1.00001f);
            // One bit per axis numbers the eight octants, about 1250 hits each.
            octants[(place.X > 0 ? 1 : 0) + (place.Y > 0 ? 2 : 0) + (place.Z > 0 ? 4 : 0)]++;
        }

        Assert.All(counts, count => Assert.InRange(count, 1800, 2200));
        Assert.All(octants, count => Assert.InRange(count, 1100, 1400));
        RandomSource.State = before;
    }

    [Fact]
    public void The_wall_clock_stands_still_once_set()
    {
        WallClock.Utc = new DateTime(2026, 1, 1, 12, 0, 0);
        Assert.Equal(new DateTime(2026, 1, 1, 12, 0, 0, DateTimeKind.Utc), WallClock.Utc);
        // DateTime equality ignores the kind, so it is checked separately; the time set had none.
        Assert.Equal(DateTimeKind.Utc, WallClock.Utc.Kind);
        WallClock.Release();
        Assert.InRange(DateTime.UtcNow - WallClock.Utc, TimeSpan.FromMinutes(-1), TimeSpan.FromMinutes(1));
    }
}
