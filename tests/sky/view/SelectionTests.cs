/*
 * Checks which sky object a click or a place in the picture leads to, what a choice tells its
 * listeners, and how it affects the star arcs. The constructor starts the shared sky at a fixed
 * evening and binds the static selected-object delegate to the selection under test; Dispose ends
 * that run. Look and Tap aim and click, while At only asks. All three count places from the middle
 * of the picture, which is (640, 400) for clicks. A change of time or view shows in these places
 * only after the stage has stepped, so tests step before they measure.
 */
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>
/// xUnit makes a new instance for each test, so the constructor and Dispose enclose one test, while
/// the fixture's sky is shared by them.
/// </summary>
public sealed class SelectionTests : IClassFixture<SharedSky>, IDisposable
{
    private readonly RunningSky _sky;
    private readonly ISelection _selection;

    public SelectionTests(SharedSky shared)
    {
        // Julian days begin at noon, so the fraction .2917 is seven hours later, 19:00 UT.
        _sky = shared.Begin(2460697.291666667);
        _selection = SceneObject.FindAny<SelectionScript>()!;
        // The lambda reads the selection at each call, so later choices reach the sky without
        // another assignment.
        SkyCoreBase.GetSelectedObject = () => _selection.SelectedObject;
    }

    public void Dispose() => _sky.End();

    [Fact]
    public void A_tap_chooses_what_lies_under_it_and_empty_sky_lets_go()
    {
        var told = new List<SkyObject?>();
        _selection.SelectionChanged += told.Add;
        var jupiter = _sky.Planet(5);
        var aldebaran = _sky.Objects.SkyObject(SkyObjectType.Star, 21421)!;
        _sky.Viewer.LookAt(jupiter.GetDirection(_sky.Viewer, _sky.Time.Jd, _sky.Core.Navigator));
        _sky.Stage.Step(2);

        Tap(jupiter, 4);
        Assert.Same(jupiter, _selection.SelectedObject);
        Tap(aldebaran, 3);
        Assert.Equal((SkyObjectType.Star, 21421), (_selection.SelectedObject!.Type, _selection.SelectedObject.Id));
        // With the fainter stars gone, the tap 360 pixels from the middle finds nothing within
        // reach.
        _sky.Settings.LimitMagnitude.Value = 1;
        _selection.OnClick(640, 760);
        Assert.Null(_selection.SelectedObject);
        // One message for each change: Jupiter, Aldebaran and then null.
        Assert.Equal(3, told.Count);
    }

    /// <summary>From afar one star of the light of both. A close view parts them, and either leads to the same card, if it has none of its own.</summary>
    [Theory]
    [InlineData(36850, 1.58f, 1.93f, 36850)]
    [InlineData(71683, -0.01f, -0.01f, 71681)]
    // γ Velorum, δ and σ Orionis: of their companions only Tycho-2 knows.
    [InlineData(39953, 1.75f, 1.75f, 1607231001)]
    [InlineData(25930, 2.25f, 2.25f, 1386096177)]
    [InlineData(26549, 3.77f, 3.77f, 1386418857)]
    public void A_double_star_is_two_in_a_close_view(int id, float together, float alone, int chosenBeside)
    {
        var (star, field) = (_sky.Objects.SkyObject<Star>(SkyObjectType.Star, id)!, SceneObject.FindAny<NxProStarsScript>()!);
        // The view is still wide here, so the mesh holds the light of both stars.
        Assert.Equal(together, Magnitude(), 0.01f);
        _sky.Selected = star;
        // Until the click chooses something, the sky takes this star for the selected one.
        SkyCoreBase.GetSelectedObject = () => _selection.SelectedObject ?? star;
        var (east, north) = StarCompanion.All.First(it => it.StarId == id).PlaceAt(_sky.Time.Jd);
        // Four times the distance of the pair keeps the companion in the picture and well off the
        // middle. The offsets are in degrees, and below 0.005 of them the floor of 0.02 holds.
        _sky.Viewer.UniversalFieldOfView = Math.Max(0.02f, 4 * (float)double.Hypot(east, north));
        _sky.Viewer.LookAt(star.Direction);
        _sky.Stage.Step(5);
        Assert.Equal(alone, Magnitude(), 0.01f);

        // Right ascension is in hours of 15 degrees, and its circles shrink with the cosine of the
        // declination: one degree east at declination 60 is 1 / 15 / 0.5 = 0.133 hours.
        var beside = SkyUtils.RaDecToWorld(star.Ra + (east / 15 / Math.Cos(double.DegreesToRadians(star.Dec))), star.Dec + north);
        var place = _sky.Viewer.WorldToScreenCenteredPoint(beside);
        // The main star stands in the middle, so a click that far away can only mean the
        // companion.
        Assert.True(double.Hypot(place.X, place.Y) > 60);
        _selection.OnClick((float)place.X + 640, (float)place.Y + 400);
        Assert.Equal((SkyObjectType.Star, chosenBeside), (_selection.SelectedObject!.Type, _selection.SelectedObject.Id));

        // A star takes four vertices in its mesh, and the Z of their normals holds the magnitude:
        // slot 2 of a mesh begins at vertex 8. NaN for a star without a slot fails the comparison.
        float Magnitude() => field.Index.TryGetSlot(id, out var slot)
            ? field.StarMeshes[StarIndex.MeshOf(slot)]!.Normals[4 * (slot % StarIndex.SlotsPerMesh)].Z : float.NaN;
    }

    /// <summary>Orion's figure is there too, but its middle is far from the shoulder.</summary>
    [Fact]
    public void A_star_is_found_beside_it_and_one_that_came_late_behind_a_fainter_one()
    {
        _sky.Time.Jd = 2460688.347222;
        _sky.Stage.Step(2);
        _sky.Look(150, 30);
        _sky.Stage.Step(90);
        Tap(_sky.Objects.SkyObject(SkyObjectType.Star, 27989)!, 10);
        Assert.Equal("star 27989", Chosen());

        // A nova in the empty south of the picture; the mesh has a star before it that is too small to be tapped.
        var place = MathEx.ScreenCenteredToWorldPoint(new(250, -200, 1), _sky.Viewer.Rotation, _sky.Viewer.Tan).Normalized;
        var (ra, dec) = (SkyUtils.WorldToRaDec(place).X, SkyUtils.WorldToRaDec(place).Y);
        // Both get the same place, so only the magnitude can decide between them.
        var (faint, nova) = (new Star { Id = 900001, Ra = ra, Dec = dec, Magnitude = 5.8f }, new Star { Id = 900002, Ra = ra, Dec = dec, Magnitude = 2 });
        _sky.Objects.Merge(faint);
        _sky.Objects.Merge(nova);
        // The faint one goes in first, which puts it before the nova in the mesh.
        foreach (var star in (Star[])[faint, nova])
            SceneObject.FindAny<NxProStarsScript>()!.AddStar(star);
        _sky.Stage.Step(2);
        Tap(nova, 3);
        Assert.Equal("star 900002", Chosen());

        // With nothing chosen this gives a lone space, so the assertion fails with a readable text
        // instead of an exception.
        string Chosen() => $"{_selection.SelectedObject?.Type} {_selection.SelectedObject?.Id}".ToLowerInvariant();
    }

    [Fact]
    public void Arcs_show_only_in_a_wide_view_that_follows_nothing()
    {
        var trails = SceneObject.FindAny<NxProStarsScript>()!.Trails!;
        // Time has to run fast for the arcs to appear at all in this test.
        _sky.Time.JdSpeed = 0.25;
        _sky.Stage.Step(5);
        Assert.True(trails.SceneObject.Active);
        _sky.Viewer.UniversalFieldOfView = 29;
        Assert.False(AfterFading());

        _sky.Viewer.UniversalFieldOfView = 60;
        Assert.True(AfterFading());
        _selection.SelectedObject = _sky.Planet(5);
        Assert.False(AfterFading());

        // The arcs fade, and their object is switched off or on in the course of that, hence the
        // 200 frames before the flag is read.
        bool AfterFading()
        {
            _sky.Stage.Step(200);
            return trails.SceneObject.Active;
        }
    }

    /// <summary>M 32 lies inside the ellipse of M 31.</summary>
    [Theory]
    [InlineData(31)]
    [InlineData(32)]
    public void Of_two_galaxies_one_inside_the_other_the_smaller_is_meant(int id)
    {
        var galaxy = _sky.Objects.SkyObject(SkyObjectType.DeepSpace, id)!;
        Look(galaxy, 3);
        // Asked at the middle of M 32, both ellipses cover the place and the smaller one wins; at
        // the middle of M 31 only the larger one does.
        Assert.Same(galaxy, At((Vector2)_sky.OnScreen(galaxy)));
    }

    [Fact]
    public void Of_a_planet_and_its_moon_the_one_with_the_nearer_rim_is_meant()
    {
        var (jupiter, io) = (_sky.Planet(5), _sky.Planet(54));
        Look(jupiter, 1.3f);
        var (planet, moon) = ((Vector2)_sky.OnScreen(jupiter), (Vector2)_sky.OnScreen(io));
        // PixelSize is the full width, so half of it is the distance from the middle to the rim.
        var (planetEdge, moonEdge) = (_sky.Viewer.PixelSize(jupiter, _sky.Time.Jd) / 2, _sky.Viewer.PixelSize(io, _sky.Time.Jd) / 2);
        var away = Vector2.Normalize(moon - planet);
        // A quarter turn of the unit vector: (1, 0) becomes (0, 1). Along it one leaves the planet
        // without nearing the moon.
        var across = new Vector2(-away.Y, away.X);
        var between = Vector2.Distance(planet, moon) - planetEdge - moonEdge;
        // The gap must be wide enough for a point on either side of its middle, and narrow enough
        // that both points stay within reach of a rim.
        Assert.InRange(between, 6, 19);
        // One pixel on the planet's side of the middle of the gap: with a gap of 10 it is 4 from
        // Jupiter's rim and 6 from Io's. The next line mirrors this.
        Assert.Same(jupiter, At(planet + (away * (planetEdge + (between / 2) - 1))));
        Assert.Same(io, At(moon - (away * (moonEdge + (between / 2) - 1))));
        Assert.Same(io, At(moon + (away * (moonEdge + 8))));
        Assert.Same(jupiter, At(planet + (across * (planetEdge + 8))));
        // Eight pixels beyond the rim still hit and twelve miss, so the usual reach ends between
        // them.
        Assert.Null(At(planet + (across * (planetEdge + 12))));
    }

    [Fact]
    public void The_Moon_is_meant_before_the_figure_around_it()
    {
        // On Christmas Eve of 2026 it stands in the middle of the Twins.
        _sky.Core.TimeProvider.Jd = 2461399.21;
        _sky.Stage.Step(2);
        var (moon, twins) = (_sky.Planet(31), _sky.Objects.SkyObject(SkyObjectType.Constellation, 87)!);
        Look(moon, 100);
        // The figure needs these frames to appear before it can be asked for.
        _sky.Stage.Step(90);
        var (place, middle) = ((Vector2)_sky.OnScreen(moon), (Vector2)_sky.OnScreen(twins));
        // The two places must be so far apart that the second question isn't answered by the Moon
        // again.
        Assert.InRange(Vector2.Distance(place, middle), 15, 31);
        Assert.Same(moon, At(place));
        Assert.Same(twins, At(middle));
    }

    /// <summary>The figure draws its stars once more, and nothing else is left of them.</summary>
    [Fact]
    public void A_star_that_only_its_figure_shows_is_found()
    {
        const int Orion = 6, Saiph = 27366;
        _sky.Settings.LimitMagnitude.Value = 1;
        _sky.Time.Jd = 2460688.347222;
        _sky.Look(150, 30);
        _sky.Stage.Step(2);
        var star = _sky.Objects.SkyObject(SkyObjectType.Star, Saiph)!;
        // Shows that the star can't be found by itself, so that the success below is owed to the
        // figure.
        Assert.Null(At((Vector2)_sky.OnScreen(star)));
        _selection.SelectedObject = _sky.Objects.SkyObject(SkyObjectType.Constellation, Orion);
        // The figure appears gradually, so the question is put again after each step.
        Assert.True(_sky.Stage.StepUntil(() => At((Vector2)_sky.OnScreen(star))?.Id == Saiph));
    }

    [Fact]
    public void Who_asks_for_more_reach_finds_what_stands_farther_away()
    {
        var jupiter = _sky.Planet(5);
        Look(jupiter, 3);
        // Sixty pixels past the rim, far beyond the usual reach.
        var beside = new Vector2(0, (_sky.Viewer.PixelSize(jupiter, _sky.Time.Jd) / 2) + 60);
        Assert.Null(At(beside));
        // Look has put Jupiter in the middle, so only the height differs from (640, 400). The
        // reach is an argument of the class's own method, hence the cast.
        Assert.Same(jupiter, ((SelectionScript)_selection).ObjectByScreenPosition(640, 400 + beside.Y, 10));
    }

    /// <summary>Its card stands beside it.</summary>
    [Fact]
    public void An_object_with_its_card_is_meant_unless_another_is_clicked()
    {
        _sky.Time.Jd = 2460688.347222;
        _sky.Look(150, 30);
        _sky.Stage.Step(150);
        var (rigel, betelgeuse) = (_sky.Objects.SkyObject(SkyObjectType.Star, 24436)!, _sky.Objects.SkyObject(SkyObjectType.Star, 27989)!);
        _selection.SelectedObject = rigel;
        var info = ServiceInitializer.Instance<IInfoState>()!;
        // Without a card the empty place gives nothing although Rigel is selected; the selection
        // alone isn't enough.
        Assert.Null(At(new(-600, 0)));
        ((InfoState)info).IsInfoMode = true;
        ((InfoState)info).SkyObject = rigel;
        Assert.Same(rigel, At(new(-600, 0)));
        Assert.Same(rigel, At((Vector2)_sky.OnScreen(rigel)));
        Assert.Equal(betelgeuse.Id, At((Vector2)_sky.OnScreen(betelgeuse))?.Id);
    }

    /// <summary>Where the user stands, the Earth is larger than all the picture.</summary>
    [Fact]
    public void What_is_deep_below_the_horizon_is_found_through_the_ground()
    {
        _sky.Look(150, -70);
        // Bright stars before the viewer, at least 40 pixels inside the edges of the picture,
        // whose half size is 640 by 400.
        var places = _sky.Objects.SkyObjects<Star>(SkyObjectType.Star).Where(star => star.Magnitude < 2.5).Select(_sky.OnScreen)
            .Where(place => place.Z > 0 && Math.Abs(place.X) < 600 && Math.Abs(place.Y) < 360).Select(place => (Vector2)place).ToList();
        // Assert.All passes on an empty list, so this guards the check below.
        Assert.NotEmpty(places);
        // Of a double star either will do.
        Assert.All(places, place => Assert.InRange(Vector2.Distance(place, (Vector2)_sky.OnScreen(At(place)!)), 0, 2));
        _sky.Settings.LimitMagnitude.Value = 1;
        // With the faint stars gone only the ground is left there, and it must not be given as an
        // object.
        Assert.Null(At(new(-600, 360)));
    }

    [Fact]
    public void The_name_of_the_chosen_one_is_handed_on()
    {
        _sky.Time.Jd = 2460688.347222;
        _sky.Look(150, 30);
        _sky.Stage.Step(150);
        var (rigel, betelgeuse) = (_sky.Objects.SkyObject(SkyObjectType.Star, 24436)!, _sky.Objects.SkyObject(SkyObjectType.Star, 27989)!);
        var (told, handedOn) = (0, new List<SkyObject>());
        _selection.SelectionChanged += _ => told++;
        _selection.OnSelectedCaptionClick = handedOn.Add;
        foreach (var star in (SkyObject[])[rigel, betelgeuse, betelgeuse])
            Click(star);
        // The third click changes nothing, so it sends no message; being on the name of the one
        // already chosen, it goes to the caption handler instead.
        Assert.Equal((2, 27989), (told, _selection.SelectedObject!.Id));
        Assert.Equal([27989], handedOn.Select(one => one.Id));

        void Click(SkyObject star)
        {
            _sky.Stage.Step(60);
            var place = (Vector2)_sky.OnScreen(star) + new Vector2(640, 400);
            // Goes from the star in steps of one pixel towards smaller Y until its name is met.
            // First throws if there is none within 200 pixels.
            var name = Enumerable.Range(0, 200).Select(i => place - new Vector2(0, i))
                .First(at => _selection.ObjectCaptionByScreenPosition(at.X, at.Y)?.IsEqualTo(star) == true);
            _selection.OnClick(name.X, name.Y);
        }
    }

    /// <summary>
    /// For example (-600, 0) becomes the click place (40, 400).
    /// </summary>
    private SkyObject? At(Vector2 place) => _selection.ObjectByScreenPosition(place.X + 640, place.Y + 400);

    private void Look(SkyObject obj, float field)
    {
        _sky.Viewer.LookAt(obj.GetDirection(_sky.Viewer, _sky.Time.Jd, _sky.Core.Navigator));
        _sky.Viewer.UniversalFieldOfView = field;
        // Lets the new view take effect, so that OnScreen and PixelSize belong to it.
        _sky.Stage.Step(3);
    }

    /// <summary>
    /// The offset goes to the right only, in pixels.
    /// </summary>
    private void Tap(SkyObject obj, float beside)
    {
        var place = _sky.OnScreen(obj);
        _selection.OnClick((float)place.X + 640 + beside, (float)place.Y + 400);
    }
}
