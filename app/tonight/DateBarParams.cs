/*
 * Turns the settings of tonight's list into text, as one summary line and as separate lines and
 * icons. SetText, UpdateDisplayedObjects, Night and IsShortened each store their part and call
 * WriteSummary, so they may come in any order; the summary stays unwritten until SetText has
 * brought the parameters. OnLayout measures the room for the summary and has it written again when
 * that changes, since WriteSummary drops parts that don't fit.
 */
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Sums up below the date bar what tonight's list answers: place, time, magnitude, direction and kinds of objects.</summary>
/// <remarks>The screen has all of it in <see cref="Summary"/>. No screen uses the lines and icons for each part, nor <see cref="Init"/>.</remarks>
public class DateBarParams : Control
{
    /// <summary>Of which kinds the icons tell whether they are shown.</summary>
    private static readonly TonightKind[] _icons =
        [TonightKind.Satellites, TonightKind.SolarObjects, TonightKind.MeteorShowers, TonightKind.Dso, TonightKind.Constellations, TonightKind.Stars];

    private IDateBarDataProvider? _dateBarDataProvider;
    private VisibleTonightParams? _shownParams;
    private DisplayedObjects? _shownObjects;
    private SkyParams _night;
    private bool _isShortened;
    private bool _needsLayout = true;
    /// <summary>
    /// 0 until a layout has measured it; until then WriteSummary leaves nothing out.
    /// </summary>
    private float _summaryRoom;

    public DateBarLine? Location { get; set; }
    public DateBarIcons? DisplayedObjectsIcons { get; set; }
    public DateBarLine? TimeInterval { get; set; }
    public DateBarLine? Magnitude { get; set; }

    /// <summary>First the whole sky, second a direction as a <see cref="DateBarLine"/>.</summary>
    public TwoStateControl? Direction { get; set; }

    /// <summary>All of it as one line.</summary>
    public SpriteText? Summary { get; set; }

    /// <summary>The midnight before the evening of the first night: before sunrise nobody could tell which one "tonight" is.</summary>
    public SkyParams Night
    {
        get => _night;
        set
        {
            _night = value;
            WriteSummary();
        }
    }

    /// <summary>Of the chosen kind more is up than is listed.</summary>
    public bool IsShortened
    {
        get => _isShortened;
        set
        {
            _isShortened = value;
            WriteSummary();
        }
    }

    public void Init(IDateBarDataProvider provider)
    {
        // Lets go of the former provider first, so that a second call doesn't leave two of them
        // writing here. The provider isn't asked for its state; texts come with its next
        // BarDataChanged.
        Leave();
        _dateBarDataProvider = provider;
        provider.BarDataChanged += SetText;
    }

    public void SetText(VisibleTonightParams tonightParams)
    {
        Location?.SetText(NameOf(tonightParams.Location));
        TimeInterval?.SetText(Localization.Localize(tonightParams.TimeInterval switch
        {
            VisibleTonightTimeInterval.OneDay => "ONE_DAY",
            VisibleTonightTimeInterval.ThreeDays => "THREE_DAYS",
            _ => "ONE_WEEK",
        }));
        Magnitude?.SetText(FormatUtils.FormatSigned(tonightParams.Magnitude));
        var isWholeSky = tonightParams.Direction == VisibleTonightArea.AboveHorizon;
        Direction?.ChangeState(isWholeSky);
        // The cast cuts off: 247.9 is written as 247°, while the name of the direction comes from
        // the full value.
        if (!isWholeSky)
            (Direction?.SecondControl as DateBarLine)?.SetText(
                $"{(int)tonightParams.DirectionVec.X}° {FormatUtils.FormatDirection(tonightParams.DirectionVec.X)}");
        _shownParams = tonightParams;
        WriteSummary();
        _needsLayout = true;
    }

    public void UpdateDisplayedObjects(DisplayedObjects objects)
    {
        // The position in _icons is also the index of the icon, so both have to be in the same
        // order. SetIcon ignores an index beyond its icons.
        for (var i = 0; i < _icons.Length; i++)
            DisplayedObjectsIcons?.SetIcon(i, objects.MultiSkyObjectType || objects.Kind == _icons[i]);
        _shownObjects = objects;
        WriteSummary();
        _needsLayout = true;
    }

    public override void OnLayout()
    {
        base.OnLayout();
        // What fits depends on the room, so a new width needs a new text. The comparison spares
        // other layouts the measuring.
        if (Summary != null && _summaryRoom != Size(true).X - Summary.BorderMin.X - Summary.BorderMax.X)
        {
            _summaryRoom = Size(true).X - Summary.BorderMin.X - Summary.BorderMax.X;
            WriteSummary();
        }

        // Has to come before the width of Location, which is reduced by this one.
        if (Direction != null)
            Direction.DesignSize = Direction.DesignSize with { X = Direction.ActiveControl?.DesignSize.X ?? 0 };
        if (DisplayedObjectsIcons != null)
        {
            DisplayedObjectsIcons.BorderMin = DisplayedObjectsIcons.BorderMin with { X = Taken(TimeInterval) };
            DisplayedObjectsIcons.BorderMax = DisplayedObjectsIcons.BorderMax with { X = Taken(Magnitude) };
        }

        if (!_needsLayout || Location == null)
            return;
        _needsLayout = false;
        // Of 360 points, borders of 10 and 10 and a direction of 90 with 10 beside it leave 240
        // for the place.
        var beside = Location.BorderMin.X + Location.BorderMax.X + (Direction == null ? 0 : Direction.DesignSize.X + Direction.BorderMax.X);
        Location.DesignSize = Location.DesignSize with { X = EvenSize(Size(true).X - beside) };
    }

    protected override void OnDestroy()
    {
        Leave();
        base.OnDestroy();
    }

    /// <summary>
    /// Null matches none of the property patterns and so counts as not set. The unnamed user place
    /// has to be tested before the general one, which puts the name in front of the country.
    /// </summary>
    internal static string NameOf(Location? place) => place switch
    {
        { Kind: Ostrel.Location.Type.GPS } => Localization.Localize("LOCATION_TITLE_CURRENT"),
        { Kind: Ostrel.Location.Type.User, Name: null or "" } => place.ToString(false),
        { Kind: Ostrel.Location.Type.User } => $"{place.Name} ({Localization.Localize("iso3166_" + place.Country, "iso")})",
        _ => Localization.Localize("LOCATION_TITLE_NOT_SET"),
    };

    private void WriteSummary()
    {
        if (Summary == null || _shownParams is not { } asked)
            return;
        // A name stands alone here, without the country that NameOf adds.
        var place = asked.Location?.Name is { Length: > 0 } name ? name : NameOf(asked.Location);
        var limit = Localization.Localize("TONIGHT_SUMMARY_MAGNITUDE")
            .Replace("%{RT_MAGNITUDE}", FormatUtils.FormatMagnitude(asked.Magnitude), StringComparison.Ordinal);
        var nights = asked.TimeInterval switch
        {
            VisibleTonightTimeInterval.OneDay => NameOfNight(),
            VisibleTonightTimeInterval.ThreeDays => Localization.Localize("TONIGHT_SUMMARY_THREE_DAYS"),
            _ => Localization.Localize("TONIGHT_SUMMARY_WEEK"),
        };
        var parts = new List<string> { place, nights, limit };
        if (asked.Direction == VisibleTonightArea.Direction)
            parts.Add($"{(int)asked.DirectionVec.X}° {FormatUtils.FormatDirection(asked.DirectionVec.X)}");
        if (_shownObjects is { MultiSkyObjectType: false, Kind.Key: var kind })
            parts.Add(Localization.Localize("TONIGHT_ONLY_" + kind));
        // Each round below measures again and takes one part out only while the line is too long.
        // With a single kind, limit is listed twice and the second Remove finds nothing, so
        // bestKnown stays; direction and kind aren't listed at all. If place, nights, limit and
        // bestKnown stay too long, limit, bestKnown and place go in that order, and nights remains
        // because one part is kept.
        var bestKnown = Localization.Localize("TONIGHT_SUMMARY_SHORTENED");
        if (_isShortened)
            parts.Add(bestKnown);

        // Without room for all, what the sheet below and the date above tell too makes way for what sets this list apart.
        // Of all kinds together only the best known are ever listed: that goes before the place.
        foreach (var spare in (ReadOnlySpan<string>)[limit, _shownObjects is { MultiSkyObjectType: false } ? limit : bestKnown, place, nights])
            if (_summaryRoom > 0 && parts.Count > 1 && !Summary.Fits(string.Join(FormatUtils.PartSeparator, parts), _summaryRoom))
                parts.Remove(spare);
        var text = string.Join(FormatUtils.PartSeparator, parts);
        // A place keeps its own spelling. If it had to go, the line begins with a phrase, which
        // gets a capital.
        Summary.Text = parts[0] == place ? text : text.FirstLetterToUpper();
    }

    private string NameOfNight()
    {
        var evening = new AstroDate(_night.Jd, _night.TimeZone ?? AstronomyTimeZoneInfo.Utc);
        // _night is the midnight before the evening, so it already has the evening's date. For the
        // 31st and the 1st the months differ, and both dates keep their month.
        var morning = evening.AddDays(1);
        var first = AstroDateFormatter.FormatMonthDay(evening, DateTimeFormatterStyle.Medium);

        // "23. auf den 24. Dez."
        if (DateTimeFormatter.IsDayFirst && evening.Month == morning.Month)
            first = first.Split(' ', '\u00a0')[0];
        return Localization.Localize("TONIGHT_SUMMARY_DAY").Replace("%{RT_EVENING}", first, StringComparison.Ordinal)
            .Replace("%{RT_MORNING}", AstroDateFormatter.FormatMonthDay(morning, DateTimeFormatterStyle.Medium), StringComparison.Ordinal);
    }

    private float Taken(DateBarLine? line) => line == null ? 0 : EvenSize(line.BorderMin.X + line.DesignSize.X + line.BorderMax.X);

    private void Leave()
    {
        // Does nothing without a provider, so Init can call it the first time and OnDestroy
        // whether or not Init ever ran.
        if (_dateBarDataProvider != null)
            _dateBarDataProvider.BarDataChanged -= SetText;
        _dateBarDataProvider = null;
    }
}
