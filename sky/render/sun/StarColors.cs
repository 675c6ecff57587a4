/*
 * Holds fixed sets of colours for the layers of a star, one for each listed temperature, and Of
 * picks among them. The sets are made once and shared by all callers.
 */
using System.Numerics;

namespace Ostrel.Sky;

/// <summary>What the layers of a star are coloured in. The light of its surface goes beyond 1.</summary>
public sealed record StarColors(Vector3 Detail, Vector3 Detail2, Vector3 Activity, Color Corona, Color Prominence)
{
    /// <summary>
    /// Also serves as the fallback for each temperature that has no entry of its own, hot ones
    /// included.
    /// </summary>
    private static readonly StarColors _coolest = new(new(1, 3, 0.3f), new(1, 0, 0), new(0.9f, 0.7f, 0.1f), new(1, 0.3f, 0), new(0.333333f, 0.1f, 0, 0.333333f));

    // By the upper temperature of the spectral class.
    private static readonly Dictionary<int, StarColors> _byTemperature = new()
    {
        [5000] = new(new(16, 4, 0.8f), new(0, 0, 0), new(7, 2, 0.4f), new(1, 0.45f, 0), new(0.25f, 0.1125f, 0, 0.25f)),
        [6000] = new(new(14, 4, 0.8f), new(0.05f, 0.05f, 0), new(7, 2, 0.4f), new(1, 0.45f, 0), new(0.25f, 0.07f, 0.12f, 0.25f)),
        [7500] = new(new(11, 15, 12), new(0.2f, 0.02f, 0), new(1.8f, 1.1f, 1), new(1, 0.815686f, 0.698039f), new(0.25f, 0.25f, 0.20098f, 0.25f)),
        [10000] = new(new(5, 5, 5), new(0, 0.1f, 0.3f), new(1.1f, 1.8f, 3), new(0.294118f, 0.592157f, 1), new(0.139216f, 0.179412f, 0.248039f, 0.25f)),
        [30000] = new(new(1, 5, 5), new(0, 0, 1), new(0.4f, 0.8f, 2), new(0.258824f, 0.47451f, 1), new(0.0647059f, 0.118627f, 0.25f, 0.25f)),
        [60000] = new(new(1, 3, 1), new(0, 0, 14), new(0.4f, 1, 2), new(0.0941176f, 0.341176f, 1), new(0.0235294f, 0.0852941f, 0.25f, 0.25f)),
    };

    /// <summary>
    /// The key must match exactly, with no rounding to the nearest class: 6000 finds its own set,
    /// while 5800 gets the coolest one. So pass the upper bound of a class, not a star's measured
    /// temperature.
    /// </summary>
    public static StarColors Of(int temperature) => _byTemperature.GetValueOrDefault(temperature, _coolest);
}
