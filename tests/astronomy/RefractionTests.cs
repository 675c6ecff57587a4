using Ostrel.Astronomy;
using Xunit;

namespace Ostrel.Tests;

public class RefractionTests
{
    [Theory]
    [InlineData(1010, 10, 0.48306, -0.57235)]
    [InlineData(1013, 15, 0.47609, -0.56408)]
    public void The_horizon_is_lifted_by_half_a_degree(double pressure, double temperature, double forward, double backward)
    {
        Assert.Equal(forward, Refraction.ForwardCorrection(0, pressure, temperature), 1e-5);
        Assert.Equal(backward, Refraction.BackwardCorrection(0, pressure, temperature), 1e-5);
    }

    [Theory]
    [InlineData(-3.54)]
    [InlineData(-3.21783)]
    [InlineData(-5)]
    public void Refraction_has_no_step_below_the_horizon(double altitude)
    {
        Assert.Equal(Forward(altitude - 1e-7), Forward(altitude + 1e-7), 1e-6);
        Assert.Equal(Backward(altitude - 1e-7), Backward(altitude + 1e-7), 1e-6);
    }

    [Theory]
    [InlineData(90)]
    [InlineData(-5.1)]
    [InlineData(-60)]
    public void Overhead_and_deep_below_there_is_none(double altitude)
    {
        Assert.Equal(0, Forward(altitude), 1e-9);
        Assert.Equal(altitude, Backward(altitude), 1e-9);
    }

    private static double Forward(double altitude) => Refraction.ForwardCorrection(altitude, 1010, 10);

    private static double Backward(double altitude) => Refraction.BackwardCorrection(altitude, 1010, 10);
}
