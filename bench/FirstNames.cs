using Ostrel.Sky;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>What somebody sees who starts the program for the first time: anywhere between Patagonia and Lapland, in any season, mostly in the evening. One in
/// four lives as far south as Sydney, Cape Town and Buenos Aires, where Orion stands on his head.</summary>
internal static class FirstNames
{
    private const double Begin = 2461041.5, Days = 3652;

    /// <param name="sky">Turned to the view.</param>
    /// <param name="number">Of the view: the same one has always the same.</param>
    /// <returns>What the view is.</returns>
    public static string Show(RunningSky sky, int number)
    {
        var chance = new Random(number);
        var (latitude, longitude) = (number % 4 == 0 ? -34 : chance.Next(-55, 66), chance.Next(-180, 180));

        // From five in the afternoon to five in the morning, by the Sun.
        var jd = Begin + chance.Next((int)Days) + ((17 + (12 * chance.NextDouble())) / 24) - (longitude / 360.0);
        sky.Core.LocationProvider.CurrentLocation = new(latitude, longitude, 10, "UTC", Location.Type.User);
        sky.Core.TimeProvider.Jd = jd;

        // The sky's light follows the clock in some frames.
        sky.Stage.Step(12);
        new InitialCoordinatesHelper().SetInitialCoordinates();
        sky.Stage.Step(30);
        return FormattableString.Invariant($"first view, {latitude}° {longitude}° {jd:0.0000}, {sky.Viewer.UniversalFieldOfView:0}°");
    }
}
