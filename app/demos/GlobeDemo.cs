using System.Numerics;

namespace Ostrel;

/// <summary>Beside the records of the catalogues: Sun and planets in a row, and the Moon in all its levels of detail.</summary>
internal static class GlobeDemo
{
    private const int GlobePixels = 66, Gap = 18, Margin = 21, Columns = 5;

    // Of the room: the Moon takes so much of its height where it lies below all else.
    private const float MoonShare = 0.33f;

    /// <summary>With the longitude that looks at the viewer.</summary>
    private static readonly (string Name, float LongitudeDegrees)[] _globes =
        [("Sun", 0), ("Mercury", -30), ("Venus", 0), ("Earth", 0), ("Mars", 60),
            ("Jupiter", -49), ("Saturn", 0), ("Uranus", 0), ("Neptune", 15), ("Pluto", 170)];

    /// <param name="place">Gets the size of the room and that of the Moon's part, in pixels. In a wide room it is the right one, else the lowest.</param>
    public static void AddTo(SampleRoom room, Action<Vector2, Vector2> place)
    {
        room.AddPicture("Globes");
        var row = new SceneObject[_globes.Length];
        for (var i = 0; i < _globes.Length; i++)
        {
            var (name, longitude) = _globes[i];
            (row[i], var loader) = AddGlobe(name, "Planets/" + name, "Globes", longitude);
            row[i].LocalScale = new Vector3(GlobePixels / 2);
            loader.NeededLOD = static () => 1;
        }

        var camera = new SceneObject("Camera Moon").Add<Camera>();
        camera.Layers.Add(Layer.Named("Moon"));
        (camera.Order, camera.Clear, camera.Orthographic) = (60, Clear.Depth, true);
        camera.SceneObject.Add<RedLight>();
        var (moon, moonLoader) = AddGlobe("Moon", "Moons/Moon", "Moon", 0);
        var text = new SceneObject("Textures") { Layer = Layer.Named("Moon") }.Add<TextMesh>();
        (text.Style, text.Color) = (new TextStyle(Font.Find("main"), 12), new Color(0.8f, 0.87f, 1));
        var approach = moon.Add<Approach>(made => (made.Camera, made.Text, made.Loader) = (camera, text, moonLoader));
        moonLoader.NeededLOD = () => Math.Max(0, (int)MathF.Round(MathF.Log2(approach.DiameterPixels)) - 6);

        room.AddPlacing((middle, size) =>
        {
            var isWide = size.X > size.Y;
            var part = isWide ? new Vector2(Math.Max(200, MathF.Round((size.X / 2) - 250)), size.Y) : new(size.X, MathF.Round(size.Y * MoonShare));
            var corner = middle - (size / 2);
            camera.Area = ClippingPanel.ScreenClipping(corner + (isWide ? new(size.X - (part.X / 2), part.Y / 2) : part / 2), part);
            for (var i = 0; i < row.Length; i++)
            {
                var (line, column) = isWide ? (0, i) : Math.DivRem(i, Columns);
                var step = isWide ? GlobePixels + Gap : size.X / Columns;
                row[i].LocalPosition = new(corner.X + (isWide ? Margin + (GlobePixels / 2) : step / 2) + (column * step),
                    corner.Y + (isWide ? 0 : part.Y + ((1 - line) * (GlobePixels + Gap))) + Margin - 6 + (GlobePixels / 2), 0);
            }

            place(size, part);
        });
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
