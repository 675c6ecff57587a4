/*
 * Builds a closed circle of radius 1 at height 0 and keeps its line width in step with the pixel
 * scale of the screen.
 */
using System.Numerics;

namespace Ostrel.Sky;

/// <summary>The unit circle in the plane of the horizon.</summary>
public sealed class HorizonCircle : ColorizedLineMesh
{
    private const int Points = 360;

    private float _lineWidth;

    protected override void OnCreate()
    {
        var points = new Vector3[Points];
        for (var i = 0; i < Points; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Points);
            points[i] = new(sin, 0, cos);
        }
        // The last point is at 359°; closed joins it to the first.
        AddVertices(points, default, closed: true);
        FinishMesh();

        // The material was given in points.
        _lineWidth = MeshRenderer.SharedMaterial!.Float("_LineWidth");
        SkyScreen.Changed += UpdateWidth;
        UpdateWidth();
    }

    protected override void OnDestroy()
    {
        // Unsubscribes before the base class cleans up, so no change of screen can reach a
        // destroyed line.
        SkyScreen.Changed -= UpdateWidth;
        base.OnDestroy();
    }

    private void UpdateWidth() => SetLineWidth(_lineWidth * Utils.PixelScale(0));
}
