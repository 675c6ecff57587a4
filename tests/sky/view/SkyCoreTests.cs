/*
 * Runs a whole sky on a test stage and checks that satellites are loaded again after a long enough
 * pause, and that changed settings show after a single step. The first test moves the wall clock
 * while the stage is paused and counts the loads through a loader of its own.
 */
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The running sky follows its settings and the time that passes without it.</summary>
public sealed class SkyCoreTests
{
    [Fact]
    public void An_hour_away_brings_new_satellites()
    {
        using var sky = new RunningSky(2460310.5);
        var loader = new CountingLoader();
        sky.Objects.SatellitesLoader = loader;
        // The loads are a running total: a pause of 59 minutes leaves it at 0, and a further one
        // of 60 brings it to 1.
        foreach (var (minutes, loads) in ((int, int)[])[(59, 0), (60, 1)])
        {
            sky.Stage.Pause(true);
            sky.Stage.Step();
            WallClock.Utc += TimeSpan.FromMinutes(minutes);
            sky.Stage.Pause(false);
            sky.Stage.Step();
            Assert.Equal(loads, loader.Loads);
        }
    }

    [Fact]
    public void A_setting_acts_in_its_own_frame()
    {
        using var sky = new RunningSky(2460310.5);
        var jupiter = sky.Planet(5);
        var late = jupiter.Position;
        sky.Settings.SimulateLightSpeed.Value = false;
        sky.Settings.NightMode.Value = true;
        sky.Stage.Step();
        // The factor 3600 turns degrees into seconds of arc, the measure of how far light time
        // shifts Jupiter.
        Assert.InRange(SkyUtils.Angle(late, jupiter.Position) * 3600, 5, 40);
        Assert.StartsWith("night", Styles.Instance.CurrentModeTag, StringComparison.Ordinal);
    }

    private sealed class CountingLoader : SatelliteLoader
    {
        public int Loads { get; private set; }
        public override void InitialLoad() => Loads++;
    }
}
