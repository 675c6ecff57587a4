using System.Numerics;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The Sun as it looked at known moments.</summary>
public sealed class SunTests
{
    [Theory]
    [InlineData("2025-06-15 12:00", 0.9f, "large")]
    [InlineData("2025-06-15 12:00", 5f, "five")]
    [InlineData("2025-06-15 17:00", 60f, "wide")]
    public void Picture(string date, float field, string name)
    {
        using var sky = Open(date, field);
        sky.Save("sun-" + name);
    }

    [Theory]
    [InlineData("2017-08-21 17:24", "hour-before")]
    [InlineData("2017-08-21 18:23:30", "before")]
    [InlineData("2017-08-21 18:25:30", "total")]
    [InlineData("2017-08-21 18:27:10", "after")]
    public void Eclipse(string date, string name)
    {
        using var sky = Open(date, 5, new Location(36.97, -87.67, 0));
        sky.Save("eclipse-" + name);
    }

    private static RunningSky Open(string date, float field, Location? place = null)
    {
        NoctovaPro.PathManagerTune.Init();
        var sky = new RunningSky(AstroDate.Convert(DateTime.Parse(date, System.Globalization.CultureInfo.InvariantCulture,
            System.Globalization.DateTimeStyles.AssumeUniversal | System.Globalization.DateTimeStyles.AdjustToUniversal))!.Value.jd, draw: true);
        if (place != null) sky.Core.LocationProvider.CurrentLocation = place;
        var body = SceneObject.FindAny<SolarScript>()!.GetSolarSceneObject(0)!;
        Assert.True(sky.Stage.StepUntil(() =>
        {
            sky.Viewer.UniversalFieldOfView = field;
            sky.Viewer.LookAt(sky.Planet(0).GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));
            return body.BodyObject is { IsReady: true, Opacity: 1 };
        }));
        sky.Stage.Step(40);
        return sky;
    }
}
