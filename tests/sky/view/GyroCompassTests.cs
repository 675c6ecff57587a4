/*
 * Feeds made-up sensor readings to the classes that turn them into a view direction, and checks
 * smoothing, heading, calibration and tilt. Most of these take no time step in their update, so
 * the tests step the stage before each call to let time pass; AttitudeFilter is given its seconds
 * directly. For the whole chain, Device derives its readings from one known attitude, so the
 * result of GyroCompassRotation can be compared with it. Filters need many frames to settle, hence
 * the long loops before a value is read.
 */
using System.Numerics;
using Ostrel.Orvid.Sensors;
using Xunit;

namespace Ostrel.Tests;

/// <summary>From what a device feels to where it looks.</summary>
public sealed class GyroCompassTests : IDisposable
{
    /// <summary>
    /// Without drawing: it is here for its frames.
    /// </summary>
    private readonly Stage _stage = new(draw: false);

    public void Dispose() => _stage.Dispose();

    /// <summary>Degrees of a jump by 10, after one frame, five and sixty. The rows begin with the height of the view.</summary>
    [Theory]
    [InlineData(39.7f, false, 2.0, 6.7, 9.8)]
    [InlineData(10f, false, 0.5, 3.2, 9.5)]
    [InlineData(39.7f, true, 10.0, 10.0, 10.0)]
    public void A_steady_hand_is_followed_and_a_trembling_one_is_not(float field, bool hasPicture, params double[] shown)
    {
        var filter = new RotationStabilization();
        // Five seconds at rest, so that the jump is met by a settled filter and not by one that
        // has just begun.
        for (var i = 0; i < 300; i++)
            Step(0);
        var frames = 0;
        // The frames are totals and the counter runs on between rows: 1 frame, then 4 more, then
        // 55 more. A narrower field smooths more, 0.5 against 2.0 degrees after the first frame,
        // and with a picture the jump passes through whole.
        foreach (var (until, degrees) in new[] { 1, 5, 60 }.Zip(shown))
        {
            for (; frames < until; frames++)
                Step(10);
            Assert.Equal(degrees, Shown(), 0.06);
        }

        void Step(double degrees)
        {
            _stage.Step();
            filter.Update(QuaternionD.YRotation(double.DegreesToRadians(degrees)), hasPicture, field);
        }

        // The angle from no rotation at all has no sign, so this shows how far the view has turned
        // and not which way.
        double Shown() => double.RadiansToDegrees(QuaternionD.Angle(QuaternionD.Identity, filter.Rotation));
    }

    [Theory]
    [InlineData(60, 10, 7.97)]
    [InlineData(60, 350, -7.97)]
    public void The_heading_follows_the_compass_at_once_then_slowly(int frames, float target, double moved)
    {
        var heading = new HeadingCorrection();
        heading.UpdateTargetCorr(default, QuaternionD.Identity);
        for (var i = 0; i < frames; i++)
            Step();
        // A target of 350 has to be reached the short way round, through -10, so the output is
        // -7.97 and not a large positive turn.
        heading.UpdateTargetCorr(new(target, 0), QuaternionD.Identity);
        Step();
        Assert.Equal(moved, heading.Output, 0.05);

        void Step()
        {
            _stage.Step();
            heading.UpdateHeadingCorr();
        }
    }

    /// <summary>Held so, with the top towards a heading: attitudes worked out by hand. Gyroscope and compass have to agree in each.</summary>
    [Theory]
    [InlineData(0, 0, 0, 0, 0, 1)]
    [InlineData(0, -89.9, 0.7071, 0, 0, 0.7071)]
    [InlineData(30, 45, -0.3696, 0.2391, 0.0990, 0.8924)]
    public void Both_ways_lead_to_the_same_attitude(double azimuth, double altitude, double x, double y, double z, double w)
    {
        // The heading asked for is from true north and the device's own from magnetic north, so
        // the declination is taken off here and must be added by the compass: 30 is felt as 6, and
        // 6 + 24 is 30 again.
        var device = new Device { Azimuth = azimuth - 24, Altitude = altitude, MagneticDeclination = 24 };
        foreach (var hasGyroscope in new[] { true, false })
        {
            device.IsGyroAvailable = hasGyroscope;
            // A new one for each way, so that the second doesn't start from the attitude that the
            // first has found.
            var compass = new GyroCompassRotation(() => device);
            compass.Start();
            for (var i = 0; i < 600; i++)
            {
                _stage.Step();
                compass.Update(0, 51.5, 0, true, false, 40);
            }

            // The angle is in radians, and 0.02 is a little over one degree.
            Assert.InRange(QuaternionD.Angle(new(x, y, z, w), compass.OutputRotation), 0, 0.02);
        }
    }

    /// <summary>Yaw jumps by half a turn there, but the sky under the hand must not.</summary>
    [Fact]
    public void A_heading_is_turned_also_while_the_device_passes_the_zenith()
    {
        var calibration = new CalibrationData();
        calibration.CalibrationOnMove(0, Held(80), Held(80));
        var turned = 0.0;
        for (var altitude = 80; altitude < 100; altitude++)
        {
            // Twenty moves of half a degree, which must add up to 10. The expected sum grows
            // inside the assertion, so a step lost at the zenith shows at once.
            calibration.CalibrationOnMove(0.5, Held(altitude), Held(altitude));
            Assert.Equal(turned += 0.5, calibration.HeadingCorr(Held(altitude)), 0.01);
        }

        // The added half degree takes the device from 89.5 to 90.5, past the zenith without
        // standing exactly in it, where a heading is undefined.
        static QuaternionD Held(double altitude) => QuaternionD.YRotation(0.5) * QuaternionD.XRotation(-double.DegreesToRadians(altitude + 0.5));
    }

    [Fact]
    public void After_a_pause_the_users_heading_comes_back()
    {
        var compass = new GyroCompassRotation(() => new Device { Azimuth = 30, IsGyroAvailable = true });
        compass.Start();
        Go(60);
        compass.CalibrationOnMove(20);
        Go(1);
        compass.CalibrationOnEnd();
        // Read after the calibration has ended, as the heading to be found again.
        var heading = compass.Heading;

        compass.Stop();
        compass.Reset();
        compass.Start();
        // Restored after the new start and before any frame, so the 300 frames that follow already
        // run with the user's correction.
        compass.RestoreUserCalibration();
        Go(300);
        // Both differences are added, so together they must stay below 0.1.
        Assert.Equal((20, heading), (compass.UserCalibrationDelta!.Value, compass.Heading), (one, other) =>
            Math.Abs(one.Item1 - other.Item1) + Math.Abs(one.Item2 - other.Item2) < 0.1);

        void Go(int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                _stage.Step();
                compass.Update(0, 51.5, 0, true, false, 40);
            }
        }
    }

    /// <summary>An attitude that is known, as the sensors of a device would feel it.</summary>
    private sealed class Device : IGyrocompassPlugin
    {
        /// <summary>From magnetic north.</summary>
        public double Azimuth { get; init; }
        /// <summary>
        /// Degrees of the back above the horizon. At -89.9 a tilt of just 0.1 degrees is left, and
        /// the device lies almost flat with its screen up.
        /// </summary>
        public double Altitude { get; init; }

        // From device axes to east, north, up: upright it looks to the horizon, its back ahead.
        private QuaternionD Attitude =>
            QuaternionD.ZRotation(-double.DegreesToRadians(Azimuth)) * QuaternionD.XRotation(double.DegreesToRadians(90 + Altitude));

        public bool IsGyroAvailable { get; set; }
        public bool HasGameRotation => false;
        public bool IsMagneticAvailable => true;
        /// <summary>
        /// Straight down in the world, turned into the axes of the device. Lying flat it feels (0,
        /// 0, -1).
        /// </summary>
        public Vector3D Acceleration => QuaternionD.Inverse(Attitude) * new Vector3D(0, 0, -1);
        /// <summary>
        /// Half a turn away from the true attitude about the vertical, so the heading can't be
        /// taken from the gyroscope alone and has to be corrected by the compass.
        /// </summary>
        public QuaternionD Rotation => QuaternionD.ZRotation(Math.PI) * Attitude;
        /// <summary>
        /// The field points north and twice as strongly down, a dip of about 63 degrees, so the
        /// compass must allow for the tilt to find north.
        /// </summary>
        public Vector3D Magnetic => QuaternionD.Inverse(Attitude) * new Vector3D(0, 0.2, -0.4);
        public Vector3D Gravity => Acceleration;
        public float Heading => 0;
        public float MagneticDeclination { get; init; }
        public Vector3D RotationRate => default;
        public int MagneticAccuracy => 3;
        public double MagneticTime => 1;
        /// <summary>
        /// Without a gyroscope its time stays at 0, while the magnetic time is 1 in both cases.
        /// </summary>
        public double GyroTime => IsGyroAvailable ? 1 : 0;

        public void Resume() { }
        public void Stop() { }
        public void StartLocationManager() { }
        public void StopLocationManager() { }
        public void RefreshDeclination(float userLongitude, float userLatitude, float userAltitude) { }
        public void ResetFilter() { }
        public void UpdateState() { }
    }

    [Fact]
    public void A_wrong_tilt_rights_itself_and_a_wrong_gyroscope_is_found_out()
    {
        var filter = new AttitudeFilter();
        // A false turn of 0.01 radians per second on each axis, with gravity upright throughout.
        var (error, upright) = (new Vector3(0.01f, -0.01f, 0.01f), new Vector3(0, 0, 9.81f));

        // It begins ten degrees askew and is felt right from then on.
        filter.Update(default, Vector3.Transform(upright, Quaternion.CreateFromAxisAngle(Vector3.UnitX, float.DegreesToRadians(10))), 1 / 60.0);
        // The alternating turns cancel out over two frames, so the tilt that goes from 10 to 3.7
        // degrees in this second is righted by gravity.
        for (var i = 0; i < 60; i++)
            filter.Update(new(i % 2 == 0 ? 0.2f : -0.2f, 0, 0), upright, 1 / 60.0);
        var tilt = double.RadiansToDegrees(Vector3D.Angle(filter.Rotation * new Vector3D(0, 0, 1), new(0, 0, 1)));
        Assert.Equal(3.7, tilt, 0.2);

        // Two seconds in which the filter can learn the error before the attitude is noted.
        for (var i = 0; i < 120; i++)
            filter.Update(error, upright, 1 / 60.0);
        var before = filter.Rotation;
        // Ten minutes. Uncorrected, the error would add up to 6 radians about the vertical alone,
        // where gravity can't show it, so staying within one degree proves that the rate itself
        // was found.
        for (var i = 0; i < 600 * 60; i++)
            filter.Update(error, upright, 1 / 60.0);
        Assert.InRange(double.RadiansToDegrees(QuaternionD.Angle(before, filter.Rotation)), 0, 1);
    }
}
