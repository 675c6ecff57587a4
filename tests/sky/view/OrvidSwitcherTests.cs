/*
 * Exercises the switcher on an undrawn stage: its error when sensors are missing, the lift that
 * asks for switching on, and the change event. The lift is fed straight into Watch with made-up
 * attitudes and times, so no sensor is needed.
 */
using System.Numerics;
using Ostrel.Orvid;
using Xunit;

namespace Ostrel.Tests;

public sealed class OrvidSwitcherTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly OrvidSwitcher _switcher = new SceneObject("Switch").Add<OrvidSwitcher>();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Without_sensors_it_says_so_once_and_stays_off()
    {
        var errors = new List<OrvidError>();
        _switcher.ErrorOccurred += errors.Add;
        _switcher.SetOnWithChecks(true);
        _stage.Step(10);
        Assert.Equal([OrvidError.NoSensors], errors);
        Assert.False(_switcher.On);
    }

    /// <summary>The device rises within a second; a swing just before spoils it.</summary>
    [Theory]
    [InlineData(46, 0, true)]
    [InlineData(44, 0, false)]
    [InlineData(46, 20, false)]
    public void A_lift_of_45_degrees_counts(float degrees, float swing, bool switches)
    {
        var asked = 0;
        _switcher.SetOnManuallyWhenDeviceLifted = () => asked++;
        for (var frame = 0; frame <= 30; frame++)
        {
            // At 46 degrees frame 29 has reached only 44.5, so frame 30 alone passes 45. The swing
            // comes in frame 29 and must still count one frame later.
            var attitude = Quaternion.CreateFromAxisAngle(Vector3.UnitX, -float.DegreesToRadians(degrees * frame / 30));
            _switcher.Watch(attitude, frame / 30.0, frame == 29 ? swing : 0, screenFacesDown: true);
        }
        Assert.Equal(switches, asked > 0);
    }

    [Fact]
    public void Writing_the_same_state_does_nothing()
    {
        var changes = new List<bool>();
        _switcher.OrvidDidChange += changes.Add;
        _switcher.On = true;
        // The second true must raise no event, or the list would hold three entries.
        _switcher.On = true;
        _switcher.On = false;
        Assert.Equal([true, false], changes);
    }
}
