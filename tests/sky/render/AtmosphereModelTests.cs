/*
 * Compares the colours of AtmosphereModel with fixed numbers for day, dusk and night. Sky builds a
 * model and Show sets its moment, then Sun, Moon and latitude, and then calls Adapt; after that a
 * test asks for the colour in a direction. Direction gives vectors in the plane of Y (up) and Z,
 * and the Sun is placed with it too, so a plain Direction looks under the Sun and one with Z
 * turned round looks away from it. The tests of the lifted Sun and of eclipses need no such sky.
 */
using System.Numerics;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public class AtmosphereModelTests
{
    /// <summary>At 40 degrees north in June, without a Moon: zenith, 3 degrees up under the Sun, 3 degrees up on the other side.</summary>
    [Theory]
    [InlineData(30, new[] { 0.22, 0.32, 0.56, 1, 0.92, 0.83, 0.69, 0.74, 0.85 })]
    [InlineData(-6, new[] { 0.12, 0.17, 0.31, 0.77, 0.53, 0.31, 0.32, 0.32, 0.44 })]
    [InlineData(-18, new[] { 0.017, 0.021, 0.041, 0.017, 0.021, 0.041, 0.015, 0.019, 0.036 })]
    public void Day_dusk_and_night_have_their_colours(double sunAltitude, double[] expected)
    {
        var model = Sky(sunAltitude);
        var colours = new[] { Direction(90), Direction(3), Direction(3) * new Vector3(1, 1, -1) }.Select(direction => model.GetColor((Vector3D)direction));
        // The nine expected numbers are red, green and blue for each of the three directions in
        // turn.
        Assert.All(colours.SelectMany(colour => (float[])[colour.R, colour.G, colour.B]).Zip(expected), pair => Assert.Equal(pair.Second, pair.First, 0.01));
    }

    /// <summary>Twenty degrees up opposite the Sun: as long as one can read outside the sky is lit and blue, then it darkens steadily.</summary>
    [Theory]
    [InlineData(-1, 0.45, 0.75)]
    [InlineData(-3, 0.35, 0.6)]
    [InlineData(-6, 0.25, 0.5)]
    [InlineData(-10, 0.12, 0.3)]
    public void Dusk_stays_blue(double sunAltitude, double darkest, double brightest)
    {
        var colour = Sky(sunAltitude).ColorAsDrawn((Vector3D)(Direction(20) * new Vector3(1, 1, -1)));
        Assert.InRange(colour.B, darkest, brightest);
        // Red may reach at most 0.85 of blue, so a grey sky fails even when it is bright enough.
        Assert.InRange(colour.R / colour.B, 0, 0.85);
    }

    /// <summary>Five degrees up, under the Sun and opposite it: what red has more than blue.</summary>
    [Theory]
    [InlineData(20, -0.3, 0.2)]
    [InlineData(14, -0.3, 0.2)]
    [InlineData(9, -0.3, 0.2)]
    [InlineData(1, 0.5, 1)]
    [InlineData(-1, 0.5, 1)]
    public void The_horizon_turns_orange_only_at_sunset(double sunAltitude, double least, double most)
    {
        var model = Sky(sunAltitude);
        var (under, opposite) = (model.ColorAsDrawn((Vector3D)Direction(5)), model.ColorAsDrawn((Vector3D)(Direction(5) * new Vector3(1, 1, -1))));
        Assert.InRange(under.R - under.B, least, most);
        // With the Sun above 5 degrees the far side may have no more red than blue; lower down an
        // excess of 0.2 is allowed.
        Assert.InRange(opposite.R - opposite.B, -0.5, sunAltitude > 5 ? 0 : 0.2);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(-3)]
    public void The_sky_goes_on_below_the_horizon(double sunAltitude)
    {
        var model = Sky(sunAltitude);
        var (above, below) = (model.ColorAsDrawn(Vector3D.Up), model.ColorAsDrawn(-Vector3D.Up));
        Assert.InRange(below.B / above.B, 0.6, 1.5);
    }

    [Fact]
    public void Towns_brighten_the_night_and_mountains_clear_it()
    {
        var model = Sky(-18);
        // Both are read first, because the calls below change this same model.
        var (night, air) = (model.GetColor(Vector3D.Up).G, model.K);
        model.SetAtmosphereBortleLightPollution(9);
        Assert.InRange(model.GetColor(Vector3D.Up).G, 1.5f * night, 1);
        // The latitude is in radians. High, dry air has to bring K below 0.6 of its value before.
        model.SetLocation(0.7f, altitude: 3000, temperature: 0, relativeHumidity: 20);
        Assert.InRange(model.K, 0.1f, 0.6f * air);
    }

    [Fact]
    public void A_Sun_on_the_horizon_is_lifted()
    {
        var model = new AtmosphereModel();
        model.SetParamsv(Vector3.UnitZ, 5);
        // The Sun given has a height of 0. (0, 0.1, 1) brought to length one has a height of 0.1 /
        // √1.01 = 0.0995.
        Assert.Equal(0.0995f, model.FakeSunPos.Y, 0.0001f);
    }

    /// <summary>
    /// Full cover leaves 0.0001 and not nothing. A smaller Moon in the middle leaves a ring, 1 -
    /// 0.9² = 0.19, and at a distance of 1 + 1 the discs only touch, so all the light is left.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 1.1, 0.0001)]
    [InlineData(0, 1, 0.9, 0.19)]
    [InlineData(2, 1, 1, 1)]
    public void An_eclipse_takes_the_light(double distance, double sun, double moon, double left) =>
        Assert.Equal(left, AtmosphereModel.Eclipse(distance, sun, moon), 1e-6);

    [Fact]
    public void The_Suns_own_centre_has_a_colour()
    {
        var model = Sky(30);
        // The angle between the view and the Sun is zero here, a limiting case that still has to
        // give an ordinary bright colour.
        var colour = model.GetColor((Vector3D)model.SunPos);
        Assert.All((float[])[colour.R, colour.G, colour.B], channel => Assert.InRange(channel, 0.7f, 1));
    }

    /// <summary>Whoever comes from another season or from beyond the equator sees the same sky.</summary>
    [Theory]
    [InlineData(12, 40)]
    [InlineData(6, -40)]
    public void The_air_of_another_day_is_forgotten(int month, double latitude)
    {
        var model = Sky(30, month, latitude);
        // The model has already shown another month or latitude. After this call it has to equal a
        // new one exactly, without a tolerance.
        Show(model, 30, 6, 40);
        Assert.Equal(Sky(30).GetColor(Vector3D.Up), model.GetColor(Vector3D.Up));
    }

    private static Vector3 Direction(double altitude) =>
        new(0, (float)Math.Sin(double.DegreesToRadians(altitude)), (float)Math.Cos(double.DegreesToRadians(altitude)));

    private static AtmosphereModel Sky(double sunAltitude, int month = 6, double latitude = 40)
    {
        var model = new AtmosphereModel();
        Show(model, sunAltitude, month, latitude);
        return model;
    }

    private static void Show(AtmosphereModel model, double sunAltitude, int month, double latitude)
    {
        model.SetMoment(2024, month, 0);
        // The Moon is put straight below the ground, so it adds no light.
        model.SetSky(Direction(sunAltitude), -Vector3.UnitY, float.DegreesToRadians((float)latitude));
        model.Adapt();
    }
}
