namespace Ostrel.Sky.SkyCalculator;

/// <summary>Sun and Moon as somebody on the ground sees them close together. Radians.</summary>
/// <param name="Sun">Its radius.</param>
/// <param name="Moon">Its radius.</param>
/// <param name="Valleys">The Moon's radius to the bottom of the valleys on its rim, through which the Sun still shines.</param>
/// <param name="Apart">From centre to centre.</param>
public readonly record struct SunDiscs(double Sun, double Moon, double Valleys, double Apart)
{
    /// <summary>The share of a disc's diameter that is missing when one first sees that something is: half a minute of arc.</summary>
    public const double LeastNoticed = 0.02;

    // In Earth radii of the models, as the almanac takes them.
    private const double SunRadius = AstroConstants.SunRadiusKM / AstroConstants.EarthRadiusKM;
    private const double MoonRadius = AstroConstants.MoonRimRadiusKM / AstroConstants.EarthRadiusKM;
    private const double ValleyRadius = AstroConstants.MoonValleyRadiusKM / AstroConstants.EarthRadiusKM;

    /// <summary>The share of the Sun's diameter that is covered; below 0 the discs don't touch.</summary>
    public double Covered => (Sun + Moon - Apart) / (2 * Sun);

    /// <summary>Above 0 while the smaller disc lies wholly in the larger one.</summary>
    public double Inside => (Math.Abs(Valleys - Sun) - Apart) / Sun;

    /// <summary>All of the Sun is behind the Moon.</summary>
    public bool IsTotal => Inside > 0 && Valleys > Sun;

    /// <summary>The share of the Sun's area that is covered, from 0 to 1.</summary>
    public double CoveredArea
    {
        get
        {
            if (Apart >= Sun + Moon)
                return 0;
            if (Apart <= Math.Abs(Moon - Sun))
                return Math.Min(1, Moon * Moon / (Sun * Sun));
            // Two segments of circles, cut off by the line through both points where the rims cross.
            var toLine = ((Apart * Apart) + (Sun * Sun) - (Moon * Moon)) / (2 * Apart);
            return (Segment(Sun, toLine) + Segment(Moon, Apart - toLine)) / (Math.PI * Sun * Sun);

            static double Segment(double radius, double toLine) =>
                (radius * radius * Math.Acos(toLine / radius)) - (toLine * Math.Sqrt((radius * radius) - (toLine * toLine)));
        }
    }

    /// <summary>Both from the observer, in Earth radii of the models.</summary>
    public static SunDiscs Of(Vector3D toSun, Vector3D toMoon)
    {
        var (sun, moon) = (toSun.Length, toMoon.Length);
        return new(SunRadius / sun, MoonRadius / moon, ValleyRadius / moon, ((toSun / sun) - (toMoon / moon)).Length);
    }
}
