/*
 * Checks which objects get a name, how soon it comes, and when it fades or ends. The tests set
 * time, place, field of view and settings, step the stage, and then look at the names shown; a
 * BaseAlpha of 1 means that a name has come in fully. Some repeat the aim before each step, so
 * that the view holds while names settle. Others read the pixels of the picture or ask Captions
 * itself what is near the middle or still exists.
 */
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
        Sky.Stage.Step(150);
        Sky.Save("orion");
        foreach (var id in (int[])[Sirius, Rigel, Betelgeuse])
            Assert.True(Name(SkyObjectType.Star, id) is { BaseAlpha: 1 }, $"{id}");

        // Switched off, they begin to go in the same frame.
        Sky.Settings.ObjectCaptions.Value = false;
        Sky.Stage.Step(2);
        // Two frames are too few to ask for the name's end, so either no name or one already
        // fading will do.
        Assert.True(Name(SkyObjectType.Star, Rigel) is null or { BaseAlpha: < 1 });
    }

    /// <summary>Round the winter sky, where many would have one. The brightest stars come on top.</summary>
    [Fact]
    public void In_a_second_no_more_than_five_faint_stars_and_five_nebulae_get_a_name()
    {
        var (stars, nebulae) = (0, 0);
        Sky.Viewer.UniversalFieldOfView = 60;
        for (var second = 0; second < 6; second++)
        {
            Sky.Look(90 + (30 * second), 45);
            Sky.Stage.Step(60);
            var (nowStars, nowNebulae) = (Count(SkyObjectType.Star), Count(SkyObjectType.DeepSpace));
            // Only the gain is limited: from 7 names to 12 passes, to 13 fails. The wide lower
            // bound allows for names lost as the view turns by 30 degrees.
            Assert.InRange(nowStars - stars, -100, 5);
            Assert.InRange(nowNebulae - nebulae, -100, 5);
            (stars, nebulae) = (nowStars, nowNebulae);
        }
        // Without any faint stars named, the limits above would hold by themselves.
        Assert.True(stars > 3);

        // Stars of magnitude 1.5 or brighter are left out, since a smaller magnitude means a
        // brighter star.
        int Count(SkyObjectType type) => Names().Count(name => name.CaptionedObject.Type == type && name.CaptionedObject is not Star { Magnitude: <= 1.5f });
    }

    /// <summary>Catalogues have it three times.</summary>
    [Fact]
    public void The_Rosette_is_named_once()
    {
        Sky.Viewer.UniversalFieldOfView = 4;
        Sky.Viewer.LookAt(Sky.Objects.SkyObjects<DeepSpaceObject>(SkyObjectType.DeepSpace).First(dso => dso.Name == "Rosette Nebula").Direction);
        Sky.Stage.Step(300);
        Sky.Save("rosette");
        // Fails without a name as well as with two.
        Assert.Single(Names(), name => name.Text == "Rosette Nebula");
    }

    [Fact]
    public void What_daylight_drowns_has_no_name()
    {
        // The Rosette Nebula stands high in the south on this noon in June.
        Sky.Core.TimeProvider.Jd = 2460839.02;
        Sky.Stage.Step();
        Sky.Look(150, 45);
        Sky.Stage.Step(150);
        Assert.DoesNotContain(Names(), it => it.CaptionedObject.Type is SkyObjectType.DeepSpace or SkyObjectType.Star);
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
        Sky.Core.TimeProvider.Jd = jd;
        // The check reads brightness from pixels, and lines or figures drawn near an object would
        // count as its light or raise that of its surroundings.
        Sky.Settings.Ecliptic.Value = Sky.Settings.ConstellationImageVisible.Value = Sky.Settings.ConstellationGraphVisible.Value = false;
        (Sky.Settings.ConsiderLightPollution.Value, Sky.Settings.LightPollution.Value) = (lightPollution > 0, lightPollution);
        foreach (var azimuth in (int[])[180, 250])
        {
            for (var i = 0; i < 150; i++)
            {
                Sky.Viewer.UniversalFieldOfView = field;
                Sky.Look(azimuth, 45);
                Sky.Stage.Step();
            }
            Sky.Save($"named-{jd}-{field}-{azimuth}");
            using var picture = Sky.Stage.Picture();
            // Constellations are left out, having no single point whose light could be measured.
            // The reach grows with the disc: for one 40 pixels wide it is 8 + 20 = 28, so that the
            // ring around it lies outside the disc.
            foreach (var name in Names().Where(name => name is { BaseAlpha: 1, CaptionedObject: not Constellation }))
                Assert.True(Light(picture, Sky.OnScreen(name.CaptionedObject), 8 + ((int)Sky.Viewer.PixelSize(name.CaptionedObject, jd) / 2)) > 6, name.Text);
        }

        // Of the brightest pixel near a place, over the middle one of those further out.
        static int Light(Texture picture, Vector3D place, int reach)
        {
            var (inside, outside) = (0, new List<int>());
            // The square goes four pixels beyond the reach. With a reach of 8 it has 25 by 25
            // places, of which the inner 15 by 15 are searched for the brightest and the other 400
            // give the background.
            for (var y = -reach - 4; y <= reach + 4; y++)
                for (var x = -reach - 4; x <= reach + 4; x++)
                {
                    // Near an edge the nearest pixel of the picture is taken again instead of
                    // reading outside it.
                    var (column, row) = (Math.Clamp((picture.Width / 2) + (int)place.X + x, 0, picture.Width - 1),
                        Math.Clamp((picture.Height / 2) + (int)place.Y + y, 0, picture.Height - 1));
                    var pixel = picture.Pixels()[(((row * picture.Width) + column) * 4)..];
                    var light = (pixel[0] + pixel[1] + pixel[2]) / 3;
                    if (Math.Max(Math.Abs(x), Math.Abs(y)) < reach)
                        inside = Math.Max(inside, light);
                    else
                        outside.Add(light);
                }
            outside.Sort();
            // The median keeps a neighbouring star in the ring from raising the background, as a
            // mean would let it.
            return inside - outside[outside.Count / 2];
        }
    }

    [Fact]
    public void Nothing_behind_the_Sun_has_a_name()
    {
        // On 23 December 2026 a nebula stands there.
        const double Solstice = 2461398.47;
        Follow(Sky.Planet(0), Solstice, 0.7f);
        Sky.Save("behind-sun");
        Assert.DoesNotContain(Names(), name => name.CaptionedObject is Star or DeepSpaceObject);
    }

    /// <summary>So large a galaxy has its own name far outside the picture, and its companions have theirs near the middle.</summary>
    [Theory]
    [InlineData(0.8f)]
    [InlineData(4)]
    public void What_one_looks_at_comes_first(float fov)
    {
        // Single throws unless exactly one object has this number, so the comparison below can't
        // be with a duplicate.
        var galaxy = Sky.Objects.SkyObjects<DeepSpaceObject>(SkyObjectType.DeepSpace).Single(dso => dso.Catalogs.M == 31);
        Sky.Viewer.LookAt(galaxy.Direction);
        Sky.Viewer.UniversalFieldOfView = fov;
        Sky.Stage.Step(150);
        Assert.Same(galaxy, Captions.GetNearestCenterScreenObjects(3)[0]);
    }

    /// <summary>A reminder of the sky over the Cross was called after Orion.</summary>
    [Fact]
    public void What_one_has_turned_away_from_is_not_looked_at()
    {
        Sky.Stage.Step(150);
        // Something must be near the middle before the turn, or its absence afterwards would mean
        // nothing.
        Assert.NotEmpty(Captions.GetNearestCenterScreenObjects(3));
        Sky.Viewer.LookAt(-Sky.Viewer.Forward);
        Sky.Stage.Step(150);
        // A negative product means more than 90 degrees from the direction of view. Asking for 100
        // instead of 3 brings in objects further down the list.
        Assert.DoesNotContain(Captions.GetNearestCenterScreenObjects(100),
            obj => Vector3D.Dot(Sky.Viewer.Forward, obj.GetDirection(Sky.Viewer.Position, Sky.Core.TimeProvider.Jd, Sky.Core.Navigator)) < 0);
    }

    [Fact]
    public void A_moon_behind_its_planet_has_no_name()
    {
        const int Io = 54;
        var jupiter = Sky.Planet(5);
        // The second time is the control: the same view must name the moon when it stands free, so
        // its missing name at the first comes from the planet.
        Assert.Equal((false, true), (IsNamed(2460654.6), IsNamed(2460654.35)));

        // In the night of 9 December 2024, at 2:24 and at 20:24.
        bool IsNamed(double jd)
        {
            Sky.Core.TimeProvider.Jd = jd;
            for (var i = 0; i < 150; i++)
            {
                Sky.Viewer.UniversalFieldOfView = 0.1f;
                Sky.Viewer.LookAt(jupiter.GetDirection(Sky.Viewer, jd, Sky.Core.Navigator));
                Sky.Stage.Step();
            }
            Sky.Save($"io-{jd}");
            return Name(SkyObjectType.Planet, Io) is { BaseAlpha: > 0 };
        }
    }

    [Fact]
    public void What_has_left_the_registry_loses_its_name()
    {
        // This star is made here and known only through the selection, so nothing else offers it
        // for a name once that is cleared.
        Sky.Selected = new Star { Id = 9999999, Name = "Krypton", Ra = 6, Dec = 10 };
        Sky.Viewer.LookAt(Sky.Selected.GetDirection(Sky.Viewer, Evening, Sky.Core.Navigator));
        Sky.Stage.Step(100);
        Assert.Contains(Names(), name => name.Text == "Krypton");
        Sky.Selected = null;
        Sky.Stage.Step(100);
        Assert.DoesNotContain(Names(), name => name.Text == "Krypton");
        Assert.Empty(Sky.Stage.Failures);
    }

    [Fact]
    public void Names_end_that_nobody_has_seen_for_a_while_and_the_others_are_made_once()
    {
        for (var azimuth = 0; azimuth < 360; azimuth += 30)
        {
            Sky.Look(azimuth, 40);
            Sky.Stage.Step(10, 0.2);
        }
        var seenAllRound = Made().Count;
        Sky.Look(150, 30);
        Sky.Stage.Step(100, 0.2);
        var kept = Made();
        // At least half of the names made on the way round must have ended: of 90, no more than 45
        // may be left. Those shown now are the least that can remain.
        Assert.InRange(kept.Count, Names().Count, seenAllRound / 2);

        // Some wait for a place: they are tried again each second.
        Sky.Stage.Step(100, 0.2);
        // The first argument is the larger set: each name existing now must have been there
        // before, so retries may drop names but not make new ones.
        Assert.Subset(kept, Made());

        HashSet<SkyObjectCaption> Made()
        {
            var all = new List<SkyObjectCaption>();
            // Inactive ones are included, as a name that waits for a place exists without being
            // shown.
            Captions.SceneObject.All(all, inactive: true);
            return [.. all];
        }
    }

    [Fact]
    public void A_picture_taken_at_once_has_all_names()
    {
        Sky.Stage.Step(30);
        Sky.Look(250, 10);
        Sky.Settings.TemporarilyDisableEffects.Value = true;
        Sky.Stage.Step(2);
        Assert.Equal(1, Name(SkyObjectType.Planet, 2)?.BaseAlpha);
        // With effects off the old view's names must be gone just as quickly, without a fade.
        Assert.Null(Name(SkyObjectType.Star, Betelgeuse));
    }

    /// <summary>Many skies, and over each of them that of the photo taken before.</summary>
    [Fact]
    public void A_photos_sky_leaves_all_names_as_they_were()
    {
        // The fixed seed gives the same thirty skies in each run.
        var (chance, photo) = (new Random(1), MetadataConstructor.CreateMetadata());
        for (var i = 0; i < 30; i++)
        {
            Sky.Core.LocationProvider.CurrentLocation = new(chance.Next(-50, 60), chance.Next(-180, 180), 10, "UTC", Location.Type.User);
            Sky.Core.TimeProvider.Jd = 2461446.5 + (365 * chance.NextDouble());
            var (azimuth, altitude, field) = (chance.Next(360), chance.Next(10, 70), 20 + (80 * chance.NextSingle()));
            // Comes to each view in motion, so names are carried along and not just placed afresh:
            // a field of 40 begins at 62 and narrows to 40 while the azimuth closes in from 11
            // degrees aside.
            for (var left = 11; left >= 0; left--)
            {
                Sky.Viewer.UniversalFieldOfView = field * (1 + (0.05f * left));
                Sky.Look(azimuth + left, altitude);
                Sky.Stage.Step(1, 0.25);
            }
            Sky.Stage.Step(40, 0.25);
            var before = Texts();
            // The photo's sky is disposed of before the next step, and the names are compared only
            // after that step. The photo is the one made at the end of the round before, so its
            // view differs from the current one.
            using (new PhotoSky(photo, 1280, 800))
                Sky.Stage.Step(5);
            Sky.Stage.Step();
            Assert.Equal(before, Texts());
            photo = MetadataConstructor.CreateMetadata();
        }

        // Sorted, because the order of the names doesn't matter here, only which are visible.
        string Texts() => string.Join(", ", Names().Where(static name => name.Alpha > 0).Select(static name => name.Text).Order());
    }

    /// <summary>Names keep off the controls, which aren't in the picture.</summary>
    [Fact]
    public void A_photo_has_the_names_that_the_controls_would_cover()
    {
        // One room around the middle, reaching 10000 pixels to each side, covers the whole screen
        // and leaves no place for a name.
        Captions.FindControls = static rooms => rooms.Add((default, new(10000)));
        Sky.Stage.Step(150);
        // The last false checks that the names go again after the picture; each change has a
        // single frame to take effect.
        foreach (var isPictured in (bool[])[false, true, false])
        {
            Sky.Viewer.ScreenCapturing = isPictured;
            Sky.Stage.Step();
            Assert.Equal(isPictured, Name(SkyObjectType.Star, Rigel) is { Alpha: 1, SceneObject.Active: true });
            Assert.Equal(isPictured, Names().Count > 0);
        }
        Captions.FindControls = null;
    }
}
