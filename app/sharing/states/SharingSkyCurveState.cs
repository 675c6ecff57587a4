using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The sky with the curve of an object.</summary>
public sealed class SharingSkyCurveState(SkyParams param, SkyObject obj) : BaseSharingState<SharingSkyCurve>(param, SharingTypes.SkyCurve)
{
    public SkyObject Object { get; } = obj;

    /// <summary>The picture of the sky, put here when it is taken.</summary>
    public Texture? Texture { get; set; }

    public override void Free()
    {
        Texture?.Dispose();
        Texture = null;
    }
}
