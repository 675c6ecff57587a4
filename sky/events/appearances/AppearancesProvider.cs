using Ostrel.Sky;

namespace Ostrel.NoctovaPro.UI.Appearances;

/// <summary>Passes in which the object comes high enough while the sky is dark.</summary>
public class AppearancesProvider(SkyObject? skyObject, INavigator? navigator, SkyObject? sun) : IAppearancesProvider
{
    public SkyObject? SkyObject { get; } = skyObject;
    public INavigator? Navigator { get; } = navigator;
    public SkyObject? Sun { get; } = sun;

    /// <summary>Degrees that a pass must reach to be listed.</summary>
    public virtual double CulminationFilter => 10;

    public virtual Appearance[] AllAppearances(int count, double fromJD, double toJD, AstronomyTimeZoneInfo timeZone) => [];
    public virtual Appearance[] VisibleAppearances(int count, double fromJD, double toJD, AstronomyTimeZoneInfo timeZone) => [];
    public virtual bool IsVisible(Appearance appearance, AstronomyTimeZoneInfo timeZone) => false;
}
