using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Shows a cloud of points by a picture of it, which is taken anew only when the cloud is seen otherwise than before.</summary>
/// <remarks>Every point costs as much as a small picture, however little of it is seen.</remarks>
internal sealed class ModelPicture : Component
{
    /// <summary>Sizes of pictures go in such steps, or each frame of a zoom would need another one. Also so much is drawn beside the window.</summary>
    private const int Step = 64;

    /// <summary>Pixels by which points may be off.</summary>
    private const float Tolerance = 0.1f;

    /// <summary>The largest points reach so far beyond their middle, in full points.</summary>
    private const float LargestPoint = 3.5f;

    private static readonly PropertyId _textureId = "_MainTex", _scaleId = "_Scale", _minScaleId = "_MinScale", _colorId = "_Color", _brightnessId = "_Brightness";

    private readonly Mesh _quad = new() { Name = "model picture", NeverCull = true };
    private readonly Vector3[] _corners = new Vector3[4];
    private RenderTarget? _picture;
    private Appearance _taken;

    /// <summary>From the middle of the cloud to the picture's lower left corner, in pixels.</summary>
    private Vector2 _corner;

    /// <summary>The cloud, which isn't drawn itself. Set by the template.</summary>
    public MeshRenderer Model { get; set; } = null!;

    public MeshRenderer Renderer { get; set; } = null!;

    protected override void OnCreate()
    {
        _quad.SetPositions(_corners);
        _quad.SetUv0([new(0, 0), new(0, 1), new(1, 0), new(1, 1)]);
        _quad.SetColors([new(1, 1, 1), new(1, 1, 1), new(1, 1, 1), new(1, 1, 1)]);
        _quad.SetTriangles([0, 1, 2, 2, 1, 3]);
        Renderer.Mesh = _quad;
        VisualState.OnStyleChanged += Forget;
    }

    protected override void OnDisable() => Forget();

    protected override void OnDestroy()
    {
        VisualState.OnStyleChanged -= Forget;
        _quad.Dispose();
    }

    protected override void OnBeforeDraw(Camera camera)
    {
        Renderer.Quads = 0;
        if (Model.Mesh is not { VertexCount: > 0 } mesh || Model.Material is not { } material || material.Color(_colorId).A <= 0)
            return;
        var middle = camera.ToScreen(Model.SceneObject.Position);
        if (middle.Z <= 0)
            return;
        var place = Model.SceneObject.LocalToWorld;
        var (center, radius) = (new Vector2(middle.X, middle.Y), mesh.Bounds.Max.Length());
        var look = new Appearance(mesh, camera.PixelWidth, camera.PixelHeight, Way(Vector3.UnitX), Way(Vector3.UnitY), Way(Vector3.UnitZ),
            material.Float(_scaleId), material.Float(_minScaleId), material.Float(_brightnessId), material.Color(_colorId));

        // What of the window it covers, and a little beside that.
        var reach = new Vector2(Math.Max(Math.Max(look.X.Length(), look.Y.Length()), look.Z.Length()) + (LargestPoint * look.Scale));
        var low = Vector2.Max(center - reach, new(-Step / 2));
        var high = Vector2.Min(center + reach, new Vector2(camera.PixelWidth, camera.PixelHeight) + new Vector2(Step / 2));
        if (high.X <= low.X || high.Y <= low.Y)
            return;
        if (_picture == null || !look.IsLike(_taken)
            || !Holds(Vector2.Max(low, default) - center, Vector2.Min(high, new(camera.PixelWidth, camera.PixelHeight)) - center))
        {
            Take(camera, mesh, material, place, low, high - low);
            (_taken, _corner) = (look, low - center);
        }

        var corner = center + _corner;
        for (var i = 0; i < 4; i++)
            _corners[i] = SceneObject.ToLocal(camera.FromScreen(new(corner.X + (i / 2 * _picture!.Width), corner.Y + (i % 2 * _picture.Height), middle.Z)));
        _quad.SetPositions(_corners);
        Renderer.Material!.Set(_textureId, _picture);
        Renderer.Quads = 1;

        // Where the end of an axis is seen, from the middle.
        Vector2 Way(Vector3 axis) => camera.ToScreen(place.Point(axis * radius)) is var at ? new Vector2(at.X, at.Y) - center : default;
    }

    private bool Holds(Vector2 low, Vector2 high) =>
        low.X >= _corner.X && low.Y >= _corner.Y && high.X <= _corner.X + _picture!.Width && high.Y <= _corner.Y + _picture.Height;

    private void Take(Camera camera, Mesh mesh, Material material, in Matrix4 place, Vector2 low, Vector2 size)
    {
        var (width, height) = (Round(size.X), Round(size.Y));
        if (_picture?.Width != width || _picture.Height != height)
        {
            _picture?.Return();
            _picture = RenderTarget.Take(width, height, depthBits: 0);
        }

        // From the window to the part of it that the picture shows, which reaches from 0 to 1.
        var part = Matrix4.Identity;
        (part[0, 0], part[0, 3]) = (0.5f * camera.PixelWidth / width, ((0.5f * camera.PixelWidth) - low.X) / width);
        (part[1, 1], part[1, 3]) = (0.5f * camera.PixelHeight / height, ((0.5f * camera.PixelHeight) - low.Y) / height);
        part[2, 2] = 0;
        Gpu.Push(_picture);
        Gpu.Clear(new Color(0, 0, 0, 0), depth: false);
        Gpu.Draw(mesh, part * Matrix4.Product(camera.Projection, camera.View, place), material);
        Gpu.Pop();

        static int Round(float pixels) => ((int)pixels / Step * Step) + Step;
    }

    private void Forget()
    {
        _picture?.Return();
        _picture = null;
    }

    /// <summary>All that the picture depends on, but where in the window it lies.</summary>
    private readonly record struct Appearance(Mesh Mesh, int Width, int Height, Vector2 X, Vector2 Y, Vector2 Z, float Scale, float MinScale, float Brightness,
        Color Color)
    {
        public bool IsLike(in Appearance other) => Near(X, other.X) && Near(Y, other.Y) && Near(Z, other.Z)
            && this with { X = default, Y = default, Z = default } == other with { X = default, Y = default, Z = default };

        private static bool Near(Vector2 a, Vector2 b) => Vector2.DistanceSquared(a, b) < Tolerance * Tolerance;
    }
}
