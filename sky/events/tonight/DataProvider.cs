using Ostrel.Network;
using Ostrel.Sky.Calendar;

namespace Ostrel.Sky.SkyCalculator;

/// <summary>
/// What tonight's data takes from the server: the calendar, the space station and extra files. And the brightest objects of each kind, in order.
/// The user's photos have a <c>DataProvider</c> of their own, in <c>app/photos/store</c>.
/// </summary>
/// <param name="serverDataRequest">Addresses by request.</param>
/// <param name="containerName">The folder shared with other programs; none on the desktop.</param>
/// <param name="timeZone">In which the days of meteor showers are counted.</param>
public sealed partial class DataProvider(IReadOnlyDictionary<string, string?>? serverDataRequest, string? containerName, AstronomyTimeZoneInfo? timeZone)
{
    public const string ServerEventsRequest = "serverEvents";
    public const string IssRequest = "ISS";
    public const string IssCrewRequest = "ISSCrew";

    private readonly CalendarDataProvider _calendar = new(null) { TimeZone = timeZone };
    private readonly IObjects? _objects = ServiceInitializer.Instance<IObjects>();

    public IReadOnlyDictionary<string, string?>? ServerDataRequest { get; } = serverDataRequest;
    public string? ContainerName { get; } = containerName;

    /// <summary>All events of the calendar, as they were at the first question.</summary>
    public List<CalendarEvent>? ServerEvents => field ??= _calendar.GetEvents();

    /// <summary>Missions to the space station; null without a file that can be read.</summary>
    public IReadOnlyList<object?>? IssCrews => field ??=
        (Json.Deserialize(Utils.ReadAllTextSafe(CombineContainerPath(RequestFilename(IssCrewRequest),
            ContainerName))) as IReadOnlyDictionary<string, object?>)?.GetValueOrDefault("missions") as List<object?>;

    /// <summary>Where a file lies: on the desktop among the temporary ones of the program.</summary>
    public static string CombineContainerPath(string fileName, string? containerName) => Path.Combine(Paths.TemporaryCachePath, fileName);
    public static string RequestFilename(string requestKey) => requestKey;

    /// <summary>Runs all requests, and completes once with whether one of them has succeeded.</summary>
    public void LoadServerData(Action<bool>? completion)
    {
        var pending = (ServerDataRequest ?? new Dictionary<string, string?>()).Keys.Where(static key => !string.IsNullOrEmpty(key)).ToHashSet();
        if (pending.Count == 0)
        {
            completion?.Invoke(false);
            return;
        }
        var (gate, hasSucceeded) = (new Lock(), false);
        foreach (var key in pending.ToList())
        {
            switch (key)
            {
                case ServerEventsRequest:
                    LoadServerEvents(result => Finish(key, result));
                    break;
                case IssRequest:
                    LoadIss(result => Finish(key, result));
                    break;
                default:
                    Load(ServerDataRequest![key], RequestFilename(key), result => Finish(key, result));
                    break;
            }
        }

        void Finish(string key, bool result)
        {
            lock (gate)
            {
                if (!pending.Remove(key))
                    return;
                hasSucceeded |= result;
                if (pending.Count > 0)
                    return;
            }
            completion?.Invoke(hasSucceeded);
        }
    }

    public void LoadServerEvents(Action<bool>? completion)
    {
        _calendar.CalendarDataUpdated += Told;
        _calendar.Update();

        void Told(ICalendarDataProvider provider, bool success, bool notModified)
        {
            _calendar.CalendarDataUpdated -= Told;
            completion?.Invoke(success);
        }
    }

    /// <summary>Brings a file unless the server's is the one we have.</summary>
    public void Load(string? url, string fileName, Action<bool>? completion)
    {
        if (string.IsNullOrEmpty(url))
        {
            completion?.Invoke(false);
            return;
        }
        DownloadFile.LoadWithEtag(url, CombineContainerPath(fileName, ContainerName), status =>
        {
            if (status == DownloadFile.DownloadStatus.Complete)
                Log.Info($"DataLoader: loading {url} completed with result: {status}");
            completion?.Invoke(status is DownloadFile.DownloadStatus.Complete or DownloadFile.DownloadStatus.NotModified);
        });
    }

    private void LoadIss(Action<bool> completion)
    {
        var (type, id) = (CalendarEventObject.Iss.Type, CalendarEventObject.Iss.Number);
        if (_objects?.SkyObject(type, id) != null)
            completion(true);
        else if (_objects == null)
            completion(false);
        else
            _objects.GetServerSkyObject(type, id, satellite => completion(satellite != null));
    }
}
