using System.Numerics;
using Xunit;

namespace Ostrel.Tests;

public sealed class LightsTests
{
    [Fact]
    public void Light_comes_from_the_Sun_and_turns_red_at_night()
    {
        using var sky = new RunningSky(2460688.0);
        sky.Viewer.LookAt(sky.Objects.Sun!.GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));
        sky.Stage.Step(2);
        // Whoever looks at the Sun has its light against him, and that of the view with him.
        Assert.InRange(Vector4.Distance(Shader.Globals.Vector("_SunLightDir"), new(0, 0, -1, 0)), 0, 0.001);
        Assert.InRange(Vector4.Distance(Shader.Globals.Vector("_ViewLightDir"), new(0, 0, 1, 0)), 0, 0.001);
        sky.Settings.NightMode.Value = true;
        sky.Stage.Step();
        Assert.Equal(new Color(1, 0, 0), Shader.Globals.Color("_SunLightColor"));
    }
}
