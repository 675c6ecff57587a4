/*
 * Ranks the ids of stars, constellations and deep-sky objects for callers that want the brightest
 * first. The star list is worked out from the registered sky objects when first read, while the
 * other two are fixed tables whose written order is itself the ranking.
 */
namespace Ostrel.Sky.SkyCalculator;

// Ids, the most striking first: tonight's passes look no further.
public sealed partial class DataProvider
{
    private const int StarCount = 534;

    private static readonly int[] _constellations =
    [
        37, 75, 42, 46, 76, 59, 4, 82, 6, 31, 86, 45, 87, 0, 7, 8, 28, 9, 36, 12, 23, 22, 80,
        43, 29, 74, 85, 2, 51, 20, 35, 10, 63, 1, 78, 79, 30, 17, 62, 61, 47, 52, 73, 18, 26,
        41, 66, 84, 3, 53, 19, 70, 65, 27, 83, 5, 50, 15, 81, 68, 67, 21, 77, 11, 44, 14, 49,
        32, 48, 56, 33, 72, 58, 55, 25, 64, 34, 57, 13, 24, 39, 38, 60, 16, 54, 71, 88, 40, 69,
    ];

    private static readonly int[] _deepSky =
    [
        45, 162, 125, 186, 44, 7, 31, 168, 115, 42, 218, 151, 6, 199, 47, 41, 25, 39, 24, 22,
        35, 34, 203, 23, 176, 37, 33, 4, 48, 13, 50, 21, 71, 17, 16, 36, 8, 46, 93, 3, 213, 11,
        2, 20, 130, 38, 10, 92, 128, 29, 5, 15, 202, 206, 67, 81, 18, 52,
    ];

    /// <summary>
    /// A smaller magnitude is brighter, so ascending order puts -1.4 before 2.0. The first answer
    /// is kept for this instance, even an empty one when no provider is registered.
    /// </summary>
    public IReadOnlyList<int> StarsIdsSortedByBrightness => field ??=
        [.. (ServiceInitializer.Instance<SkyObjectsDataProvider>()?.Get<Data.Star>(SkyObjectType.Star) ?? [])
            .OrderBy(static star => star.Magnitude).Take(StarCount).Select(static star => star.Id)];

    public IReadOnlyList<int> ConstellationIdsSortedByBrightness => _constellations;
    public IReadOnlyList<int> DsoIdsSortedByBrightness => _deepSky;
}
