using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class DeepSkyTests(SharedSky shared) : IClassFixture<SharedSky>, IDisposable
{
    // A deep night over Greenwich, with Andromeda, the Pleiades and Orion in the sky.
    private const double Night = 2460688.347222222;

    public void Dispose() => shared.End();

    [Fact]
    public void Galaxies_and_nebulae_grow_into_pictures()
    {
        NeedPictures();
        var sky = shared.Begin(Night, draw: true);
        sky.Settings.ConstellationImageVisible.Value = false;
        sky.Settings.ObjectCaptions.Value = false;
        foreach (var (name, messier) in ((string, int)[])[("andromeda", 31), ("orion-nebula", 42), ("pleiades", 45)])
        {
            var dso = Messier(sky, messier);
            var before = 0f;
            foreach (var field in (float[])[60, 15, 4])
            {
                Look(sky, dso, field);
                sky.Save($"{name}-{field}");
                using var picture = sky.Stage.Picture();
                var light = LightAround(picture, 640, 400, 40);
                Assert.True(light > before + 1, $"{name} at {field} degrees: {light} after {before}");
                before = light;
            }
        }
    }

    /// <summary>Nobody knows what NGC 7772 is. A cluster without a picture is a pinch of stars from afar; a telescope shows those of the sky.</summary>
    /// <remarks>Round that of NGC 1931 is a nebula. The stars of NGC 7142 are so faint that they stay a haze.</remarks>
    [Theory]
    [InlineData(7772, 0.6f, false)]
    [InlineData(1528, 5, true)]
    [InlineData(1528, 1, false)]
    [InlineData(1931, 1, true)]
    [InlineData(7142, 0.8f, true)]
    public void Nothing_is_painted_for_what_nobody_knows_or_the_sky_has(int number, float field, bool isPainted)
    {
        var sky = shared.Begin(Night, draw: true);
        sky.Settings.ConstellationImageVisible.Value = sky.Settings.ConstellationGraphVisible.Value = sky.Settings.ObjectCaptions.Value = false;
        var dso = sky.Objects.SkyObjects<DeepSpaceObject>(SkyObjectType.DeepSpace).Single(one => one.Catalogs.NGC == number);
        sky.Selected = dso;
        Look(sky, dso, field);
        sky.Save($"ngc-{number}-{field}");
        var drawing = SceneObject.FindAny<DSOScript>()!.SceneObject.Children.Select(static one => one.Get<NxProDeepSpaceImageSceneObject>()!)
            .Single(one => one.Dso == dso);
        using var with = sky.Stage.Picture();
        drawing.SceneObject.Active = false;
        sky.Stage.Step();
        using var without = sky.Stage.Picture();

        // Within its outline.
        var changed = 0;
        for (var y = 370; y < 430; y++)
            for (var x = 610; x < 670; x++)
                changed += Math.Abs(with.Pixels()[((y * with.Width) + x) * 4] - without.Pixels()[((y * with.Width) + x) * 4]) > 12 ? 1 : 0;
        Assert.Equal(isPainted, changed > 10);
    }

    /// <summary>Nor a dark one, which stands before the light of the Milky Way.</summary>
    [Theory]
    [InlineData("Orion Nebula")]
    [InlineData("Coalsack Nebula")]
    public void Over_a_city_the_naked_eye_sees_no_nebula(string name)
    {
        var sky = shared.Begin(Night);
        var nebula = sky.Objects.SkyObjects<DeepSpaceObject>(SkyObjectType.DeepSpace).Single(one => one.Name == name);
        Look(sky, nebula, 60);
        Assert.True(sky.Viewer.IsVisible(nebula, sky.Time.Jd));
        (sky.Settings.ConsiderLightPollution.Value, sky.Settings.LightPollution.Value) = (true, 0.95f);
        sky.Stage.Step(2);
        Assert.False(sky.Viewer.IsVisible(nebula, sky.Time.Jd));
        Look(sky, nebula, 10);
        Assert.True(sky.Viewer.IsVisible(nebula, sky.Time.Jd));
    }

    /// <summary>The picture, its outline and the sky's own north agree about the galaxy's position angle of 35 degrees.</summary>
    [Fact]
    public void A_galaxy_lies_in_its_outline_as_in_the_sky()
    {
        NeedPictures();
        var sky = shared.Begin(Night, draw: true);
        sky.Settings.DSOMode.Value = DSOModeType.All;
        sky.Settings.ObjectCaptions.Value = false;
        var galaxy = Messier(sky, 31);
        Look(sky, galaxy, 4);
        sky.Save("outline");
        using var picture = sky.Stage.Picture();
        var (along, across) = (LightAt(35) + LightAt(215), LightAt(125) + LightAt(305));
        Assert.True(along > across + 30, $"{along} along, {across} across");

        sky.Settings.DSOMode.Value = DSOModeType.Icon;
        Look(sky, galaxy, 15);
        sky.Save("signs");
        sky.Settings.DSOMode.Value = DSOModeType.ImageOnly;
        Assert.DoesNotContain(Outlines(), outline => outline.Parent!.Name == "AndromedaGalaxy" && outline.Active);

        float LightAt(double positionAngle)
        {
            const double Away = 0.5;
            var (sin, cos) = Math.SinCos(double.DegreesToRadians(positionAngle));
            var place = SkyUtils.RaDecToWorld((float)(galaxy.Ra + (Away * sin / Math.Cos(double.DegreesToRadians(galaxy.Dec)) / 15)),
                (float)(galaxy.Dec + (Away * cos)));
            var at = sky.Viewer.WorldToScreenCenteredPoint(place.Normalized);
            return LightAround(picture, 640 + (int)at.X, 400 + (int)at.Y, 12);
        }
    }

    [Fact]
    public void The_Horsehead_stands_dark_before_its_curtain()
    {
        NeedPictures();
        var sky = shared.Begin(Night, draw: true);
        sky.Settings.ObjectCaptions.Value = false;
        var head = sky.Objects.SkyObjects<DeepSpaceObject>(SkyObjectType.DeepSpace).Single(dso => dso.Catalogs.B == 33);
        Look(sky, head, 0.8f);
        sky.Save("horsehead");
        using var picture = sky.Stage.Picture();

        // Arc minutes from the head: its middle, the curtain west of it and far to the north, and the dark cloud in the east.
        Assert.True(Red(0, 0) < 15 && Red(8, 0) < 15 && Red(-6, 3) > 20 && Red(-3, 12) > 40, $"{Red(0, 0)} {Red(8, 0)} {Red(-6, 3)} {Red(-3, 12)}");

        float Red(double east, double north)
        {
            var place = sky.Viewer.WorldToScreenCenteredPoint(SkyUtils.RaDecToWorld(head.Ra + (east / 900), head.Dec + (north / 60)));
            var sum = 0;
            for (var y = -5; y < 5; y++)
                for (var x = -5; x < 5; x++)
                    sum += picture.Pixels()[4 * (((400 + (int)place.Y + y) * picture.Width) + 640 + (int)place.X + x)];
            return sum / 100f;
        }
    }

    /// <summary>A picture may be taken of it at any time.</summary>
    [Fact]
    public void Behind_a_screen_the_sky_rests_and_still_follows_each_change()
    {
        var sky = shared.Begin(Night);
        var galaxy = Messier(sky, 31);
        Look(sky, Messier(sky, 42), 10);
        sky.Viewer.IsCovered = true;
        sky.Stage.Step(2);
        Assert.True(sky.Viewer.IsResting);
        sky.Selected = galaxy;
        sky.Stage.Step();
        Assert.Contains(Outlines(), outline => outline.Parent!.Name == "AndromedaGalaxy");
        sky.Stage.Step();
        Assert.True(sky.Viewer.IsResting);
        sky.Viewer.LookAt(galaxy.Direction);
        sky.Stage.Step();
        Assert.False(sky.Viewer.IsResting);
    }

    [Fact]
    public void What_leaves_the_view_takes_its_drawing_along()
    {
        var sky = shared.Begin(Night);
        var galaxy = Messier(sky, 31);
        Look(sky, galaxy, 10);
        Assert.Contains(Outlines(), outline => outline.Parent!.Name == "AndromedaGalaxy");

        // Its neighbour lies before its disc: the middle is outside the picture then, and the disc fills it.
        Look(sky, Messier(sky, 32), 0.4f);
        Assert.Contains(Outlines(), outline => outline.Parent!.Name == "AndromedaGalaxy");
        Look(sky, Messier(sky, 42), 10);
        Assert.DoesNotContain(Outlines(), outline => outline.Parent!.Name == "AndromedaGalaxy");
        sky.Selected = galaxy;
        sky.Stage.Step();
        Assert.Contains(Outlines(), outline => outline.Parent!.Name == "AndromedaGalaxy");

        // So does what the server takes back.
        sky.Selected = null;
        sky.Objects.TakeIn(new Dictionary<(SkyObjectType, int), Ostrel.Sky.Data.SkyObject?> { [(galaxy.Type, galaxy.Id)] = null });
        sky.Stage.Step();
        Assert.DoesNotContain(Outlines(), outline => outline.Parent!.Name == "AndromedaGalaxy");
    }

    [Fact]
    public void Parts_of_one_object_share_its_picture()
    {
        NeedPictures();
        var sky = shared.Begin(Night);
        var half = sky.Objects.SkyObjects<DeepSpaceObject>(SkyObjectType.DeepSpace).Single(dso => dso.Catalogs.NGC == 884);
        Look(sky, half, 4);
        Assert.True(Outlines().Count(outline => outline.Parent!.Name == "DoubleCluster") > 1);
        var picture = Resources.Load<Texture>("Search/DSO/DoubleCluster");
        Assert.NotNull(picture);

        // One half stays because it is chosen; its picture stays with it.
        sky.Selected = half;
        Look(sky, Messier(sky, 42), 4);
        Assert.Single(Outlines(), outline => outline.Parent!.Name == "DoubleCluster");
        Assert.Same(picture, Resources.Load<Texture>("Search/DSO/DoubleCluster"));
    }

    /// <summary>Flame, Witch Head, Running Man, Monkey Head, Rho Ophiuchi, NGC 281, and a part of the Eastern Veil, which stands in the picture of
    /// that.</summary>
    [Theory]
    [InlineData("NGC 2024", true)]
    [InlineData("NGC 1909", true)]
    [InlineData("NGC 1977", true)]
    [InlineData("NGC 2174", true)]
    [InlineData("IC 4604", true)]
    [InlineData("NGC 281", true)]
    [InlineData("NGC 6992", true)]
    [InlineData("NGC 6995", false)]
    public void In_a_near_view_a_nebula_has_one_picture(string name, bool hasPicture)
    {
        NeedPictures();
        var sky = shared.Begin(Night, draw: true);
        var nebula = sky.Objects.SkyObjects<DeepSpaceObject>(SkyObjectType.DeepSpace)
            .Single(dso => name == $"NGC {dso.Catalogs.NGC}" || (name == $"IC {dso.Catalogs.IC}" && dso.Catalogs.NGC == null));
        Look(sky, nebula, 2);
        var drawing = SceneObject.FindAny<DSOScript>()!.SceneObject.Children.Select(static one => one.Get<NxProDeepSpaceImageSceneObject>()!)
            .Single(one => one.Dso == nebula);
        Assert.Equal(hasPicture, drawing.MeshRenderer!.Enabled && drawing.BodyOpacity > 0.9f);
    }

    [Fact]
    public void Every_zoom_opens_more_of_them()
    {
        var sky = shared.Begin(Night);
        foreach (var (field, least, most) in ((float, int, int)[])[(60, 25, 40), (15, 150, 200), (4, 850, 1000)])
        {
            sky.Viewer.UniversalFieldOfView = field;
            sky.Stage.Step(2);
            Assert.InRange(sky.Objects.SkyObjects<DeepSpaceObject>(SkyObjectType.DeepSpace)
                .Count(dso => sky.Viewer.PixelSize(dso, Night) > dso.MinPixelSize), least, most);
        }
    }

    /// <summary>One finds it by the stars round it, and not by its name.</summary>
    [Theory]
    [InlineData(57)]
    [InlineData(76)]
    [InlineData(97)]
    public void Binoculars_find_what_is_small(int messier)
    {
        // 1 August 2027, 23:30 UTC, without the Moon.
        const double Summer = 2461619.479166667;
        NeedPictures();
        var sky = shared.Begin(Summer, draw: true);
        sky.Settings.ObjectCaptions.Value = false;
        var small = Messier(sky, messier);
        Look(sky, small, 4);
        Assert.Null(SkyCoreBase.SelectedObject);
        Assert.True(sky.Viewer.IsVisible(small, Summer));
        using var picture = sky.Stage.Picture();
        Assert.True(picture.Sample(new(0.5f, 0.5f)).G > 0.15f);
        sky.Viewer.UniversalFieldOfView = 60;
        sky.Stage.Step(2);
        Assert.False(sky.Viewer.IsVisible(small, Summer));
    }

    /// <summary>Beside pictures a sign stands for what is too small for its own.</summary>
    [Theory]
    [InlineData(DSOModeType.ImageOnly, 60, false)]
    [InlineData(DSOModeType.All, 60, true)]
    [InlineData(DSOModeType.All, 4, false)]
    [InlineData(DSOModeType.Icon, 4, true)]
    public void Small_objects_have_signs(DSOModeType mode, float field, bool hasSign)
    {
        NeedPictures();
        var sky = shared.Begin(Night);
        sky.Settings.DSOMode.Value = mode;
        Look(sky, Messier(sky, 31), field);
        Assert.True(sky.Stage.StepUntil(() => hasSign == SceneObject.FindAny<DSOScript>()!.SceneObject.Children
            .Any(drawing => drawing.Name == "AndromedaGalaxy" && drawing.Find("Icon") is { Active: true })));
    }

    /// <summary>A photo is drawn again in its own size, and a window may move to a finer screen.</summary>
    [Fact]
    public void Sizes_follow_the_pictures_scale()
    {
        var sky = shared.Begin(Night);
        sky.Settings.DSOMode.Value = DSOModeType.All;
        Look(sky, Messier(sky, 31), 15);
        var (shown, line) = (Shown(), LineWidth());
        using (SkyScreen.Use(2560, 1600, 2 * Utils.PixelScale(1)))
        {
            sky.Stage.Step(2);
            Assert.Equal(shown, Shown());
        }
        using (SkyScreen.Use(1280, 800, 2 * Utils.PixelScale(1)))
        {
            sky.Stage.Step(2);
            Assert.Equal(2 * line, LineWidth());
        }

        static string[] Shown() => [.. Outlines().Select(outline => outline.Parent!.Name).Order(StringComparer.Ordinal)];
        static float LineWidth() => Outlines().First().Get<MeshRenderer>()!.Material!.Float("_Width");
    }

    /// <summary>The Tarantula lies in it, far from its middle.</summary>
    [Fact]
    public void Inside_the_Large_Magellanic_Cloud_its_light_stays()
    {
        NeedPictures();
        var sky = shared.Begin(Night, draw: true);
        sky.Settings.ObjectCaptions.Value = false;
        Look(sky, sky.Objects.SkyObjects<DeepSpaceObject>(SkyObjectType.DeepSpace).Single(dso => dso.Catalogs.NGC == 2070), 0.5f);
        sky.Save("inside");
        using var picture = sky.Stage.Picture();
        Assert.True(picture.Sample(new(0.1f, 0.2f)).G > 0.04f);
    }

    private static void NeedPictures() => Assert.SkipUnless(Folders.Locate("Search/DSO/AndromedaGalaxy.png") != null, "There are no deep-sky pictures yet.");

    private static IEnumerable<SceneObject> Outlines() => SceneObject.FindAny<DSOScript>()!.SceneObject.Children.Select(drawing => drawing.Find("Outline")!);

    private static DeepSpaceObject Messier(RunningSky sky, int number) =>
        sky.Objects.SkyObjects<DeepSpaceObject>(SkyObjectType.DeepSpace).Single(dso => dso.Catalogs.M == number);

    private static void Look(RunningSky sky, DeepSpaceObject dso, float field)
    {
        sky.Viewer.LookAt(dso.Direction);
        sky.Viewer.UniversalFieldOfView = field;
        sky.Stage.Step();

        // What comes into view later loads its picture later, and each fades in.
        for (var calm = 0; calm < 75; calm++)
        {
            if (IsLoading())
            {
                Assert.True(sky.Stage.StepUntil(() => !IsLoading(), 100));
                calm = 0;
            }
            sky.Stage.Step();
        }

        static bool IsLoading() =>
            SceneObject.FindAny<DSOScript>()!.SceneObject.Children.Any(static drawing => drawing.Get<NxProDeepSpaceImageSceneObject>()!.IsLoading);
    }

    /// <summary>The mean of a square, without what the darkest sky beside it has.</summary>
    private static float LightAround(Texture picture, int x, int y, int half)
    {
        const int Beside = 300;
        return Mean(x, y) - Math.Min(Math.Min(Mean(640 - Beside, 400), Mean(640 + Beside, 400)), Math.Min(Mean(640, 60), Mean(640, 740)));

        float Mean(int column, int row)
        {
            var sum = 0;
            for (var i = row - half; i < row + half; i++)
                for (var j = column - half; j < column + half; j++)
                    sum += picture.Pixels()[4 * ((i * picture.Width) + j)] + picture.Pixels()[(4 * ((i * picture.Width) + j)) + 2];
            return sum / (8f * half * half);
        }
    }
}
