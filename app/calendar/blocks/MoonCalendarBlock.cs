/*
 * Fills in and lays out the facts about the Moon for one day. Init writes the texts, links and
 * arrows and decides how many rises and sets are shown; OnLayout then places everything from the
 * current width, using that count and the sizes the texts took in Init. The facts form two columns
 * of three rows, centred on the height of the picture, and the rises and sets share a row below
 * it. Where there are none, a sentence says that the Moon stays up or down all day.
 */
using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>The Moon of the chosen day: its picture between the facts about it, its rises and sets below.</summary>
public sealed class MoonCalendarBlock : Control
{
    private const float Side = 20, Space = 12, FactSpace = 16, RowHeight = 72, Wide = 60, Narrow = 8, OneLine = 20, TwoLines = 32;

    /// <summary>
    /// Set by Init and read by OnLayout, so that only the lines in use share the row.
    /// </summary>
    private int _appearancesCount;

    /// <summary>
    /// Init hands over both handlers as they are at that moment, so they have to be set before it
    /// is called.
    /// </summary>
    public IndexedHrefClickedHandler? IndexedHrefClicked { get; set; }
    public IndexedHrefClickedHandler? IndexedHrefPressed { get; set; }

    // From the template.
    public MoonPhasePhotoControl MoonPhaseControl { get; set; } = null!;
    public MoonTextBlockWithoutIcon Phase { get; set; } = null!;
    public MoonTextBlockWithoutIcon Age { get; set; } = null!;
    public MoonTextBlockWithIcon Max { get; set; } = null!;
    public SpriteText MaxTitle { get; set; } = null!;
    public MoonTextBlockWithoutIcon Illumination { get; set; } = null!;
    public MoonTextBlockWithoutIcon SizeBlock { get; set; } = null!;
    public MoonTextBlockWithoutIcon Magnitude { get; set; } = null!;
    public Control AppearancesContainer { get; set; } = null!;
    public MoonTextBlockWithIcon[] Appearances { get; set; } = [];

    /// <summary>In place of rises and sets.</summary>
    public SpriteText MoonAppearance { get; set; } = null!;

    /// <summary>
    /// Half of this space is used again between the picture and the row of rises and sets: 4 points
    /// in portrait, 30 otherwise.
    /// </summary>
    private static float Above => Device.IsPortrait ? Narrow : Wide;

    /// <summary>For a width, in points.</summary>
    public static float ExpectedHeight(float width) => MathF.Ceiling(Above + CalendarInfoBlockHelper.ImageSize(width) + (Above / 2) + RowHeight);

    /// <param name="type">Set where the Moon is up at the beginning of the day, else rise: for a day on which it does neither.</param>
    public void Init(MoonFullInfo moonInfo, CalendarEventType type, SkyParams skyParams)
    {
        var day = new LocalDaySpan(skyParams);
        MoonPhaseControl.UpdateState(moonInfo.MeridianTime);
        Phase.Init(Localization.Localize("CALENDAR_BLOCK_PHASE"), DataFormatter.MoonPhaseName(moonInfo.Phase));
        Age.Init(Localization.Localize("CALENDAR_BLOCK_AGE"), FormatUtils.FormatDays(moonInfo.Age, "0.0"));
        Illumination.Init(Localization.Localize("CALENDAR_BLOCK_ILLUMINATION"),
            $"{FormatUtils.FormatPercent(moonInfo.Illumination, "0.0")} ({Time(moonInfo.IlluminationTime)})");
        // Radians become degrees and then arc minutes: 0.009 is about 0.516°, or 30.9′.
        SizeBlock.Init(Localization.Localize("CALENDAR_BLOCK_MOON_SIZE"), FormatUtils.FormatTenths(double.RadiansToDegrees(moonInfo.AngularSize) * 60) + "′");
        Magnitude.Init(Localization.Localize("CALENDAR_BLOCK_MOON_MAGNITUDE_SHORT"), FormatUtils.FormatTenths(moonInfo.Magnitude));
        MaxTitle.Text = Localization.Localize("PASSES_HIGHEST");
        // The highest point is neither a rise nor a set, so it has no direction; its figure is the
        // altitude, while rises and sets show the azimuth.
        SetTime(Max, moonInfo.MaxTime, NotificationType.Object_Max, null, moonInfo.MaxAltitude);

        // Limited by the lines in the template; further events are left out.
        _appearancesCount = Math.Min(moonInfo.Appearances.Count, Appearances.Length);
        // Goes over all lines, not just the needed ones, so that those left from a day with more
        // events are hidden.
        for (var i = 0; i < Appearances.Length; i++)
        {
            Appearances[i].SceneObject.Active = i < _appearancesCount;
            if (i >= _appearancesCount)
                continue;
            var its = moonInfo.Appearances[i];
            SetTime(Appearances[i], its.Jd, its.IsRise ? NotificationType.Object_Rise : NotificationType.Object_Set, its.IsRise, its.Azimuth);
        }

        MoonAppearance.SceneObject.Active = _appearancesCount == 0;
        // Matters only when the count is zero: a type of rise then means that the Moon stays below
        // the horizon.
        MoonAppearance.Text = Localization.Localize(type == CalendarEventType.Rise ? "ALWAYS_BELOW_HORIZON" : "ALWAYS_ABOVE_HORIZON");

        string Time(double jd) =>
            AstroDateFormatter.FormatTime(new AstroDate(jd, skyParams.TimeZone ?? AstronomyTimeZoneInfo.Utc), DateTimeFormatterStyle.Short);

        void SetTime(MoonTextBlockWithIcon line, double jd, NotificationType notification, bool? isRise, double degrees)
        {
            // The time has to be set first, because the line's own Init puts the figure after the
            // time's width and adds up both.
            CalendarInfoBlockHelper.SetHrefText(line.Time, jd, day, IndexedHrefClicked, IndexedHrefPressed, notification, fullInfo: true, isRise);
            line.Init(FormatUtils.FormatTenths(degrees) + "°");
        }
    }

    public override void OnLayout()
    {
        base.OnLayout();
        var width = Size(inPoints: true).X;
        var image = WholePixel(CalendarInfoBlockHelper.ImageSize(width));
        (MoonPhaseControl.DesignSize, MoonPhaseControl.BorderMax) = (new(image), new(0, Above));
        var room = WholePixel(CalendarInfoBlockHelper.FreeSpace(width) - Side - Space);
        var height = Phase.DesignSize.Y;
        // Centres three rows and two gaps on the picture: with an image of 200, rows of 36 and 8
        // above, (200 - 108 - 32) / 2 + 8 = 38, and the rows start at 38, 90 and 142.
        var top = WholePixel(Above + ((image - (3 * height) - (2 * FactSpace)) / 2));
        for (var i = 0; i < 3; i++)
        {
            var place = top + (i * (height + FactSpace));
            // The casts give the switch its common type, a pair of Control, to which the other two
            // pairs convert.
            var (left, right) = i switch { 0 => (Phase, Illumination), 1 => ((Control)Age, (Control)SizeBlock), _ => (MaxTitle, Magnitude) };
            (left.DesignSize, left.BorderMax) = (left.DesignSize with { X = room }, left.BorderMax with { Y = place });
            (right.DesignSize, right.BorderMax) = (right.DesignSize with { X = room }, right.BorderMax with { Y = place });
        }

        // The names of some phases are long: those that would be cut take two lines, the second of them in the usual place if there is room above.
        var name = Phase.Value;
        // The smallest size reached from the base in whole steps without passing the minimum: from
        // 16 with a minimum of 12.5 it is 16 - 3 = 13.
        var smallest = name.BaseCharacterSize - MathF.Floor(name.BaseCharacterSize - name.MinCharacterSize);
        // The width is measured at the present size and scaled to the smallest: 150 at size 16 is
        // about 122 at 13, so a room of 110 needs two lines.
        name.Multiline = name.GetTextSizeSimple(name.Text).X * smallest / name.RealCharacterSize > room;
        name.DesignSize = name.DesignSize with { Y = name.Multiline ? TwoLines : OneLine };
        // Replaces the place from the loop, so it has to come after it. A top of 38 becomes 26,
        // one of 5 becomes 0, and a negative one stays as it is.
        Phase.BorderMax = Phase.BorderMax with { Y = top - (name.Multiline ? Math.Clamp(top, 0, TwoLines - OneLine) : 0) };

        Max.BorderMax = Max.BorderMax with { Y = MaxTitle.BorderMax.Y + MaxTitle.DesignSize.Y };
        AppearancesContainer.DesignSize = new(0, RowHeight);
        AppearancesContainer.BorderMax = new(Side, WholePixel(Above + image + (Above / 2)));

        // Evenly side by side.
        var share = (width - (2 * Side)) / Math.Max(1, _appearancesCount);
        // Each line is centred in its share: at a width of 360, two lines get 160 each, with
        // centres at 80 and 240 from the container's left. The Max above avoids dividing by zero
        // when there are none.
        for (var i = 0; i < _appearancesCount; i++)
            Appearances[i].BorderMin = new(WholePixel((share * (i + 0.5f)) - (Appearances[i].DesignSize.X / 2)), 0);
    }
}
