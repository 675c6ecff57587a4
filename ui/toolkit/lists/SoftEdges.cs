using System.Numerics;

namespace Ostrel;

/// <summary>Lets rows fade into their ground where they pass out of sight, and keeps some air between them and what stands beyond.</summary>
/// <remarks>It belongs to the object of a list's camera. The ground is all that this one draws over, also what shines through a panel.</remarks>
internal sealed class SoftEdges : Component
{
    /// <summary>Points; nothing is seen of the rows in the outer ones.</summary>
    public const float Height = 24;

    private const float Air = 8;

    private static readonly PropertyId _rows = "_MainTex";
    private static readonly PropertyId _ground = "_GroundTex";
    private static readonly PropertyId _hidden = "_Hidden";
    private static readonly PropertyId _strength = "_Strength";

    private Edge _lower, _upper;
    private Material _material = null!;

    /// <summary>Pixels for a point.</summary>
    public float Scale { get; set; } = 1;

    /// <summary>From 0, where rows are cut sharply, to 1.</summary>
    public (float Lower, float Upper) Softness { get; set; }

    // Before a list moves: the driver compiles for longer than a frame.
    protected override void OnCreate() => _material = new(Shader.Find("list-edge"));

    protected override void OnBeforeCull(Camera own) =>
        (_lower, _upper) = (Take(own, Softness.Lower, isUpper: false), Take(own, Softness.Upper, isUpper: true));

    protected override void OnDrawn(Camera camera)
    {
        if (camera.SceneObject != SceneObject)
            return;
        Cover(camera, _lower, Softness.Lower, Air / Height, 1);
        Cover(camera, _upper, Softness.Upper, 1 - (Air / Height), 0);
        (_lower, _upper) = (default, default);
    }

    protected override void OnDestroy() => _material.Dispose();

    private Edge Take(Camera own, float softness, bool isUpper)
    {
        if (softness <= 0 || own.Area is not { } area)
            return default;
        var height = MathF.Min(MathF.Round(Height * Scale), area.Height);
        if (height < 1 || area.Width < 1)
            return default;
        var part = area with { Y = isUpper ? area.Y + area.Height - height : area.Y, Height = height };
        return new(part, Fetch(own, part));
    }

    private static RenderTarget Fetch(Camera own, Rect part)
    {
        var picture = RenderTarget.Take((int)part.Width, (int)part.Height, depthBits: 0);
        Gpu.Fetch(own.Target, part, picture);
        return picture;
    }

    /// <param name="own">The camera, which has drawn the rows.</param>
    /// <param name="edge">Without a ground where it is sharp.</param>
    /// <param name="softness">Of the edge.</param>
    /// <param name="hidden">Up to where all is hidden, from the lower end of the edge to its upper one.</param>
    /// <param name="seen">From where on all is seen.</param>
    private void Cover(Camera own, in Edge edge, float softness, float hidden, float seen)
    {
        if (edge.Ground is not { } ground || own.Area is not { } area)
            return;
        var rows = Fetch(own, edge.Part);
        _material.Set(_rows, rows);
        _material.Set(_ground, ground);
        _material.Set(_hidden, new Vector4(hidden, seen, 0, 0));
        _material.Set(_strength, softness);
        Gpu.Quad(edge.Part with { X = 0, Y = edge.Part.Y - area.Y }, _material);
        rows.Return();
        ground.Return();
    }

    /// <param name="Part">Of the target, in pixels.</param>
    /// <param name="Ground">What stood there before the rows.</param>
    private readonly record struct Edge(Rect Part, RenderTarget? Ground);
}
