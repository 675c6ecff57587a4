using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>A halo in the colour of its planet's air.</summary>
internal sealed class TintedHaloSurface : HaloSurface
{
    public override void Init(BaseBody baseBody, ITimeData timeData, IViewer viewer, IInfoState infoState, string mainTag)
    {
        base.Init(baseBody, timeData, viewer, infoState, mainTag);
        Color = PlanetAir.Of(mainTag);
    }
}
