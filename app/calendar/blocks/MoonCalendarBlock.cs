using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>The Moon of the chosen day: its picture between the facts about it, its rises and sets below.</summary>
public sealed class MoonCalendarBlock : Control
{
    private const float Side = 20, Space = 12, FactSpace = 16, RowHeight = 72, Wide = 60, Narrow = 8, OneLine = 20, TwoLines = 32;

    private int _appearancesCount;

    public IndexedHrefClickedHandler? IndexedHrefClicked { get; set; }
    public IndexedHrefClickedHandler? IndexedHrefPressed { get; set; }

    // From the template.
    public MoonPhasePhotoControl _moonPhaseControl { get; set; } = null!;
    public MoonTextBlockWithoutIcon _phase { get; set; } = null!;
    public MoonTextBlockWithoutIcon _age { get; set; } = null!;
    public MoonTextBlockWithIcon _max { get; set; } = null!;
    public SpriteText _maxTitle { get; set; } = null!;
    public MoonTextBlockWithoutIcon _illumination { get; set; } = null!;
    public MoonTextBlockWithoutIcon _size { get; set; } = null!;
    public MoonTextBlockWithoutIcon _magnitude { get; set; } = null!;
    public Control _appearancesContainer { get; set; } = null!;
    public MoonTextBlockWithIcon[] _appearances { get; set; } = [];

    /// <summary>In place of rises and sets.</summary>
    public SpriteText _moonAppearance { get; set; } = null!;

    private static float Above => Device.IsPortrait ? Narrow : Wide;

    /// <summary>For a width, in points.</summary>
    public static float ExpectedHeight(float width) => MathF.Ceiling(Above + CalendarInfoBlockHelper.ImageSize(width) + (Above / 2) + RowHeight);

    /// <param name="type">Set where the Moon is up at the beginning of the day, else rise: for a day on which it does neither.</param>
    public void Init(MoonFullInfo moonInfo, CalendarEventType type, SkyParams skyParams)
    {
        var day = new LocalDaySpan(skyParams);
        _moonPhaseControl.UpdateState(moonInfo.MeridianTime);
        _phase.Init(Localization.Localize("CALENDAR_BLOCK_PHASE"), DataFormatter.MoonPhaseName(moonInfo.Phase));
        _age.Init(Localization.Localize("CALENDAR_BLOCK_AGE"), FormatUtils.FormatDays(moonInfo.Age, "0.0"));
        _illumination.Init(Localization.Localize("CALENDAR_BLOCK_ILLUMINATION"),
            $"{FormatUtils.FormatPercent(moonInfo.Illumination, "0.0")} ({Time(moonInfo.IlluminationTime)})");
        _size.Init(Localization.Localize("CALENDAR_BLOCK_MOON_SIZE"), FormatUtils.FormatTenths(double.RadiansToDegrees(moonInfo.AngularSize) * 60) + "′");
        _magnitude.Init(Localization.Localize("CALENDAR_BLOCK_MOON_MAGNITUDE_SHORT"), FormatUtils.FormatTenths(moonInfo.Magnitude));
        _maxTitle.Text = Localization.Localize("PASSES_HIGHEST");
        SetTime(_max, moonInfo.MaxTime, NotificationType.Object_Max, null, moonInfo.MaxAltitude);

        _appearancesCount = Math.Min(moonInfo.Appearances.Count, _appearances.Length);
        for (var i = 0; i < _appearances.Length; i++)
        {
            _appearances[i].SceneObject.Active = i < _appearancesCount;
            if (i >= _appearancesCount)
                continue;
            var its = moonInfo.Appearances[i];
            SetTime(_appearances[i], its.Jd, its.IsRise ? NotificationType.Object_Rise : NotificationType.Object_Set, its.IsRise, its.Azimuth);
        }

        _moonAppearance.SceneObject.Active = _appearancesCount == 0;
        _moonAppearance.Text = Localization.Localize(type == CalendarEventType.Rise ? "ALWAYS_BELOW_HORIZON" : "ALWAYS_ABOVE_HORIZON");

        string Time(double jd) =>
            AstroDateFormatter.FormatTime(new AstroDate(jd, skyParams.TimeZone ?? AstronomyTimeZoneInfo.Utc), DateTimeFormatterStyle.Short);

        void SetTime(MoonTextBlockWithIcon line, double jd, NotificationType notification, bool? isRise, double degrees)
        {
            CalendarInfoBlockHelper.SetHrefText(line.Time, jd, day, IndexedHrefClicked, IndexedHrefPressed, notification, fullInfo: true, isRise);
            line.Init(FormatUtils.FormatTenths(degrees) + "°");
        }
    }

    public override void OnLayout()
    {
        base.OnLayout();
        var width = Size(inPoints: true).X;
        var image = WholePixel(CalendarInfoBlockHelper.ImageSize(width));
        (_moonPhaseControl.DesignSize, _moonPhaseControl.BorderMax) = (new(image), new(0, Above));
        var room = WholePixel(CalendarInfoBlockHelper.FreeSpace(width) - Side - Space);
        var height = _phase.DesignSize.Y;
        var top = WholePixel(Above + ((image - (3 * height) - (2 * FactSpace)) / 2));
        for (var i = 0; i < 3; i++)
        {
            var place = top + (i * (height + FactSpace));
            var (left, right) = i switch { 0 => (_phase, _illumination), 1 => ((Control)_age, (Control)_size), _ => (_maxTitle, _magnitude) };
            (left.DesignSize, left.BorderMax) = (left.DesignSize with { X = room }, left.BorderMax with { Y = place });
            (right.DesignSize, right.BorderMax) = (right.DesignSize with { X = room }, right.BorderMax with { Y = place });
        }

        // The names of some phases are long: those that would be cut take two lines, the second of them in the usual place if there is room above.
        var name = _phase.value;
        var smallest = name.BaseCharacterSize - MathF.Floor(name.BaseCharacterSize - name.MinCharacterSize);
        name.multiline = name.GetTextSizeSimple(name.Text).X * smallest / name.RealCharacterSize > room;
        name.DesignSize = name.DesignSize with { Y = name.multiline ? TwoLines : OneLine };
        _phase.BorderMax = _phase.BorderMax with { Y = top - (name.multiline ? Math.Clamp(top, 0, TwoLines - OneLine) : 0) };

        _max.BorderMax = _max.BorderMax with { Y = _maxTitle.BorderMax.Y + _maxTitle.DesignSize.Y };
        _appearancesContainer.DesignSize = new(0, RowHeight);
        _appearancesContainer.BorderMax = new(Side, WholePixel(Above + image + (Above / 2)));

        // Evenly side by side.
        var share = (width - (2 * Side)) / Math.Max(1, _appearancesCount);
        for (var i = 0; i < _appearancesCount; i++)
            _appearances[i].BorderMin = new(WholePixel((share * (i + 0.5f)) - (_appearances[i].DesignSize.X / 2)), 0);
    }
}
