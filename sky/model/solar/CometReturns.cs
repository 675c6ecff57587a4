using Ostrel.Astronomy.Planets.Theories;

namespace Ostrel.Sky;

/// <summary>Returns of comets whose passage of the Sun has been observed or published.</summary>
public static class CometReturns
{
    private static readonly Dictionary<string, double[]> _passages = new()
    {
        // 20 April 1910, 9 February 1986, 28 July 2061.
        ["1P/Halley"] = [2418781.68, 2446470.959, 2474034.2],
        // 21 November 2013, 10 March 2017, 25 June 2020, 22 October 2023.
        ["2P/Encke"] = [2456618.2, 2457822.59, 2459026.35, 2460240.02],
        // 22 May 1954, 21 April 2024.
        ["12P/Pons-Brooks"] = [2434885.38, 2460421.63],
        // 10 September 2018.
        ["21P/Giacobini-Zinner"] = [2458371.78],
        // 12 December 2018.
        ["46P/Wirtanen"] = [2458465.44],
        // 28 February 1998.
        ["55P/Tempel-Tuttle"] = [2450872.6],
        // 13 August 2015, 2 November 2021.
        ["67P/Churyumov-Gerasimenko"] = [2457247.58, 2459520.56],
        // 12 December 1992.
        ["109P/Swift-Tuttle"] = [2448968.82],
    };

    /// <summary>
    /// Halley's passages from 25 May 240 BC to 16 November 1835, on the days that Yeomans and Kiang found from what was seen in China and Europe.
    /// Distance, eccentricity and angles are those to which the planets' pull leads back from each passage to the one before.
    /// </summary>
    private static readonly Waypoint[] _earlierOfHalley =
    [
        Waypoint.Perihelion(1633907.62, 0.58559, 0.96762, 163.45, 30.81, 88.09),
        Waypoint.Perihelion(1661838.07, 0.58493, 0.96768, 163.70, 32.15, 89.18),
        Waypoint.Perihelion(1689863.96, 0.58593, 0.96769, 163.34, 34.11, 90.85),
        Waypoint.Perihelion(1717323.35, 0.58765, 0.96736, 163.58, 35.96, 92.59),
        Waypoint.Perihelion(1745189.46, 0.58554, 0.96754, 163.57, 36.18, 92.69),
        Waypoint.Perihelion(1772638.93, 0.58354, 0.96784, 163.43, 37.27, 93.72),
        Waypoint.Perihelion(1800819.22, 0.58183, 0.96797, 163.57, 37.97, 94.20),
        Waypoint.Perihelion(1828915.90, 0.57625, 0.96875, 163.36, 39.17, 95.29),
        Waypoint.Perihelion(1857707.84, 0.57755, 0.96857, 163.54, 40.64, 96.56),
        Waypoint.Perihelion(1885963.75, 0.57405, 0.96891, 163.48, 41.27, 97.07),
        Waypoint.Perihelion(1914909.63, 0.57589, 0.96870, 163.39, 42.03, 97.62),
        Waypoint.Perihelion(1942837.98, 0.58113, 0.96803, 163.47, 43.32, 98.85),
        Waypoint.Perihelion(1971164.27, 0.57988, 0.96814, 163.41, 43.86, 99.20),
        Waypoint.Perihelion(1998788.17, 0.58215, 0.96782, 163.44, 44.77, 100.07),
        Waypoint.Perihelion(2026830.77, 0.58263, 0.96777, 163.45, 45.01, 100.17),
        Waypoint.Perihelion(2054365.17, 0.58038, 0.96807, 163.31, 45.72, 100.84),
        Waypoint.Perihelion(2082538.19, 0.58212, 0.96789, 163.40, 46.63, 101.54),
        Waypoint.Perihelion(2110493.43, 0.57466, 0.96887, 163.11, 47.70, 102.53),
        Waypoint.Perihelion(2139377.06, 0.57501, 0.96878, 163.23, 49.14, 103.78),
        Waypoint.Perihelion(2167664.32, 0.57425, 0.96887, 163.19, 49.37, 103.90),
        Waypoint.Perihelion(2196546.08, 0.57274, 0.96894, 163.08, 50.22, 104.56),
        Waypoint.Perihelion(2224686.19, 0.57624, 0.96840, 163.11, 51.06, 105.33),
        Waypoint.Perihelion(2253022.13, 0.57968, 0.96802, 162.89, 51.90, 105.87),
        Waypoint.Perihelion(2280492.73, 0.58121, 0.96777, 162.91, 53.06, 106.98),
        Waypoint.Perihelion(2308304.04, 0.58365, 0.96751, 162.90, 53.77, 107.55),
        Waypoint.Perihelion(2335655.78, 0.58254, 0.96795, 162.27, 55.57, 109.22),
        Waypoint.Perihelion(2363592.56, 0.58448, 0.96769, 162.37, 57.25, 110.71),
        Waypoint.Perihelion(2391598.94, 0.58656, 0.96740, 162.26, 57.52, 110.71),
    ];

    /// <summary>Julian dates; none for most comets.</summary>
    public static ReadOnlySpan<double> Of(string? comet) => comet == null ? [] : _passages.GetValueOrDefault(comet);

    /// <summary>Where a comet was nearest to the Sun before the years for which its way is worked out: good to show it, not to search for it.</summary>
    public static ReadOnlySpan<Waypoint> Earlier(string? comet) => comet == "1P/Halley" ? _earlierOfHalley : [];

    /// <summary>Whether a date belongs to one of them, from the far end of the orbit to the next one.</summary>
    public static bool Has(string? comet, double jd, double period)
    {
        foreach (var passage in Of(comet))
            if (Math.Abs(jd - passage) <= period / 2)
                return true;
        return false;
    }
}
