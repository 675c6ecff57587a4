using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The lines of reference, over Greenwich.</summary>
public sealed class LineTests : IDisposable
{
    private const double Evening = 2460688.347222;

    private readonly RunningSky _sky = new(Evening, draw: true);

    public LineTests()
    {
        _sky.Settings.ConstellationImageVisible.Value = _sky.Settings.ConstellationGraphVisible.Value = _sky.Settings.ObjectCaptions.Value = false;
        _sky.Settings.Horizon.Value = true;
        _sky.Settings.Ecliptic.Value = false;
        _sky.Settings.GridVisible.Value = GridVisibility.Off;
    }

    public void Dispose() => _sky.Dispose();

    [Fact]
    public void The_horizon_runs_level_under_the_view_and_obeys_its_setting()
    {
        _sky.Settings.CardinalPoints.Value = true;
        _sky.Look(180, 10);
        _sky.Viewer.UniversalFieldOfView = 60;
        _sky.Stage.Step(60);
        _sky.Save("horizon");

        // 10 degrees below the middle of the picture.
        var row = 400 - (640 * Math.Tan(double.DegreesToRadians(10)) / Math.Tan(double.DegreesToRadians(30)));
        Assert.True(Blue(700, row) > Blue(700, row + 6) + 0.1f);
        _sky.Settings.Horizon.Value = false;
        _sky.Stage.Step(2);
        Assert.True(Blue(700, row) < Blue(700, row + 6) + 0.05f);
    }

    [Theory]
    [InlineData(2460688.1, 1)]
    [InlineData(Evening, 0.5)]
    public void The_horizon_is_half_as_strong_by_night(double jd, float expected) =>
        Assert.Equal(expected, HorizonLine.GetAlpha(_sky.Objects.Sun!, jd, _sky.Core.Navigator), 3);

    [Theory]
    [InlineData(60, 0)]
    [InlineData(45, 0)]
    [InlineData(44.9f, 1)]
    [InlineData(22.5f, 1)]
    [InlineData(10, 3)]
    [InlineData(1e-4f, 15)]
    public void Each_field_of_view_has_one_arc_of_the_ecliptic(float fov, int level) =>
        Assert.Equal([level], Enumerable.Range(0, 16).Where(it => EclipticLine.Serves(it, fov)));

    [Theory]
    [InlineData(60)]
    [InlineData(10)]
    [InlineData(1)]
    public void The_ecliptic_runs_through_the_Sun(float fov)
    {
        _sky.Settings.Ecliptic.Value = true;
        _sky.Settings.AtmosphereVisible.Value = false;
        _sky.Viewer.LookAt(_sky.Objects.Sun!.GetDirection(_sky.Viewer, Evening, _sky.Core.Navigator));
        _sky.Viewer.UniversalFieldOfView = fov;
        _sky.Stage.Step(60);
        _sky.Save($"ecliptic-{fov}");
    }

    private float Blue(double x, double y)
    {
        var picture = _sky.Stage.Picture();
        return Enumerable.Range(-2, 5).Max(i => picture.Sample(new((float)x / 1280, (float)(y + i) / 800)).B);
    }
}
