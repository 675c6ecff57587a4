using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>A piece of daylight or twilight on a graph.</summary>
public sealed class GraphDayItem : Control
{
    private static readonly PropertyId _edgeValues = "_EdgeValues";

    private Material? _material;

    public Sprite Sprite { get; set; } = null!;

    /// <summary>Its two edges: Julian date, and the Sun's altitude in degrees.</summary>
    public (double Jd, double Altitude) Point0 { get; set; }
    public (double Jd, double Altitude) Point1 { get; set; }

    /// <summary>From 0 by night to 1 by day.</summary>
    public void SetLight(float left, float right)
    {
        if (_material == null)
            Sprite.SetMaterialAsync(_material = new(Sprite.Material!));
        _material.Set(_edgeValues, new Vector4(left, right, 0, 0));
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _material?.Dispose();
    }
}
