using System.Numerics;

namespace Ostrel.Sky;

/// <summary>A plain white line through given points. The sky has none.</summary>
public sealed class InteriorLine : StaticLine
{
    private static readonly PropertyId _lineColorId = "_LineColor", _lineWidthId = "_LineWidth";

    public void DrawLine(ReadOnlySpan<Vector3> points) => GenerateMesh(points);
    public void DrawLine(Vector3 from, Vector3 to) => GenerateMesh([from, to]);

    protected override void OnCreate()
    {
        base.OnCreate();
        Renderer.SharedMaterial ??= Resources.Load<Material>("Materials/SkyLine");
        Renderer.Material!.Set(_lineColorId, new Color(1, 1, 1));

        // Pixels here.
        Renderer.Material.Set(_lineWidthId, LineWidth);
    }
}
