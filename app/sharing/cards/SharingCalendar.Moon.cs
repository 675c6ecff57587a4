/*
 * Fills the card of a Moon day. ShowMoon runs over several frames: ShowFacts lays out figures and
 * times at once, then the photo is awaited, drawn onto the background and shown there and behind
 * the glass. ContentHeight grows with each block and is the top of the next one. The photo source
 * and the drawn texture are held in fields until SelfCleanup calls LeaveMoon.
 */
using System.Collections;
using Ostrel.NoctovaPro.UI.CompositeDateMessage;
using Ostrel.NoctovaPro.UI.CompositeDateMessage.Decorators;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

// The Moon over the glass, and what is known of it.
public sealed partial class SharingCalendar
{
    /// <summary>Between the facts and the times.</summary>
    private const float Gap = 16;

    private CalendarMoonPhoto? _photo;
    /// <summary>
    /// Stays in use by the background and the glass after ShowMoon has ended, so it is given back
    /// only in LeaveMoon.
    /// </summary>
    private RenderTarget? _sky;

    /// <summary>It is taken as it looks from here, when it stands in the south.</summary>
    private IEnumerator ShowMoon(MoonFullInfo moon, SkyParams param)
    {
        ShowFacts(moon, param);
        _photo = ServiceInitializer.Instance<CalendarMoonPhoto>();
        _photo?.LoadResources();
        // Without a photo source the loop ends at once, and the card gets ready with its facts
        // alone.
        while (_photo is { IsReady: false })
            yield return null;
        // The card may have been taken without the photo during the wait; its picture must not
        // change after that.
        if (IsReady)
            yield break;
        // Needed only until AddMoon has drawn it into _sky, so it is disposed of here.
        using (var picture = _photo?.Capture(moon.MeridianTime, FramedPicture.MoonSize))
        {
            if (picture != null)
            {
                _sky = FramedPicture.AddMoon(picture, DefaultBackground.RealTex);
                DefaultBackground.SetTexture(_sky, sync: true);
                Glass.Show(_sky);
            }
        }

        OnControlIsReady();
    }

    /// <summary>
    /// Runs for cards of other kinds too, where both fields are null and nothing happens.
    /// </summary>
    private void LeaveMoon()
    {
        _photo?.UnloadResources();
        _sky?.Return();
        (_photo, _sky) = (null, null);
    }

    private void ShowFacts(MoonFullInfo moon, SkyParams param)
    {
        var date = new AstroDate(moon.IlluminationTime, param.TimeZone ?? AstronomyTimeZoneInfo.Utc);
        var time = AstroDateFormatter.FormatTime(date, DateTimeFormatterStyle.Short);
        // The angular size comes in radians: 0.009 is about 0.516 degrees, and times 60 that is
        // about 30.9 arc minutes.
        ContentHeight = ObjectInfoUnitControl.AddRow(Content, 0,
        [
            (DataFormatter.MoonPhaseName(moon.Phase), $"{FormatUtils.FormatPercent(moon.Illumination, "0.0")} ({time})"),
            (Localize("SHARING_CALENDAR_MOON_AGE_TAG_NAME"), FormatUtils.FormatDays(moon.Age, "0.0")),
            (Localize("SHARING_CALENDAR_MOON_SIZE"), FormatUtils.FormatTenths(double.RadiansToDegrees(moon.AngularSize) * 60) + "′"),
            (Localize("SHARING_CALENDAR_MOON_MAGNITUDE_SHORT"), FormatUtils.FormatTenths(moon.Magnitude)),
        ]);
        ContentHeight += Gap;

        // Near the poles it neither rises nor sets for days.
        if (moon.Appearances.Count == 0)
        {
            EmptyText.DesignSize = new(0, CardTemplates.LineHeight);
            // With no rise or set the Moon stays on one side of the horizon, so the sign of its
            // greatest altitude tells which.
            var isUp = moon.MaxAltitude > 0;
            ShowMessage(EmptyText, Localize(isUp ? "SHARING_CALENDAR_MOON_ALWAYS_ABOVE_HORIZON" : "SHARING_CALENDAR_MOON_ALWAYS_BELOW_HORIZON"));
            // A Moon that stays below has no times to tell. One that stays above still gets the
            // row below, with its highest point as the only entry.
            if (!isUp)
                return;
            ContentHeight += Gap;
        }

        var day = new LocalDaySpan(param);
        // Degrees are the azimuth for a rise or set, but the altitude for the highest point, which
        // stands last whatever its time.
        List<(double Jd, string Name, double Degrees)> times =
        [
            .. moon.Appearances.Select(static it => (it.Jd, Localize(it.IsRise ? "SHARING_RISE" : "SHARING_SET"), it.Azimuth)),
            (moon.MaxTime, Localization.Localize("PASSES_HIGHEST"), moon.MaxAltitude),
        ];
        ContentHeight += ObjectInfoUnitControl.AddRow(Content, ContentHeight,
            [.. times.Select(it => (it.Name, Clock(it.Jd) + " " + Small(FormatUtils.FormatTenths(it.Degrees) + "°")))]);

        // A time outside the local day gets a raised -1 or 1. The end belongs to the next day, so
        // a time exactly at day.End is already marked.
        string Clock(double jd) => AstroDateFormatter.FormatTime(new(jd, param.TimeZone ?? AstronomyTimeZoneInfo.Utc), DateTimeFormatterStyle.Short)
            + (jd < day.Start ? Utils.ConvertToSuperscript(-1, true) : jd >= day.End ? Utils.ConvertToSuperscript(1, true) : "");
        static string Small(string text) => $"<size=30>{new HexColored("SecondaryTextColor", new Message(text)).Phrase()}</size>";
    }
}
