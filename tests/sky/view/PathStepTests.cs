using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Pulled along an orbit, time goes by steps that keep the stars still.</summary>
public sealed class PathStepTests(SharedSky shared) : IClassFixture<SharedSky>, IDisposable
{
    private const double Evening = 2460688.347222;

    private readonly RunningSky _sky = shared.Begin(Evening);

    public void Dispose() => _sky.End();

    /// <summary>The Moon by days, and close by as asked; Mars by days, Neptune by years.</summary>
    [Theory]
    [InlineData(31, 60, 1.3, 1)]
    [InlineData(31, 15, 0.3, 0.3)]
    [InlineData(4, 60, 0.9, 0)]
    [InlineData(4, 60, 2.7, 2)]
    [InlineData(4, 60, -2.7, -2)]
    [InlineData(8, 60, 364, 0)]
    [InlineData(8, 60, 800, 730)]
    public void A_slower_object_takes_longer_steps(int id, float field, double asked, double step)
    {
        _sky.Viewer.UniversalFieldOfView = field;
        Assert.Equal(step, _sky.Viewer.GetQuantizedJD(asked, _sky.Planet(id).TrajectoryObject!) - Evening, 1e-6);
    }

    /// <summary>
    /// Saturn goes by days of the stars, with its own motion taken off:
    /// it comes back to the same bearing, only higher or lower in the zodiac. Whole days would turn it by thirty degrees.
    /// </summary>
    [Theory]
    [InlineData(30.3)]
    [InlineData(-30.3)]
    public void Between_years_and_days_the_object_stays_over_the_same_landscape(double asked)
    {
        var saturn = _sky.Planet(6);
        var jd = _sky.Viewer.GetQuantizedJD(asked, saturn.TrajectoryObject!);
        Assert.Equal(asked, jd - Evening, 1.0);
        Assert.Equal(Azimuth(saturn, Evening), Azimuth(saturn, jd), 1.5);
    }

    /// <summary>Small parts add up until they make a step.</summary>
    [Fact]
    public void A_slow_pull_arrives_too()
    {
        var mars = _sky.Planet(4).TrajectoryObject!;
        var steps = new List<double>();
        for (var i = 0; i < 5; i++)
            steps.Add(_sky.Viewer.GetQuantizedJD(0.3, mars) - Evening);
        Assert.Equal([0, 0, 0, 1, 1], steps);
    }

    private double Azimuth(SolarObject body, double jd)
    {
        var local = QuaternionD.Conjugate(_sky.Core.Navigator.LookRotation(jd)) * body.GetDirection(_sky.Core.Navigator.Position(jd), jd, _sky.Core.Navigator);
        return double.RadiansToDegrees(Math.Atan2(local.X, local.Z));
    }
}
