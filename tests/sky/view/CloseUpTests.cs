using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Sedna, so far away and so small that single precision from the observer would shake it.</summary>
public sealed class CloseUpTests
{
    private const double Evening = 2460697.291666667;

    /// <summary>From twenty pixels on the scene is built round the asteroid, and it stays on its pixel while the view turns.</summary>
    [Fact]
    public void A_tiny_asteroid_is_drawn_from_where_it_is()
    {
        using var sky = new RunningSky(Evening);
        var viewer = sky.Viewer;
        // Else the zoom would spring back.
        sky.Settings.TemporarilyDisableEffects.Value = true;
        viewer.UniversalFieldOfView = 0.0005f;
        var asteroid = sky.Objects.SkyObjects<SolarObject>(SkyObjectType.Asteroid).MinBy(it => viewer.PixelSize(it, Evening + 1e-9))!;
        var pixels = viewer.PixelSize(asteroid, Evening + 1e-9);
        sky.Selected = asteroid;
        foreach (var (size, isOrigin) in new[] { (30, true), (10, false) })
        {
            var field = 0.0005f * pixels / size;
            for (var frame = 0; frame < 20; frame++)
            {
                // Each frame it stands elsewhere in the picture.
                viewer.LookAt(asteroid.GetDirection(viewer, Evening, sky.Core.Navigator).Normalized
                    + (viewer.Rotation * new Vector3D(1e-7 * frame, 5e-8 * frame, 0)));
                viewer.UniversalFieldOfView = field;
                sky.Stage.Step();
                var place = asteroid.GetPosition(Evening, sky.Core.Navigator);
                Assert.Equal(isOrigin, Vector3D.Distance(viewer.SceneToAstro(System.Numerics.Vector3.Zero), place) < 1e-6);
                var drawn = viewer.ObserverCamera.ToScreen(viewer.AstroToScene(place));
                var wanted = sky.OnScreen(asteroid);
                Assert.Equal(wanted.X + 640, drawn.X, 0.05);
                Assert.Equal(wanted.Y + 400, drawn.Y, 0.05);
            }
        }
    }
}
