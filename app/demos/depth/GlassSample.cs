/*
 * Draws see-through panes with a camera of its own and leaves their order to a TransparentSorter.
 * OnCreate makes one texture for all panes, then the camera, then a pane for each colour, which it
 * enrols in the sorter. OnUpdate moves the panes along their circle; the sorter answers through
 * OnTransparentSort, where a pane turns its place into a render queue. The sample owns the texture
 * and each pane its material, and each disposes of its own in OnDestroy.
 */
using System.Numerics;
using Ostrel.Sky;

namespace Ostrel;

/// <summary>Three panes of coloured glass that circle each other. Whichever is behind is seen through those before it.</summary>
internal sealed class GlassSample : DepthSample
{
    private const float Distance = 6, Radius = 1.1f, Height = 2.6f;

    private static readonly Layer _layer = Layer.Named("Glass");
    private static readonly Color[] _colors = [new(1, 0.25f, 0.2f), new(0.2f, 0.8f, 0.35f), new(0.2f, 0.45f, 1)];

    private readonly List<Pane> _panes = [];
    private Texture? _glass;
    private Camera? _camera;
    private float _angle, _speed = 1;

    public override IReadOnlyList<string> Names { get; } = ["Turning", "Still"];
    public IReadOnlyList<Pane> Panes => _panes;

    public override string Show(int index)
    {
        // The angle is kept, so "Still" stops the panes where they are, and dragging can still
        // turn them.
        _speed = index == 0 ? 0.8f : 0;
        return "";
    }

    public override void Turn(Vector2 angles) => _angle += angles.X;
    /// <summary>
    /// A factor above 1 narrows the field and so brings the glass nearer: 50 / 1.15 is about 43.5.
    /// The camera is made in OnCreate, which must have run.
    /// </summary>
    public override void Zoom(float factor) => _camera!.FieldOfView = Math.Clamp(_camera.FieldOfView / factor, 20, 80);

    protected override void OnCreate()
    {
        _glass = Glass();
        _camera = new SceneObject("Eye", SceneObject).Add<Camera>(it =>
        {
            it.Order = 8;
            it.Clear = Clear.Color;
            it.FieldOfView = 50;
            it.Near = 0.1f;
            it.Far = 20;
            it.Background = new(0, 0, 0);
            it.Layers.Add(_layer);
        });
        var sorter = _camera.SceneObject.Add<TransparentSorter>();
        foreach (var color in _colors)
        {
            var pane = new SceneObject("Pane", SceneObject) { Layer = _layer, LocalScale = new(Height * 0.75f, Height, 1) }
                .Add<Pane>(it => (it.Color, it.Glass) = (color, _glass));
            _panes.Add(pane);
            sorter.AddObject(pane, "");
        }
    }

    protected override void OnUpdate()
    {
        _angle += _speed * Clock.Delta;
        for (var i = 0; i < _panes.Count; i++)
        {
            var (sin, cos) = MathF.SinCos(_angle + (i * MathF.Tau / _panes.Count));
            // At angle 0 pane 0 is nearest, at depth 6 - 1.1 = 4.9, while the other two stand at
            // 6.55, about 0.95 to either side. The heights are -0.25, 0 and 0.25; the i - 1
            // centres them only for three panes.
            _panes[i].SceneObject.LocalPosition = new(Radius * sin, 0.25f * (i - 1), Distance - (Radius * cos));
            _panes[i].SceneObject.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, 0.5f * sin);
        }
    }

    protected override void OnDestroy() => _glass?.Dispose();

    /// <summary>Clearer in the middle than at its polished rim.</summary>
    private static Texture Glass()
    {
        const int Size = 128;
        var texture = new Texture(Size, Size, PixelFormat.Rgba8) { Wrap = Wrap.Clamp };
        var pixels = texture.Pixels();
        for (var i = 0; i < Size * Size; i++)
        {
            var (x, y) = (i % Size, i / Size);
            var rim = Math.Min(Math.Min(x, Size - 1 - x), Math.Min(y, Size - 1 - y));
            // The same byte goes to all four channels: 0 in the outermost pixel, so that clamping
            // repeats clear glass past the edge, 235 in the next three, and a soft wave between
            // 125 and 175 inside.
            pixels.Slice(4 * i, 4).Fill((byte)(rim < 1 ? 0 : rim < 4 ? 235 : 150 + (25 * MathF.Sin((x + y) * 0.05f))));
        }
        texture.Upload();
        return texture;
    }

    /// <summary>Drawn in the order that the sorter tells it.</summary>
    internal sealed class Pane : Component, TransparentSorter.ISortHelperObject
    {
        // Behind it the engine keeps the order of the queues, whatever is nearer.
        private const int FirstQueue = 2600;

        private Material _material = null!;

        /// <summary>
        /// Read in OnCreate, like Glass: the material keeps the values, so setting them later
        /// doesn't reach it.
        /// </summary>
        public Color Color { get; set; }
        public Texture? Glass { get; set; }

        /// <summary>0 is the farthest.</summary>
        public int Place { get; private set; }
        public bool IsActiveAndEnabled => IsRunning;
        public SceneObject Transform => SceneObject;

        /// <summary>
        /// Place is assigned within the sum. With three panes the queues run from 2600 to 2602, and
        /// the farthest, having the lowest, is drawn first.
        /// </summary>
        public void OnTransparentSort(TransparentOrderInfo info) => _material.Queue = FirstQueue + (Place = info.Order);

        protected override void OnCreate()
        {
            _material = new(Shader.Find("sky-picture+MASK"));
            _material.Set("_Color", Color);
            _material.Set("_AlphaTex", Glass);
            SceneObject.Add<MeshRenderer>(it => (it.Mesh, it.SharedMaterial) = (Resources.Load<Mesh>("Meshes/SkyPicture"), _material));
        }

        protected override void OnDestroy() => _material.Dispose();
    }
}
