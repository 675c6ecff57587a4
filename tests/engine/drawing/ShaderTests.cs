/*
 * Checks how the comment lines at the head of a shader text set up a material, and how shaders get
 * their values, fail, replace one another and draw parts of a mesh. Most tests build a material
 * from Plain, put it on a square of the canvas and read the colour of single pixels. Plain writes
 * _Height to red and the global _Sky to blue, so a pixel tells which value arrived.
 */
using System.Numerics;
using Xunit;

namespace Ostrel.Tests;

public class ShaderTests
{
    /// <summary>
    /// The head lines are comments to GLSL, but Shader reads them: values with their defaults, a
    /// texture that exists only with BRIGHT, a global, the queue and a tag. Points are 6 pixels
    /// wide, which the last test relies on.
    /// </summary>
    private const string Plain = """
        // keywords BRIGHT POINTS
        // float _Height 0.25
        // texture _Extra black if BRIGHT
        // global color _Sky 0 0 1 1
        // queue 2100, tag Kind Solid
        #ifdef VERTEX
        void main() { gl_Position = uMvp * vec4(aPosition, 1.0); gl_PointSize = 6.0; }
        #else
        void main()
        {
        #ifdef BRIGHT
            oColor = vec4(1.0);
        #else
            oColor = vec4(_Height, 0.0, _Sky.b, 1.0);
        #endif
        }
        #endif
        """;

    [Fact]
    public void The_head_says_what_a_material_has()
    {
        using var stage = new Stage(draw: false);
        using var material = new Material(Shader.FromText("plain", Plain));

        // _Extra waits for its keyword and _Sky belongs to the globals, so the material has
        // neither; _MainTex is there without being named in the head.
        Assert.Equal((true, false, false, true), (material.Has("_Height"), material.Has("_Extra"), material.Has("_Sky"), material.Has("_MainTex")));
        Assert.Equal((0.25f, 2100), (material.Float("_Height"), material.Queue));
        material.Keyword("BRIGHT", true);
        Assert.True(material.Has("_Extra"));
    }

    [Fact]
    public void Values_come_from_the_material_and_the_globals()
    {
        using var canvas = new Canvas().Flat();
        using var material = new Material(Shader.FromText("plain", Plain));
        canvas.Square(material);
        // The default 0.25 times 255 is 63.75, stored as 64; blue is the default of _Sky.
        Assert.Equal(new Vector3(64, 0, 255) / 255, canvas.At(canvas.Draw(), 0, 0));

        material.Set("_Height", 1f);
        Shader.Globals.Set("_Sky", new Color(0, 0, 0));
        Assert.Equal(Vector3.UnitX, canvas.At(canvas.Draw(), 0, 0));

        // Set on the globals and not on the material, yet it picks the BRIGHT branch for it.
        Shader.Globals.Keyword("BRIGHT", true);
        Assert.Equal(Vector3.One, canvas.At(canvas.Draw(), 0, 0));
    }

    /// <summary>One line with file and line number, and the rest of the picture stands.</summary>
    [Theory]
    [InlineData("typing error", "typing error.glsl:5: ")]
    [InlineData("missing", "missing.glsl:1: ")]
    public void A_broken_shader_costs_only_its_own_objects(string name, string expected)
    {
        using var canvas = new Canvas().Flat();
        var lines = new List<string>();
        // A named function, so that the same handler can be taken off the static event again.
        void Listen(LogLevel level, string line, string stack) => lines.Add(line);
        Log.Written += Listen;
        // The faulty line is the fifth of this text, and the report has to say 5 although an
        // include comes before it.
        var shader = name == "missing" ? Shader.Find(name) : Shader.FromText(name, """
            // include red-light
            #ifdef VERTEX
            void main() { gl_Position = uMvp * vec4(aPosition, 1.0); }
            #else
            void main() { oColor = vec4(inRedLight(vec3(1.0)), 1.0) * wrong; }
            #endif
            """);
        using var material = new Material(shader);
        canvas.Square(material);
        canvas.Spot(new(0, 1, 0), position: new(20, 0, 0));
        var picture = canvas.Draw();
        // The second draw must not report the error again: a single line is expected for both.
        canvas.Draw();
        Log.Written -= Listen;

        Assert.Contains(expected, Assert.Single(lines));
        // The broken square would cover -10 to 10 and stays black, while the spot from 10 to 30 is
        // drawn as usual.
        Assert.Equal((Vector3.Zero, Vector3.UnitY), (canvas.At(picture, 0, 0), canvas.At(picture, 20, 0)));
    }

    /// <summary>Objects without the tag, or with another value, aren't drawn.</summary>
    [Fact]
    public void A_replacement_draws_by_tag()
    {
        using var canvas = new Canvas().Flat();
        using var material = new Material(Shader.FromText("plain", Plain));
        canvas.Square(material).SceneObject.LocalPosition = new(-20, 0, 0);
        canvas.Spot(new(0, 1, 0), position: new(20, 0, 0));
        material.Set("_Height", 1f);
        // Solid is one of the two values listed for Kind, so the square matches; the spot has no
        // such tag.
        var replacement = Shader.FromText("replacement", """
            // float _Height 0
            // passes 2, tag Kind Liquid Solid
            #ifdef VERTEX
            void main() { gl_Position = uMvp * vec4(aPosition, 1.0); }
            #else
            void main() { oColor = vec4(0.0, _Height, float(uPass), 1.0); }
            #endif
            """);

        canvas.Draw();
        canvas.Camera.Render(replacement, "Kind");
        using var picture = Gpu.ReadScreen();
        // Green is 1 from the square's own _Height, not the replacement's default 0. Blue is
        // uPass, so the second of passes 0 and 1 lies on top. The spot that Draw showed before is
        // gone.
        Assert.Equal((new Vector3(0, 1, 1), Vector3.Zero), (canvas.At(picture, -20, 0), canvas.At(picture, 20, 0)));
    }

    /// <summary>One point for every fourth vertex, or for each where there are no quads; as quads the count cuts from the end.</summary>
    [Theory]
    [InlineData(false, -1, 1, 1)]
    [InlineData(false, 1, 1, 0)]
    [InlineData(true, -1, 1, 1)]
    [InlineData(true, 1, 1, 0)]
    [InlineData(true, -1, 1, 1, true)]
    [InlineData(true, 1, 1, 0, true)]
    public void A_mesh_is_drawn_as_far_as_asked(bool asPoints, int quads, int first, int second, bool isOfPoints = false)
    {
        // With -1 as the count everything is drawn, with 1 just the first quad or point.
        using var canvas = new Canvas().Flat();
        using var material = new Material(Shader.FromText("plain", Plain));
        using var mesh = new Mesh { IsOfPoints = isOfPoints };
        Vector3[] corners = [new(-2, -2, 0), new(-2, 2, 0), new(2, -2, 0), new(2, 2, 0)];
        // The two points lie where the first corners of the two quads would be, so the same pixels
        // serve for both kinds of mesh.
        mesh.SetPositions(isOfPoints ? [new(-12, -2, 0), new(8, -2, 0)]
            : [.. corners.Select(c => c - new Vector3(10, 0, 0)), .. corners.Select(c => c + new Vector3(10, 0, 0))]);
        mesh.SetTriangles([0, 1, 2, 2, 1, 3, 4, 5, 6, 6, 5, 7]);
        var renderer = canvas.Square(material);
        (renderer.Mesh, renderer.Quads, renderer.AsPoints) = (mesh, quads, asPoints);

        var picture = canvas.Draw();
        // A point at -12, -2 covers -15 to -9 and -5 to 1, the quad -12 to -8 and -2 to 2, so -11,
        // -1 is inside either. The cast cuts off fractions: only full blue counts as 1.
        Assert.Equal((first, second), ((int)canvas.At(picture, -11, -1).Z, (int)canvas.At(picture, 9, -1).Z));
    }
}
