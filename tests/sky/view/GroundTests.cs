using Xunit;

namespace Ostrel.Tests;

public sealed class GroundTests
{
    /// <summary>The Sun itself, by night: less than half of its light comes through the ground, and all of it where there is no horizon.</summary>
    [Fact]
    public void What_has_set_is_seen_as_through_dark_glass()
    {
        const double Jd = 2461030.42;
        using var sky = new RunningSky(Jd, draw: true);
        sky.Viewer.LookAt(sky.Objects.Sun!.GetDirection(sky.Viewer, Jd, sky.Core.Navigator));
        sky.Viewer.UniversalFieldOfView = 30;
        var through = Red("set-sun");
        sky.Settings.Horizon.Value = false;
        Assert.InRange(through / Red("free-sun"), 0.3, 0.5);

        // Of the Sun, without what shines beside it.
        double Red(string name)
        {
            sky.Stage.Step(40);
            sky.Save(name);
            using var picture = sky.Stage.Picture();
            return picture.Pixels()[4 * ((400 * picture.Width) + 640)] - picture.Pixels()[4 * ((400 * picture.Width) + 720)];
        }
    }
}
