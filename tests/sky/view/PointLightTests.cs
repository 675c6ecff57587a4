using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Planets among the stars, by the light that each adds to the picture.</summary>
public sealed class PointLightTests
{
    [Fact]
    public void Planets_and_stars_follow_each_other_by_magnitude()
    {
        // 19 February 2027, 22:00 UTC.
        using var sky = new RunningSky(2461456.4166666665, draw: true);
        sky.Settings.ObjectCaptions.Value = false;
        sky.Settings.Ecliptic.Value = false;
        sky.Settings.StarTwinkling.Value = false;
        sky.Settings.ConstellationImageVisible.Value = sky.Settings.ConstellationGraphVisible.Value = false;
        var bodies = new (string Name, SkyObject Object)[]
        {
            ("Jupiter", sky.Planet(5)), ("Sirius", Star(32349)), ("Mars", sky.Planet(4)), ("Procyon", Star(37279)), ("Regulus", Star(49669)),
        };
        var light = new List<double>();
        foreach (var (name, body) in bodies)
        {
            for (var i = 0; i < 30; i++)
            {
                sky.Viewer.UniversalFieldOfView = 90;
                sky.Viewer.LookAt(body.GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));
                sky.Stage.Step();
            }
            sky.Save("point-" + name);
            using var picture = sky.Stage.Picture();
            light.Add(LightOf(picture));
        }
        for (var i = 1; i < light.Count; i++)
            Assert.True(light[i] < light[i - 1], string.Join(", ", bodies.Zip(light, static (body, sum) => $"{body.Name} {sum:0}")));

        SkyObject Star(int id) => sky.Objects.SkyObject(SkyObjectType.Star, id)!;
    }

    [Fact]
    public void A_great_comet_has_a_head_brighter_than_Elnath()
    {
        // C/2020 F3 on 10 July 2020, 02:00 UTC, from 50 N, 10 E.
        using var sky = new RunningSky(2459040.5833333335, draw: true);
        sky.Core.LocationProvider.CurrentLocation = new Location(50, 10, 0, "Europe/Berlin", Location.Type.User);
        sky.Settings.ObjectCaptions.Value = false;
        sky.Settings.StarTwinkling.Value = false;
        sky.Settings.ConstellationImageVisible.Value = sky.Settings.ConstellationGraphVisible.Value = false;
        var comet = sky.Objects.SolarObjects().First(one => one.name?.Contains("2020 F3", StringComparison.Ordinal) == true);
        var (head, star) = (Light(comet), Light(sky.Objects.SkyObject(SkyObjectType.Star, 25428)!));
        Assert.True(head > star, $"{head} {star}, magnitude {sky.Viewer.Magnitude(comet)}");

        double Light(SkyObject body)
        {
            for (var i = 0; i < 70; i++)
            {
                sky.Viewer.UniversalFieldOfView = 60;
                sky.Viewer.LookAt(body.GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));
                sky.Stage.Step();
            }
            sky.Save("comet-" + body.type);
            using var picture = sky.Stage.Picture();
            return LightOf(picture);
        }
    }

    [Fact]
    public void Zooming_in_the_glare_shrinks_into_the_disc()
    {
        using var sky = new RunningSky(2461456.4166666665, draw: true);
        sky.Settings.ObjectCaptions.Value = false;
        var jupiter = sky.Planet(5);
        foreach (var field in (ReadOnlySpan<float>)[60, 20, 8, 4, 2.5f, 1.8f, 1.5f, 1.2f, 1, 0.7f])
        {
            for (var i = 0; i < 40; i++)
            {
                sky.Viewer.UniversalFieldOfView = field;
                sky.Viewer.LookAt(jupiter.GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));
                sky.Stage.Step();
            }
            sky.Save($"zoom-{field:00.0}");
        }
    }

    [Fact]
    public void By_day_only_planets_are_marked()
    {
        using var sky = new RunningSky(2461456);
        sky.Stage.Step(3);
        var seen = sky.Objects.SolarObjects().Where(one => StarlikePoint.IsSeen(one, sky.Viewer)).ToList();
        Assert.Equal(["Jupiter", "Mars", "Mercury", "Neptune", "Pluto", "Saturn", "Sun", "Uranus", "Venus"],
            seen.Select(one => one.name).Except(["Earth", "PlutoSystem"]).Order());
        var ceres = sky.Objects.SolarObjects().First(one => one.name == "Ceres");
        sky.Selected = ceres;
        Assert.True(StarlikePoint.IsSeen(ceres, sky.Viewer));
    }

    /// <summary>Of the middle of the picture, above what lies round it.</summary>
    private static double LightOf(Texture picture)
    {
        const int Reach = 24;
        var (sum, rim, inside, outside) = (0.0, 0.0, 0, 0);
        for (var y = -Reach; y <= Reach; y++)
            for (var x = -Reach; x <= Reach; x++)
            {
                var pixel = picture.Pixels()[(((((picture.Height / 2) + y) * picture.Width) + (picture.Width / 2) + x) * 4)..];
                var light = (0.3 * pixel[0]) + (0.59 * pixel[1]) + (0.11 * pixel[2]);
                if ((x * x) + (y * y) < 18 * 18)
                    (sum, inside) = (sum + light, inside + 1);
                else
                    (rim, outside) = (rim + light, outside + 1);
            }
        return sum - (rim / outside * inside);
    }
}
