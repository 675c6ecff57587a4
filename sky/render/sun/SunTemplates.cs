/*
 * Builds the Sun's objects, materials and meshes, each under the resource path by which others ask
 * for it. Build puts SunLight and a switched-off mask camera into the sky's scene. The surface
 * template draws most of the rest together: it hands one renderer to the loader and the star, and
 * hangs three quads of light below itself through Glow. Glow finds a material by the name of its
 * object, so these names and the paths of the materials must agree. The corona and its ring stand
 * apart and take their pictures from SunPictures.
 */
using System.Collections;
using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>What the Sun is made of.</summary>
internal static class SunTemplates
{
    /// <summary>How far the light round an eclipsed Sun is drawn, in radii of its outline.</summary>
    public const float GlowReach = 5;

    // How much light spills over the rim of the disc.
    private const float RimLight = 0.6f;

    private const int GlowQueue = 1998, BeadQueue = 2580, CoronaSide = 256;

    /// <summary>
    /// One dictionary for all who ask: a change to it would reach each loader made from the
    /// template.
    /// </summary>
    private static readonly Dictionary<string, LodMaterialTextureLoadParams> _grain = new()
    {
        ["Detail"] = new() { CustomFullName = "Textures/Sun/Grain", SourceType = ResourceSourceType.EngineResource },
    };

    /// <summary>Compiled early: one that is first wanted with the Sun in view would hold up the picture.</summary>
    internal static readonly string[] Shaders =
        ["sun", $"sun+{NewStarSurface.FakeDistance}", "Ostrel/CoronaPlanes", "Ostrel/CoronaGenerator", "prominences", "Ostrel/Flares", "sun-mask", "sun-light",
            "sun-glare", "sun-glare+ADD"];

    /// <summary>
    /// As an iterator it does nothing until it is first advanced; then all objects are made in one
    /// go.
    /// </summary>
    [Scene("Sky")]
    private static IEnumerator Build(Scene scene)
    {
        new SceneObject("SunLight").Add<SunLight>();
        // Switched off while it is being added, so that it doesn't draw the scene a second time by
        // itself.
        var mask = new SceneObject("MaskCamera").Add<Camera>(camera => camera.Enabled = false).SceneObject;
        mask.Add<Bloom>(bloom => bloom.Intensity = RimLight);
        mask.Add<ToneMapping>();
        yield break;
    }

    [Resource("Templates/Solar/Sun")]
    private static void Sun(SceneObject root) =>
        root.Add<NxProBaseStarBody>(body => (body.SurfaceNames, body.Reach) = (["Sun2", "Corona", "Prominences"], 2.5f));

    [Resource("Templates/Solar/Surface/SunSurface2")]
    private static void Surface(SceneObject root)
    {
        // The loader and the star must get the same renderer, since the one loads for it what the
        // other colours.
        var renderer = root.Add<MeshRenderer>();
        root.Add<LodResourceLoaderObject>(loader =>
            (loader.MeshRenderer, loader.Shaders, loader.TexturesPath, loader.MaterialTextureNameParams) =
                (renderer, ["sun"], "Planets/Sun", static _ => _grain));
        // Made before the star's component, which is given its renderer.
        var glow = Glow(root, "EclipseGlow", "Meshes/EclipseGlow");
        root.Add<NewStarSurface>(surface => (surface.MeshRenderer, surface.EclipseGlow) = (renderer, glow));
        root.Add<NxProEffectSun>(effect => (effect.MaskShader, effect.SimpleShader) = (Shader.Find("sun-mask"), Shader.Find("sun-light")));
        // This quad and the next share a mesh and differ in their materials, which are found by
        // name.
        Glow(root, "Glare", "Meshes/Glare").SceneObject.Add<SunGlare>();
        Glow(root, "LastBead", "Meshes/Glare").SceneObject.Add<LastBead>();
    }

    /// <summary>
    /// The name is used twice, for the object and for the path of its material: "Glare" loads
    /// "Materials/Sun/Glare". Renaming an object here without its resource would lose the material.
    /// The material is set as the shared one, so whoever colours it through that colours it for all
    /// its users.
    /// </summary>
    public static MeshRenderer Glow(SceneObject root, string name, string mesh) => new SceneObject(name, root).Add<MeshRenderer>(it =>
        (it.Mesh, it.SharedMaterial) = (Resources.Load<Mesh>(mesh), Resources.Load<Material>("Materials/Sun/" + name)));

    /// <summary>Dark until someone colours it, as the next two.</summary>
    [Resource("Materials/Sun/EclipseGlow")]
    private static Material EclipseLight()
    {
        var material = new Material(Shader.Find("sky-picture")) { Queue = GlowQueue };
        material.Keyword("ADD", true);
        material.Set("_MainTex", Resources.Load<Texture>("Textures/Sun/EclipseGlow"));
        material.Set("_Color", new Color(0, 0, 0, 0));

        // The picture holds half of the light.
        material.Set("_Brightness", 2f);
        return material;
    }

    /// <summary>It takes the place of the sky's own light: a red Sun would burn a yellow hole into an orange sky.</summary>
    [Resource("Materials/Sun/Glare")]
    private static Material GlareLight()
    {
        var material = new Material(Shader.Find("sun-glare"));
        material.Set("_Color", new Color(0, 0, 0, 0));

        // For the Moon, over which it lies too.
        material.Set("_MainTex", Resources.Load<Texture>("Textures/Sun/Glare"));
        return material;
    }

    /// <summary>Before the Moon.</summary>
    [Resource("Materials/Sun/LastBead")]
    private static Material BeadLight()
    {
        var material = new Material(Shader.Find("sun-glare+ADD")) { Queue = BeadQueue };
        material.Set("_Color", new Color(0, 0, 0, 0));
        material.Set("_Brightness", 2f);
        material.Set("_Gain", 3.5f);
        return material;
    }

    /// <summary>
    /// A square in the x-y plane that reaches 1 from its middle, so the scale of its object is half
    /// the side. The picture of the glare ends at the same distance.
    /// </summary>
    [Resource("Meshes/Glare")]
    private static Mesh GlareQuad()
    {
        var mesh = new Mesh { Name = "glare" };
        mesh.SetPositions([new Vector3(-1, -1, 0), new Vector3(-1, 1, 0), new Vector3(1, -1, 0), new Vector3(1, 1, 0)]);
        mesh.SetUv0([new Vector2(0, 0), new Vector2(0, 1), new Vector2(1, 0), new Vector2(1, 1)]);
        // Two triangles with the diagonal from corner 1 to corner 2 in common, both turning the
        // same way.
        mesh.SetTriangles([0, 1, 2, 2, 1, 3]);
        return mesh;
    }

    /// <summary>
    /// The grain serves a second time here, as the corona's noise; the mask darkens it with height.
    /// </summary>
    [Resource("Templates/Solar/Surface/CoronaSurface")]
    private static void Corona(SceneObject root) => root.Add<CoronaSurface>(corona =>
    {
        (corona.Seed, corona.PlaneCount, corona.Radius, corona.Resolution) = (7, 7, 2f, CoronaSide);
        (corona.RingMesh, corona.NoiseTexture, corona.MaskTexture) =
            (Resources.Load<Mesh>("Meshes/CoronaRing"), EngineResourcesLoader.Load<Texture>("Textures/Sun/Grain"),
                Resources.Load<Texture>("Textures/Sun/CoronaMask"));
    });

    /// <summary>
    /// It lies in the x-z plane, unlike the glare's, which is how
    /// SunSurface.PlaceObjectBeforeCamera expects a disc. Its sides are GlowReach away from the
    /// middle, just as in the picture, so one unit of the mesh is one radius of the Sun. A change
    /// of GlowReach alters both together; a number written here instead would make the light start
    /// off the limb.
    /// </summary>
    [Resource("Meshes/EclipseGlow")]
    private static Mesh GlowQuad()
    {
        var mesh = new Mesh { Name = "eclipse glow" };
        mesh.SetPositions([new Vector3(-GlowReach, 0, -GlowReach), new Vector3(-GlowReach, 0, GlowReach),
            new Vector3(GlowReach, 0, -GlowReach), new Vector3(GlowReach, 0, GlowReach)]);
        mesh.SetUv0([new Vector2(0, 0), new Vector2(0, 1), new Vector2(1, 0), new Vector2(1, 1)]);
        mesh.SetTriangles([0, 1, 2, 2, 1, 3]);
        return mesh;
    }

    /// <summary>From the limb to the edge of the corona's picture; its own picture runs once round and upwards.</summary>
    [Resource("Meshes/CoronaRing")]
    private static Mesh Ring()
    {
        // The loop makes 97 pairs of points for 96 pieces. The first and the last lie in the same
        // place but have 0 and 1 across the picture; with one pair for both, the last piece would
        // squeeze the whole picture in backwards.
        const int Around = 96;
        // The inner rim, as a share of the outer one, which is 1.
        const float Limb = 0.44f;
        var (positions, uvs, triangles) = (new List<Vector3>(), new List<Vector2>(), new List<int>());
        for (var i = 0; i <= Around; i++)
        {
            // Even indices are on the limb, odd ones on the outer edge. The triangles below count
            // on this order.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Around);
            positions.AddRange([new(cos * Limb, sin * Limb, 0), new(cos, sin, 0)]);
            uvs.AddRange([new(i / (float)Around, 0), new(i / (float)Around, 1)]);
            // Piece 0 uses the points 0, 1, 2 and 2, 1, 3. The last pair only closes the ring: a
            // piece from it would ask for points 194 and 195, while the highest is 193.
            if (i < Around)
                triangles.AddRange([2 * i, (2 * i) + 1, (2 * i) + 2, (2 * i) + 2, (2 * i) + 1, (2 * i) + 3]);
        }
        var mesh = new Mesh { Name = "corona ring" };
        mesh.SetPositions([.. positions]);
        mesh.SetUv0([.. uvs]);
        mesh.SetTriangles([.. triangles]);
        return mesh;
    }
}
