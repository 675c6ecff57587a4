namespace Ostrel.Sky.Calendar;

/// <summary>The light of a local day: Sun, twilights, Moon, and when it is truly dark.</summary>
/// <remarks>Julian dates; 0 is what doesn't happen.</remarks>
public readonly record struct VisibilityInfo
{
    /// <summary>The Sun is up when it stands highest.</summary>
    public bool IsSunAboveHorizon { get; init; }

    /// <summary>The Moon is up and doesn't set.</summary>
    public bool IsMoonAllDayAboveHorizon { get; init; }
    public Appearance SunAppearance { get; init; }

    /// <summary>Near the midnight Sun, and where clocks run far ahead: the sunset of the day before, when it comes after midnight.</summary>
    public double EarlySunset { get; init; }

    /// <summary>The sunrise of the day after, when it comes before midnight.</summary>
    public double LateSunrise { get; init; }

    /// <summary>From this local midnight to the next, in the order of time.</summary>
    public List<MoonAppearance> MoonAppearances { get; init; }

    /// <summary>Without Sun, twilight and Moon: of the night that ends this morning, and of the one that begins this evening.</summary>
    public TimePeriodInterval? FirstTotalDarkness { get; init; }
    public TimePeriodInterval? SecondTotalDarkness { get; init; }
    public MorningEveningPeriodTime CivilTwilight { get; init; }
    public MorningEveningPeriodTime NauticalTwilight { get; init; }
    public MorningEveningPeriodTime AstronomicalTwilight { get; init; }

    /// <summary>The twilight of the evening before that ends after midnight, or that of the morning after that begins before it; at the poles the
    /// one that lasts all day.</summary>
    public (TimePeriodInterval? Civil, TimePeriodInterval? Nautical, TimePeriodInterval? Astronomical) TwilightsOverMidnight { get; init; }
}
