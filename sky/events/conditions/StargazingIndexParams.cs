/*
 * Keeps the formula for rating nights with the numbers around it, and fetches newer ones from the
 * server. Download stores the server's file in the cache folder; Load reads that file at each
 * call, lets Read check it and gives Default when it is refused. Rate and VisibilityTerm then do
 * the arithmetic for one night with the instance that the caller holds. The static fields remember
 * the last successful download, the callers waiting for a running one and the last refused text,
 * until an engine reset clears them.
 */
using System.Globalization;
using Ostrel.Network;

namespace Ostrel.Sky.SkyCalculator;

/// <summary>The formula by which nights are rated, and what it counts with. The server may send another one than the built-in.</summary>
public sealed record StargazingIndexParams
{
    private const string FileName = "StargazingIndexParams.json";

    private static readonly TimeSpan _nextDownloadDelay = TimeSpan.FromDays(1);

    /// <summary>
    /// A failed download leaves it as it was, so the next call tries again.
    /// </summary>
    private static DateTime? _lastDownload;
    /// <summary>
    /// While a request runs this holds its callers, and later ones join them instead of starting
    /// another.
    /// </summary>
    private static List<Action>? _waiting;
    /// <summary>
    /// The whole text rather than a flag, so that a different bad file is reported again.
    /// </summary>
    private static string? _reported;

    static StargazingIndexParams() => Engine.OnReset(static () => (_lastDownload, _waiting, _reported) = (null, null, null));

    /// <summary>
    /// Read fills single missing entries from here, and WithMagicValue turns to its formula when
    /// another one has no value.
    /// </summary>
    public static StargazingIndexParams Default { get; } = new();

    // From where on a term is called good, and from where on the best.
    public double CloudinessBest { get; init; } = 0.85;
    public double CloudinessGood { get; init; } = 0.7;
    public double VisibilityBest { get; init; } = 0.97;
    public double VisibilityGood { get; init; } = 0.9;
    public double PlanetsBest { get; init; } = 0.7;
    public double PlanetsGood { get; init; } = 0.5;
    public double PollutionBest { get; init; } = 0.8;
    public double PollutionGood { get; init; } = 0.5;
    public double MoonBest { get; init; } = 0.8;
    public double MoonGood { get; init; } = 0.5;

    /// <summary>Terms where the weather isn't known.</summary>
    public double CloudinessDefault { get; init; } = 0.7;
    /// <summary>
    /// A finished term, not kilometres: it doesn't pass through VisibilityTerm.
    /// </summary>
    public double VisibilityDefault { get; init; } = 0.95;

    /// <summary>Metres, falling, and the term at each.</summary>
    public IReadOnlyList<double> VisibilityMetersLimits { get; init; } = [10000, 5000, 1000, 500, 100, 0];
    /// <summary>
    /// Paired with the limits by index, so both lists must be changed together.
    /// </summary>
    public IReadOnlyList<double> VisibilityMetersValues { get; init; } = [1, 0.75, 0.3, 0.15, 0, 0];

    /// <summary>Of clouds, sight, planets, light pollution and Moon.</summary>
    public string Equation { get; init; } = "(%%c%%) * (%%v%%) * (%%p%%*0.25 + (0.75 + (1 - %%l%%)/4) + (1 - %%m%%) * 0.1) / 1.35";

    private static string FilePath => Path.Combine(Paths.TemporaryCachePath, FileName);

    /// <summary>What the server has sent; the built-in ones while that is missing or can't be used.</summary>
    public static StargazingIndexParams Load()
    {
        if (!File.Exists(FilePath) || Utils.ReadAllTextSafe(FilePath) is not { } text)
            return Default;
        // JSON whose root isn't an object becomes null here, which Read answers with a reason.
        var (found, reason) = Read(Json.Deserialize(text) as IReadOnlyDictionary<string, object?>);
        // The file is read again at each call, so without this check one bad file would fill the
        // log.
        if (reason != null && _reported != text)
        {
            _reported = text;
            Log.Warning($"{FileName} isn't used: {reason}");
        }

        return found ?? Default;
    }

    /// <summary>Brings them up to date, at most once a day. The completion comes in any case.</summary>
    public static void Download(Action completion)
    {
        if (WallClock.IsWithin(_nextDownloadDelay, _lastDownload))
        {
            // Runs before Download returns, unlike a completion that has to wait for the request.
            completion();
            return;
        }

        if (_waiting != null)
        {
            _waiting.Add(completion);
            return;
        }

        // Set before the request starts, so that even a callback that comes at once finds its
        // caller.
        _waiting = [completion];
        DownloadFile.LoadWithEtag(Paths.ServerURL + "/StargazingIndex/" + FileName, FilePath, static status =>
        {
            if (status is DownloadFile.DownloadStatus.Complete or DownloadFile.DownloadStatus.NotModified)
                _lastDownload = WallClock.Utc;
            // The list leaves the field before anybody is called: a completion that asks for
            // another download must not add itself to the list being walked. After a reset during
            // the request the field is null, hence the empty list.
            var all = _waiting ?? [];
            _waiting = null;
            foreach (var one in all)
                one();
        });
    }

    /// <summary>The form of the server's file.</summary>
    public Dictionary<string, object?> ToDictionary() => new()
    {
        ["params"] = new Dictionary<string, object?>
        {
            ["cloudinessBest"] = CloudinessBest,
            ["cloudinessGood"] = CloudinessGood,
            ["cloudinessDefault"] = CloudinessDefault,
            ["visibilityBest"] = VisibilityBest,
            ["visibilityGood"] = VisibilityGood,
            ["visibilityDefault"] = VisibilityDefault,
            ["planetsBest"] = PlanetsBest,
            ["planetsGood"] = PlanetsGood,
            ["pollutionBest"] = PollutionBest,
            ["pollutionGood"] = PollutionGood,
            ["moonBest"] = MoonBest,
            ["moonGood"] = MoonGood,
            ["visibilityMetersLimits"] = VisibilityMetersLimits.Cast<object?>().ToList(),
            ["visibilityMetersValues"] = VisibilityMetersValues.Cast<object?>().ToList(),
            ["equation"] = Equation,
        },
    };

    /// <summary>0 to 1; null when the formula has no value for these terms.</summary>
    public double? Rate(double clouds, double sight, double planets, double lightPollution, double moon)
    {
        // The terms go into the formula as text, with a decimal point whatever the device's
        // language. Clouds 1, sight 1, planets 1, light pollution 0 and Moon 0 give (0.25 + 1 +
        // 0.1) / 1.35 = 1 with the built-in one. Nothing is clamped here; WithMagicValue does
        // that.
        var formula = Equation;
        foreach (var (name, value) in (ReadOnlySpan<(string, double)>)[("c", clouds), ("v", sight), ("p", planets), ("l", lightPollution), ("m", moon)])
            formula = formula.Replace($"%%{name}%%", value.ToString(CultureInfo.InvariantCulture), StringComparison.Ordinal);
        return Arithmetic.Evaluate(formula);
    }

    /// <summary>The term for a mean sight in kilometres.</summary>
    public double VisibilityTerm(double kilometres)
    {
        // Finds the first limit below the sight and interpolates up to the one before it: 7.5 km
        // lies between 5000 and 10000, so 0.75 + 2500 / 5000 * 0.25 = 0.875. Beyond the first
        // limit the line simply goes on, and the clamp holds it at 1.
        var (metres, limits, values) = (kilometres * 1000, VisibilityMetersLimits, VisibilityMetersValues);
        for (var i = 1; i < limits.Count; i++)
            if (limits[i] < metres)
                return Math.Clamp(values[i] + ((metres - limits[i]) / (limits[i - 1] - limits[i]) * (values[i - 1] - values[i])), 0, 1);
        // No limit lies below the sight, as with 0 km and the built-in list.
        return 0;
    }

    /// <summary>
    /// Just one of the two results is null.
    /// </summary>
    private static (StargazingIndexParams? Params, string? Reason) Read(IReadOnlyDictionary<string, object?>? file)
    {
        if (file?.GetValueOrDefault("params") is not IReadOnlyDictionary<string, object?> map)
            return (null, "it has no parameters");
        // The formula must be there, while each number may be missing and is then the built-in
        // one.
        if (map.GetValueOrDefault("equation") is not string { Length: > 0 } equation)
            return (null, "it has no formula");
        var found = new StargazingIndexParams
        {
            CloudinessBest = Number("cloudinessBest", Default.CloudinessBest),
            CloudinessGood = Number("cloudinessGood", Default.CloudinessGood),
            CloudinessDefault = Number("cloudinessDefault", Default.CloudinessDefault),
            VisibilityBest = Number("visibilityBest", Default.VisibilityBest),
            VisibilityGood = Number("visibilityGood", Default.VisibilityGood),
            VisibilityDefault = Number("visibilityDefault", Default.VisibilityDefault),
            PlanetsBest = Number("planetsBest", Default.PlanetsBest),
            PlanetsGood = Number("planetsGood", Default.PlanetsGood),
            PollutionBest = Number("pollutionBest", Default.PollutionBest),
            PollutionGood = Number("pollutionGood", Default.PollutionGood),
            MoonBest = Number("moonBest", Default.MoonBest),
            MoonGood = Number("moonGood", Default.MoonGood),
            VisibilityMetersLimits = Numbers("visibilityMetersLimits") ?? Default.VisibilityMetersLimits,
            VisibilityMetersValues = Numbers("visibilityMetersValues") ?? Default.VisibilityMetersValues,
            Equation = equation,
        };
        // VisibilityTerm reads a value for each limit, so a shorter list would run out of range,
        // and equal neighbours would divide by zero. Surplus values do no harm. The formula is
        // tried with two sets of terms only; for others it may still give null.
        return found.VisibilityMetersValues.Count < found.VisibilityMetersLimits.Count ? (null, "it has fewer values than limits")
            : !found.VisibilityMetersLimits.Zip(found.VisibilityMetersLimits.Skip(1)).All(static it => it.First > it.Second) ? (null, "its limits don't fall")
            : found.Rate(1, 1, 0, 0, 0) == null || found.Rate(0.5, 0.5, 0.6, 0.5, 0.5) == null ? (null, "its formula has no value")
            : (found, null);

        double Number(string key, double usual) => JsonHelper.GetDouble(map, key) ?? usual;
        // Entries that aren't numbers drop out and the later ones move up, which is why the counts
        // are compared afterwards.
        List<double>? Numbers(string key) => (map.GetValueOrDefault(key) as IEnumerable<object?>)?.Select(JsonHelper.GetDouble).OfType<double>().ToList();
    }
}
