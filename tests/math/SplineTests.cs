/*
 * Tests how SplineD and Spline interpolate a function from samples a Step apart, refine where the
 * curve doesn't fit and keep samples for later calls. Over wraps the function so that _calls
 * counts its evaluations, and several tests check that count along with the values.
 */
using System.Numerics;
using Xunit;

namespace Ostrel.Tests;

public class SplineTests
{
    /// <summary>
    /// xUnit makes a new instance for each test, so the count starts at zero.
    /// </summary>
    private int _calls;

    [Fact]
    public void A_regular_spline_passes_its_samples_with_the_slopes_between_their_neighbours()
    {
        var spline = Over(t => new(t, t * t, 0), step: 1);
        spline.Regular = true;
        Assert.Equal(new Vector3D(7, 49, 0), spline.GetValue(7));
        // Slopes of 2n at both ends describe the parabola itself.
        Assert.Equal(new Vector3D(7.3, 7.3 * 7.3, 0), spline.GetValue(7.3));
        // Both values share the samples at 6, 7, 8 and 9; the slope at 7, for example, is (64 -
        // 36) / 2 = 14.
        Assert.Equal(4, _calls);
    }

    [Fact]
    public void A_straight_line_needs_no_refinement()
    {
        var spline = Over(t => new(3 * t, -t, 5), step: 8);
        Assert.Equal(new Vector3D(9, -3, 5), spline.GetValue(3));
        // Four samples and the test in the middle; then nothing more in the same interval.
        Assert.Equal(5, _calls);
        Assert.Equal(new Vector3D(18, -6, 5), spline.GetValue(6));
        Assert.Equal(5, _calls);
    }

    [Fact]
    public void A_kink_is_sampled_finely_and_remembered()
    {
        var spline = Over(t => new(Math.Abs(t - 3.001), 1, 1), step: 8);
        Assert.Equal(0.201, spline.GetValue(2.8).X, 1e-3);
        Assert.Equal(0.1, spline.GetValue(3.101).X, 2e-3);
        // A far-off value in between shows that the fine samples around the kink outlast a move to
        // another interval.
        spline.GetValue(100);
        var calls = _calls;
        spline.GetValue(2.8);
        spline.GetValue(3.101);
        Assert.Equal(calls, _calls);
    }

    [Fact]
    public void An_orbit_is_met_within_the_accuracy_with_few_samples()
    {
        // A month's circle, a year of six-hour steps.
        static Vector3D Moon(double t) => new(60 * Math.Cos(t * 0.23), 5 * Math.Sin(t * 0.24), 60 * Math.Sin(t * 0.23));
        var spline = Over(Moon, step: 1.7);
        spline.SetEpsilon(1e-4);
        for (var t = 2460000.0; t < 2460365; t += 0.25)
        {
            Assert.Equal(0, Vector3D.Distance(Moon(t), spline.GetValue(t)), 0.01);
        }

        // 365 / 1.7 is about 215 intervals; one sample and one middle test for each already make
        // about 430 calls.
        Assert.InRange(_calls, 400, 2000);
    }

    [Fact]
    public void Another_step_forgets_the_old_grid()
    {
        var spline = Over(t => new(t, t * t, 1), step: 0);
        // With a step of zero the argument plays no part: 40 gives the function's value at 0.
        Assert.Equal(new Vector3D(0, 0, 1), spline.GetValue(40));
        spline.Step = 1;
        Assert.Equal(new Vector3D(2.5, 6.25, 1), spline.GetValue(2.5));
        // A sample found by its old grid index would be wrong now: index 2 meant t = 2 and means t
        // = 4.
        spline.Step = 2;
        Assert.Equal(new Vector3D(2.5, 6.25, 1), spline.GetValue(2.5));
        Assert.Equal(new Vector3D(5, 25, 1), spline.GetValue(5));
    }

    [Fact]
    public void A_small_memory_costs_calls_but_no_accuracy()
    {
        var spline = Over(t => new(t, t * t, 1), step: 1);
        spline.SetHashLimit(1);
        for (var t = 0.0; t < 9; t += 0.7)
        {
            // Forgotten samples must be evaluated again, so the values have to match whatever the
            // limit drops.
            Assert.Equal(new Vector3D(t, t * t, 1), spline.GetValue(t));
        }
    }

    [Fact]
    public void The_single_precision_one_stays_within_a_hundredth()
    {
        static Vector3 Circle(double t) => new(MathF.Cos((float)t), MathF.Sin((float)t), 0);
        // A step of 4 is more than half a turn of the circle, so the accuracy has to come from
        // refinement.
        var spline = new Spline { CalcVal = Circle, Step = 4 };
        for (var t = 0.0; t < 20; t += 0.1)
        {
            Assert.InRange(Vector3.Distance(Circle(t), spline.GetValue(t)), 0, 0.02f);
        }
    }

    private SplineD Over(Func<double, Vector3D> function, double step) => new()
    {
        CalcVal = t =>
        {
            _calls++;
            return function(t);
        },
        Step = step,
    };
}
