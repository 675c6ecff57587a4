using Ostrel.NoctovaPro.Settings;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The lines of reference, over Greenwich.</summary>
public sealed class LineTests : IClassFixture<SharedSky>, IDisposable
{
    private const double Evening = 2460688.347222;

    private readonly RunningSky _sky;

    public LineTests(SharedSky shared)
    {
        _sky = shared.Begin(Evening, draw: true);
        _sky.Settings.ConstellationImageVisible.Value = _sky.Settings.ConstellationGraphVisible.Value = _sky.Settings.ObjectCaptions.Value = false;
        _sky.Settings.Horizon.Value = true;
        _sky.Settings.Ecliptic.Value = false;
        _sky.Settings.GridVisible.Value = GridVisibility.Off;
    }

    public void Dispose() => _sky.End();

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
    [InlineData(60)]
    [InlineData(10)]
    [InlineData(1)]
    public void The_ecliptic_runs_through_the_Sun(float fov)
    {
        _sky.Settings.Ecliptic.Value = true;
        _sky.Settings.AtmosphereVisible.Value = _sky.Settings.Horizon.Value = false;
        var sun = _sky.Objects.Sun!.GetDirection(_sky.Viewer, Evening, _sky.Core.Navigator);
        Assert.InRange(Math.Abs(sun.Y) * 206265, 0, 20);
        _sky.Viewer.LookAt(sun);
        _sky.Viewer.UniversalFieldOfView = fov;
        _sky.Stage.Step(60);
        _sky.Save($"ecliptic-{fov}");

        // Beside the Sun's disc, where its light doesn't reach: dashes and gaps,
        // nowhere farther off than the 20 seconds of arc that are 7 pixels in the nearest view.
        var (picture, up) = (_sky.Stage.Picture(), _sky.Viewer.Rotation.Inverse() * Vector3D.Up);
        var (across, along) = (new Vector3D(up.X, up.Y, 0).Normalized, new Vector3D(up.Y, -up.X, 0).Normalized);
        var (on, off) = (Enumerable.Range(0, 20).Select(i => Enumerable.Range(-7, 15).Max(aside => At(400 + i, aside))).ToList(),
            Enumerable.Range(0, 20).Max(i => At(400 + i, 12)));
        Assert.True(on.Max() > off + 0.2f && on.Min() < on.Max() - 0.2f, $"{on.Min()} to {on.Max()}, beside it {off}");

        float At(double way, double aside)
        {
            var place = (along * way) + (across * aside);
            return picture.Sample(new((float)(640 + place.X) / 1280, (float)(400 + place.Y) / 800)).R;
        }
    }

    [Fact]
    public void Every_mark_obeys_its_own_setting()
    {
        _sky.Settings.ZenithNadir.Value = _sky.Settings.Ecliptic.Value = false;
        _sky.Stage.Step(60);
        var names = (string[])["/Zenith", "/Nadir", "/HorizonLine", "/Ecliptic/Arc0"];
        Assert.Equal([false, false, true, false], Shown());
        (_sky.Settings.ZenithNadir.Value, _sky.Settings.Horizon.Value, _sky.Settings.Ecliptic.Value) = (true, false, true);
        _sky.Viewer.UniversalFieldOfView = 60;
        _sky.Stage.Step(60);
        Assert.Equal([true, true, false, true], Shown());

        IEnumerable<bool> Shown() => names.Select(name => SceneObject.FindAny(name)!.Get<MeshRenderer>()!.Enabled);
    }

    /// <summary>Zenith and nadir are marked in points, as all that is written beside them.</summary>
    [Fact]
    public void Marks_are_as_large_on_a_fine_screen()
    {
        _sky.Settings.ZenithNadir.Value = true;
        _sky.Stage.Step(2);
        var usual = Width();
        _sky.Stage.Resize(2560, 1600, 2);
        _sky.Stage.Step(2);
        Assert.Equal(2 * usual, Width());

        static float Width() => SceneObject.FindAny("/Zenith")!.Get<MeshRenderer>()!.Material!.Float("_Width");
    }

    [Theory]
    [InlineData(60, 10)]
    [InlineData(10, 5)]
    [InlineData(0.9f, 10 / 60.0)]
    [InlineData(0.01f, 10 / 3600.0)]
    public void The_grids_lines_stand_where_they_say(float fov, double stepDegrees)
    {
        // Something small must be chosen, or the view doesn't go so near.
        var neptune = _sky.Selected = _sky.Planet(8);
        _sky.Settings.GridVisible.Value = GridVisibility.Azimuth;
        _sky.Settings.AtmosphereVisible.Value = false;
        var horizon = _sky.Core.Navigator.LookRotation(Evening);
        var middle = horizon.Inverse() * neptune.GetDirection(_sky.Viewer, Evening, _sky.Core.Navigator).Normalized;
        var azimuth = Math.Round(Math.Atan2(middle.X, middle.Z) * 180 / Math.PI / stepDegrees) * stepDegrees;
        var altitude = Math.Round(Math.Asin(middle.Y) * 180 / Math.PI / stepDegrees) * stepDegrees;
        _sky.Look(azimuth, altitude);
        _sky.Viewer.UniversalFieldOfView = fov;
        _sky.Stage.Step(120);
        _sky.Save($"grid-{fov}");
        Assert.Equal(fov, _sky.Viewer.UniversalFieldOfView, fov / 50);

        // The four arms of a crossing, and the fields between them.
        Assert.True(IsLit(0.3, 0) && IsLit(0, 0.3) && IsLit(-0.4, 0) && IsLit(0, -0.4));
        Assert.False(IsLit(0.3, 0.3) || IsLit(0.7, 0.2));

        bool IsLit(double right, double up)
        {
            var (sinA, cosA) = Math.SinCos((azimuth + (right * stepDegrees)) * Math.PI / 180);
            var (sinH, cosH) = Math.SinCos((altitude + (up * stepDegrees)) * Math.PI / 180);
            var place = _sky.Viewer.WorldToScreenCenteredPoint(horizon * new Vector3D(sinA * cosH, sinH, cosA * cosH));
            return Light(640 + place.X, 400 + place.Y) > 0.15f;
        }
    }

    [Fact]
    public void At_the_pole_all_meridians_of_the_coarsest_step_are_there()
    {
        _sky.Settings.GridVisible.Value = GridVisibility.Azimuth;
        _sky.Look(180, 87);
        _sky.Viewer.UniversalFieldOfView = 60;
        _sky.Stage.Step(120);
        _sky.Save("grid-pole");
        Assert.Equal(36, SceneObject.FindAny("Grid")!.Children.Count(it => it.Name.StartsWith("meridian", StringComparison.Ordinal)));
    }

    private float Light(double x, double y)
    {
        var (picture, most) = (_sky.Stage.Picture(), 0f);
        for (var i = 0; i < 9; i++)
            most = Math.Max(most, picture.Sample(new((float)(x + (i % 3) - 1) / 1280, (float)(y + (i / 3) - 1) / 800)).B);
        return most;
    }

    private float Blue(double x, double y)
    {
        var picture = _sky.Stage.Picture();
        return Enumerable.Range(-2, 5).Max(i => picture.Sample(new((float)x / 1280, (float)(y + i) / 800)).B);
    }
}
