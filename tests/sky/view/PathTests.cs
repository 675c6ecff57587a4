using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Paths of the chosen object on a winter evening over Greenwich.</summary>
public sealed class PathTests : IDisposable
{
    private const double Evening = 2460688.347222;

    private readonly RunningSky _sky = new(Evening, draw: true);

    public PathTests() => _sky.Settings.ConstellationImageVisible.Value = _sky.Settings.ConstellationGraphVisible.Value = false;

    public void Dispose() => _sky.Dispose();

    [Theory]
    [InlineData(TrajectoryVisibility.RelativeToObserver, 60)]
    [InlineData(TrajectoryVisibility.RelativeToObserver, 10)]
    [InlineData(TrajectoryVisibility.Classic, 60)]
    public void The_chosen_planet_shows_its_path(TrajectoryVisibility way, float fov)
    {
        _sky.Settings.TrajectoryVisible.Value = way;
        var mars = _sky.Planet(4);
        SceneObject.FindAny<SelectionScript>()!.SelectedObject = _sky.Selected = mars;
        _sky.Viewer.LookAt(mars.GetDirection(_sky.Viewer, Evening, _sky.Core.Navigator));
        _sky.Viewer.UniversalFieldOfView = fov;
        _sky.Stage.Step(60);
        _sky.Save($"path-{way}-{fov}");
        var path = _sky.Paths.GetTrajectory(mars.TrajectoryObject, _sky.Viewer);
        Assert.True(path!.HitTest(new(642, 400), out var jd, out var distance) && distance < 3);
        Assert.Equal(Evening, jd, way == TrajectoryVisibility.Classic ? 2 : 0.02);
    }

    [Fact]
    public void A_finger_on_the_path_finds_the_hour()
    {
        const double Eleven = 2460688 + (11.0 / 24);
        SceneObject.FindAny<SelectionScript>()!.SelectedObject = _sky.Selected = _sky.Planet(4);
        _sky.Look(138.24, 58.17);
        _sky.Viewer.UniversalFieldOfView = 20;
        _sky.Stage.Step(60);
        Assert.True(_sky.Paths.HitTest(new(640, 400), 10, out var jd, out _));
        Assert.Equal(Eleven, jd, 0.02 / 360);

        // Without a choice there is no path.
        SceneObject.FindAny<SelectionScript>()!.SelectedObject = null;
        _sky.Stage.Step(60);
        Assert.Empty(_sky.Paths.GetTrajectoryObjects(_sky.Viewer));
    }
}
