/*
 * Tests which stars are drawn, where, in what colour, and when they twinkle. Expectations come
 * from two sides: fixed numbers and pixels for the known evening, and Drawn, which goes through
 * the star meshes and yields the directions of stars with a radius on the screen. IsInPicture and
 * the viewer's projection then lead from a direction to a pixel. The tests change settings or view
 * and step some frames before they count, as the meshes follow only then.
 */
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>A January evening over Greenwich, towards Orion.</summary>
public sealed class StarFieldTests : IDisposable
{
    private readonly SkyStage _sky = new("2025-01-12 20:20");
    /// <summary>
    /// Fields are set in the order of their lines: the stage above has already loaded the scene in
    /// which this script is found.
    /// </summary>
    private readonly NxProStarsScript _stars = SceneObject.FindAny<NxProStarsScript>()!;

    public void Dispose() => _sky.Dispose();

    /// <summary>Without double stars, which have a mesh of their own.</summary>
    [Theory]
    [InlineData(60, 370, 4946)]
    [InlineData(30, 360, 17120)]
    [InlineData(15, 268, 51403)]
    [InlineData(7.5, null, 106652)]
    public void Each_zoom_brings_fainter_stars(float field, int? inPicture, int inSky)
    {
        // The Moon is full, and would take some.
        _sky.Settings.AtmosphereVisible.Value = false;
        _sky.Look(150, 30, field);
        _sky.Step(2);
        // Drawn is lazy and would go through the meshes again at each count, so its result is
        // kept.
        var drawn = Drawn().ToList();
        Assert.Equal(inSky, drawn.Count, 3.0);
        if (inPicture != null)
            Assert.Equal(inPicture.Value, drawn.Count(IsInPicture), 3.0);
        // The number of quads handed to the renderer must agree with the count star by star. A
        // negative number counts as none.
        Assert.Equal(drawn.Count, _stars.Stars.Take(_stars.UsualBuffers).Sum(mesh => Math.Max(0, mesh.Renderer.Quads)));
    }

    [Fact]
    public void Bright_stars_stand_in_their_places_and_colours()
    {
        _sky.Look(150, 30);
        using var picture = _sky.Picture("evening");
        // Brightest weighs the light within 8 pixels of the place, less the sky's own, and so
        // finds the middle of a star that is a little off.
        var (betelgeuse, rigel) = (picture.Brightest(459, 216), picture.Brightest(743, 444));
        foreach (var (found, expected) in new[] { (betelgeuse.Place, new Vector2(459, 216)),
            (rigel.Place, new(743, 444)), (picture.Brightest(381, 759).Place, new(381, 759)) })
            Assert.InRange(Vector2.Distance(found, expected), 0, 2);
        // Sirius, Rigel, Bellatrix, Arneb, and a star of magnitude 4.
        var lights = new[] { (381, 759), (743, 444), (606, 190), (720, 653),
            (759, 704) }.Select(star => picture.Brightest(star.Item1, star.Item2).Light.Length()).ToList();
        // The stars are listed from bright to faint, so sorting by light must not change the list.
        Assert.Equal(lights.OrderDescending(), lights);
        Assert.True(betelgeuse.Light.X > 1.2f * betelgeuse.Light.Z, "Betelgeuse is orange");
        Assert.True(rigel.Light.Z > 1.1f * rigel.Light.X, "Rigel is blue-white");
    }

    [Theory]
    [InlineData(0, 5.3)]
    [InlineData(1, 6.8)]
    public void The_brightness_setting_brings_fainter_stars(float brightness, float faintest)
    {
        _sky.Settings.AtmosphereVisible.Value = false;
        _sky.Settings.Brightness.Value = brightness;
        _sky.Step(2);
        // The meshes go from bright to faint too, so the last one that draws anything holds the
        // faintest star in its last quad.
        var last = _stars.Stars.Take(_stars.UsualBuffers).Last(mesh => mesh.Renderer.Quads > 0);
        Assert.Equal(faintest, last.SharedMesh!.Normals[4 * (last.Renderer.Quads - 1)].Z, 0.1);
    }

    [Fact]
    public void A_city_leaves_some_four_hundred_stars()
    {
        (_sky.Settings.ConsiderLightPollution.Value, _sky.Settings.LightPollution.Value) = (true, 1);
        _sky.Step(2);
        Assert.InRange(Drawn().Count(), 350, 550);
    }

    [Fact]
    public void Bright_stars_twinkle_but_not_for_a_picture_or_without_air()
    {
        Assert.True(Twinkles());
        // Each setting is put back before the next is tried, so that either must stop the
        // twinkling alone.
        foreach (var setting in new[] { _sky.Settings.TemporarilyDisableEffects, _sky.Settings.NightMode })
        {
            setting.Value = true;
            Assert.False(Twinkles());
            setting.Value = false;
        }
        _sky.Settings.AtmosphereVisible.Value = false;
        Assert.False(Twinkles());
        _sky.Settings.AtmosphereVisible.Value = true;
        // The air is back, so here it is the narrow field that stops the twinkling.
        _sky.Look(150, 30, 2.3f);
        Assert.False(Twinkles());

        bool Twinkles()
        {
            _sky.Step(2);
            // Both are needed: the strength for all shaders, and the keyword that switches the
            // twinkling on in the star's material.
            return Shader.Globals.Float("_Twinkling") > 0 && _stars.Stars[0].Renderer.Material!.Keywords.Contains("TWINKLE_ON");
        }
    }

    [Fact]
    public void A_new_star_shines_at_once()
    {
        _sky.Look(150, 30);
        // A direction to the right of and above the middle. With the field of 60 it falls on about
        // pixel (861, 289), far from the edges.
        var place = _sky.Viewer.Rotation * new Vector3D(0.2, 0.1, 1).Normalized;
        var (ra, dec) = (SkyUtils.WorldToRaDec(place).X, SkyUtils.WorldToRaDec(place).Y);
        var nova = new Star { Id = 900001, Ra = ra, Dec = dec, Magnitude = 1, Bv = 0 };
        // Added twice on purpose: the four vertices checked below are one quad, so the second call
        // must not add another.
        for (var i = 0; i < 2; i++)
            _stars.AddStar(nova);
        Assert.True(_stars.ContainedInMesh(nova));
        Assert.Equal(4, _stars.Stars[9].SharedMesh!.VertexCount);

        using var picture = _sky.Picture("nova");
        var expected = _sky.Viewer.WorldToScreenCenteredPoint(place);
        // From a middle with Y upwards to a corner with Y downwards.
        var (x, y) = ((int)(640 + expected.X), (int)(400 - expected.Y));
        Assert.InRange(Vector2.Distance(picture.Brightest(x, y).Place, new(x, y)), 0, 2);
        Assert.True(picture.At(x, y).X > 0.7f);
    }

    /// <summary>Only what is in view is drawn, and the view turns, widens and jumps.</summary>
    [Fact]
    public void Wherever_one_looks_the_stars_are_there()
    {
        // The order matters, as one stage goes through all views: in, a small turn, a jump, out,
        // and a very wide field. Stars left over from the view before would show as gaps.
        foreach (var (azimuth, altitude, field) in new[] { (150, 30, 60f), (150, 30, 6f), (152, 31, 6f), (330, 60, 6f), (330, 60, 40f), (100, 20, 140f) })
        {
            _sky.Look(azimuth, altitude, field);
            using var picture = _sky.Picture();
            var places = Drawn().Where(IsInPicture).Select(star => _sky.Viewer.WorldToScreenCenteredPoint(star))
                .Select(place => ((int)(640 + place.X), (int)(400 - place.Y))).Where(static its => its is ( > 20 and < 1260, > 20 and < 780)).ToList();
            // Assert.All passes on an empty list, so without this line a sky with no stars would
            // do.
            Assert.NotEmpty(places);
            Assert.All(places.Take(12), its => Assert.True(picture.At(its.Item1, its.Item2).Y > 0.2f, $"{azimuth} {altitude} {field}: no star at {its}"));
        }
    }

    /// <summary>
    /// Goes through the meshes of usual stars with the current limit and power, and takes those
    /// with a radius above zero. Four vertices belong to a star, so star i begins at 4 * i. Step
    /// first after a change, or the answer is that of the old state.
    /// </summary>
    private IEnumerable<Vector3> Drawn()
    {
        var (limit, power) = _stars.MeshParameters;
        for (var mesh = 0; mesh < _stars.UsualBuffers; mesh++)
            for (var i = 0; i < _stars.StarCounts[mesh]; i++)
                if (_stars.RadiusOnScreen(mesh, i, limit, power) > 0)
                    yield return _stars.StarMeshes[mesh]!.Positions[4 * i];
    }

    private bool IsInPicture(Vector3 direction)
    {
        var place = _sky.Viewer.WorldToScreenCenteredPoint(direction);
        // Half of 1280 by 800. Z must be asked too: a star behind the viewer is given the place
        // (0, 0), which would pass as the middle of the picture.
        return place.Z > 0 && Math.Abs(place.X) < 640 && Math.Abs(place.Y) < 400;
    }
}
