using System.Numerics;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The names over Greenwich on a winter evening.</summary>
public sealed class CaptionTests : IClassFixture<SharedSky>, IDisposable
{
    private const double Evening = 2460688.347222;
    private const int Sirius = 32349, Rigel = 24436, Betelgeuse = 27989;

    private readonly RunningSky _sky;
    private readonly CaptionsScript _captions;

    public CaptionTests(SharedSky shared)
    {
        _sky = shared.Begin(Evening, draw: true);
        _captions = SceneObject.FindAny<CaptionsScript>()!;
        _sky.Look(150, 30);
    }

    public void Dispose() => _sky.End();

    [Fact]
    public void Bright_stars_stand_named_around_Orion()
    {
        _sky.Stage.Step(150);
        _sky.Save("orion");
        foreach (var id in (int[])[Sirius, Rigel, Betelgeuse])
            Assert.True(Name(SkyObjectType.Star, id) is { BaseAlpha: 1 }, $"{id}");

        // Switched off, they begin to go in the same frame.
        _sky.Settings.ObjectCaptions.Value = false;
        _sky.Stage.Step(2);
        Assert.True(Name(SkyObjectType.Star, Rigel) is null or { BaseAlpha: < 1 });
    }

    /// <summary>Round the winter sky, where many would have one. The brightest stars come on top.</summary>
    [Fact]
    public void In_a_second_no_more_than_five_faint_stars_and_five_nebulae_get_a_name()
    {
        var (stars, nebulae) = (0, 0);
        _sky.Viewer.UniversalFieldOfView = 60;
        for (var second = 0; second < 6; second++)
        {
            _sky.Look(90 + (30 * second), 45);
            _sky.Stage.Step(60);
            var (nowStars, nowNebulae) = (Count(SkyObjectType.Star), Count(SkyObjectType.DeepSpace));
            Assert.InRange(nowStars - stars, -100, 5);
            Assert.InRange(nowNebulae - nebulae, -100, 5);
            (stars, nebulae) = (nowStars, nowNebulae);
        }
        Assert.True(stars > 3);

        int Count(SkyObjectType type) => Names().Count(name => name.CaptionedObject.type == type && name.CaptionedObject is not Star { magnitude: <= 1.5f });
    }

    /// <summary>Catalogues have it three times.</summary>
    [Fact]
    public void The_Rosette_is_named_once()
    {
        _sky.Viewer.UniversalFieldOfView = 4;
        _sky.Viewer.LookAt(_sky.Objects.SkyObjects<DeepSpaceObject>(SkyObjectType.DeepSpace).First(dso => dso.name == "Rosette Nebula").Direction);
        _sky.Stage.Step(300);
        _sky.Save("rosette");
        Assert.Single(Names(), name => name.Text == "Rosette Nebula");
    }

    [Fact]
    public void Names_leave_the_coordinates_of_the_crosshairs_free()
    {
        var star = _sky.Objects.SkyObject(SkyObjectType.Star, Sirius)!.GetDirection(_sky.Viewer, Evening, _sky.Core.Navigator);
        var (azimuth, altitude) = (SkyUtils.Azimuth(star, _sky.Core.Navigator.LookRotation(Evening)), SkyUtils.Altitude(star, _sky.Core.Navigator.Up(Evening)));
        _sky.Settings.CenterCoordinates.Value = CenterCoordinatesType.AltAzm;
        _sky.Look(azimuth, altitude);
        _sky.Stage.Step(60);
        var (half, coordinates) = (SkyScreen.Height / 2f, SceneObject.FindAny<Crosshairs>()!.Coordinates);
        var up = coordinates.ScreenMiddle.Y - half - Name(SkyObjectType.Star, Sirius)!.Center.Y;
        _sky.Look(azimuth, altitude - double.RadiansToDegrees(Math.Atan(up / half * _sky.Viewer.Tan)));
        _sky.Stage.Step(60);
        _sky.Save("name-at-crosshairs");
        Assert.True(Name(SkyObjectType.Star, Sirius) is null or { BaseAlpha: 0 });
        _sky.Settings.CenterCoordinates.Value = CenterCoordinatesType.Off;
        _sky.Stage.Step(150);
        Assert.Equal(1, Name(SkyObjectType.Star, Sirius)?.BaseAlpha);
    }

    [Fact]
    public void What_daylight_drowns_has_no_name()
    {
        // The Rosette Nebula stands high in the south on this noon in June.
        _sky.Core.TimeProvider.Jd = 2460839.02;
        _sky.Stage.Step();
        _sky.Look(150, 45);
        _sky.Stage.Step(150);
        Assert.DoesNotContain(Names(), it => it.CaptionedObject.type is SkyObjectType.DeepSpace or SkyObjectType.Star);
    }

    /// <summary>On 12 February 2027, with the Sun 4, 6, 8 and 11 degrees down, and at night over a town.</summary>
    [Theory]
    [InlineData(2461449.2325, 60, 0)]
    [InlineData(2461449.2417, 60, 0)]
    [InlineData(2461449.2417, 10, 0)]
    [InlineData(2461449.25, 60, 0)]
    [InlineData(2461449.264, 30, 0)]
    [InlineData(2461449.375, 60, 0.9f)]
    [InlineData(2461449.375, 15, 0.9f)]
    public void Nothing_is_named_that_is_not_seen(double jd, float field, float lightPollution)
    {
        _sky.Core.TimeProvider.Jd = jd;
        _sky.Settings.Ecliptic.Value = _sky.Settings.ConstellationImageVisible.Value = _sky.Settings.ConstellationGraphVisible.Value = false;
        (_sky.Settings.ConsiderLightPollution.Value, _sky.Settings.LightPollution.Value) = (lightPollution > 0, lightPollution);
        foreach (var azimuth in (int[])[180, 250])
        {
            for (var i = 0; i < 150; i++)
            {
                _sky.Viewer.UniversalFieldOfView = field;
                _sky.Look(azimuth, 45);
                _sky.Stage.Step();
            }
            _sky.Save($"named-{jd}-{field}-{azimuth}");
            using var picture = _sky.Stage.Picture();
            foreach (var name in Names().Where(name => name is { BaseAlpha: 1, CaptionedObject: not Constellation }))
                Assert.True(Light(picture, _sky.OnScreen(name.CaptionedObject), 8 + ((int)_sky.Viewer.PixelSize(name.CaptionedObject, jd) / 2)) > 6, name.Text);
        }

        // Of the brightest pixel near a place, over the middle one of those further out.
        static int Light(Texture picture, Vector3D place, int reach)
        {
            var (inside, outside) = (0, new List<int>());
            for (var y = -reach - 4; y <= reach + 4; y++)
                for (var x = -reach - 4; x <= reach + 4; x++)
                {
                    var (column, row) = (Math.Clamp((picture.Width / 2) + (int)place.x + x, 0, picture.Width - 1),
                        Math.Clamp((picture.Height / 2) + (int)place.y + y, 0, picture.Height - 1));
                    var pixel = picture.Pixels()[(((row * picture.Width) + column) * 4)..];
                    var light = (pixel[0] + pixel[1] + pixel[2]) / 3;
                    if (Math.Max(Math.Abs(x), Math.Abs(y)) < reach)
                        inside = Math.Max(inside, light);
                    else
                        outside.Add(light);
                }
            outside.Sort();
            return inside - outside[outside.Count / 2];
        }
    }

    [Fact]
    public void The_name_of_a_constellation_makes_room_for_that_of_a_bright_star()
    {
        const int Procyon = 37279;
        var star = _sky.Objects.SkyObject(SkyObjectType.Star, Procyon)!;
        _sky.Viewer.LookAt(star.GetDirection(_sky.Viewer, Evening, _sky.Core.Navigator));
        _sky.Stage.Step(150);
        Assert.Equal(1, Name(SkyObjectType.Star, Procyon)?.BaseAlpha);
        Assert.Contains(Names(), name => name is { Text: "CANIS MINOR", BaseAlpha: 1 });
    }

    /// <summary>However near their constellation's name comes in a wide view.</summary>
    [Fact]
    public void The_brightest_stars_are_always_named()
    {
        var star = _sky.Objects.SkyObject(SkyObjectType.Star, Sirius)!;
        for (var i = 0; i < 150; i++)
        {
            _sky.Viewer.UniversalFieldOfView = 90;
            _sky.Viewer.LookAt(star.GetDirection(_sky.Viewer, Evening, _sky.Core.Navigator));
            _sky.Stage.Step();
        }
        Assert.Equal(1, Name(SkyObjectType.Star, Sirius)?.BaseAlpha);
    }

    /// <summary>At Christmas 2026 six degrees part it from Neptune, whose name is the larger one when it is chosen.</summary>
    [Theory]
    [InlineData(8)]
    [InlineData(81)]
    public void Saturn_keeps_its_name_beside_a_chosen_body(int chosen)
    {
        const double Christmas = 2461399.25;
        _sky.Selected = _sky.Planet(chosen);
        Follow(_sky.Selected, Christmas, 60);
        _sky.Save($"saturn-beside-{chosen}");
        Assert.Equal(1, Name(SkyObjectType.Planet, 6)?.BaseAlpha);
    }

    /// <summary>At the end of 2026 the Moon passes Jupiter closely, and on 6 February 2027 at noon it is new.</summary>
    [Theory]
    [InlineData(31, 2461402.22)]
    [InlineData(0, 2461443.04)]
    public void The_Moon_isnt_called_Jupiter_nor_the_Sun_Moon(int brighter, double meeting)
    {
        Follow(_sky.Planet(brighter), meeting, 90);
        _sky.Save($"meeting-{brighter}");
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
        var (moon, jupiter) = (_sky.Planet(31), _sky.Planet(5));
        _sky.Selected = isChosen ? moon : null;
        Follow(moon, meeting, fieldOfView);
        _sky.Save($"moon-and-jupiter-{meeting}-{fieldOfView}-{isChosen}");
        foreach (var (body, other) in new[] { (moon, jupiter), (jupiter, moon) })
        {
            var name = Name(SkyObjectType.Planet, body.id);
            Assert.True(name is { BaseAlpha: 1 }, $"{body.name} has no name");
            Assert.True(Distance(name, body) < Distance(name, other), $"the name of {body.name} stands by the other one");
        }

        // No moon of Jupiter has its name where that of Jupiter would be.
        Assert.DoesNotContain(Names(), name => name.CaptionedObject is SolarObject { id: > 9 } moonlet && moonlet != moon);

        double Distance(SkyObjectCaption name, SolarObject body) =>
            _sky.OnScreen(body) is var place ? Vector2.Distance(new(name.Center.X, name.Center.Y), new((float)place.x, (float)place.y)) : 0;
    }

    /// <summary>In the winter of 2026 Jupiter stands over Regulus when they rise.</summary>
    [Theory]
    [InlineData(90, false)]
    [InlineData(90, true)]
    public void Regulus_isnt_called_Jupiter(float fieldOfView, bool isChosen)
    {
        const double Evening = 2461405.4167;
        var (jupiter, regulus) = (_sky.Planet(5), _sky.Objects.SkyObject(SkyObjectType.Star, 49669)!);
        _sky.Selected = isChosen ? jupiter : null;
        Follow(jupiter, Evening, fieldOfView);
        _sky.Save($"jupiter-and-regulus-{fieldOfView}-{isChosen}");
        var name = Name(SkyObjectType.Planet, jupiter.id)!;
        Assert.Equal(1, name.BaseAlpha);
        Assert.True(Distance(jupiter) < Distance(regulus), "the name of Jupiter stands by the star");

        double Distance(SkyObject body) =>
            _sky.OnScreen(body) is var place ? Vector2.Distance(new(name.Center.X, name.Center.Y), new((float)place.x, (float)place.y)) : 0;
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
        var (moon, other) = (_sky.Planet(31), _sky.Objects.SkyObject(type, id)!);
        _sky.Selected = moon;
        Follow(moon, jd, fieldOfView);
        _sky.Save($"beside-chosen-moon-{id}-{fieldOfView}");
        var name = Name(type, id);
        Assert.True(name is { BaseAlpha: 1 });
        Assert.True(Distance(other) < Distance(moon));
        for (var (frame, way) = (0, Way(other)); frame < 120; frame++)
        {
            _sky.Stage.Step();
            Assert.InRange(Vector2.Distance(way, Way(other)), 0, 0.5f);
        }

        float Distance(SkyObject body) => Way(body).Length();
        Vector2 Way(SkyObject body) => new Vector2(name.Center.X, name.Center.Y) - (Vector2)_sky.OnScreen(body);
    }

    /// <summary>In 2027 Jupiter passes Regulus, which turns round it in the course of a night.</summary>
    [Fact]
    public void No_planet_shines_through_the_name_of_a_chosen_star()
    {
        var (jupiter, regulus) = (_sky.Planet(5), _sky.Objects.SkyObject(SkyObjectType.Star, 49669)!);
        _sky.Selected = regulus;
        foreach (var (jd, fieldOfView) in new[] { (2461430.7083, 90), (2461583.375, 90), (2461619.7083, 40), (2461628.625, 90), (2461628.7083, 90) })
        {
            Follow(jupiter, jd, fieldOfView);
            _sky.Save($"beside-chosen-regulus-{jd}");
            var name = Name(SkyObjectType.Star, regulus.id)!;
            var ((middle, half), place) = (name.Room, (Vector2)_sky.OnScreen(jupiter));
            Assert.Equal((jd, 1), (jd, name.BaseAlpha));

            // By day it doesn't shine.
            Assert.True(_sky.Viewer.PixelSize(jupiter, jd) == 0 || Vector2.Max(Vector2.Abs(place - middle) - half, default).Length() > 6, $"{jd}");
        }
    }

    /// <summary>Until all names have found their places.</summary>
    private void Follow(Ostrel.Sky.SkyObject body, double jd, float fieldOfView)
    {
        _sky.Core.TimeProvider.Jd = jd;
        for (var i = 0; i < 150; i++)
        {
            _sky.Viewer.UniversalFieldOfView = fieldOfView;
            _sky.Viewer.LookAt(body.GetDirection(_sky.Viewer, jd, _sky.Core.Navigator));
            _sky.Stage.Step();
        }
    }

    [Fact]
    public void The_Moon_keeps_its_name_towards_a_corner_of_the_picture()
    {
        var moon = _sky.Objects.Moon!;
        var way = moon.GetDirection(_sky.Viewer, Evening, _sky.Core.Navigator);
        var (azimuth, altitude) = (SkyUtils.Azimuth(way, _sky.Core.Navigator.LookRotation(Evening)), SkyUtils.Altitude(way, _sky.Core.Navigator.Up(Evening)));
        var half = new Vector2(SkyScreen.Width, SkyScreen.Height) / 2;
        for (var (beside, place) = (0.0, Vector2.Zero); place.Length() < half.X + 5; beside += 0.25)
        {
            _sky.Look(azimuth + beside, altitude - 6);
            _sky.Stage.Step();
            place = (Vector2)_sky.OnScreen(moon);
            Assert.True(Math.Abs(place.X) < 0.95f * half.X && Math.Abs(place.Y) < 0.95f * half.Y, $"{place}");
        }
        _sky.Stage.Step(150);
        Assert.True(Name(moon.type, moon.id) is { BaseAlpha: 1 });
    }

    [Fact]
    public void The_ecliptic_leaves_the_names_free()
    {
        // 22 January 2027: the Moon, Jupiter and Regulus stand in a row.
        const double RowOfNames = 2461428.479;
        _sky.Core.TimeProvider.Jd = RowOfNames;
        _sky.Settings.StarTwinkling.Value = _sky.Settings.ConstellationImageVisible.Value = _sky.Settings.ConstellationGraphVisible.Value = false;
        _sky.Stage.Step();
        _sky.Viewer.LookAt(_sky.Planet(5).GetDirection(_sky.Viewer, RowOfNames, _sky.Core.Navigator));
        _sky.Stage.Step(150);
        using var with = _sky.Stage.Picture();
        _sky.Save("ecliptic-names");
        _sky.Settings.Ecliptic.Value = false;
        _sky.Stage.Step(60);
        using var without = _sky.Stage.Picture();
        var name = Name(SkyObjectType.Planet, 5)!;
        Assert.Equal(0, Different(name.Room.Middle, name.Room.Half));
        Assert.InRange(Different(default, new((with.Width / 2) - 1, (with.Height / 2) - 1)), 500, 20000);

        int Different(Vector2 middle, Vector2 half)
        {
            var count = 0;
            for (var y = (int)(middle.Y - half.Y); y <= middle.Y + half.Y; y++)
                for (var x = (int)(middle.X - half.X); x <= middle.X + half.X; x++)
                {
                    var at = ((((with.Height / 2) + y) * with.Width) + (with.Width / 2) + x) * 4;
                    if (Math.Abs(with.Pixels()[at] - without.Pixels()[at]) > 12)
                        count++;
                }
            return count;
        }
    }

    [Fact]
    public void Nothing_behind_the_Sun_has_a_name()
    {
        // On 23 December 2026 a nebula stands there.
        const double Solstice = 2461398.47;
        Follow(_sky.Planet(0), Solstice, 0.7f);
        _sky.Save("behind-sun");
        Assert.DoesNotContain(Names(), name => name.CaptionedObject is Star or DeepSpaceObject);
    }

    /// <summary>On 2 August 2027, with Venus three degrees over the Sun in Spain and to its upper right in Egypt.</summary>
    [Theory]
    [InlineData(36.01, -5.61, 2461619.8663)]
    [InlineData(25.69, 32.64, 2461619.9205)]
    public void In_a_total_eclipse_the_Sun_and_the_planet_beside_it_keep_their_names(double latitude, double longitude, double jd)
    {
        var home = _sky.Core.LocationProvider.CurrentLocation;
        try
        {
            _sky.Core.LocationProvider.CurrentLocation = new(latitude, longitude, 10, "UTC", Location.Type.User);
            var (sun, venus) = (_sky.Planet(0), _sky.Planet(2));
            Follow(sun, jd, 60);
            _sky.Save($"eclipse-names-{latitude}");
            Assert.True(Distance(sun, sun) < Distance(sun, venus), "the Sun's name stands by Venus");
            Assert.True(Distance(venus, venus) < Distance(venus, sun), "the name of Venus stands by the Sun");
        }
        finally
        {
            _sky.Core.LocationProvider.CurrentLocation = home;
        }

        double Distance(SolarObject named, SolarObject body)
        {
            var name = Name(SkyObjectType.Planet, named.id);
            Assert.True(name is { BaseAlpha: > 0 }, $"{named.name} has no name");
            var place = _sky.OnScreen(body);
            return Vector2.Distance(new(name.Center.X, name.Center.Y), new((float)place.x, (float)place.y));
        }
    }

    /// <summary>Black and white letters, whichever stand out; measured in the picture.</summary>
    [Fact]
    public void Names_stand_out_from_the_daylight()
    {
        // Noon in December, with a yellow sky round the Sun and a deep blue one opposite.
        _sky.Core.TimeProvider.Jd = 2461399.96;
        _sky.Settings.Ecliptic.Value = _sky.Settings.ConstellationImageVisible.Value = _sky.Settings.ConstellationGraphVisible.Value = false;
        _sky.Selected = _sky.Planet(2);
        var count = 0;

        // The second view reaches from the glow to the deep blue, where one tone for all names is a compromise.
        foreach (var (azimuth, altitude, least) in ((double, double, double)[])[(180, 15, 4.5), (230, 30, 3), (0, 50, 4.5)])
        {
            _sky.Look(azimuth, altitude);
            _sky.Stage.Step(150);
            _sky.Save($"day-names-{azimuth}");
            using var picture = _sky.Stage.Picture();
            foreach (var name in Names().Where(name => name is { BaseAlpha: 1, ScreenPosAlphaMultiplier: 1 }))
            {
                var (contrast, text) = (Contrast(picture, name), name.Text);
                Assert.True(contrast >= least, $"{text} at {azimuth}: {contrast:0.0}");
                count++;
            }
        }
        Assert.InRange(count, 6, 100);
    }

    [Fact]
    public void Names_of_constellations_keep_off_the_stars()
    {
        _sky.Viewer.UniversalFieldOfView = 60;
        var stars = _sky.Objects.SkyObjects<Star>(SkyObjectType.Star).Where(star => star.magnitude < 4).ToList();
        var crossed = new List<string>();
        for (var azimuth = 0; azimuth < 360; azimuth += 45)
        {
            _sky.Look(azimuth, 40);
            _sky.Stage.Step(75);
            foreach (var name in Names().Where(name => name.CaptionedObject is Constellation))
            {
                var (middle, half) = name.Room;
                crossed.AddRange(stars.Where(star => _sky.OnScreen(star) is { z: > 0 } place
                    && Math.Abs(place.x - middle.X) < half.X && Math.Abs(place.y - middle.Y) < half.Y).Select(star => $"{name.Text}: {star.name} {star.id}"));
            }
        }
        Assert.Empty(crossed);
    }

    [Fact]
    public void Names_never_meet_wherever_one_looks()
    {
        _sky.Settings.LimitMagnitude.Value = 8;
        foreach (var (azimuth, altitude, fov) in ((double, double, float)[])[(150, 60, 100), (180, 45, 60), (120, 60, 30), (250, 10, 60)])
        {
            _sky.Look(azimuth, altitude);
            _sky.Viewer.UniversalFieldOfView = fov;
            _sky.Stage.Step(150);
            _sky.Save($"names-{azimuth}-{fov}");
            var names = Names();
            Assert.InRange(names.Count, 3, 60);
            for (var i = 0; i < names.Count; i++)
                for (var j = i + 1; j < names.Count; j++)
                    Assert.False(Area(names[i]) is var a && Area(names[j]) is var b
                        && Math.Abs(a.X - b.X) < (a.Width + b.Width) / 2 && Math.Abs(a.Y - b.Y) < (a.Height + b.Height) / 2,
                        $"{names[i].Text} and {names[j].Text} at {azimuth}");
        }

        static Rect Area(SkyObjectCaption name) => new(name.Center.X, name.Center.Y, name.TotalDesignSize.X, name.TotalDesignSize.Y);
    }

    /// <summary>So large a galaxy has its own name far outside the picture, and its companions have theirs near the middle.</summary>
    [Theory]
    [InlineData(0.8f)]
    [InlineData(4)]
    public void What_one_looks_at_comes_first(float fov)
    {
        var galaxy = _sky.Objects.SkyObjects<DeepSpaceObject>(SkyObjectType.DeepSpace).Single(dso => dso.Catalogs.M == 31);
        _sky.Viewer.LookAt(galaxy.Direction);
        _sky.Viewer.UniversalFieldOfView = fov;
        _sky.Stage.Step(150);
        Assert.Same(galaxy, _captions.GetNearestCenterScreenObjects(3)[0]);
    }

    [Fact]
    public void A_moon_behind_its_planet_has_no_name()
    {
        const int Io = 54;
        var jupiter = _sky.Planet(5);
        Assert.Equal((false, true), (IsNamed(2460652.83333), IsNamed(2460653.08333)));

        // On 8 December 2024 at 8 and at 14 o'clock.
        bool IsNamed(double jd)
        {
            _sky.Core.TimeProvider.Jd = jd;
            for (var i = 0; i < 150; i++)
            {
                _sky.Viewer.UniversalFieldOfView = 0.1f;
                _sky.Viewer.LookAt(jupiter.GetDirection(_sky.Viewer, jd, _sky.Core.Navigator));
                _sky.Stage.Step();
            }
            _sky.Save($"io-{jd}");
            return Name(SkyObjectType.Planet, Io) is { BaseAlpha: > 0 };
        }
    }

    [Fact]
    public void The_chosen_name_is_larger_has_an_icon_and_stays_when_names_are_off()
    {
        var rigel = _sky.Objects.SkyObject(SkyObjectType.Star, Rigel)!;
        _sky.Stage.Step(120);
        _sky.Selected = rigel;
        _sky.Stage.Step(120);
        _sky.Save("chosen-name");
        var name = Name(SkyObjectType.Star, Rigel)!;
        Assert.Equal(1.2f, name.SceneObject.LocalScale.X, 3);
        Assert.True(name.Icon.IsRunning && name.Icon.FrontSide.IsRunning);
        _sky.Stage.Step(80);
        _sky.Save("chosen-name-turned");
        Assert.True(name.Icon.BackSide.IsRunning);

        _sky.Settings.ObjectCaptions.Value = false;
        _sky.Stage.Step(100);
        Assert.Equal([name], Names());
        _sky.Selected = null;
        _sky.Stage.Step(100);
        Assert.Empty(Names());
    }

    [Fact]
    public void A_name_can_be_tapped_also_when_it_leans()
    {
        var rigel = _sky.Objects.SkyObject(SkyObjectType.Star, Rigel)!;
        _sky.Viewer.CustomZAngleForCaptions = 30;
        _sky.Stage.Step(120);
        _sky.Save("leaning");
        var name = Name(SkyObjectType.Star, Rigel)!;
        var middle = new Vector2(name.Center.X + 640, name.Center.Y + 400);
        var (sin, cos) = MathF.SinCos(MathF.PI / 6);
        var along = new Vector2(cos, -sin) * ((name.TotalDesignSize.X / 2) - 2);
        Assert.Same(rigel, _captions.CaptionClick(middle.X + along.X, middle.Y + along.Y));
        Assert.Same(rigel, _captions.CaptionClick(middle.X - along.X, middle.Y - along.Y));
        Assert.Null(_captions.CaptionClick(middle.X + along.X, middle.Y - along.Y));
    }

    [Fact]
    public void What_has_left_the_registry_loses_its_name()
    {
        _sky.Selected = new Star { id = 9999999, name = "Krypton", ra = 6, dec = 10 };
        _sky.Viewer.LookAt(_sky.Selected.GetDirection(_sky.Viewer, Evening, _sky.Core.Navigator));
        _sky.Stage.Step(100);
        Assert.Contains(Names(), name => name.Text == "Krypton");
        _sky.Selected = null;
        _sky.Stage.Step(100);
        Assert.DoesNotContain(Names(), name => name.Text == "Krypton");
        Assert.Empty(_sky.Stage.Failures);
    }

    [Fact]
    public void A_picture_taken_at_once_has_all_names()
    {
        _sky.Stage.Step(30);
        _sky.Look(250, 10);
        _sky.Settings.TemporarilyDisableEffects.Value = true;
        _sky.Stage.Step(2);
        Assert.Equal(1, Name(SkyObjectType.Planet, 2)?.BaseAlpha);
        Assert.Null(Name(SkyObjectType.Star, Betelgeuse));
    }

    /// <summary>Names keep off the controls, which aren't in the picture.</summary>
    [Fact]
    public void A_photo_has_the_names_that_the_controls_would_cover()
    {
        _captions.IsRoomTaken = static (_, _) => true;
        _sky.Stage.Step(150);
        foreach (var isPictured in (bool[])[false, true, false])
        {
            _sky.Viewer.ScreenCapturing = isPictured;
            _sky.Stage.Step();
            Assert.Equal(isPictured, Name(SkyObjectType.Star, Rigel) is { alpha: 1, SceneObject.Active: true });
            Assert.Equal(isPictured, Names().Count > 0);
        }
        _captions.IsRoomTaken = null;
    }

    /// <summary>From the last minutes of the day to a dusk that is deep blue above and glows below, in half a second. Before the ground they are
    /// light.</summary>
    [Fact]
    public void Names_over_the_horizon_turn_from_dark_to_light_together()
    {
        var letters = SceneObject.FindAny("/WorldSides/SW")!.Get<UsualText>()!;
        foreach (var (jd, isDark) in ((double, bool)[])[(2461399.15972, true), (2461399.19097, false)])
        {
            _sky.Core.TimeProvider.Jd = jd;
            _sky.Viewer.UniversalFieldOfView = 90;
            _sky.Look(225, 15);
            _sky.Stage.Step(isDark ? 120 : 30);
            Assert.InRange(Names().Count, 5, 100);

            // The horizon lies 15 degrees below the middle.
            var horizon = -Math.Tan(double.DegreesToRadians(15)) / _sky.Viewer.Tan * 400;
            Assert.All(Names(), name => Assert.Equal(isDark && name.Center.Y > horizon, Strongest(name.color) < 0.2f));
            Assert.Contains(Names(), name => name.Center.Y < horizon);
            Assert.InRange(Strongest(letters.Material!.Color("_Color")), 0.5f, 1);
        }

        static float Strongest(Color color) => Math.Max(color.R, Math.Max(color.G, color.B));
    }

    /// <summary>Names that are made in the last frame of a dusk are blue in the night after it, also in a photo that is drawn at once.</summary>
    [Fact]
    public void No_name_keeps_the_colour_of_another_sky()
    {
        _sky.Stage.Step(60);
        var (night, colors) = (SkyObjectCaption.Tone, Names().ConvertAll(static name => name.color));
        Assert.NotEmpty(colors);
        SkyObjectCaption.Tone = (0, 1);
        _captions.UpdateColors();
        SkyObjectCaption.Tone = night;
        _sky.Stage.Step();
        Assert.Equal(colors, Names().ConvertAll(static name => name.color));
    }

    [Fact]
    public void The_directions_stand_on_the_horizon_and_make_room_for_names()
    {
        _sky.Look(180, 5);
        _sky.Stage.Step(150);
        _sky.Save("south");
        var south = SceneObject.FindAny("/WorldSides/S")!.Get<UsualText>()!;
        Assert.Equal(1, south.Material!.Float("_Alpha"));

        // 97 pixels below the middle is the horizon.
        var near = _sky.Objects.SkyObjects<Star>(SkyObjectType.Star).MinBy(star => Vector3D.Distance(_sky.OnScreen(star), new(0, -97, 1)))!;
        _sky.Selected = near;
        _sky.Stage.Step(100);
        _sky.Save("south-hidden");
        Assert.Equal(0, south.Material.Float("_Alpha"));
        _sky.Settings.CardinalPoints.Value = false;
        Assert.False(south.IsRunning);
    }

    /// <summary>On a large screen everything is twice as large, also what stands in the sky.</summary>
    [Fact]
    public void The_directions_grow_with_the_interface()
    {
        var south = SceneObject.FindAny("/WorldSides/S")!.Get<UsualText>()!;
        var before = south.PixelSize.Y;
        _sky.Stage.Resize(2560, 1600);
        _sky.Stage.Step(30);
        Assert.Equal(2, Utils.PixelScale(1));
        Assert.Equal(2, south.PixelSize.Y / before, 0.1);
    }

    /// <summary>At Christmas Corona Australis stands on the southern horizon at noon.</summary>
    [Fact]
    public void The_directions_make_room_for_the_name_of_a_constellation()
    {
        _sky.Core.TimeProvider.Jd = 2461399.03;
        _sky.Look(190, 10);
        _sky.Stage.Step(150);
        _sky.Save("south-noon");
        Assert.Contains(Names(), name => name.Text == "CORONA AUSTRALIS");
        Assert.Equal(0, SceneObject.FindAny("/WorldSides/S")!.Get<UsualText>()!.Material!.Float("_Alpha"));
    }

    private SkyObjectCaption? Name(SkyObjectType type, int id) => Names().Find(it => (it.CaptionedObject.type, it.CaptionedObject.id) == (type, id));

    /// <summary>Of the letters against the sky beside them: the strongest pixels in the name's box, and the middle one of its edge.</summary>
    private static double Contrast(Texture picture, SkyObjectCaption name)
    {
        var ((middle, half), sky, inside) = (name.Room, new List<double>(), new List<double>());
        for (var y = -(int)half.Y - 3; y <= half.Y + 3; y++)
            for (var x = -(int)half.X - 3; x <= half.X + 3; x++)
            {
                var (column, row) = ((picture.Width / 2) + (int)middle.X + x, (picture.Height / 2) + (int)middle.Y + y);
                var pixel = picture.Pixels()[(((row * picture.Width) + column) * 4)..];
                (Math.Abs(y) > half.Y ? sky : inside).Add((0.2126 * Light(pixel[0])) + (0.7152 * Light(pixel[1])) + (0.0722 * Light(pixel[2])));
            }
        sky.Sort();
        inside.Sort();
        var behind = sky[sky.Count / 2] + 0.05;
        return Math.Max((inside[^20] + 0.05) / behind, behind / (inside[20] + 0.05));

        static double Light(byte value) => value <= 10 ? value / 255.0 / 12.92 : Math.Pow(((value / 255.0) + 0.055) / 1.055, 2.4);
    }

    /// <summary>All that are seen.</summary>
    private List<SkyObjectCaption> Names()
    {
        var all = new List<SkyObjectCaption>();
        _captions.SceneObject.All(all, inactive: false);
        return all;
    }
}
