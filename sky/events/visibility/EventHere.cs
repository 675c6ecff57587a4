using static Ostrel.AstroConstants;

namespace Ostrel.Sky.SkyCalculator;

/// <summary>An event as one place sees it: all that lists, cards, reminders and the sky tell of it there. Julian dates.</summary>
/// <param name="Event">What happens.</param>
/// <param name="Hours">In which it is seen; null when it isn't.</param>
/// <param name="Best">The moment that shows most: an eclipse's greatest one here, that in which a planet vanishes behind the Moon or comes out, or that for a
/// look at both beside each other, or at meteors. Null for what is as good all the time.</param>
public sealed partial record EventHere(CalendarEvent Event, DoubleRange? Hours, double? Best = null)
{
    /// <summary>The greatest share of the Sun that is covered while it is up, from 0 to 1; null but for eclipses of the Sun that are partial here.</summary>
    public double? Covered { get; init; }

    /// <summary>When that much is covered. Where the Sun rises or sets meanwhile it is on the horizon then, and at the best moment higher.</summary>
    public double? CoveredAt { get; init; }

    /// <summary>The greatest share of the Moon's width that is seen in the core shadow, 1 for all of it and more; null but for its eclipses.</summary>
    public double? MoonCovered { get; init; }

    /// <summary>The hours in which a bite of the Moon is seen missing; null but for its eclipses.</summary>
    public DoubleRange? Bitten { get; init; }

    /// <summary>Those in which all of the Moon is seen in the core shadow, or all of the Sun behind the Moon.</summary>
    public DoubleRange? Whole { get; init; }

    /// <summary>Those in which the Sun is seen as a ring.</summary>
    public DoubleRange? Ring { get; init; }

    /// <summary>What shows it.</summary>
    public (bool Eye, bool Binoculars, bool Telescope) SeenHow { get; init; }

    /// <summary>It was looked for in one night, or a part of the sky: its row tells these hours and no others.</summary>
    public bool IsOfNight { get; init; }

    public bool IsSeen => Hours != null;

    /// <summary>The same for words that name only days: a radiant that rises after midnight belongs to the night that began the evening before.</summary>
    public DoubleRange? Days => Hours is { } hours && Event.Type == CalendarEventType.MeteorShowerPeak && Event.StartDate < hours.Low
        ? DoubleRange.CreateFromBounds(Event.StartDate, hours.High) : Hours;

    /// <summary>How much is seen here of an eclipse of the Moon, which may rise too late or set too early for all of it.</summary>
    public MoonEclipseHere Moon
    {
        get
        {
            if (Best == null || Hours is not { } hours || Event.Type is not (CalendarEventType.TotalLunarEclipse or CalendarEventType.PartialLunarEclipse))
                return MoonEclipseHere.AsNamed;
            if (Bitten is not { } bitten)
                return MoonEclipseHere.HalfShadow;
            var isCut = bitten.Low - hours.Low < Second || hours.High - bitten.High < Second;
            return (Event.Type == CalendarEventType.TotalLunarEclipse ? Whole == null : isCut) ? MoonEclipseHere.Partial : MoonEclipseHere.AsNamed;
        }
    }

    /// <summary>What its row tells: the hours here where each place has its own, else the time that holds for all the Earth.</summary>
    public DoubleRange Told => Hours is not { } hours || !(IsOfNight || Event.IsToldByPlace()) ? DoubleRange.CreateFromBounds(Event.StartDate, Event.EndDate)
        : Event.IsBesideMoon() && Best is { } best ? new(best, 0)
        : Moon == MoonEclipseHere.Partial ? Bitten!.Value : hours;

    /// <summary>The moment with which its row begins.</summary>
    public double ToldAt => CoveredAt ?? (Moon == MoonEclipseHere.HalfShadow ? Best!.Value : Told.Low);

    /// <summary>The kind of event that is seen here: a total eclipse is a partial one beside its path, and a partial one where nothing is seen of it.</summary>
    public CalendarEventType SeenAs => Event.Type.IsSolarEclipse()
        ? Whole != null ? CalendarEventType.TotalSolarEclipse : Ring != null ? CalendarEventType.AnnularSolarEclipse : CalendarEventType.PartialSolarEclipse
        : Moon switch
        {
            MoonEclipseHere.Partial => CalendarEventType.PartialLunarEclipse,
            MoonEclipseHere.HalfShadow => CalendarEventType.PenumbralLunarEclipse,
            _ => Event.Type,
        };

    /// <summary>From then on nobody speaks of it as to come: neither what its row tells nor the hours in which it is seen lie ahead.</summary>
    public double Over
    {
        get
        {
            // A peak is dated by its evening, from 23:00 to 6:00.
            const double EveningToMorning = 7 / 24.0;
            var told = Told.High + (Event.Type == CalendarEventType.MeteorShowerPeak ? EveningToMorning : 0);
            return Hours is { High: var seen } ? IsOfNight || Event.IsToldByPlace() ? seen : Math.Max(seen, told) : told;
        }
    }
}
