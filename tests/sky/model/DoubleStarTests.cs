using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Companions stand where observers saw them.</summary>
public sealed class DoubleStarTests
{
    /// <param name="star">Hipparcos number.</param>
    /// <param name="year">Of the observation.</param>
    /// <param name="separation">Arcseconds.</param>
    /// <param name="angle">Degrees from north over east.</param>
    [Theory]
    // α Centauri: widest in the eighties, closest in 2016.
    [InlineData(71683, 1980, 21.7, 210)]
    [InlineData(71683, 2016, 4.0, 303)]
    // Sirius, and γ Virginis, which was a single star in most telescopes in 1836 and again in 2005.
    [InlineData(32349, 2020, 11.2, 68)]
    [InlineData(61941, 1920, 5.9, 322)]
    [InlineData(61941, 2020, 2.9, 357)]
    // Castor turns slowly, Mizar not at all.
    [InlineData(36850, 1900, 5.6, 227)]
    [InlineData(36850, 2020, 5.3, 53)]
    [InlineData(65378, 1900, 14.4, 152)]
    // As the satellite Hipparcos saw them (Tycho-2 Catalogue).
    [InlineData(3821, 1991.25, 12.49, 313.0)]
    [InlineData(36850, 1991.25, 3.12, 75.4)]
    [InlineData(71683, 1991.25, 19.07, 215.3)]
    [InlineData(88601, 1991.25, 1.57, 206.8)]
    public void A_companion_keeps_to_its_orbit(int star, double year, double separation, double angle)
    {
        using var stage = new Stage(draw: false);
        var (east, north) = StarCompanion.All.First(it => it.StarId == star).PlaceAt(2451545 + ((year - 2000) * 365.25));
        Assert.Equal(separation, double.Hypot(east, north) * 3600, 0.25);
        Assert.InRange(Math.Abs(Math.IEEERemainder(double.RadiansToDegrees(Math.Atan2(east, north)) - angle, 360)), 0, 3);
    }
}
