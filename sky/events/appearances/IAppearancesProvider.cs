using Ostrel.Sky;

namespace Ostrel.NoctovaPro.UI.Appearances;

/// <summary>When one object is above the horizon, and in which of these passes it is seen.</summary>
/// <remarks>Julian dates. In a pass, 0 is a rise before the search or a set after it.</remarks>
public interface IAppearancesProvider
{
    /// <summary>Those that overlap the period.</summary>
    Appearance[] AllAppearances(int count, double fromJd, double toJd, AstronomyTimeZoneInfo timeZone);
    Appearance[] VisibleAppearances(int count, double fromJd, double toJd, AstronomyTimeZoneInfo timeZone);
    bool IsVisible(Appearance appearance, AstronomyTimeZoneInfo timeZone);

    /// <summary>The moment from which a visible pass is seen: its rise or, when it rises by day, nightfall.</summary>
    double ComesIntoView(Appearance appearance);
}
