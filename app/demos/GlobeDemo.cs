using System.Collections;
using System.Numerics;

namespace Ostrel;

/// <summary>The Moon in all its levels of detail, beside the records of the catalogues.</summary>
internal static class GlobeDemo
{
    [Scene("Data")]
    private static IEnumerator Build(Scene scene)
    {
        var layer = Layer.Named("Globe");
        var camera = new SceneObject("Camera Globe").Add<Camera>();
        camera.Layers.Add(layer);
        (camera.Order, camera.Clear, camera.Orthographic) = (1, Clear.Depth, true);

        // Longitude 0 faces the viewer, and the east is on the right.
        var globe = new SceneObject("Moon") { Layer = layer, LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI / 2) };
        var renderer = globe.Add<MeshRenderer>();
        var loader = globe.Add<LodResourceLoaderObject>();
        (loader.MeshPath, loader.TexturesPath, loader.Shaders, loader.IsAutoLoad) = ("Planets/Default", "Moons/Moon", ["ball"], true);

        var text = new SceneObject("Textures") { Layer = layer }.Add<TextMesh>();
        (text.Style, text.Color) = (new TextStyle(Font.Find("main"), 12), new Color(0.8f, 0.87f, 1));

        var approach = globe.Add<Approach>(made => (made.Camera, made.Text, made.Loader) = (camera, text, loader));
        loader.MaterialLoaded = _ => renderer.SharedMaterial!.Set("_LightDir", new Vector4(-0.35f, 0.15f, -0.92f, 0));
        loader.NeededLOD = () => Math.Max(0, (int)MathF.Round(MathF.Log2(approach.DiameterPixels)) - 6);
        yield return null;
    }
}
