using Ostrel.Service;
using Ostrel.Service.Notification;
using Ostrel.Sky;
using Ostrel.Sky.Satellites;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro.Notifications;

/// <summary>
/// Reminds of every pass of an object that can be seen: works the passes out for the days to come, and hands on as many as the desktop takes.
/// </summary>
/// <remarks>
/// Belongs to the main thread; passes are searched on another. One calculation runs at a time, and of what is asked for meanwhile only the last counts.
/// </remarks>
public sealed partial class SkyObjectAutoNotificationProvider : ISkyObjectAutoNotificationProvider, IDisposable
{
    private const double UsualJdPeriod = 30;

    // In place of the moment of a pattern.
    private const double TemplateJd = -1;

    private const int LastId = 1_000_000_000;

    private readonly IObjects? _objects = ServiceInitializer.Instance<IObjects>();
    private readonly INotificationProvider? _notificationProvider = ServiceInitializer.Instance<INotificationProvider>();
    private readonly IUpdateManager? _updates = ServiceInitializer.Instance<IUpdateManager>();

    private Action<bool>? _updateCompletion;
    private Action<bool>? _nextUpdateCompletion;
    private bool _isChangedMeanwhile;
    private bool _isDisposed;
    private Location? _lastPlace;

    public SkyObjectAutoNotificationProvider()
    {
        if (_objects == null)
            CrashReporterHelper.Log("SkyObjectAutoNotificationProvider.ctor: null IObjects");
        if (_notificationProvider == null)
            CrashReporterHelper.Log("SkyObjectAutoNotificationProvider.ctor: null INotificationProvider");
        LoadTemplates();
        LoadPasses();
    }

    public event Action<ISkyObjectAutoNotificationProvider>? Loaded;

    public List<Notification> TemplateNotifications { get; private set; } = [];
    public double DefaultJdPeriod { get; set; } = UsualJdPeriod;
    public List<(Notification Template, List<LocalNotification> Notifications)> ActualNotifications { get; private set; } = [];
    public List<Notification>? TemplateNotificationsForUpdate { get; private set; }
    public bool IsLoaded { get; private set; }

    private List<Notification> Newest => TemplateNotificationsForUpdate ?? TemplateNotifications;

    public Notification? CreateTemplateNotification((SkyObjectType Type, int Id) skyObject, Location? location, AstronomyTimeZoneInfo? timeZone) =>
        location is null || timeZone == null || _objects?.SkyObject(skyObject.Type, skyObject.Id) is not { } about
            ? null
            : new(Notification.OfObject, new(TemplateJd, location, timeZone), about, NotificationType.Object_Rise) { IsAutomatic = true };

    public bool HasNotificationWithEqualKeyProperties(Notification templateNotification, bool onlyUpdated) =>
        (onlyUpdated ? TemplateNotifications : Newest).Exists(its => AreEqualByKeyProperties(its, templateNotification));

    public void AddOrUpdate(Notification templateNotification, Action<bool>? completion)
    {
        var isNew = templateNotification.Id == 0;
        var index = isNew
            ? Newest.FindIndex(its => AreEqualByKeyProperties(its, templateNotification))
            : Newest.FindIndex(its => its.Id == templateNotification.Id);
        if (!IsLoaded || templateNotification.ObjectKey == null || isNew == (index >= 0))
        {
            completion?.Invoke(false);
            return;
        }

        // A row of the list comes with the moment of its next pass.
        var template = templateNotification.At(new(TemplateJd, templateNotification.Param));
        List<Notification> changed = [.. Newest];
        if (isNew)
        {
            template.Id = TakeId();
            changed.Add(template);
        }
        else
        {
            changed[index] = template;
        }

        Update(changed, completion);
    }

    public void Remove(Notification templateNotification, Action<bool>? completion)
    {
        List<Notification> rest = [.. Newest.Where(its => its.Id != templateNotification.Id)];
        if (IsLoaded && rest.Count < Newest.Count)
            Update(rest, completion);
        else
            completion?.Invoke(false);
    }

    public void Clear(Action<bool>? completion) => Update([], completion);

    public void UpdateNotifications(Action<bool>? completion) => Update(Newest, completion);

    public void Dispose()
    {
        _isDisposed = true;
        _objects?.ObjectsUpdated -= OnObjectsUpdated;
        _objects?.SatellitesLoader?.CategoryUpdated -= OnElementsUpdated;
        _updates?.HourPassed -= OnHourPassed;
        _updates?.ClockSetBack -= OnHourPassed;
        if (LocationManager.HasInstance)
            LocationManager.Instance?.OnLocationUpdated -= OnLocationUpdated;
    }

    /// <summary>All places of the device count as one.</summary>
    private static bool AreEqualByKeyProperties(Notification a, Notification b) => ReferenceEquals(a, b)
        || (a.ObjectKey != null && a.ObjectKey == b.ObjectKey && Math.Round(a.AlertTime) == Math.Round(b.AlertTime) && a.Location?.Kind == b.Location?.Kind
            && (a.Location?.Kind == Location.Type.GPS || LocationHelper.AreNear(a.Location, b.Location)));

    private void Update(List<Notification> templates, Action<bool>? completion)
    {
        if (!IsLoaded)
        {
            completion?.Invoke(false);
            return;
        }

        // The program may end before the passes are worked out: then the next start does it.
        if (!ReferenceEquals(templates, Newest))
            SaveTemplates(templates);
        if (TemplateNotificationsForUpdate == null)
        {
            TemplateNotificationsForUpdate = templates;
            _updateCompletion += completion;
            Recalculate(templates, isDone => Finish(templates, isDone));
        }
        else if (ReferenceEquals(templates, TemplateNotificationsForUpdate) && _nextUpdateCompletion == null)
        {
            _updateCompletion += completion;
        }
        else
        {
            TemplateNotificationsForUpdate = templates;
            _nextUpdateCompletion += completion ?? (static _ => { });
        }
    }

    private void Finish(List<Notification> templates, bool isDone)
    {
        Reschedule();
        var (newest, completion, next) = (Newest, _updateCompletion, _nextUpdateCompletion);
        var isOutdated = !ReferenceEquals(newest, templates) || _isChangedMeanwhile;
        (TemplateNotificationsForUpdate, _updateCompletion, _nextUpdateCompletion, _isChangedMeanwhile) = (null, null, null, false);
        if (isOutdated)
            Update(newest, next);
        completion?.Invoke(isDone);
    }

    private void Follow()
    {
        _objects?.ObjectsUpdated += OnObjectsUpdated;
        _objects?.SatellitesLoader?.CategoryUpdated += OnElementsUpdated;

        // A program may run for weeks.
        _updates?.HourPassed += OnHourPassed;
        _updates?.ClockSetBack += OnHourPassed;
        _lastPlace = LocationManager.Instance?.CurrentLocation;
        LocationManager.Instance?.OnLocationUpdated += OnLocationUpdated;
    }

    private void OnHourPassed() => UpdateNotifications(null);

    private void OnObjectsUpdated(SkyObjectType type, IEnumerable<SkyObject>? objects)
    {
        foreach (var template in Newest)
            template.FindSubject(null, _objects);
        UpdateWhatIsOld();
    }

    private void OnElementsUpdated(Category category) => UpdateWhatIsOld();

    private void OnLocationUpdated(Location place)
    {
        if (LocationHelper.AreNear(_lastPlace, place))
            return;
        _lastPlace = place;
        UpdateWhatIsOld(isMoved: true);
    }

    private void UpdateWhatIsOld(bool isMoved = false)
    {
        if (!isMoved && !Newest.Exists(HasOtherElements))
            return;
        if (TemplateNotificationsForUpdate != null)
            _isChangedMeanwhile = true;
        else
            UpdateNotifications(null);
    }
}
