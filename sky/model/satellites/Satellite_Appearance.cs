using Ostrel.Astronomy;
using Ostrel.Astronomy.Satellites;

namespace Ostrel.Sky;

/// <summary>When a satellite passes over an observer.</summary>
/// <remarks>Dates are Julian, altitudes degrees; 0 stands for no limit, and in the answer for what lies outside the span.</remarks>
public static class Satellite_Appearance
{
    private const double MinutesPerDay = 1440;

    /// <summary>Minutes after a pass that was too low.</summary>
    private const double NextAppearanceFilterShift = 10;

    /// <param name="satellite">What passes.</param>
    /// <param name="navigator">Over whom.</param>
    /// <param name="fromJd">One under way counts.</param>
    /// <param name="toJd">Where the search ends.</param>
    /// <param name="filter">Altitude that the pass must reach.</param>
    /// <param name="minAltitude">Altitude above which it counts as seen.</param>
    public static Appearance GetNextAppearance(Satellite satellite, Navigator navigator, double fromJd, double toJd, double filter = 0, double minAltitude = 0)
    {
        var (orbit, station) = Prepare(satellite, navigator, fromJd, minAltitude);
        while (toJd > fromJd)
        {
            var passes = Search(satellite, orbit, station, fromJd, toJd, single: true);
            var found = Convert(passes, orbit, station, fromJd, toJd, filter, minAltitude);
            if (found.Count > 0)
                return found[0];
            if (passes is not [.., { Los: { } last }])
                return default;
            fromJd = orbit.EpochJdUtc + ((last.Minutes + NextAppearanceFilterShift) / MinutesPerDay);
        }
        return default;
    }

    /// <inheritdoc cref="GetNextAppearance"/>
    /// <param name="count">At most so many.</param>
    public static List<Appearance> GetAppearances(Satellite satellite, Navigator navigator,
        int count, double fromJd, double toJd, double filter, double minAltitude = 0)
    {
        var (orbit, station) = Prepare(satellite, navigator, fromJd, minAltitude);
        var found = Convert(Search(satellite, orbit, station, fromJd, toJd, single: false), orbit, station, fromJd, toJd, filter, minAltitude);
        return found.Count > count ? found.GetRange(0, Math.Max(count, 0)) : found;
    }

    private static (SatelliteOrbit Orbit, Station Station) Prepare(Satellite satellite, Navigator navigator, double jd, double minAltitude)
    {
        // An orbit model of its own: that of the sky may be in use.
        var elements = ((SatelliteBodyMath)satellite.Orbits[0].BodyMath).Orbit(jd).Elements;
        var place = navigator.GetObserver.CurrentLocation;
        IMask[] masks = minAltitude > 0 ? [new HorizonMask(0, 360, minAltitude)] : [];
        return (new(elements, EarthModel.Wgs84), new(place.Latitude, place.Longitude, place.Altitude / 1000, EarthModel.Wgs84, masks));
    }

    private static List<PassData> Search(Satellite satellite, SatelliteOrbit orbit, Station station, double fromJd, double toJd, bool single)
    {
        var passes = Track.CalcPassData(minutes => station.Elevation(orbit.PositionAfter(minutes)),
            orbit, Minutes(orbit, fromJd), Minutes(orbit, toJd), single, out var lost);
        if (lost is { } minutes)
            Log.Warning(
                $"Passes of satellite {satellite.Id} can't be told: "
                    + $"its way over the horizon after JD {orbit.EpochJdUtc + (minutes / MinutesPerDay):F5} is too flat");
        return passes;
    }

    private static List<Appearance> Convert(List<PassData> passes, SatelliteOrbit orbit,
        Station station, double fromJd, double toJd, double filter, double minAltitude)
    {
        var found = new List<Appearance>();
        foreach (var pass in passes)
        {
            if ((filter > 0 || minAltitude > 0) && !(pass.Max?.ElevationDeg >= filter))
                continue;
            if (minAltitude <= 0)
                found.Add(new(Date(pass.Aos?.Minutes), Date(pass.Los?.Minutes), Date(pass.Max?.Minutes)));
            else
                foreach (var segment in pass.CalcPassSegments(station, orbit, Minutes(orbit, fromJd), Minutes(orbit, toJd)))
                    if (segment.IsVisible)
                        found.Add(new(Date(segment.Start), Date(segment.Stop), Date(pass.Max?.Minutes)));
        }
        return found;

        double Date(double? minutes) => minutes is { } value ? orbit.EpochJdUtc + (value / MinutesPerDay) : 0;
    }

    private static double Minutes(SatelliteOrbit orbit, double jd) => (jd - orbit.EpochJdUtc) * MinutesPerDay;
}
