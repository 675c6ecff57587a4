/*
 * Draws a row of light spots whose strength is kept apart for each camera. OnStart makes the
 * material and the mesh and listens to the star, so Items, Atlas and BaseBody must be set before.
 * When the star's surface is about to be drawn, its camera is entered in a table. OnBeforeDraw
 * then looks up the camera, decides whether the Sun is in view and writes place, size and opacity
 * into the one material that all cameras share. OnUpdate moves the fades on once a frame, so that
 * several cameras don't hasten them.
 */
using System.Numerics;

namespace Ostrel.Sky;

/// <summary>
/// Spots of light in the lens, in a row from the Sun through the middle of the picture.
/// They fade when the Sun leaves the view or something covers it.
/// </summary>
public class Flares : Component
{
    private const float FadeSeconds = 0.25f;

    // By the distance to the Sun.
    private static readonly VisibilityInfo[] _byDistance =
        [new(5000, 0, 0.3f), new(7500, 0.08f, 0.3f), new(23500, 0.3f, 0.15f), new(936677, 0.2f, 0.1f), new(10000000, 0.15f, 0.1f)];

    private static readonly PropertyId _sunPositionId = "_SunPosition", _cameraAspectId = "_CameraAspect",
        _angleId = "_Angle", _sizeId = "_Size", _opacityId = "_Opacity", _mainTexId = "_MainTex";

    /// <summary>
    /// By the camera's id: the Sun may be in view of one camera and out of view of another. The
    /// angle is kept for the moment when the Sun stands exactly in the middle.
    /// </summary>
    private readonly Dictionary<int, (AnimatedFloat Fade, float LastAngle)> _cameras = [];
    private Material? _material;
    private Mesh? _mesh;

    /// <summary>Set in the template.</summary>
    public IReadOnlyList<FlareItem> Items { get; set; } = [];
    public Texture? Atlas { get; set; }
    public bool ImmediateFlares { get; set; }

    /// <summary>The Sun's.</summary>
    public BaseBody? BaseBody { get; set; }

    /// <summary>
    /// What is looked up in VisibilityInfoArray. Whoever overrides one must keep the other in the
    /// same measure.
    /// </summary>
    public virtual float GetParam(Vector3 cameraPos, Vector3 sunPos) => Vector3.Distance(cameraPos, sunPos);
    public virtual IReadOnlyList<VisibilityInfo> VisibilityInfoArray => _byDistance;

    /// <summary>Between the points of the table a straight line, beyond its ends the last ones.</summary>
    public static (float Opacity, float Size) GetOpacityAndSizeByParam(IReadOnlyList<VisibilityInfo> table, float param)
    {
        // Becomes the first row beyond param. The table must rise by Param and have at least one
        // row.
        var after = 0;
        while (after < table.Count && table[after].Param <= param)
            after++;
        if (after == 0)
            return (table[0].Opacity, table[0].Size);
        if (after == table.Count)
            return (table[^1].Opacity, table[^1].Size);
        var (a, b) = (table[after - 1], table[after]);
        // The search leaves a.Param <= param < b.Param, so this never divides by 0. A distance of
        // 6250 lies half-way between 5000 and 7500: opacity 0.04, size 0.3.
        var t = (param - a.Param) / (b.Param - a.Param);
        return (float.Lerp(a.Opacity, b.Opacity, t), float.Lerp(a.Size, b.Size, t));
    }

    /// <summary>
    /// To be called again when Items has changed. The object must have its MeshRenderer by then.
    /// </summary>
    public void RegenerateMeshes()
    {
        // Sizes go into the mesh as shares of the largest. The 0 for an empty list does no harm,
        // since the loop that divides by it doesn't run then.
        var largest = Items.Count == 0 ? 0 : Items.Max(static item => item.Size);
        var positions = new List<Vector3>();
        var corners = new List<Vector3>();
        var uvs = new List<Vector2>();
        var colors = new List<Color>();
        var triangles = new List<int>();
        foreach (var item in Items)
        {
            // Not a place in space: x is the size, y the position along the line, the same for all
            // four corners. With a largest spot of 1.9, one of 0.95 gets x = 0.5. The corners are
            // told apart by what is stored as normals.
            var (first, place) = (positions.Count, new Vector3(item.Size / largest, item.Position, 0));
            positions.AddRange([place, place, place, place]);
            colors.AddRange([item.Color, item.Color, item.Color, item.Color]);
            corners.AddRange([new(-1, 1, 0), new(1, 1, 0), new(-1, -1, 0), new(1, -1, 0)]);
            var on = item.Picture;
            uvs.AddRange([new(on.X, on.Y), new(on.Z, on.Y), new(on.X, on.W), new(on.Z, on.W)]);
            triangles.AddRange([first, first + 1, first + 2, first + 2, first + 1, first + 3]);
        }
        _mesh?.Dispose();
        // Its bounds say nothing about where the spots appear, so culling by them would drop
        // flares that are in view.
        _mesh = new Mesh { Name = "flares", NeverCull = true };
        _mesh.SetPositions([.. positions]);
        _mesh.SetNormals([.. corners]);
        _mesh.SetUv0([.. uvs]);
        _mesh.SetColors([.. colors]);
        _mesh.SetTriangles([.. triangles]);
        SceneObject.Get<MeshRenderer>()!.Mesh = _mesh;
    }

    protected override void OnStart()
    {
        _material = new Material(Shader.Find("Ostrel/Flares"));
        _material.Set(_mainTexId, Atlas);
        (SceneObject.Get<MeshRenderer>() ?? SceneObject.Add<MeshRenderer>()).SharedMaterial = _material;
        RegenerateMeshes();
        // Only the body set by now is listened to. SunLight therefore makes new flares for a new
        // body and sets it while they are created.
        if (BaseBody != null)
            BaseBody.EventMainSurfaceWillRender += OnMainSurfaceWillRender;
    }

    protected override void OnUpdate()
    {
        foreach (var (fade, _) in _cameras.Values)
            if (fade.Processing)
                fade.Update(Clock.Delta);
    }

    protected override void OnBeforeDraw(Camera camera)
    {
        if (_material == null)
            return;
        // A camera that hasn't drawn the star gets no flares.
        var (opacity, size) = (0f, 0.15f);
        if (_cameras.TryGetValue(camera.Id, out var own))
        {
            var sun = SceneObject.Position;
            var seen = camera.ToViewport(sun);
            // The depth is tested too, because a point behind the camera can also fall within 0
            // and 1.
            var target = seen is { Z: > 0, X: >= 0 and <= 1, Y: >= 0 and <= 1 } && !IsCovered(camera.SceneObject.Position, sun) ? 1 : 0;
            // From 0 to 1 across the view to -1 to 1 from its middle: 0.75 becomes 0.5.
            var place = new Vector2((2 * seen.X) - 1, (2 * seen.Y) - 1);
            // In the very middle there is no direction, so the last angle stays and the spots
            // don't spin round.
            if (place.LengthSquared() >= 1e-10f)
                _cameras[camera.Id] = own = own with { LastAngle = MathF.Atan2(place.Y, place.X) + (MathF.PI / 4) };
            _material.Set(_sunPositionId, new Vector4(place, 0, 0));
            _material.Set(_cameraAspectId, camera.Aspect);
            _material.Set(_angleId, own.LastAngle);
            (opacity, size) = GetOpacityAndSizeByParam(VisibilityInfoArray, GetParam(camera.SceneObject.Position, sun));
            // Starting only on a change lets the fade get on; from its current value it turns back
            // without a jump.
            if (own.Fade.Target != target)
                own.Fade.StartAnimation(target, own.Fade.Current, Curve.Linear, FadeSeconds);
            opacity *= ImmediateFlares ? target : own.Fade.Current;
        }
        // Written for unknown cameras too, as the material still holds the values of the camera
        // before.
        _material.Set(_sizeId, size);
        _material.Set(_opacityId, opacity);
    }

    protected override void OnDestroy()
    {
        // Otherwise the star would keep calling a destroyed component.
        if (BaseBody != null)
            BaseBody.EventMainSurfaceWillRender -= OnMainSurfaceWillRender;
        _material?.Dispose();
        _mesh?.Dispose();
    }

    /// <summary>Whether another body stands in the line of sight.</summary>
    protected virtual bool IsCovered(Vector3 from, Vector3 sun) => false;

    private void OnMainSurfaceWillRender(WillRenderInfo info)
    {
        // The event comes again with later drawings. A new entry each time would throw away the
        // fade that is under way.
        if (!_cameras.ContainsKey(info.CameraId))
            _cameras[info.CameraId] = (new AnimatedFloat(), 0);
    }
}
