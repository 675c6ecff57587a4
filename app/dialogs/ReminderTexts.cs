using Ostrel.NoctovaPro.Notifications;
using Ostrel.NoctovaPro.UI.Appearances;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>What a reminder is about, in words.</summary>
public static class ReminderTexts
{
    /// <summary>For one without a subject.</summary>
    public const string None = "-";

    private const string Names = "REMINDER_ALERT_";
    private const string InfoTags = "infotags";

    /// <summary>The event or the object.</summary>
    public static string FormatComment(this Notification reminder) => reminder.ConnectedEvent is { } its ? new DataFormatter(Info).FormatEventFullName(its)
        : reminder.ConnectedObject is { } about ? Title(about) : reminder.ObjectName ?? None;

    /// <summary>The same for the line above its name, which mustn't say the name once more.</summary>
    public static string FormatSubject(this Notification reminder)
    {
        if (reminder.NotSeenText() is { } isNotSeen)
            return isNotSeen;
        var comment = reminder.FormatComment();
        return comment == None ? reminder.FormatAltAzm()
            : comment != reminder.Name ? comment
            : reminder.ConnectedEvent is { } its ? its.GetRelatedSkyObjectTitles(new DataFormatter(Info))
            : reminder.ConnectedObject is { } about && Info is { } info ? about.Comment(info, header: false) ?? ""
            : "";
    }

    /// <summary>What a dialog tells of it below its name: the subject, unless the name says that already, and where it stands.</summary>
    /// <param name="reminder">It.</param>
    /// <param name="name">As the dialog has it.</param>
    /// <param name="place">In the sky; empty where nobody needs it.</param>
    public static (string Subject, string Place) FormatDetails(this Notification reminder, string? name, string place) =>
        reminder.FormatComment() is var comment && comment == None ? (place, "") : (reminder.IsNamedAfter(comment, name) ? "" : comment, place);

    /// <summary>That its event, or a satellite's pass, isn't seen from its place, in the words of the event's card; null for all else.</summary>
    public static string? NotSeenText(this Notification reminder)
    {
        if (reminder is not { IsAutomatic: false, Location: { } place } || ServiceInitializer.Instance<IObjects>() is not { Earth: { } earth } objects)
            return null;
        var navigator = new Navigator(new Observer(earth, place));
        return (reminder.ConnectedEvent is { } its ? !its.ConcernsOnlyEarth() && !EventsHere.Of(its, reminder.Param, navigator).IsSeen
            : Satellite.Of(reminder.ConnectedObject) is { } satellite && IsPassUnseen(satellite, reminder.Param, navigator, objects.Sun))
            ? Localization.Localize("EVENT_NOT_VISIBLE_IN_CURRENT_LOCATION") : null;
    }

    /// <summary>Where it stands at the moment, over the horizon of its place. Empty for a subject that the sky lacks.</summary>
    /// <remarks>
    /// Old elements lead nowhere: of a satellite with such that is said, as of an event that isn't seen from there. A direction needs no seconds, least of
    /// all near north.
    /// </remarks>
    public static string FormatAltAzm(this Notification reminder) => reminder.ConnectedObject?.PlaceKnown(reminder.Param.Jd) is { } known and not Known.Well
            ? Localization.Localize(known == Known.Roughly ? "PLACE_UNCERTAIN" : "ORBIT_OUT_OF_DATE")
        : reminder.NotSeenText() is { } isNotSeen ? isNotSeen
        : reminder.GetAltAzm() is var (altitude, azimuth)
        ? $"{Localization.Localize("ALT_TAG_NAME", InfoTags)} {FormatAltitude(altitude)}  "
            + $"{Localization.Localize("AZM_TAG_NAME", InfoTags)} {Math.Round(azimuth) % 360}°"
        : "";

    /// <summary>Rounded to minutes of arc, higher up to degrees. At the horizon, where passes begin, seconds of arc would be read as degrees.</summary>
    public static string FormatAltitude(double degrees)
    {
        const double AtHorizon = 10 / 60.0, HighUp = 10;
        var rounded = Math.Round(degrees * 60, MidpointRounding.AwayFromZero) / 60;
        return Math.Abs(degrees) < AtHorizon ? "0°"
            : FormatUtils.DegreeToStringShort(Math.Abs(rounded) < HighUp ? rounded : Math.Round(degrees, MidpointRounding.AwayFromZero), true, true);
    }

    /// <summary>The same in degrees; null for a subject that the sky lacks.</summary>
    public static (double Altitude, double Azimuth)? GetAltAzm(this Notification reminder)
    {
        if (reminder.Location is not { } place || ServiceInitializer.Instance<IObjects>() is not { Earth: { } earth } objects
            || reminder is { ConnectedObject: null, ConnectedEvent: null } and ({ ObjectKey: not null } or { EventKey: not null }))
            return null;
        var (navigator, jd) = (new Navigator(new Observer(earth, place)), reminder.Param.Jd);
        return (reminder.ConnectedObject ?? reminder.ConnectedEvent?.BrightestObject(objects, reminder.Param, navigator)) is { } about
            ? (about.GetAltitude(jd, navigator), about.GetAzimuth(jd, navigator))
            : PlaceOf(SkyUtils.RaDecToWorld(reminder.RaDec.X, reminder.RaDec.Y), jd, navigator);
    }

    /// <summary>Whether nobody knows if there are passes: its elements are out of date.</summary>
    public static bool LacksPasses(this Notification reminder) => reminder.ConnectedObject?.PlaceKnown(TimeUtils.GetNowJD()) != Known.Well;

    /// <summary>What a new reminder is called until the user calls it otherwise.</summary>
    public static string DefaultName(Notification reminder)
    {
        if (reminder.IsAutomatic)
            return Named("PASSES");
        return reminder.Type switch
        {
            NotificationType.Default => SkyCaptions(),
            NotificationType.Event => reminder.ConnectedEvent is { } its ? new DataFormatter(Info).FormatEventFullName(its) : "",
            NotificationType.Object_Custom => Named("CUSTOM_EVENT"),
            NotificationType.Object_Rise => Named(IsHighUp() ? "VISIBLE_TONIGHT_VISIBILITY_START" : "RISE_OF"),
            NotificationType.Object_Set => Named(IsHighUp() ? "VISIBLE_TONIGHT_VISIBILITY_END" : "SET_OF"),
            NotificationType.Object_Max => Named("CULMINATION_OF"),
            NotificationType.VisibleTonightVisibilityStart => Named("VISIBLE_TONIGHT_VISIBILITY_START"),
            NotificationType.VisibleTonightVisibilityEnd => Named("VISIBLE_TONIGHT_VISIBILITY_END"),
            NotificationType.FirstTotalDarknessStart => Text("FIRST_TOTAL_DARKNESS_START"),
            NotificationType.FirstTotalDarknessEnd => Text("FIRST_TOTAL_DARKNESS_END"),
            NotificationType.SecondTotalDarknessStart => Text("SECOND_TOTAL_DARKNESS_START"),
            NotificationType.SecondTotalDarknessEnd => Text("SECOND_TOTAL_DARKNESS_END"),
            NotificationType.CivilTwilightMorningStart => Text("CIVIL_TWILIGHT_MORNING_START"),
            NotificationType.CivilTwilightEveningEnd => Text("CIVIL_TWILIGHT_EVENING_END"),
            NotificationType.NauticalTwilightMorningStart => Text("NAUTICAL_TWILIGHT_MORNING_START"),
            NotificationType.NauticalTwilightEveningEnd => Text("NAUTICAL_TWILIGHT_EVENING_END"),
            NotificationType.AstronomicalTwilightMorningStart => Text("ASTRONOMICAL_TWILIGHT_MORNING_START"),
            NotificationType.AstronomicalTwilightEveningEnd => Text("ASTRONOMICAL_TWILIGHT_EVENING_END"),
            _ => "",
        };

        // A pass that is seen may begin or end at the Earth's shadow instead of the horizon.
        bool IsHighUp() => Satellite.Of(reminder.ConnectedObject) != null && reminder.GetAltAzm() is { Altitude: > 2 };

        string Named(string key) => reminder.ConnectedObject is { } about ? Text(key).Replace("%{RT_object}", Title(about), StringComparison.Ordinal) : "";
    }

    /// <summary>"Moon rises" says that it is about the Moon; "Marseille" says nothing of Mars.</summary>
    private static bool IsNamedAfter(this Notification reminder, string subject, string? name) =>
        name == subject || (name?.Contains(subject, StringComparison.Ordinal) == true && name == DefaultName(reminder));

    /// <summary>By the rule of the list of passes: in the Earth's shadow all the way, or by day. Between passes there is nothing to say.</summary>
    private static bool IsPassUnseen(Satellite satellite, SkyParams moment, Navigator navigator, SkyObject? sun)
    {
        // A pass under way is only found whole from before its rise.
        const double Before = 1 / 24.0;
        if (satellite.PlaceKnown(moment.Jd) != Known.Well)
            return false;
        var (passes, zone) = (new SatelliteAppearancesProvider(satellite, navigator, sun), moment.TimeZone ?? AstronomyTimeZoneInfo.Utc);
        return passes.AllAppearances(int.MaxValue, moment.Jd - Before, moment.Jd + SkyParams.Minute, zone)
            .Any(pass => pass.Rise - SkyParams.Minute < moment.Jd && (pass.Set == 0 || pass.Set + SkyParams.Minute > moment.Jd)
                && !passes.IsVisible(pass, zone));
    }

    private static (double Altitude, double Azimuth) PlaceOf(Vector3D direction, double jd, Navigator navigator) =>
        (SkyUtils.Altitude(direction, navigator.Up(jd)), MathEx.CircleRemainder(SkyUtils.Azimuth(direction, navigator.LookRotation(jd)), 360));

    private static ISkyObjectsInfoProvider? Info => ServiceInitializer.Instance<ISkyObjectsInfoProvider>();

    private static string Text(string key) => Localization.Localize(Names + key, "alerts");
    private static string Title(SkyObject about) => Info?.GetTitle((about.Type, about.Id)) ?? "";

    /// <summary>What stands in the middle of the view.</summary>
    private static string SkyCaptions()
    {
        const int Most = 3;
        const float Reach = 10;
        var names = SceneObject.FindAny<CaptionsScript>()?.GetNearestCenterScreenObjects(Most).Select(Title).Where(name => name.Length > 0) ?? [];
        var all = string.Join(FormatUtils.ListSeparator, names);
        return all.Length > 0 ? all
            : SceneObject.FindAny<SelectionScript>()?.ObjectByScreenPosition(SkyScreen.Width / 2f, SkyScreen.Height / 2f, Reach) is { } nearest
                ? Title(nearest)
                : "";
    }
}
