namespace Ostrel.Astronomy;

/// <summary>How much the air lifts what stands near the horizon. Altitudes in degrees, pressure in millibars, temperature in Celsius.</summary>
/// <remarks>
/// Both ways follow the usual formulas for an observer at the ground. These make no sense far below the horizon, so that the
/// refraction runs straight to nothing there and ends at -5 degrees.
/// </remarks>
public static class Refraction
{
    private const double MinGeoAltitude = -3.54;
    private const double MinAppAltitude = -3.21783;
    private const double TransitionWidthGeo = 1.46;
    private const double TransitionWidthApp = 1.782170057296753;

    // Below this apparent altitude a polynomial fits better than Bennett's formula.
    private const double BennettAltitude = 0.22879;

    // What the formulas give in arcminutes where the straight ends begin.
    private const double GeoMinutesAtTransition = 19.332290613677277;
    private const double AppMinutesAtTransition = 19.301136331861727;

    /// <summary>Turns the arcminutes of the formulas, made for 1010 mbar and 10 degrees, into degrees for this air.</summary>
    public static double Correction(double pressure, double temperature) =>
        pressure / 1010 * 283 / (273 + temperature) / 60;

    /// <summary>What is to be added to a true altitude to get the apparent one.</summary>
    public static double ForwardCorrection(double altitude, double pressure, double temperature)
    {
        double minutes = altitude switch
        {
            // Saemundsson's formula; the last term makes the refraction vanish overhead.
            > MinGeoAltitude => 1.02 / TanDegrees(altitude + 10.3 / (altitude + 5.11)) + 0.0019279,
            > MinGeoAltitude - TransitionWidthGeo =>
                (altitude - (MinGeoAltitude - TransitionWidthGeo)) * GeoMinutesAtTransition / TransitionWidthGeo,
            _ => 0,
        };
        return minutes * Correction(pressure, temperature);
    }

    /// <summary>The true altitude for an apparent one.</summary>
    public static double BackwardCorrection(double altitude, double pressure, double temperature)
    {
        double h = altitude;
        double minutes = h switch
        {
            > BennettAltitude => 1 / TanDegrees(h + 7.31f / (h + 4.4f)) + 0.0013515f,
            > MinAppAltitude =>
                34.341f + h * (-11.308f + h * (8.052f + h * (13.599f + h * (4.9746f + h * (0.7662f + h * 0.0444f))))),
            > MinAppAltitude - TransitionWidthApp =>
                (h - (MinAppAltitude - TransitionWidthApp)) * AppMinutesAtTransition / TransitionWidthApp,
            _ => 0,
        };
        return h - minutes * Correction(pressure, temperature);
    }

    private static double TanDegrees(double degrees) => Math.Tan(double.DegreesToRadians(degrees));
}
