using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>A ground whose limb shines in the colour of its planet's air.</summary>
internal sealed class AirySolidSurface : NewSolidSurface
{
    public override void Init(BaseBody baseBody, ITimeData timeData, IViewer viewer, IInfoState infoState, string mainTag)
    {
        base.Init(baseBody, timeData, viewer, infoState, mainTag);
        RimColor = PlanetAir.Of(mainTag);
    }
}
