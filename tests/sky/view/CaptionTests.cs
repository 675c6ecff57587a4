using Ostrel.NoctovaPro.PhotoEditor.Metadata;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What has a name, and what has none.</summary>
public sealed class CaptionTests(SharedSky shared) : NamedSkyTest(shared)
{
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
    public void Nothing_behind_the_Sun_has_a_name()
    {
        // On 23 December 2026 a nebula stands there.
        const double Solstice = 2461398.47;
        Follow(_sky.Planet(0), Solstice, 0.7f);
        _sky.Save("behind-sun");
        Assert.DoesNotContain(Names(), name => name.CaptionedObject is Star or DeepSpaceObject);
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

    /// <summary>A reminder of the sky over the Cross was called after Orion.</summary>
    [Fact]
    public void What_one_has_turned_away_from_is_not_looked_at()
    {
        _sky.Stage.Step(150);
        Assert.NotEmpty(_captions.GetNearestCenterScreenObjects(3));
        _sky.Viewer.LookAt(-_sky.Viewer.Forward);
        _sky.Stage.Step(150);
        Assert.DoesNotContain(_captions.GetNearestCenterScreenObjects(100),
            obj => Vector3D.Dot(_sky.Viewer.Forward, obj.GetDirection(_sky.Viewer.Position, _sky.Core.TimeProvider.Jd, _sky.Core.Navigator)) < 0);
    }

    [Fact]
    public void A_moon_behind_its_planet_has_no_name()
    {
        const int Io = 54;
        var jupiter = _sky.Planet(5);
        Assert.Equal((false, true), (IsNamed(2460654.6), IsNamed(2460654.35)));

        // In the night of 9 December 2024, at 2:24 and at 20:24.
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
    public void Names_end_that_nobody_has_seen_for_a_while_and_the_others_are_made_once()
    {
        for (var azimuth = 0; azimuth < 360; azimuth += 30)
        {
            _sky.Look(azimuth, 40);
            _sky.Stage.Step(10, 0.2);
        }
        var seenAllRound = Made().Count;
        _sky.Look(150, 30);
        _sky.Stage.Step(100, 0.2);
        var kept = Made();
        Assert.InRange(kept.Count, Names().Count, seenAllRound / 2);

        // Some wait for a place: they are tried again each second.
        _sky.Stage.Step(100, 0.2);
        Assert.Subset(kept, Made());

        HashSet<SkyObjectCaption> Made()
        {
            var all = new List<SkyObjectCaption>();
            _captions.SceneObject.All(all, inactive: true);
            return [.. all];
        }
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

    /// <summary>Many skies, and over each of them that of the photo taken before.</summary>
    [Fact]
    public void A_photos_sky_leaves_all_names_as_they_were()
    {
        var (chance, photo) = (new Random(1), MetadataConstructor.CreateMetadata());
        for (var i = 0; i < 30; i++)
        {
            _sky.Core.LocationProvider.CurrentLocation = new(chance.Next(-50, 60), chance.Next(-180, 180), 10, "UTC", Location.Type.User);
            _sky.Core.TimeProvider.Jd = 2461446.5 + (365 * chance.NextDouble());
            var (azimuth, altitude, field) = (chance.Next(360), chance.Next(10, 70), 20 + (80 * chance.NextSingle()));
            for (var left = 11; left >= 0; left--)
            {
                _sky.Viewer.UniversalFieldOfView = field * (1 + (0.05f * left));
                _sky.Look(azimuth + left, altitude);
                _sky.Stage.Step(1, 0.25);
            }
            _sky.Stage.Step(40, 0.25);
            var before = Texts();
            using (new PhotoSky(photo, 1280, 800))
                _sky.Stage.Step(5);
            _sky.Stage.Step();
            Assert.Equal(before, Texts());
            photo = MetadataConstructor.CreateMetadata();
        }

        string Texts() => string.Join(", ", Names().Where(static name => name.alpha > 0).Select(static name => name.Text).Order());
    }

    /// <summary>Names keep off the controls, which aren't in the picture.</summary>
    [Fact]
    public void A_photo_has_the_names_that_the_controls_would_cover()
    {
        _captions.FindControls = static rooms => rooms.Add((default, new(10000)));
        _sky.Stage.Step(150);
        foreach (var isPictured in (bool[])[false, true, false])
        {
            _sky.Viewer.ScreenCapturing = isPictured;
            _sky.Stage.Step();
            Assert.Equal(isPictured, Name(SkyObjectType.Star, Rigel) is { alpha: 1, SceneObject.Active: true });
            Assert.Equal(isPictured, Names().Count > 0);
        }
        _captions.FindControls = null;
    }
}
