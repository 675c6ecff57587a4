using System.Collections;
using Ostrel.NoctovaPro.Notifications;
using Ostrel.Service;
using Ostrel.Service.Notification;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What the desktop has still to show, after each change and each start.</summary>
public sealed class NotificationProviderTests : IDisposable
{
    private static readonly Location _greenwich = new(7, "Greenwich", "greenwich", "Europe/London", "GB", 51.48, 0, 50);
    private static readonly CalendarEvent _eclipse = new("TotalSolarEclipse-0-2027-08-02", CalendarEventType.TotalSolarEclipse, 2461619, 2461620, null);

    private readonly Stage _stage = new(draw: false);
    private NotificationProvider _reminders;

    public NotificationProviderTests()
    {
        Dispatcher.Instance!.Ensure();
        _reminders = new();
    }

    private static IEnumerable<string?> Titles =>
        NotificationScript.Instance!.ScheduledLocalNotifications.OrderBy(static it => it.FireDate).Select(static it => it.Title);

    public void Dispose()
    {
        _reminders.Dispose();
        _stage.Dispose();
    }

    [Fact]
    public void Of_two_for_the_same_event_only_the_edited_one_changes()
    {
        var (first, second) = (On(1), On(2));
        _reminders.Add(first);
        _reminders.Add(second);
        _reminders.Add(On(2));
        Assert.Equal(["day 1", "day 2"], Titles);
        var ids = Ids();

        (second.Name, second.AlertTime) = ("again", 60);
        _reminders.Update(second);
        Assert.Equal(["day 1", "again"], Titles);
        Assert.Equal(ids[0], Ids()[0]);

        // Known by its number after a restart, though its time has changed.
        Restart();
        var (copy, other) = (new Notification(_reminders.Notifications[1], 90) { Id = _reminders.Notifications[1].Id, Name = "third" }, On(9));
        _reminders.Update(copy);
        Assert.Equal(["day 1", "third"], Titles);
        other.ConnectedEvent = null;
        _reminders.Update(other);
        Assert.Equal(["day 1", "third"], Titles);

        int[] Ids() => [.. NotificationScript.Instance!.ScheduledLocalNotifications.Select(static it => it.Id).Order()];
    }

    [Fact]
    public void After_a_start_they_speak_the_language_of_today()
    {
        _reminders.Add(On(200));
        Assert.Equal("Jul 20, 2026, 12:00, Greenwich, United Kingdom", Text());
        Localization.ActiveLanguage = "de";
        Restart();
        Assert.True(_stage.StepUntil(() => Text() == "20. Juli 2026, 12:00, Greenwich, Vereinigtes Königreich"), Text());

        static string? Text() => NotificationScript.Instance!.ScheduledLocalNotifications.Single().AlertBody;
    }

    [Fact]
    public void After_a_start_their_city_is_called_as_on_the_main_screen()
    {
        var munich = LocationsDB.Instance.GetLocations("en")!.First(static city => city.Name == "Munich");
        _reminders.Add(new("there", new(On(200).Param.Jd, munich, On(200).Param.TimeZone)));
        Localization.ActiveLanguage = "de";
        Restart();
        Assert.Equal(("München", munich), (_reminders.Notifications.Single().Location!.Name, _reminders.Notifications.Single().Location!));
    }

    [Fact]
    public void A_clock_that_ran_ahead_leaves_the_list_as_it_was()
    {
        _reminders.Add(On(1));
        _reminders.Add(On(2));
        var right = WallClock.Utc;
        WallClock.Utc += TimeSpan.FromDays(500);
        _stage.Step();
        Restart();
        Assert.Equal([true, true], _reminders.Notifications.Select(static it => it.IsMissed));
        _reminders.Remove(_reminders.Notifications[1]);
        WallClock.Utc = right;
        Restart();
        Assert.Equal(("day 1", false), (Assert.Single(_reminders.Notifications).Name, _reminders.Notifications[0].IsMissed));
        Assert.Equal(["day 1"], Titles);
    }

    /// <summary>A pass that seemed to be over, and a reminder that was told too early. The clock is set between two frames, or within one.</summary>
    [Theory]
    [InlineData(true, 3, false)]
    [InlineData(false, 1.6, false)]
    [InlineData(false, 1.6, true)]
    public void A_clock_that_is_set_right_brings_back_what_was_told_or_given_up(bool isPass, double daysAhead, bool isInFrame)
    {
        ServiceInitializer.RegisterInstance<IUpdateManager>(new SceneObject("updates").Add<UpdateManager>());
        Restart();
        // Past the new start's own look at its texts.
        _stage.Step(100, 0.1);
        var pass = On(1);
        pass.IsAutomatic = isPass;
        _reminders.Add(pass);
        _stage.Step();
        var right = WallClock.Utc;
        WallClock.Utc += TimeSpan.FromDays(daysAhead);
        _stage.Step();
        Assert.Empty(Titles);
        Assert.Empty(_reminders.Notifications);
        if (isInFrame)
            Dispatcher.Add(SetRight());
        else
            WallClock.Utc = right;
        _stage.Step(100, 0.1);
        _reminders.Add(On(2));
        Assert.Equal(["day 1", "day 2"], _reminders.Notifications.Select(static it => it.Name));
        Assert.Equal(["day 1", "day 2"], Titles);

        // Between the hooks that tell what is due and those that look at the clock.
        IEnumerator SetRight()
        {
            yield return null;
            WallClock.Utc = right;
        }
    }

    [Fact]
    public void What_only_another_version_understands_is_still_to_come()
    {
        NotificationScript.Instance!.ScheduleLocalNotifications([new(WallClock.Utc.AddDays(3), "text", "unknown", new() { ["Name"] = "unknown" })]);
        Restart();
        _reminders.Add(On(1));
        Assert.Equal(["day 1", "unknown"], Titles);
    }

    [Fact]
    public void Whoever_takes_back_a_pass_leaves_the_users_own_reminder_of_it()
    {
        _reminders.Add(On(1));
        var pass = On(1);
        pass.IsAutomatic = true;
        _reminders.RemoveAndAdd([pass], null);
        Assert.Single(_reminders.Notifications);
    }

    [Fact]
    public void What_has_passed_is_gone()
    {
        _reminders.Add(On(1));
        _reminders.Add(On(2));
        _stage.Step(1, 86460);
        Assert.Equal("day 2", Assert.Single(_reminders.Notifications).Name);
        _reminders.Remove(_reminders.Notifications[0]);
        Assert.Empty(Titles);
    }

    /// <summary>The list and the desktop agree to the second.</summary>
    [Fact]
    public void It_stands_in_the_list_until_it_is_told()
    {
        var reminder = On(1);
        reminder.Param = new(reminder.Param.Jd + (41 / 86400.0), reminder.Param);
        _reminders.Add(reminder);
        WallClock.Utc = reminder.FireDate!.Value.AddSeconds(-1);
        _stage.Step();
        Assert.Equal((1, 1), (_reminders.Notifications.Length, Titles.Count()));
        WallClock.Utc = reminder.FireDate.Value;
        Assert.Single(_reminders.Notifications);
        _stage.Step(1, 1);
        Assert.Equal((0, 0), (_reminders.Notifications.Length, Titles.Count()));
    }

    private static Notification On(int day) => new($"day {day}",
        new(TimeUtils.StartOfDay(2026, 1, 1, AstronomyTimeZoneInfo.Utc) + 0.5 + day, _greenwich, AstronomyTimeZoneInfo.Utc),
        _eclipse, NotificationType.Event)
    { AlertTime = 1440 * Math.Min(1, day / 100) };

    private void Restart()
    {
        _reminders.Dispose();
        _reminders = new();
    }
}
