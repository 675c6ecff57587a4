using Ostrel.Sky;

namespace Ostrel.NoctovaPro.SkyCurves;

/// <summary>A disc that faces the viewer. Its sprite knows how large it is.</summary>
public sealed class SkyCurvePointBody : PointBody
{
    public override void UpdateScale() { }
}
