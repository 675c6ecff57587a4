using System.Numerics;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Where bodies meet in the sky, each keeps its own name.</summary>
public sealed class CaptionMeetingTests(SharedSky shared) : NamedSkyTest(shared)
{
    /// <summary>At Christmas 2026 six degrees part it from Neptune, whose name is the larger one when it is chosen.</summary>
    [Theory]
    [InlineData(8)]
    [InlineData(81)]
    public void Saturn_keeps_its_name_beside_a_chosen_body(int chosen)
    {
        const double Christmas = 2461399.25;
        Sky.Selected = Sky.Planet(chosen);
        Follow(Sky.Selected, Christmas, 60);
        Sky.Save($"saturn-beside-{chosen}");
        Assert.Equal(1, Name(SkyObjectType.Planet, 6)?.BaseAlpha);
    }

    /// <summary>At the end of 2026 the Moon passes Jupiter closely, and on 6 February 2027 at noon it is new.</summary>
    [Theory]
    [InlineData(31, 2461402.22)]
    [InlineData(0, 2461443.04)]
    public void The_Moon_isnt_called_Jupiter_nor_the_Sun_Moon(int brighter, double meeting)
    {
        Follow(Sky.Planet(brighter), meeting, 90);
        Sky.Save($"meeting-{brighter}");
        Assert.Equal(1, Name(SkyObjectType.Planet, brighter)?.BaseAlpha);
    }

    /// <summary>On the evening of 27 December 2026 Jupiter stands over the Moon in London, and by the next one it has come to its other side.</summary>
    [Theory]
    [InlineData(2461402.4042, 90, false)]
    [InlineData(2461402.4042, 60, false)]
    [InlineData(2461402.4042, 60, true)]
    [InlineData(2461402.4042, 20, false)]
    [InlineData(2461402.65, 60, false)]
    public void Jupiter_and_the_Moon_are_both_named_where_they_meet(double meeting, float fieldOfView, bool isChosen)
    {
        var (moon, jupiter) = (Sky.Planet(31), Sky.Planet(5));
        Sky.Selected = isChosen ? moon : null;
        Follow(moon, meeting, fieldOfView);
        Sky.Save($"moon-and-jupiter-{meeting}-{fieldOfView}-{isChosen}");
        foreach (var (body, other) in new[] { (moon, jupiter), (jupiter, moon) })
        {
            var name = Name(SkyObjectType.Planet, body.Id);
            Assert.True(name is { BaseAlpha: 1 }, $"{body.Name} has no name");
            Assert.True(Distance(name, body) < Distance(name, other), $"the name of {body.Name} stands by the other one");
        }

        // No moon of Jupiter has its name where that of Jupiter would be.
        Assert.DoesNotContain(Names(), name => name.CaptionedObject is SolarObject { Id: > 9 } moonlet && moonlet != moon);

        double Distance(SkyObjectCaption name, SolarObject body) =>
            Sky.OnScreen(body) is var place ? Vector2.Distance(new(name.Center.X, name.Center.Y), new((float)place.X, (float)place.Y)) : 0;
    }

    /// <summary>In the winter of 2026 Jupiter stands over Regulus when they rise.</summary>
    [Theory]
    [InlineData(90, false)]
    [InlineData(90, true)]
    public void Regulus_isnt_called_Jupiter(float fieldOfView, bool isChosen)
    {
        const double Evening = 2461405.4167;
        var (jupiter, regulus) = (Sky.Planet(5), Sky.Objects.SkyObject(SkyObjectType.Star, 49669)!);
        Sky.Selected = isChosen ? jupiter : null;
        Follow(jupiter, Evening, fieldOfView);
        Sky.Save($"jupiter-and-regulus-{fieldOfView}-{isChosen}");
        var name = Name(SkyObjectType.Planet, jupiter.Id)!;
        Assert.Equal(1, name.BaseAlpha);
        Assert.True(Distance(jupiter) < Distance(regulus), "the name of Jupiter stands by the star");

        double Distance(SkyObject body) =>
            Sky.OnScreen(body) is var place ? Vector2.Distance(new(name.Center.X, name.Center.Y), new((float)place.X, (float)place.Y)) : 0;
    }

    /// <summary>Early in 2027 the Moon passes close by all of them. A name that has moved aside stays there.</summary>
    [Theory]
    [InlineData(2461429.35, 60, SkyObjectType.Planet, 5)]
    [InlineData(2461429.35, 90, SkyObjectType.Planet, 5)]
    [InlineData(2461429.35, 110, SkyObjectType.Planet, 5)]
    [InlineData(2461429.75, 60, SkyObjectType.Star, 49669)]
    [InlineData(2461433.75, 90, SkyObjectType.Star, 65474)]
    [InlineData(2461456.4375, 90, SkyObjectType.Planet, 5)]
    [InlineData(2461456.4375, 90, SkyObjectType.Star, 49669)]
    public void Jupiter_Regulus_and_Spica_keep_their_names_beside_a_chosen_Moon(double jd, float fieldOfView, SkyObjectType type, int id)
    {
        var (moon, other) = (Sky.Planet(31), Sky.Objects.SkyObject(type, id)!);
        Sky.Selected = moon;
        Follow(moon, jd, fieldOfView);
        Sky.Save($"beside-chosen-moon-{id}-{fieldOfView}");
        var name = Name(type, id);
        Assert.True(name is { BaseAlpha: 1 });
        Assert.True(Distance(other) < Distance(moon));
        for (var (frame, way) = (0, Way(other)); frame < 120; frame++)
        {
            Sky.Stage.Step();
            Assert.InRange(Vector2.Distance(way, Way(other)), 0, 0.5f);
        }

        float Distance(SkyObject body) => Way(body).Length();
        Vector2 Way(SkyObject body) => new Vector2(name.Center.X, name.Center.Y) - (Vector2)Sky.OnScreen(body);
    }

    /// <summary>In 2027 Jupiter passes Regulus, which turns round it in the course of a night.</summary>
    [Fact]
    public void No_planet_shines_through_the_name_of_a_chosen_star()
    {
        var (jupiter, regulus) = (Sky.Planet(5), Sky.Objects.SkyObject(SkyObjectType.Star, 49669)!);
        Sky.Selected = regulus;
        foreach (var (jd, fieldOfView) in new[] { (2461430.7083, 90), (2461583.375, 90), (2461619.7083, 40), (2461628.625, 90), (2461628.7083, 90) })
        {
            Follow(jupiter, jd, fieldOfView);
            Sky.Save($"beside-chosen-regulus-{jd}");
            var name = Name(SkyObjectType.Star, regulus.Id)!;
            var ((middle, half), place) = (name.Room, (Vector2)Sky.OnScreen(jupiter));
            Assert.Equal((jd, 1), (jd, name.BaseAlpha));

            // By day it doesn't shine.
            Assert.True(Sky.Viewer.PixelSize(jupiter, jd) == 0 || Vector2.Max(Vector2.Abs(place - middle) - half, default).Length() > 6, $"{jd}");
        }
    }

    /// <summary>In a telescope: Castor, β Monocerotis, and Albireo, whose companion has a number of its own.</summary>
    [Theory]
    [InlineData(36850, 0.052f)]
    [InlineData(36850, 0.034f)]
    [InlineData(30867, 0.064f)]
    [InlineData(95947, 0.31f)]
    public void The_name_of_a_chosen_star_leaves_its_companion_free(int id, float fieldOfView)
    {
        var star = Sky.Objects.SkyObject<Star>(SkyObjectType.Star, id)!;
        Sky.Selected = star;
        Follow(star, Evening, fieldOfView);
        Sky.Save($"companion-{id}-{fieldOfView}");
        var (east, north) = StarCompanion.All.First(it => it.StarId == id).PlaceAt(Evening);
        var place = (Vector2)Sky.Viewer.WorldToScreenCenteredPoint(
            SkyUtils.RaDecToWorld(star.Ra + (east / 15 / Math.Cos(double.DegreesToRadians(star.Dec))), star.Dec + north));
        var (middle, half) = Name(SkyObjectType.Star, id)!.Room;
        Assert.True(Vector2.Max(Vector2.Abs(place - middle) - half, default).Length() > 3);
    }

    /// <summary>On 2 August 2027, with Venus three degrees over the Sun in Spain and to its upper right in Egypt.</summary>
    [Theory]
    [InlineData(36.01, -5.61, 2461619.8663)]
    [InlineData(25.69, 32.64, 2461619.9205)]
    public void In_a_total_eclipse_the_Sun_and_the_planet_beside_it_keep_their_names(double latitude, double longitude, double jd)
    {
        var home = Sky.Core.LocationProvider.CurrentLocation;
        try
        {
            Sky.Core.LocationProvider.CurrentLocation = new(latitude, longitude, 10, "UTC", Location.Type.User);
            var (sun, venus) = (Sky.Planet(0), Sky.Planet(2));
            Follow(sun, jd, 60);
            Sky.Save($"eclipse-names-{latitude}");
            Assert.True(Distance(sun, sun) < Distance(sun, venus), "the Sun's name stands by Venus");
            Assert.True(Distance(venus, venus) < Distance(venus, sun), "the name of Venus stands by the Sun");

            // The Moon is all that is seen of his disc.
            var (place, clicks) = (Sky.OnScreen(sun), SceneObject.FindAny<SelectionScript>()!);
            Assert.Same(sun, clicks.ObjectByScreenPosition((float)place.X + (SkyScreen.Width / 2f), (float)place.Y + (SkyScreen.Height / 2f)));
        }
        finally
        {
            Sky.Core.LocationProvider.CurrentLocation = home;
        }

        double Distance(SolarObject named, SolarObject body)
        {
            var name = Name(SkyObjectType.Planet, named.Id);
            Assert.True(name is { BaseAlpha: > 0 }, $"{named.Name} has no name");
            var place = Sky.OnScreen(body);
            return Vector2.Distance(new(name.Center.X, name.Center.Y), new((float)place.X, (float)place.Y));
        }
    }
}
