using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The view of a body in space as the user left it.</summary>
public sealed class SpaceInfoCardState : ViewPanelState<SpaceInfoCard>
{
    public SpaceInfoCardState(SolarObject obj, NavigationSource source, (SkyParams, bool Now) skyParams, bool isCurrentLocation)
        : base(source, skyParams, isCurrentLocation) => Object = obj;

    public SpaceInfoCardState(SolarObject obj, NavigationSource source) : base(source) => Object = obj;

    public SpaceInfoCardState(SolarObject obj, NavigationSource source, SkyParams skyParams, bool isCurrentLocation)
        : base(source, skyParams, isCurrentLocation) => Object = obj;

    public SolarObject Object { get; }

    /// <summary>Tangent of the zoom that the user has chosen.</summary>
    public double UserTan { get; set; }
    public QuaternionD UserRotation { get; set; }
}
