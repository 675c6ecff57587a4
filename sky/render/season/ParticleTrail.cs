/*
 * Draws a trail as one mesh of 512 small squares that hangs under SimulationSpace and not under
 * the moving object, so that sparks stay where they were born. Each frame OnLateUpdate lets Emit
 * overwrite the next slots of a ring, then ages the slots and hands places and colours to the
 * mesh. Nothing happens until SimulationSpace is set and alive; Prepare then builds renderer and
 * mesh on first need.
 */
using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Sparks that stay behind where its object has been, and go out.</summary>
public sealed class ParticleTrail : Component
{
    private const int Capacity = 512;
    private const float Seconds = 2, SparkPixels = 5;

    private readonly Vector3[] _places = new Vector3[Capacity * 4];
    private readonly Color[] _colors = new Color[Capacity * 4];
    private readonly float[] _ages = new float[Capacity];
    private Mesh? _mesh;
    private MeshRenderer? _renderer;
    private float _due;
    private int _next;

    /// <summary>The space in which the sparks stand still.</summary>
    public SceneObject? SimulationSpace { get; set; }
    public Color StartColor { get; set; } = new(1, 1, 1);

    /// <summary>Sparks a second, and how many there are at most.</summary>
    public float EmissionRate { get; set; } = 40;
    public int MaxParticles { get; set; } = 80;

    protected override void OnLateUpdate()
    {
        if (!SimulationSpace.IsAlive())
            return;
        if (!_renderer.IsAlive())
            Prepare();
        // Fractions carry over: at 40 a second and 0.02 s a frame, the first frame reaches 0.8 and
        // emits none, the second 1.6, emits one and keeps 0.6.
        for (_due += EmissionRate * Clock.Delta; _due >= 1; _due--)
            Emit();
        for (var i = 0; i < Capacity; i++)
        {
            _ages[i] += Clock.Delta;
            var left = Math.Max(1 - (_ages[i] / Seconds), 0);
            _colors.AsSpan(4 * i, 4).Fill(StartColor with { A = StartColor.A * left });
        }
        _mesh!.SetPositions(_places);
        _mesh.SetColors(_colors);
    }

    protected override void OnDestroy()
    {
        // It hangs under SimulationSpace, so it would outlive this component.
        if (_renderer.IsAlive())
            _renderer!.SceneObject.Destroy();
        _mesh?.Dispose();
    }

    private void Emit()
    {
        // By default 80 slots at 40 a second come round after 2 s, just when their sparks are out.
        // The clamp keeps the divisor above zero and the slot inside the arrays.
        _next = (_next + 1) % Math.Clamp(MaxParticles, 1, Capacity);
        _ages[_next] = 0;
        _places.AsSpan(4 * _next, 4).Fill(SimulationSpace!.ToLocal(SceneObject.Position) + (0.1f * RandomSource.InSphere));
    }

    private void Prepare()
    {
        _renderer = new SceneObject("Sparks", SimulationSpace) { Layer = SceneObject.Layer }.Add<MeshRenderer>();
        _renderer.SharedMaterial = Resources.Load<Material>("Materials/Season/Sparks");
        _renderer.Material!.Set("_Scale", SparkPixels * Utils.PixelScale(0));
        _renderer.Material.Set("_MinScale", 1);
        _renderer.Material.Set("_Rotation", Matrix4.Scale(Vector3.Zero));
        // Unused slots count as burnt out; at age 0 they would light up at the origin.
        Array.Fill(_ages, Seconds);
        var (corners, triangles) = (new Vector2[Capacity * 4], new int[Capacity * 6]);
        for (var i = 0; i < Capacity; i++)
        {
            (corners[4 * i], corners[(4 * i) + 1], corners[(4 * i) + 2], corners[(4 * i) + 3]) = (new(0, 0), new(0, 1), new(1, 0), new(1, 1));
            ReadOnlySpan<int> quad = [4 * i, (4 * i) + 1, (4 * i) + 2, (4 * i) + 2, (4 * i) + 1, (4 * i) + 3];
            quad.CopyTo(triangles.AsSpan(6 * i));
        }
        _mesh = new Mesh { Name = "Sparks", NeverCull = true };
        _mesh.SetPositions(_places);
        _mesh.SetUv0(corners);
        _mesh.SetTriangles(triangles);
        _renderer.Mesh = _mesh;
    }
}
