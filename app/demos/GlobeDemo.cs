using System.Collections;
using System.Numerics;

namespace Ostrel;

/// <summary>Beside the records of the catalogues: Sun and planets in a row, and the Moon in all its levels of detail.</summary>
internal static class GlobeDemo
{
    // Lengths count from the upper left corner of the area in the middle of the window that the records take.
    private const int Width = 1280, Height = 800, RowLeft = 54, RowTop = 760, GlobePixels = 66, Gap = 18;

    /// <summary>With the longitude that looks at the viewer.</summary>
    private static readonly (string Name, float LongitudeDegrees)[] _globes =
        [("Sun", 0), ("Mercury", -30), ("Venus", 0), ("Earth", 0), ("Mars", 60),
            ("Jupiter", -49), ("Saturn", 0), ("Uranus", 0), ("Neptune", 15), ("Pluto", 170)];

    [Scene("Data")]
    private static IEnumerator Build(Scene scene)
    {
        var row = AddCamera("Globes", 1);
        row.SceneObject.Add<PixelView>();
        for (var i = 0; i < _globes.Length; i++)
        {
            var (name, longitude) = _globes[i];
            var (globe, loader) = AddGlobe(name, "Planets/" + name, "Globes", longitude);
            globe.LocalPosition = new Vector3(RowLeft + (i * (GlobePixels + Gap)) - (Width / 2), (Height / 2) - RowTop, 0);
            globe.LocalScale = new Vector3(GlobePixels / 2);
            loader.NeededLOD = static () => 1;
        }

        yield return null;
        var camera = AddCamera("Moon", 2);
        var (moon, moonLoader) = AddGlobe("Moon", "Moons/Moon", "Moon", 0);
        var text = new SceneObject("Textures") { Layer = Layer.Named("Moon") }.Add<TextMesh>();
        (text.Style, text.Color) = (new TextStyle(Font.Find("main"), 12), new Color(0.8f, 0.87f, 1));
        var approach = moon.Add<Approach>(made => (made.Camera, made.Text, made.Loader) = (camera, text, moonLoader));
        moonLoader.NeededLOD = () => Math.Max(0, (int)MathF.Round(MathF.Log2(approach.DiameterPixels)) - 6);
    }

    private static Camera AddCamera(string layer, int order)
    {
        var camera = new SceneObject("Camera " + layer).Add<Camera>();
        camera.Layers.Add(Layer.Named(layer));
        (camera.Order, camera.Clear, camera.Orthographic) = (order, Clear.Depth, true);
        return camera;
    }

    private static (SceneObject Globe, LodResourceLoaderObject Loader) AddGlobe(string name, string textures, string layer, float longitudeDegrees)
    {
        var globe = new SceneObject(name)
        {
            Layer = Layer.Named(layer),
            LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, (longitudeDegrees + 90) * MathF.PI / 180),
        };
        var renderer = globe.Add<MeshRenderer>();
        var loader = globe.Add<LodResourceLoaderObject>();
        (loader.MeshPath, loader.TexturesPath, loader.Shaders, loader.IsAutoLoad) = ("Planets/Default", textures, ["ball"], true);
        loader.MaterialLoaded = _ => renderer.SharedMaterial!.Set("_LightDir", new Vector4(-0.35f, 0.15f, -0.92f, 0));
        return (globe, loader);
    }
}
