/*
 * Builds the compass rose and keeps its colours, widths and fading up to date. OnCreate makes the
 * mesh of ticks, names the labels and reads the widths from the materials before UpdateWidths
 * overwrites them with pixels. UpdateColors is the one place where colours and Alpha reach the
 * materials, and it runs at the start, on a change of style and whenever Alpha changes.
 * SetInsideMode switches between the lying rose and the standing names, and needs OnCreate to have
 * run.
 */
using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>A compass rose: ticks all round, the names of eight directions, and the plane they lie in. Seen from inside, the names stand up.</summary>
public sealed class Horizon : Component
{
    /// <summary>
    /// One tick every 5°. The number must be divisible by 8, or the eight directions would fall
    /// between ticks.
    /// </summary>
    private const int Ticks = 72;
    private const int Corners = 4;
    private const float InnerEnd = 0.95f;

    /// <summary>Names that stand up are nearer to the eye.</summary>
    private const float StandingShare = 1 / 3f;

    /// <summary>
    /// In the order of WorldSideLabels, which may have no more entries than this. North has to be
    /// first, since index 0 gets its own colour.
    /// </summary>
    private static readonly string[] _sides = ["N", "NE", "E", "SE", "S", "SW", "W", "NW"];
    private static readonly PropertyId _color0Id = "_Color0", _color1Id = "_Color1", _color2Id = "_Color2", _colorId = "_Color", _lineColorId = "_LineColor",
        _width1Id = "_Width1", _width2Id = "_Width2", _widthId = "_Width", _alphaId = "_Alpha";

    private Mesh? _mesh;
    private MeshRenderer _ticks = null!;
    private float _characterSize = 0.01f;

    // Points.
    private float _width1;
    /// <summary>
    /// The widths stay here in points because the materials hold pixels after the first
    /// UpdateWidths.
    /// </summary>
    private float _width2;
    private float _centerWidth;

    // Set in the scene; the lists go from north clockwise.
    public MeshRenderer HorizonPlane { get; set; } = null!;
    public HorizonCircle HorizonCircle { get; set; } = null!;
    public MeshRenderer CenterBody { get; set; } = null!;
    public IReadOnlyList<TextMesh> WorldSideLabels { get; set; } = [];
    public IReadOnlyList<MeshRenderer> WorldSideBacks { get; set; } = [];

    // Keys of the style sheet: of north, of the other directions, and of all else.
    public string Color0 { get; set; } = "";
    public string Color1 { get; set; } = "";
    public string Color2 { get; set; } = "";

    /// <summary>Of the whole rose.</summary>
    public float Alpha
    {
        get;
        set
        {
            if (field == value)
                return;
            // Set before the call, since UpdateColors reads Alpha.
            field = value;
            UpdateColors();
        }
    } = 1;

    /// <param name="value">Whether one looks from inside, where the plane and its ticks would be in the way.</param>
    public void SetInsideMode(bool value)
    {
        // Only the renderer of the ticks is switched off, as it sits on this component's own
        // object.
        _ticks.Enabled = HorizonPlane.SceneObject.Active = !value;
        foreach (var label in WorldSideLabels)
        {
            // Starts from the size read in OnCreate, so repeated calls do not shrink the names
            // further.
            label.Factor = _characterSize * (value ? StandingShare : 1);
            // Pitch leaves the label's right-hand axis alone, so the heading can be read from it
            // whether the name lies or stands, and is kept through any number of switches.
            var right = Vector3.Transform(Vector3.UnitX, label.SceneObject.LocalRotation);
            label.SceneObject.LocalRotation = Quaternion.CreateFromYawPitchRoll(MathF.Atan2(-right.Z, right.X), value ? 0 : MathF.PI / 2, 0);
        }
        foreach (var back in WorldSideBacks)
            back.SceneObject.Active = value;
    }

    protected override void OnCreate()
    {
        _ticks = SceneObject.Get<MeshRenderer>()!;
        _ticks.Mesh = _mesh = GenerateMesh();
        for (var i = 0; i < WorldSideLabels.Count; i++)
            WorldSideLabels[i].Text = Localization.Localize("COMPASS_" + _sides[i]);
        if (WorldSideLabels.Count > 0)
            _characterSize = WorldSideLabels[0].Factor;
        (_width1, _width2, _centerWidth) = (_ticks.Material!.Float(_width1Id), _ticks.Material.Float(_width2Id), CenterBody.Material!.Float(_widthId));
        SkyScreen.Changed += UpdateWidths;
        Styles.Instance.OnModeChanged += UpdateColors;
        UpdateWidths();
    }

    protected override void OnStart() => UpdateColors();

    protected override void OnDestroy()
    {
        SkyScreen.Changed -= UpdateWidths;
        Styles.Instance.OnModeChanged -= UpdateColors;
        // The mesh was made here, so it is released here.
        _mesh?.Dispose();
    }

    private static Mesh GenerateMesh()
    {
        var (places, inner) = (new Vector3[Ticks * Corners], new Vector4[Ticks * Corners]);
        var (corners, triangles) = (new Vector2[Ticks * Corners], new int[Ticks * 6]);
        for (var i = 0; i < Ticks; i++)
        {
            // Angles run from +Z towards +X: tick 18 is at 90° and lies at (1, 0, 0), which is
            // east.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Ticks);
            // 0 is north, 1 the other three main directions, 2 the four between them (ticks 9, 27,
            // 45 and 63), 3 the remaining 64. The order of the tests matters, since tick 18 is
            // also a multiple of 9.
            var kind = i == 0 ? 0 : i % (Ticks / 4) == 0 ? 1 : i % (Ticks / 8) == 0 ? 2 : 3;
            var v = i * Corners;
            // All four corners lie on the outer end, so the mesh itself has no area. The inner end
            // and kind travel in the tangent and the corner's signs in the UV, for the material to
            // spread the tick to its width.
            places.AsSpan(v, Corners).Fill(new(sin, 0, cos));
            inner.AsSpan(v, Corners).Fill(new(sin * InnerEnd, 0, cos * InnerEnd, kind));
            (corners[v], corners[v + 1], corners[v + 2], corners[v + 3]) = (new(-1, -1), new(-1, 1), new(1, -1), new(1, 1));
            ReadOnlySpan<int> quad = [v, v + 1, v + 2, v + 2, v + 1, v + 3];
            quad.CopyTo(triangles.AsSpan(i * 6));
        }
        var mesh = new Mesh { Name = "Compass" };
        mesh.SetPositions(places);
        mesh.SetTangents(inner);
        mesh.SetUv0(corners);
        mesh.SetTriangles(triangles);
        mesh.ComputeBounds();
        return mesh;
    }

    private void UpdateWidths()
    {
        var scale = Utils.PixelScale(0);
        // Always from the stored points, never from the material, or the scale would be applied
        // again at each change of the screen.
        _ticks.Material!.Set(_width1Id, _width1 * scale);
        _ticks.Material.Set(_width2Id, _width2 * scale);
        CenterBody.Material!.Set(_widthId, _centerWidth * scale);
    }

    private void UpdateColors()
    {
        // The second colour reaches only the ticks; the names of all directions but north take the
        // third.
        var (north, other, rest) = (Styles.Instance.ColorByKey(Color0), Styles.Instance.ColorByKey(Color1), Styles.Instance.ColorByKey(Color2));
        var ticks = _ticks.Material!;
        ticks.Set(_color0Id, north);
        ticks.Set(_color1Id, other);
        ticks.Set(_color2Id, rest);
        CenterBody.Material!.Set(_colorId, rest);
        HorizonPlane.Material!.Set(_colorId, rest);
        HorizonCircle.MeshRenderer.Material!.Set(_lineColorId, rest);
        // These four take Alpha as a separate property, whereas labels and backs have it
        // multiplied into their colour.
        foreach (var renderer in (ReadOnlySpan<MeshRenderer>)[_ticks, HorizonPlane, HorizonCircle.MeshRenderer, CenterBody])
            renderer.Material!.Set(_alphaId, Alpha);
        for (var i = 0; i < WorldSideLabels.Count; i++)
            WorldSideLabels[i].Color = Faded(i);
        for (var i = 0; i < WorldSideBacks.Count; i++)
            WorldSideBacks[i].Material!.Set(_colorId, Faded(i));

        // The var pattern always matches and only gives the chosen colour a name; default is never
        // reached.
        Color Faded(int side) => (side == 0 ? north : rest) is var color ? color with { A = color.A * Alpha } : default;
    }
}
