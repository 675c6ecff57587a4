using Ostrel.NoctovaPro.Notifications;
using Ostrel.Service;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Reminders of every pass over Greenwich, with the elements that the catalogue is shipped with.</summary>
public sealed class PassReminderTests : IDisposable
{
    private static readonly AstronomyTimeZoneInfo _london = AstronomyTimeZoneInfo.FindSystemTimeZoneById("Europe/London");
    private static readonly (SkyObjectType, int) _station = (SkyObjectType.Satellite, 25544), _venus = (SkyObjectType.Planet, 2),
        _saturn = (SkyObjectType.Planet, 6);

    private readonly Observatory _sky = new();
    private readonly LogLines _log = new();
    private readonly Reminders _reminders = new();
    private readonly UpdateManager _updates;
    private Registry _objects;
    private SkyObjectAutoNotificationProvider _passes;

    public PassReminderTests()
    {
        WallClock.Utc = new(2026, 11, 24, 12, 0, 0, DateTimeKind.Utc);
        ServiceInitializer.RegisterInstance<INotificationProvider>(_reminders);
        ServiceInitializer.RegisterInstance<IUpdateManager>(_updates = new SceneObject("updates").Add<UpdateManager>());
        (_objects, _passes) = Start();
    }

    public void Dispose()
    {
        _passes.Dispose();
        _log.Dispose();
        _sky.Dispose();
    }

    [Fact]
    public void Every_visible_pass_is_told_and_the_last_one_asks_to_look_in()
    {
        Assert.True(Add(_station));
        Assert.Equal((16, "2026-11-24 16:16", "2026-11-24 17:53"), (_reminders.All.Count, Told(0), Told(1)));
        Observatory.AssertTimes("2026-12-01 17:38", Observatory.Text(_reminders.All[^1].Param.Jd)[..16]);
        Assert.Equal([_reminders.All[^1]], _reminders.All.Where(static it => it.HasOpenAppMessage));

        // The same once more is refused, a new name makes only texts anew.
        Assert.False(Add(_station));
        var renamed = _passes.TemplateNotifications[0].At(_reminders.All[0].Param);
        renamed.Name = "Look up";
        Assert.True(Done(done => _passes.AddOrUpdate(renamed, done)));
        Assert.Equal((16, "Look up", "Look up"), (_reminders.All.Count, _reminders.All[0].Name, Assert.Single(_passes.TemplateNotifications).Name));
        Assert.True(Done(done => _passes.Remove(_passes.TemplateNotifications[0], done)));
        Assert.Empty(_reminders.All);

        string Told(int index) => $"{_reminders.All[index].FireDate:yyyy-MM-dd HH:mm}";
    }

    /// <summary>It rises at two in the afternoon and comes out some half an hour after sunset.</summary>
    [Fact]
    public void A_planet_that_rises_by_day_is_told_for_nightfall()
    {
        Assert.True(Add(_saturn));
        Assert.Equal(30, _reminders.All.Count, 1.0);
        Observatory.AssertTimes("2026-11-24 16:38", Observatory.Text(_reminders.All[0].Param.Jd)[..16]);
    }

    [Fact]
    public void However_many_reminders_stand_all_passes_are_told()
    {
        for (var i = 0; i < 60; i++)
            _reminders.All.Add(new("mine", new(Observatory.Jd("2027-03-01") + i, Observatory.Greenwich, _london)));
        Add(_station);
        Assert.Equal((16, 60), (_reminders.All.Count(static it => it.IsAutomatic), _reminders.All.Count(static it => !it.IsAutomatic)));
    }

    [Fact]
    public void What_is_asked_for_during_a_calculation_is_worked_out_once_after_it()
    {
        Assert.True(_sky.StepUntil(() => IsIdle));
        var answers = new List<bool>();
        foreach (var lead in new[] { 10, 20, 30, 40 })
            _passes.AddOrUpdate(Template(_station, lead), answers.Add);
        Assert.True(_sky.StepUntil(() => answers.Count == 4));
        Assert.Equal(4, _passes.TemplateNotifications.Count);
        Assert.Equal(2, _log.All.Count(static line => line.Contains("RescheduleNotifications")));
    }

    /// <summary>As they come once a day from a list, with the program open.</summary>
    [Fact]
    public void Old_elements_give_no_passes_until_new_ones_come()
    {
        Add(_station);
        WallClock.Utc = WallClock.Utc.AddDays(30);
        Restart();
        Assert.Equal((1, 0), (_passes.ActualNotifications.Count, _reminders.All.Count));

        var station = _objects.SkyObject<Satellite>(SkyObjectType.Satellite, 25544)!;
        var (line1, line2) = (Later(station.Tle1), station.Tle2);
        _objects.Merge(SatelliteFactory.Create(new() { Id = 25544, NoradId = "25544", Tle = new(line1, line2, null, null) }, _objects.Earth!));
        Assert.True(_sky.StepUntil(() => _reminders.All.Count > 0));
        Assert.All(_reminders.All, static it => Assert.True(it.FireDate > WallClock.Utc));

        // A day of the year 30 days on, in the year's second half.
        string Later(string line)
        {
            var day = double.Parse(line.AsSpan(20, 12), System.Globalization.CultureInfo.InvariantCulture) + 30;
            var changed = line[..20] + day.ToString("000.00000000", System.Globalization.CultureInfo.InvariantCulture) + line[32..68];
            return changed + (changed.Sum(static sign => sign == '-' ? 1 : char.IsDigit(sign) ? sign - '0' : 0) % 10);
        }
    }

    [Fact]
    public void Patterns_outlive_a_restart_also_for_an_object_that_nobody_knows_then()
    {
        Add(_venus);
        Add(_station);
        var before = _reminders.All.ConvertAll(static it => it.Param.Jd);
        for (var i = 0; i < 3; i++)
            Restart(isStationKnown: false);
        Assert.Equal(before, _reminders.All.ConvertAll(static it => it.Param.Jd));
        Assert.Equal([("Venus", -1), ("ISS", -2)], _passes.TemplateNotifications.Select(static it => (it.ObjectName!, it.Id)));
        Assert.Equal(2, _passes.ActualNotifications.Count);
        Restart();
        Assert.NotNull(_passes.TemplateNotifications[1].ConnectedObject);
        Assert.Equal(before.Count, _reminders.All.Count);
    }

    [Fact]
    public void What_only_a_newer_version_understands_stays_among_the_patterns_as_it_was_written()
    {
        const string Newer = """{"UserInfo":{"Name":"Every new moon","Phases":[0,0.5]},"Id":-9,"Until":null}""";
        var key = typeof(SkyObjectAutoNotificationProvider).FullName + ".SkyObjects";
        Add(_venus);
        PreferencesEx.SetString(key, PreferencesEx.GetString(key).Replace("[{", $"[{Newer},{{", StringComparison.Ordinal));
        for (var i = 0; i < 2; i++)
        {
            Restart();
            Assert.Equal("Venus", Assert.Single(_passes.TemplateNotifications).ObjectName);
            Assert.True(Done(done => _passes.Remove(_passes.TemplateNotifications[0], done)));
            Assert.Equal($"[{Newer}]", PreferencesEx.GetString(key));
            Add(_venus);
        }
    }

    /// <summary>The user has been told that it is saved, and goes.</summary>
    [Fact]
    public void What_was_asked_for_last_is_worked_out_at_the_next_start()
    {
        Add(_venus);
        _passes.AddOrUpdate(Template(_station, 30), null);
        _passes.AddOrUpdate(Template(_station, 60), null);
        Restart();
        Assert.Equal([30, 30, 60], _passes.TemplateNotifications.Select(static it => it.AlertTime));
        Assert.All(_passes.ActualNotifications, static it => Assert.NotEmpty(it.Notifications));
    }

    [Fact]
    public void A_new_version_works_the_passes_out_anew()
    {
        Add(_venus);
        File.WriteAllText(Path.Combine(Paths.TemporaryCachePath, "SkyObjectAutoNotifications", "-1.json"), "[]");
        Restart();
        Assert.Empty(_reminders.All);
        PreferencesEx.SetString(typeof(SkyObjectAutoNotificationProvider).FullName + ".Version", "0.1.0");
        Restart();
        Assert.NotEmpty(_reminders.All);
    }

    [Fact]
    public void A_program_that_runs_for_weeks_goes_on_with_the_next_passes()
    {
        Add(_venus);
        var last = _reminders.All[^1].Param.Jd;
        for (var day = 0; day < 16; day++)
        {
            _sky.Stage.Step(1, 86400);
            Assert.True(_sky.StepUntil(() => IsIdle));
        }

        Assert.Equal(last + 15, _reminders.All[^1].Param.Jd, 1.0);
    }

    [Fact]
    public void A_clock_that_ran_ahead_costs_no_pass()
    {
        Add(_venus);
        var (first, right) = (_reminders.All[0].Param.Jd, WallClock.Utc);
        WallClock.Utc = right.AddDays(2);
        _sky.Stage.Step(5);
        Assert.True(_sky.StepUntil(() => IsIdle));
        Assert.Equal(first + 2, _reminders.All[0].Param.Jd, 0.1);
        WallClock.Utc = right;
        _sky.Stage.Step();
        Assert.True(_sky.StepUntil(() => IsIdle));
        Assert.Equal(first, _reminders.All[0].Param.Jd);
    }

    [Fact]
    public void Those_over_the_machine_follow_it_and_those_over_a_place_stay()
    {
        Stand(51.48);
        Assert.True(_sky.StepUntil(() => IsIdle));
        var here = _passes.CreateTemplateNotification(_venus, LocationManager.Instance!.CurrentLocation, _london)!;
        Assert.True(Done(done => _passes.AddOrUpdate(here, done)));
        Add(_venus);
        var (moved, kept) = (_passes.ActualNotifications[0].Notifications, _passes.ActualNotifications[1].Notifications);

        // 4 km, and 8.
        Stand(51.52);
        _sky.Stage.Step(5);
        Assert.Equal(51.48, _passes.TemplateNotifications[0].Location!.Latitude);
        Stand(51.59);
        Assert.True(_sky.StepUntil(() => IsIdle && _passes.TemplateNotifications[0].Location!.Latitude == 51.59));
        Assert.Same(kept, _passes.ActualNotifications.Single(static it => it.Template.Id == -2).Notifications);
        Assert.NotEqual(
            moved.Select(static it => it.FireDate),
            _passes.ActualNotifications.Single(static it => it.Template.Id == -1).Notifications.Select(static it => it.FireDate));

        void Stand(double latitude)
        {
            File.WriteAllText(Path.Combine(Paths.PersistentDataPath, "position.txt"), FormattableString.Invariant($"{latitude} 0 50"));
            LocationManager.Instance!.RequestLocation(userRequest: true);
            Assert.True(_sky.StepUntil(() => LocationManager.Instance.CurrentLocation?.Latitude == latitude));
        }
    }

    private bool IsIdle => _passes.IsLoaded && _passes.TemplateNotificationsForUpdate == null;

    private static Notification Template((SkyObjectType, int) key, double lead) => new(ServiceInitializer.Instance<ISkyObjectAutoNotificationProvider>()!
        .CreateTemplateNotification(key, Observatory.Greenwich, _london)!, lead);

    private static (Registry, SkyObjectAutoNotificationProvider) Start(bool isStationKnown = true)
    {
        var objects = new Registry(isStationKnown);
        ServiceInitializer.RegisterInstance<IObjects>(objects);
        var passes = new SkyObjectAutoNotificationProvider();
        ServiceInitializer.RegisterInstance<ISkyObjectAutoNotificationProvider>(passes);
        return (objects, passes);
    }

    private void Restart(bool isStationKnown = true)
    {
        _passes.Dispose();
        ServiceInitializer.UnregisterInstance(_passes);
        ServiceInitializer.UnregisterInstance<IObjects>(_objects);
        _reminders.All.Clear();
        (_objects, _passes) = Start(isStationKnown);
        Assert.True(_sky.StepUntil(() => IsIdle));
    }

    private bool Add((SkyObjectType, int) key)
    {
        Assert.True(_sky.StepUntil(() => IsIdle));
        return Done(done => _passes.AddOrUpdate(Template(key, 30), done));
    }

    private bool Done(Action<Action<bool>> work)
    {
        bool? answer = null;
        work(done => answer = done);
        Assert.True(_sky.StepUntil(() => answer != null));
        return answer!.Value;
    }

    private sealed class Registry : SimpleObjects
    {
        public Registry(bool isStationKnown)
        {
            Initialize();
            var cache = new SkyObjectCache();
            foreach (var key in isStationKnown ? new[] { _venus, _saturn, _station } : [_venus, _saturn])
                Tables[key.Item1][key.Item2] = cache.Get(key)!;
            SatellitesLoader = new SatelliteLoader { ParentObject = Earth, Satellites = Tables[SkyObjectType.Satellite] };
        }
    }

    private sealed class Reminders : INotificationProvider
    {
        public event Action<Notification>? EventNotificationReceived { add { } remove { } }

        public List<Notification> All { get; } = [];
        public Notification[] Notifications => [.. All];
        public Task<bool> Saved => Task.FromResult(true);
        public Notification? PreparedNotification => null;
        public void PrepareNotification(SkyObject obj, SkyParams param, NotificationType type) { }
        public void PrepareNotification(CalendarEvent calendarEvent, SkyParams param) { }
        public void Add(Notification notification) => All.Add(notification);
        public void Remove(Notification notification) => All.Remove(notification);

        public void RemoveAndAdd(List<Notification>? notificationsToRemove, List<Notification>? notificationsToAdd)
        {
            notificationsToRemove?.ForEach(it => All.Remove(it));
            All.AddRange(notificationsToAdd ?? []);
        }

        public void Update(Notification notification) { }
        public bool HasNotification(Notification notification) => All.Contains(notification);
        public void SelectNotification(Notification notification) { }
    }
}
