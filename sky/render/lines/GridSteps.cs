using System.Globalization;

namespace Ostrel.Sky;

/// <summary>How far apart the lines of a grid stand, and what is written on them. Angles are whole tenths of a second of arc.</summary>
public static class GridSteps
{
    public const int Degree = 36000;
    public const int Quarter = 90 * Degree;
    public const int Circle = 360 * Degree;

    private const int Minute = Degree / 60;
    private const int Second = Minute / 60;

    /// <summary>10°, 5°, 1°, 20', 10', 5', 1', 20", 10", 5", 1". The place in the list is the level.</summary>
    private static readonly int[] _azimuthal = [360000, 180000, 36000, 12000, 6000, 3000, 600, 200, 100, 50, 10];

    /// <summary>1h, 20m, 10m, 5m, 1m, 20s, 10s, 5s, 1s, 0.5s, 0.1s of right ascension.</summary>
    private static readonly int[] _equatorial = [540000, 180000, 90000, 45000, 9000, 3000, 1500, 750, 150, 75, 15];

    /// <summary>The finest step that is at least as large as wanted.</summary>
    public static int ForParallels(double wanted) => _azimuthal[Level(_azimuthal, wanted)];

    /// <param name="equatorial">Steps of right ascension.</param>
    /// <param name="wanted">For the parallels.</param>
    /// <param name="parallelStep">What they have got.</param>
    /// <param name="narrowing">How much nearer meridians stand where one looks than at the equator.</param>
    public static (int Level, int Step) ForMeridians(bool equatorial, double wanted, int parallelStep, double narrowing)
    {
        var steps = equatorial ? _equatorial : _azimuthal;
        wanted /= narrowing;
        var level = Level(steps, wanted);
        var best = Disparity(parallelStep, narrowing * steps[level]);
        if (best <= 2)
            return (level, steps[level]);

        // A neighbour may make fields that are nearer to squares.
        var middle = level;
        for (var i = Math.Max(middle - 1, 0); i <= Math.Min(middle + 1, steps.Length - 1); i++)
        {
            var disparity = Disparity(parallelStep, narrowing * steps[i]);
            if (steps[i] >= wanted / 1.5 && steps[i] <= 3 * wanted && disparity < best)
                (level, best) = (i, disparity);
        }
        return (level, steps[level]);
    }

    /// <summary>−30°30' for instance; tenths are left out.</summary>
    public static string FormatGrades(int angle, bool plus)
    {
        var size = Math.Abs(angle);
        var (minutes, seconds) = (size / Minute % 60, size / Second % 60);
        var text = string.Create(CultureInfo.InvariantCulture, $"{size / Degree}°");
        if (minutes != 0 || seconds != 0)
            text += TwoDigits(minutes) + "'";
        if (seconds != 0)
            text += TwoDigits(seconds) + "''";
        return (angle < 0 ? FormatUtils.Minus : plus && angle > 0 ? "+" : "") + text;
    }

    /// <summary>1h 30m for instance, with thin spaces.</summary>
    public static string FormatRA(int angle)
    {
        var time = 24L * angle;
        var minutes = time / 216000;
        var tenths = (time / 360) - (600 * minutes);
        var text = string.Create(CultureInfo.InvariantCulture, $"{time / Circle}h");
        if (tenths > 0 || minutes % 60 > 0)
            text += "\u2009" + TwoDigits(minutes % 60) + "m";
        if (tenths >= 1)
            text += "\u2009" + TwoDigits(tenths / 10) + (tenths % 10 != 0 ? "." + TwoDigits(tenths % 10)[1..] : "") + "s";
        return text;
    }

    private static string TwoDigits(long value) => value.ToString("00", CultureInfo.InvariantCulture);
    private static double Disparity(double a, double b) => a > b ? a / b : b / a;

    private static int Level(int[] steps, double wanted)
    {
        var level = steps.Length - 1;
        while (level > 0 && steps[level] < wanted)
            level--;
        return level;
    }
}
