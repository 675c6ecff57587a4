using System.Numerics;

namespace Ostrel.Interface.Map;

/// <summary>
/// A drawing that lies over the map and moves with it. It is drawn into a picture of its own, so that its shapes don't show through each other.
/// </summary>
public sealed class MapVectorOverlay : Component
{
    public const float SvgPixelsPerUnit = 100;

    private const int TargetResolution = 1080;

    // Nearer than this to an edge of the map a point is moved beyond it, so that the drawing overlaps where the world begins anew.
    private const float Edge = 0.001f;
    private const float Beyond = 0.0008f;

    /// <summary>What is seen less of the next copy of the world isn't worth drawing it.</summary>
    private const double Sliver = 1e-6;

    private Mesh? _drawing;
    private RenderTarget? _texture;
    private Material? _material;

    /// <summary>Set in the template.</summary>
    public MapView? View { get; set; }
    public Sprite? Picture { get; set; }

    /// <summary>The middle of the drawing as a share of the map's width, also for one that lies across its edges; null unless it was asked for.</summary>
    public float? VisualCenterX { get; private set; }

    public float Alpha { get; private set; } = 1;

    public void SetAlpha(float alpha)
    {
        Alpha = alpha;
        Picture?.Alpha = alpha;
    }

    /// <summary>Shows another drawing; without a text, none. One that can't be read costs a line in the log.</summary>
    public void SetSvg(string? svg, bool needVisualCenterX)
    {
        ResetSvg();
        if (string.IsNullOrEmpty(svg))
            return;
        try
        {
            var projection = new WebMercatorWorldMapProjectionBase();
            (_drawing, VisualCenterX) = SvgToSceneObject(svg, projection, projection, needVisualCenterX);
        }
        catch (FormatException e)
        {
            Log.Error($"A drawing over the map is left out: {e.Message}");
            return;
        }
        Picture?.SceneObject.Active = true;
        UpdateForPositionAndZoom();
    }

    public void ResetSvg()
    {
        _drawing?.Dispose();
        _texture?.Return();
        (_drawing, _texture, VisualCenterX) = (null, null, null);
        Picture?.SceneObject.Active = false;
    }

    /// <exception cref="FormatException">It can't be used; the message tells why.</exception>
    public static (Mesh Drawing, float? VisualCenterX) SvgToSceneObject(string svg, IWorldMapProjection? fromProjection, IWorldMapProjection? toProjection,
        bool needVisualCenterX)
    {
        var scene = SvgReader.Read(svg);
        AdjustSvgScene(scene, fromProjection, toProjection);
        return (SvgMesh.Make(scene, ComputeTessellationOptions(scene, TargetResolution, 1)), needVisualCenterX ? CalcVisualCenterX(scene) : null);
    }

    /// <summary>Carries a drawing of the world to another projection, and its edges beyond those of the map.</summary>
    public static void AdjustSvgScene(SvgScene sceneInfo, IWorldMapProjection? fromProjection, IWorldMapProjection? toProjection) =>
        ForEachContour(sceneInfo, (contour, size) =>
        {
            for (var i = 0; i < contour.Segments.Count; i++)
            {
                var (p0, p1, p2) = contour.Segments[i];
                contour.Segments[i] = new(Moved(p0), Moved(p1), Moved(p2));
            }

            Vector2 Moved(Vector2 point)
            {
                var place = Vector2.Clamp(point / size, Vector2.Zero, Vector2.One);
                if (fromProjection != null && fromProjection != toProjection)
                {
                    place = fromProjection.WorldToLatLon(place);
                    if (toProjection != null)
                        place = toProjection.LatLonToWorld(place);
                }
                if (place.X < Edge)
                    place.X = -Beyond;
                else if (place.X > 1 - Edge)
                    place.X = 1 + Beyond;
                return place * size;
            }
        });

    /// <summary>How far a line may leave its curve, in the units of the drawing.</summary>
    public static float ComputeTessellationOptions(SvgScene sceneInfo, int targetResolution, float multiplier)
    {
        const float LargestDeviation = 75;
        const float LeastDeviation = 0.01f;
        var share = Math.Max(sceneInfo.Viewport.Width, sceneInfo.Viewport.Height) / SvgPixelsPerUnit / (targetResolution * multiplier);
        return Math.Max(LargestDeviation * share, LeastDeviation);
    }

    /// <summary>The mean direction of all points, taken round the Earth.</summary>
    public static float CalcVisualCenterX(SvgScene sceneInfo)
    {
        var (sine, cosine, count) = (0.0, 0.0, 0);
        ForEachContour(sceneInfo, (contour, size) =>
        {
            foreach (var (p0, p1, p2) in contour.Segments)
                foreach (var x in (ReadOnlySpan<float>)[p0.X, p1.X, p2.X])
                {
                    var (sin, cos) = Math.SinCos(Math.Tau * x / size);
                    (sine, cosine, count) = (sine + sin, cosine + cos, count + 1);
                }
        });
        return count == 0 ? 0.5f : (float)(((Math.Atan2(sine, cosine) / Math.Tau) + 1) % 1);
    }

    /// <summary>Draws the part that the map shows now.</summary>
    public void UpdateForPositionAndZoom()
    {
        if (_drawing == null || View == null || Picture == null || !Gpu.IsOpen)
            return;
        var (width, height) = ((int)MathF.Round(View.Size.X), (int)MathF.Round(View.Size.Y));
        if (width <= 0 || height <= 0)
            return;
        if (_texture == null || _texture.Width != width || _texture.Height != height)
        {
            var old = _texture;
            _texture = RenderTarget.Take(width, height, 0);
            _texture.Name = "map overlay";
            Picture.SetTexture(_texture, sync: true);
            old?.Return();
        }
        _material ??= new(Shader.Find("map-zone"));
        Gpu.Push(_texture);
        Gpu.Clear(new Color(0, 0, 0, 0), depth: false);
        var scale = new Vector2((float)(View.WorldPixels / width), (float)(View.WorldPixels / height));
        var half = width / View.WorldPixels / 2;
        for (var world = (int)Math.Floor(View.Center.X - half + Sliver); world < View.Center.X + half - Sliver; world++)
        {
            var corner = new Vector3((float)((world - View.Center.X) * scale.X) + 0.5f, (float)(-View.Center.Y * scale.Y) + 0.5f, 0);
            Gpu.Draw(_drawing, Matrix4.Place(corner, Quaternion.Identity, new(scale, 1)), _material);
        }
        Gpu.Pop();
    }

    protected override void OnCreate()
    {
        if (View != null)
            View.Changed += UpdateForPositionAndZoom;
    }

    protected override void OnEnable() => UpdateForPositionAndZoom();

    protected override void OnDestroy()
    {
        if (View != null)
            View.Changed -= UpdateForPositionAndZoom;
        ResetSvg();
        _material?.Dispose();
    }

    /// <summary>With the size of the world in the units of the contour. Where it isn't known, as right below the root, a shape stays as it is.</summary>
    private static void ForEachContour(SvgScene scene, Action<SvgContour, float> action)
    {
        Visit(scene.Root, Matrix3x2.Identity);

        void Visit(SvgNode node, Matrix3x2 above)
        {
            if (Matrix3x2.Invert(above, out var inverse) && inverse.M32 > 0)
                foreach (var shape in node.Shapes)
                    foreach (var contour in shape.Contours)
                        action(contour, inverse.M32);
            foreach (var child in node.Children)
                Visit(child, node.Transform);
        }
    }
}
