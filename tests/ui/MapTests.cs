/*
 * Checks the way from places and SVG drawings to the world map: the Mercator projection, the
 * fitting of drawings at the date line, their visual middle and the mesh made of them. The tests
 * keep no state; each reads a small drawing with SvgReader or projects a point, and compares the
 * result with a number worked out by hand.
 */
using System.Numerics;
using Ostrel.Interface.Map;
using Xunit;

namespace Ostrel.Tests;

public sealed class MapTests
{
    /// <summary>
    /// The matrix turns y into 1000 - y, so paths put into this frame count y upwards from the
    /// south, as the projection does.
    /// </summary>
    private const string Frame = "<svg viewBox='0 0 1000 1000'><g transform='matrix(1 0 0 -1 0 1000)'>{0}</g></svg>";

    /// <summary>Greenwich on the map of the tile servers, counted from the south.</summary>
    [Theory]
    [InlineData(51.48f, 0, 0.5f, 0.6674f)]
    [InlineData(0, 0, 0.5f, 0.5f)]
    [InlineData(-33.87f, 151.21f, 0.92f, 0.4f)]
    public void Places_lie_where_tile_servers_draw_them(float latitude, float longitude, float x, float y)
    {
        IWorldMapProjection mercator = new WebMercatorWorldMapProjectionBase();
        // The projection takes radians, latitude first. Longitude 151.21 gives x = 0.5 + 151.21 /
        // 360 = 0.92.
        var radians = new Vector2(latitude, longitude) * MathF.PI / 180;
        var world = mercator.LatLonToWorld(radians);
        Assert.Equal(x, world.X, 1e-4f);
        Assert.Equal(y, world.Y, 1e-4f);
        Assert.Equal(radians.X, mercator.WorldToLatLon(world).X, 1e-5f);
        Assert.Equal("x", Assert.Throws<ArgumentOutOfRangeException>(() => mercator.WorldToLatLon(1.5f, 0)).ParamName);
    }

    /// <summary>What reaches an edge of the map goes on beyond it, so that nothing gapes where the world begins anew.</summary>
    [Theory]
    [InlineData("M0.5 100L500 100L500 1200z", -0.8f, 1000)]
    [InlineData("M999.5 100L500 100L500 900z", 1000.8f, 900)]
    [InlineData("M998 100L500 100L500 900z", 998, 900)]
    public void Drawings_overlap_at_the_date_line(string path, float first, float highest)
    {
        var scene = SvgReader.Read(string.Format(null, Frame, $"<path d='{path}'/>"));
        var projection = new WebMercatorWorldMapProjectionBase();
        // The same projection on both sides leaves points as they are, apart from the edges: 0.5
        // goes out to -0.8 and 999.5 to 1000.8, while 998 is too far inside to move. A y of 1200
        // is held at 1000.
        MapVectorOverlay.AdjustSvgScene(scene, projection, projection);
        var segments = Assert.Single(Assert.Single(Assert.Single(scene.Root.Children).Children).Shapes).Contours[0].Segments;
        Assert.Equal(first, segments[0].P0.X, 0.01f);
        Assert.Equal(highest, segments.Max(it => it.P0.Y), 0.01f);
    }

    [Theory]
    [InlineData("<path d='M950 100H1000V200H950zM0 100H50V200H0z'/>", 0)]
    [InlineData("<rect x='200' y='0' width='100' height='10'/>", 0.25f)]
    [InlineData("", 0.5f)]
    public void A_drawing_has_its_middle_where_the_eye_sees_it(string shapes, float middle)
    {
        var found = MapVectorOverlay.CalcVisualCenterX(SvgReader.Read(string.Format(null, Frame, shapes)));
        // The map is a ring, so 0.99 and 0.01 are 0.02 apart. The remainder takes the nearest
        // whole turn away before comparing. In the first case a plain mean of the two pieces would
        // give 0.5, half a world off.
        Assert.Equal(0, MathF.IEEERemainder(found - middle, 1), 0.02f);
    }

    /// <summary>Each figure covers its part of the picture, whatever commands have drawn it.</summary>
    [Theory]
    [InlineData("<path d='M100 100h800v800h-800z'/>", 0.64f)]
    [InlineData("<path fill-rule='evenodd' d='M100 100H900V900H100ZM300 300H700V700H300Z'/>", 0.48f)]
    [InlineData("<path d='M100 100H900V900H100ZM300 300H700V700H300Z'/>", 0.64f)]
    [InlineData("<circle cx='500' cy='500' r='400'/>", 0.5027f)]
    [InlineData("<path d='M100 500a400 400 0 1 1 800 0a400 400 0 1 1-800 0'/>", 0.5027f)]
    [InlineData("<polygon points='0,0 1000,0 0,1000'/>", 0.5f)]
    [InlineData("<g transform='translate(500) scale(.5)'><path style='fill:#123' d='M0 0 1000 0 1000 1000 0 1000'/></g>", 0.25f)]
    public void Shapes_cover_their_area(string shape, float area)
    {
        using var mesh = SvgMesh.Make(SvgReader.Read($"<svg width='1000' height='1000'>{shape}</svg>"), 0.1f);
        var (places, shifts, corners, sum) = (mesh.Positions.ToArray(), mesh.Normals.ToArray(), mesh.Triangles().ToArray(), 0f);
        for (var i = 0; i < corners.Length; i += 3)
        {
            var (a, b, c) = (places[corners[i]], places[corners[i + 1]], places[corners[i + 2]]);
            // Triangles with a normal other than zero at a corner don't count towards the area.
            // For the others, half the length of the cross product is the area whichever way they
            // wind, and overlapping ones would count twice: the nested squares would give 0.8
            // instead of 0.64.
            if (shifts[corners[i]] == Vector3.Zero && shifts[corners[i + 1]] == Vector3.Zero && shifts[corners[i + 2]] == Vector3.Zero)
                sum += Vector3.Cross(b - a, c - a).Length() / 2;
        }
        Assert.Equal(area, sum, 0.002f);
    }
}
