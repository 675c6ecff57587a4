namespace Ostrel;

/// <summary>Lets rows fade into their ground where they pass out of sight, and keeps some air between them and what stands beyond.</summary>
/// <remarks>It belongs to the object of a list's camera. The ground is all that this one draws over, also what shines through a panel.</remarks>
internal sealed class SoftEdges : Component
{
    /// <summary>Points; nothing is seen of the rows in the outer ones.</summary>
    public const float Height = 24;

    private const float Air = 8;

    private static readonly PropertyId Ground = "_MainTex";
    private static readonly PropertyId Hidden = "_Hidden";
    private static readonly PropertyId Strength = "_Strength";

    private Edge _lower, _upper;
    private Material? _material;

    /// <summary>Pixels for a point.</summary>
    public float Scale { get; set; } = 1;

    /// <summary>From 0, where rows are cut sharply, to 1.</summary>
    public (float Lower, float Upper) Softness { get; set; }

    protected override void OnBeforeCull(Camera own) => (_lower, _upper) = (Take(own, Softness.Lower, isUpper: false), Take(own, Softness.Upper, isUpper: true));

    protected override void OnDrawn(Camera camera)
    {
        if (camera.SceneObject != SceneObject)
            return;
        Cover(_lower, Softness.Lower, Air / Height, 1);
        Cover(_upper, Softness.Upper, 1 - (Air / Height), 0);
        (_lower, _upper) = (default, default);
    }

    protected override void OnDestroy() => _material?.Dispose();

    private Edge Take(Camera own, float softness, bool isUpper)
    {
        if (softness <= 0 || own.Area is not { } area || MathF.Min(MathF.Round(Height * Scale), area.Height) is var height && (height < 1 || area.Width < 1))
            return default;
        var bottom = isUpper ? area.Height - height : 0;
        var ground = RenderTarget.Take((int)area.Width, (int)height, depthBits: 0);
        Gpu.Fetch(own.Target, area with { Y = area.Y + bottom, Height = height }, ground);
        return new(ground, bottom);
    }

    /// <param name="edge">Nothing where it is sharp.</param>
    /// <param name="softness">Of the edge.</param>
    /// <param name="hidden">Up to where all is hidden, from the lower end of the edge to its upper one.</param>
    /// <param name="seen">From where on all is seen.</param>
    private void Cover(in Edge edge, float softness, float hidden, float seen)
    {
        if (edge.Ground is not { } ground)
            return;
        _material ??= new Material(Shader.Find("list-edge"));
        _material.Set(Ground, ground);
        _material.Set(Hidden, new System.Numerics.Vector4(hidden, seen, 0, 0));
        _material.Set(Strength, softness);
        Gpu.Quad(new(0, edge.Bottom, ground.Width, ground.Height), _material);
        ground.Return();
    }

    /// <param name="Ground">Before the rows were drawn.</param>
    /// <param name="Bottom">Pixels from the lower end of what the camera draws.</param>
    private readonly record struct Edge(RenderTarget? Ground, float Bottom);
}
