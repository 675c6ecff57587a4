/*
 * Gets forecasts from the server, keeps them on disk and hands them out in the chosen Units.
 * DownloadForecast posts one query per place, joins its two parts into one text, and passes that
 * to Read and then Keep; the cache methods look in memory first and then for the file. The text
 * stays in the server's units and is converted at each reading, so a change of Units leaves the
 * cache usable. No lock guards the shared dictionaries, so calls and answers must stay on one
 * thread.
 */
using System.Globalization;
using System.Text.Json.Nodes;
using Ostrel.Service.Core;
using Ostrel.Service.Core.GraphQL;

namespace Ostrel.Sky.SkyCalculator;

/// <inheritdoc cref="IForecastDataSource"/>
/// <remarks>Belongs to the main thread.</remarks>
public sealed class ForecastDataSource : IForecastDataSource
{
    private const string DirectoryName = "forecast_v2";
    /// <summary>
    /// DeleteOldData finds the files by this prefix, so CachePath has to begin each name with it.
    /// </summary>
    private const string ForecastFilenamePrefix = "forecast_";
    /// <summary>
    /// This name and the next serve as tags of the request and as keys under "data", where
    /// ForecastData looks for them; they must also match the fields in Query.
    /// </summary>
    private const string WeatherForecastQueryRootObject = "weatherForecast";
    private const string LightPollutionQueryRootObject = "lightPollution";
    /// <summary>
    /// Must agree with the units that Query asks for: C, KMPH and KM. Files already on disk are
    /// read by it too.
    /// </summary>
    private const ForecastUnits ServerAndCachedUnits = ForecastUnits.CA;
    private const double OldAgeInDays = 3;

    // The server knows this text by its hash: not a blank may change, not even those at the end of a line.
    internal const string Query =
        "query GetWeatherForecastAndLightPollution($latitude: Latitude!, $longitude: Longitude!) {\n"
        + "  weatherForecast(latitude:$latitude, longitude:$longitude) {\n    latitude\n    longitude\n    timezone\n    offset\n"
        + "    currentConditions {\n      dateTime\n      temp(unit: C)\n      tempFeelsLike(unit: C)\n      weatherIconId\n"
        + "      windSpeed(unit: KMPH)\n      windDirection\n      windDirectionDegree\n      humidity\n      visibility(unit: KM)\n      cloudCover\n    }\n"
        + "    dailyForecast {\n      dateTime\n      maxTemp(unit: C)\n      minTemp(unit: C)\n      avgTemp(unit: C)\n"
        + "      hourlyForecast {\n        dateTime\n        temp(unit: C)\n        tempFeelsLike(unit: C)\n        weatherIconId\n"
        + "        windSpeed(unit: KMPH)\n        windDirection\n        windDirectionDegree        \n        humidity\n"
        + "        visibility(unit: KM)\n        cloudCover\n      }\n    }\n  }\n  lightPollution(latitude:$latitude, longitude:$longitude)\n}";

    private static readonly TimeSpan _actualForecastInterval = TimeSpan.FromHours(1);

    private readonly IBaseServiceStates? _states = ServiceInitializer.Instance<IBaseServiceStates>();
    /// <summary>
    /// The key is the exact place, while file names are rounded: 50.001 and 50.002 are two
    /// downloads but share one file.
    /// </summary>
    private readonly Dictionary<(double, double), List<Action<ForecastData?>>> _waiting = [];

    // By the file that each should have had: a disk that is full holds no forecast back.
    private readonly Dictionary<string, (string Text, DateTime Utc)> _unsaved = [];

    public ForecastDataSource() => DeleteOldData(OldAgeInDays);

    /// <summary>
    /// Takes effect at the next reading; forecasts already handed out keep their units.
    /// </summary>
    public ForecastUnits Units { get; set; } = ForecastUnits.SI;
    public bool HasServer => _states?.HasServer(RequestType.Weather) == true;

    private static string Folder => Path.Combine(Paths.TemporaryCachePath, DirectoryName);

    public ForecastData? LoadCachedForecast(DateTime? dateTimeUtc, double latitude, double longitude)
    {
        var path = CachePath(dateTimeUtc, latitude, longitude);
        // The text in memory goes first: it is there because its file couldn't be completed, so a
        // file at that path may be older.
        return _unsaved.TryGetValue(path, out var held) ? Read(held.Text) : File.Exists(path) ? Read(Utils.ReadAllTextSafe(path)) : null;
    }

    public bool IsActualForecastDataInCache(DateTime? dateTimeUtc, double latitude, double longitude)
    {
        var path = CachePath(dateTimeUtc, latitude, longitude);
        if (!_unsaved.TryGetValue(path, out var held) && !File.Exists(path))
            return false;
        var moment = dateTimeUtc is { } date && date.AddDays(1) <= WallClock.Utc ? date : WallClock.Utc;
        // Without an entry in memory held is the default tuple, and its null Text leads to the
        // time of the file.
        var age = moment - (held.Text != null ? held.Utc : File.GetLastWriteTimeUtc(path));
        // 59 minutes pass and 60 don't. A write time later than the moment gives a negative age
        // and doesn't count as actual.
        return age >= TimeSpan.Zero && age < _actualForecastInterval;
    }

    /// <summary>
    /// The completion may be null. It may also run before this method returns, as it does for a
    /// date or without service states.
    /// </summary>
    public void DownloadForecast(DateTime? dateTimeUtc, double latitude, double longitude, Action<ForecastData?>? completion)
    {
        if (dateTimeUtc != null)
        {
            Log.Error("ForecastDataSource.DownloadForecast: Not null date is not supported now. ");
            completion?.Invoke(null);
            return;
        }

        var key = (latitude, longitude);
        // A download for this place is already under way, so the caller joins it and gets the same
        // result without a second query.
        if (_waiting.TryGetValue(key, out var others))
        {
            others.Add(completion ?? (static _ => { }));
            return;
        }

        _waiting[key] = [completion ?? (static _ => { })];
        // Belongs to this one download, whereas the entry in _waiting may by then belong to a
        // later one for the same place.
        var isOver = false;
        if (_states == null)
        {
            Finish(null);
            return;
        }

        var answer = new JsonObject();
        QueryPool.Post(new QueryRequest("GetWeatherForecastAndLightPollution", RequestType.Weather, Query, Receive)
        {
            Tags = [WeatherForecastQueryRootObject, LightPollutionQueryRootObject],
        }, new JsonObject { ["latitude"] = latitude, ["longitude"] = longitude }, _states, skipCachedRequest: true);

        void Receive(string? tag, QueryRequest.Status status, JsonNode? node)
        {
            // One failed part ends the whole download with null at once, without waiting for the
            // other.
            if (status != QueryRequest.Status.Complete || tag == null)
            {
                // A program without a server has nothing to report.
                if (HasServer)
                    Log.Error($"ForecastDataSource.DownloadForecast: completion: {tag ?? "NULL"} error: {node?.ToString() ?? "NULL"} status: {status}");
                Finish(null);
                return;
            }

            // A JsonNode can have only one parent, and adding one that still belongs to another
            // tree throws; hence the clone. A null node is stored too and counts as an answer.
            answer[tag] = node?.DeepClone();
            // One for each tag. A further field in the query needs a further tag and a higher
            // number here.
            if (answer.Count < 2)
                return;
            // Builds the layout that ForecastData reads, so the same text serves now and later
            // from the cache.
            var text = new JsonObject { ["data"] = answer }.ToJsonString();

            // First read, then written: an answer that says nothing must not take the place of one that does.
            var forecast = Read(text);
            if (forecast == null)
                Log.Error("The weather forecast that has come has no place, and is left out");
            else
                Keep(CachePath(null, latitude, longitude), text);
            // Comes after Keep, so a completion that asks the cache already finds the new
            // forecast.
            Finish(forecast);
        }

        void Finish(ForecastData? forecast)
        {
            // Both parts may fail and each calls this; only the first call gets through.
            if (isOver || !_waiting.Remove(key, out var all))
                return;
            // Set before the completions run, since one of them may start a new download for this
            // place. A late failure of this download would otherwise remove the new one's callers.
            isOver = true;
            foreach (var one in all)
                one(forecast);
        }
    }

    /// <summary>
    /// Goes by the write time that Keep sets. A file exactly as old as the limit stays.
    /// </summary>
    public static void DeleteOldData(double oldAgeInDays)
    {
        foreach (var file in Utils.GetDirectoryFilesSafe(Folder, ForecastFilenamePrefix + "*.json"))
            if ((WallClock.Utc - File.GetLastWriteTimeUtc(file)).TotalDays > oldAgeInDays)
                Utils.DeleteFileSafe(file);
    }

    /// <summary>Places that agree to two decimals share a file.</summary>
    internal static string CachePath(DateTime? dateTimeUtc, double latitude, double longitude) => Path.Combine(Folder, string.Create(
        CultureInfo.InvariantCulture, $"{ForecastFilenamePrefix}{latitude:F2}_{longitude:F2}_{Stamp(dateTimeUtc)}.json"));

    /// <summary>
    /// Adding 0.5 before the cast rounds to the nearest second for moments after the Unix epoch:
    /// 10.6 becomes 11. The subtraction ignores the kind of the date, so it must be UTC.
    /// </summary>
    private static string Stamp(DateTime? date) =>
        date is { } moment ? ((long)((moment - DateTime.UnixEpoch).TotalSeconds + 0.5)).ToString(CultureInfo.InvariantCulture) : "now";

    private void Keep(string path, string text)
    {
        // Held in memory before the disk is tried, so each way out on failure leaves the forecast
        // available.
        _unsaved[path] = (text, WallClock.Utc);
        try
        {
            Directory.CreateDirectory(Folder);
            if (!Utils.WriteAllTextSafe(path, text))
                return;
            // Its age counts by the clock of the program.
            File.SetLastWriteTimeUtc(path, WallClock.Utc);
            // Only now is the file complete with its time. Had setting the time failed, the copy
            // in memory with the right time would still be the one in use.
            _unsaved.Remove(path);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{path} can't be written, so the forecast is forgotten at the end: {e.Message}");
        }
    }

    /// <summary>
    /// Used for downloads and cache alike, so both refuse the same texts: null when the text isn't
    /// a map or names no place.
    /// </summary>
    private ForecastData? Read(string? text) =>
        ForecastData.FromDictionary(Json.Deserialize(text) as IReadOnlyDictionary<string, object?>, ServerAndCachedUnits)?.In(Units);
}
