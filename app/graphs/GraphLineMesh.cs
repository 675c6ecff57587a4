namespace Ostrel.NoctovaPro;

/// <summary>The line of one curve. The moment shown always stands in the graph's middle.</summary>
public sealed class GraphLineMesh : TrackerLineMesh
{
    private static readonly PropertyId _halfWidth = "_HalfWidth";

    /// <summary>The curve at the moment shown.</summary>
    public double CurrentX { get; private set; }
    public double CurrentY { get; private set; }

    /// <summary>Pixels from the middle to the edges, where the curve ends.</summary>
    public float Reach { get; set; }

    /// <summary>Pixels from the middle of the graph to that of its curves.</summary>
    public double Lift { get; set; }

    /// <summary>Towards the viewer, where curves cross.</summary>
    public float Depth { get; set; }

    /// <summary>The control that it fades with.</summary>
    public Control? Ground { get; set; }

    /// <summary>That of the graph, which may be drawn for a picture.</summary>
    protected override float PixelScale => Ground?.PixelScale ?? base.PixelScale;

    public override void RefreshParameters(double jd, int from, int firstVisible, int lastVisible, Vector3D current, Vector3D shift)
    {
        (CurrentX, CurrentY) = (current.X, current.Y);
        base.RefreshParameters(jd, from, firstVisible, lastVisible, current, shift + new Vector3D(-current.X * SceneObject.LocalScale.X, Lift, Depth));
    }

    // A day's curve ends about where it began, and yet has two ends.
    public override void AllowToBeCycled(bool value) => base.AllowToBeCycled(false);

    protected override void UpdateColors()
    {
        var own = Alpha;
        Alpha *= Ground?.FinalAlpha ?? 1;
        base.UpdateColors();
        Alpha = own;
        OwnMaterial.Set(_halfWidth, Reach);
    }
}
