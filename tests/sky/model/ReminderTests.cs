/*
 * Turns reminders into local messages and back, and checks their texts, their equality and what
 * survives the trip. At makes each moment from a UTC text, seen from Greenwich with London's
 * clock, so the computer's own zone doesn't matter. A reminder goes out through Local or UserInfo
 * and returns through FromLocal or FromUserInfo. A subject that can't be found on return is kept
 * by its keys until FindSubject connects it; Sky plays both registry and calendar for that.
 */
using System.Numerics;
using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What a reminder says, what it is the same as, and what is left of it after a restart.</summary>
public sealed class ReminderTests : IDisposable
{
    private static readonly AstronomyTimeZoneInfo _london = AstronomyTimeZoneInfo.FindSystemTimeZoneById("Europe/London");
    private static readonly Location _greenwich = new(7, "Greenwich", "greenwich", "Europe/London", "GB", 51.48, 0, 50);

    private readonly Stage _stage = new(draw: false);
    private readonly Sky _sky = new();

    public ReminderTests() => Dispatcher.Instance!.Ensure();

    public void Dispose() => _stage.Dispose();

    /// <summary>With the texts that the desktop shows, whatever zone the computer has.</summary>
    [Theory]
    [InlineData("2027-08-02 08:03:41", 30, "2027-08-02 07:33:00", "9:03, Greenwich, United Kingdom")]
    [InlineData("2027-03-27 00:08", 30, "2027-03-26 23:38:00", "Mar 27, 2027, 0:08, Greenwich, United Kingdom")]
    public void A_message_tells_the_time_there_and_the_day_unless_it_is_the_same(string moment, double lead, string told, string text)
    {
        // 08:03:41 less 30 minutes is 07:33:41, and the seconds are dropped. London has summer
        // time in August, hence 9:03. In the second case the message comes on 26 March for a
        // moment on the 27th, so the text names the day.
        var reminder = new Notification(new("Moon <3 & %{RT_TIME}", At(moment)), lead);
        var message = reminder.Local(reminder.FireDate!.Value);
        // The signs in the title look like markup and a placeholder, and must come through
        // unchanged.
        Assert.Equal((told, "Moon <3 & %{RT_TIME}", text), ($"{message.FireDate:yyyy-MM-dd HH:mm:ss}", message.Title, message.AlertBody));
        reminder.HasOpenAppMessage = true;
        Assert.StartsWith(text + "\n", reminder.Local(message.FireDate).AlertBody);
    }

    [Fact]
    public void It_comes_back_whole_and_asks_for_the_same_message()
    {
        // One reminder for each kind of subject: a direction, a body and a calendar event.
        // Optional values such as the sound, the alert time and a place of its own are set on
        // some, so that losing one in storage shows.
        foreach (var reminder in new Notification[]
        {
            new("a direction", At("2027-08-02 08:03"), new Vector2(5.1f, -20.3f), 0.7f) { IsCustomSound = true },
            new("Mars", new(2461619.8358217594, new(10.123456789, 20, 30, "Asia/Tokyo", Location.Type.GPS), null),
                _sky.SkyObject(SkyObjectType.Planet, 3), NotificationType.Object_Set) { IsEdited = true, AlertTime = 7.5 },
            new("an eclipse", At("2027-08-02 08:03"), Sky.Eclipse, _sky.Sun, NotificationType.Event),
        })
        {
            var message = reminder.Local(reminder.FireDate!.Value);
            // The id travels with the message and not with the reminder's own data, so it is set
            // here to be found again.
            message.Id = 5;
            var back = Notification.FromLocal(message, _sky, _sky)!;
            Assert.Equal((reminder, 5, false), (back, back.Id, back.CreatedInCurrentSession));
            // Equality passes over the title and the seconds, as a test below shows, so the stored
            // data is compared as well.
            Assert.Equal(reminder.UserInfo, back.UserInfo);
            Assert.Equal((reminder.FireDate, reminder.ConnectedEvent), (back.FireDate, back.ConnectedEvent));
        }
    }

    /// <summary>Without a network some objects are unknown, and after an update some events.</summary>
    [Fact]
    public void A_subject_that_is_unknown_now_isnt_lost()
    {
        var info = new Notification("x", At("2027-08-02 08:03"), Sky.Eclipse, _sky.Sun, NotificationType.Event).UserInfo;
        // Each round reads without any source of objects or events and writes out what it has
        // read. A name or key that is dropped because its subject is unknown would be gone after
        // the first round.
        for (var start = 0; start < 10; start++)
            info = Notification.FromUserInfo(Notification.Untyped(info), null, null)!.UserInfo;
        var reminder = Notification.FromUserInfo(Notification.Untyped(info), null, null)!;
        Assert.Equal(((SkyObjectType.Planet, 0), "Sun", Sky.Eclipse.Id), (reminder.ObjectKey, reminder.ObjectName, reminder.EventKey));
        // True says that something was connected. The second call finds nothing left to do and
        // returns false.
        Assert.True(reminder.FindSubject(_sky, _sky));
        Assert.Equal((_sky.Sun, Sky.Eclipse), (reminder.ConnectedObject, reminder.ConnectedEvent));
        Assert.False(reminder.FindSubject(_sky, _sky));
    }

    [Theory]
    [InlineData("Jd", null)]
    [InlineData("Jd", "0")]
    [InlineData("Jd", "soon")]
    [InlineData("Jd", "1e99")]
    [InlineData("Location", "{}")]
    [InlineData("TimeZone", "Moon/Tycho")]
    [InlineData("RaDecScale", null)]
    public void What_is_no_reminder_is_refused(string key, string? value)
    {
        var info = Notification.Untyped(new Notification("x", At("2027-08-02 08:03")).UserInfo);
        // The untouched data must be accepted first, so that the refusal below is due to the one
        // changed key.
        Assert.NotNull(Notification.FromUserInfo(info, null, null));
        info[key] = value;
        Assert.Null(Notification.FromUserInfo(info, null, null));
    }

    /// <summary>On 31 October 2027 the clocks of London show half past one twice.</summary>
    [Theory]
    [InlineData("2027-10-31 00:30:00", 30, "2027-10-31 00:30:59", 30, true)]
    [InlineData("2027-10-31 00:30:00", 30, "2027-10-31 00:31:01", 30, false)]
    [InlineData("2027-10-31 00:30:00", 30, "2027-10-31 01:30:00", 30, false)]
    [InlineData("2027-10-31 00:30:00", 30, "2027-10-31 00:30:00", 31, false)]
    public void The_same_minute_and_lead_time_make_two_equal(string one, double lead, string other, double otherLead, bool isEqual)
    {
        // The titles differ, and 23.99 and 0.01 lie 0.02 apart across the wrap at 24; neither may
        // count. What decides is the minute and the lead time. 00:30 and 01:30 UTC both read 1:30
        // in London that night and are still two moments.
        var (a, b) = (new Notification("a", At(one), new Vector2(23.99f, 5), 1), new Notification("b", At(other), new Vector2(0.01f, 5), 1));
        Assert.Equal(isEqual, new Notification(a, lead).Equals(new Notification(b, otherLead)));
    }

    /// <summary>In New York one o'clock comes twice on 7 November 2027, and two o'clock once.</summary>
    [Theory]
    [InlineData("2027-11-07 06:30", 30, "1:00")]
    [InlineData("2027-11-07 06:30", 31, "1:59")]
    [InlineData("2027-03-14 07:30", 30, "3:00")]
    public void At_the_moment_when_clocks_change_it_tells_the_new_hour(string moment, double lead, string expected)
    {
        // The zone given here wins over that of the place. 06:30 UTC less 30 minutes is 06:00, the
        // instant when New York goes back from 2:00 to 1:00; one minute earlier it is still 1:59.
        // In March 07:00 UTC is the instant when 2:00 becomes 3:00.
        var reminder = new Notification("x", new(At(moment).Jd, _greenwich, AstronomyTimeZoneInfo.FindSystemTimeZoneById("America/New_York")));
        Assert.StartsWith(expected, reminder.FormatTime(lead, comment: false));
    }

    /// <summary>
    /// A text without a zone counts as UTC; without AssumeUniversal it would be read in the
    /// computer's zone.
    /// </summary>
    private static SkyParams At(string utc) => new(AstroDate.Convert(DateTime.Parse(utc, System.Globalization.CultureInfo.InvariantCulture,
        System.Globalization.DateTimeStyles.AssumeUniversal | System.Globalization.DateTimeStyles.AdjustToUniversal))!.Value.Jd, _greenwich, _london);

    private sealed class Sky : SimpleObjects, ICalendarDataProvider
    {
        /// <summary>
        /// The two days run from noon on 1 August to noon on 2 August UT, since Julian days begin
        /// at noon; 08:03 on the 2nd is 2461619.84.
        /// </summary>
        public static readonly CalendarEvent Eclipse = new("TotalSolarEclipse-0-2027-08-02", CalendarEventType.TotalSolarEclipse, 2461619, 2461620, null);

        public Sky()
        {
            // The provider must be registered before Initialize, which builds the bodies.
            ServiceInitializer.RegisterInstance(new SkyObjectsDataProvider());
            Initialize();
        }

        public event CalendarDataUpdatedEventHandler? CalendarDataUpdated { add { } remove { } }
        public AstronomyTimeZoneInfo? TimeZone { get; set; }
        public void Update() { }
        public List<CalendarEvent> GetEvents() => [Eclipse];
        /// <summary>
        /// Any other id gives null, as for an event that an update has removed.
        /// </summary>
        public CalendarEvent? GetEvent(string? id) => id == Eclipse.Id ? Eclipse : null;
        public List<CalendarEvent> GetEvents(double jd, bool startDuringPeriod) => [];
        public List<CalendarEvent> GetEvents(double jd, double jdPeriod, bool startDuringPeriod) => [];
        public List<CalendarEvent> GetEvents(CalendarEventObject? eventObject, double jd, double jdPeriod, bool startDuringPeriod) => [];
    }
}
