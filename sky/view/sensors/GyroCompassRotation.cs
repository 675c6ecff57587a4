using System.Numerics;

namespace Ostrel.Orvid.Sensors;

/// <summary>Joins the smooth attitude of the gyroscope with the heading of the compass. Without a gyroscope the compass alone counts, smoothed.</summary>
/// <remarks>In the horizon's frame: the vertical is y, the heading a turn about it.</remarks>
public sealed partial class GyroCompassRotation
{
    // Farther away the needle points elsewhere.
    private const double PlaceDegrees = 0.01;
    private const double PlaceMetres = 1000;
    private const double CompassShareASecond = 2;

    private static readonly QuaternionD _x90 = QuaternionD.XRotation(Math.PI / 2);
    private static readonly QuaternionD _x180 = QuaternionD.XRotation(Math.PI);
    private static readonly QuaternionD _z180 = QuaternionD.ZRotation(Math.PI);

    private readonly HeadingCorrection _headingCorr = new();
    private readonly RotationStabilization _stabilization = new();
    private readonly Func<IGyrocompassPlugin> _makePlugin;
    private IGyrocompassPlugin? _plugin;
    private QuaternionD _output = QuaternionD.Identity;
    private QuaternionD _gyro = QuaternionD.Identity;
    private QuaternionD _compass = QuaternionD.Identity;
    private QuaternionD _compassCache = QuaternionD.Identity;

    // Longitude, latitude, altitude: out of range, so that the first update asks for the declination.
    private Vector3D _location = new(0, -float.MaxValue, 0);

    /// <param name="makePlugin">Called at the first start.</param>
    public GyroCompassRotation(Func<IGyrocompassPlugin> makePlugin) => _makePlugin = makePlugin;

    /// <summary>Asked to switch the magnetic sensor on or off; without it only a mark is set.</summary>
    public Action<bool>? CompassRequest { get; set; }

    public bool IsCompassAvailable => _plugin is { IsMagneticAvailable: true };
    public bool IsGyroAvailable => _plugin is { IsGyroAvailable: true };
    public bool HasGameRotation => _plugin is { HasGameRotation: true };
    public bool IsGyroCompassAvailable => IsGyroAvailable || IsCompassAvailable;
    public bool IsCompassEnabled => InputWrapper.CompassEnabled && _plugin is { IsMagneticAvailable: true, MagneticAccuracy: >= 0 };
    public bool Ready => _plugin is { GyroTime: > 0 } or { MagneticAccuracy: >= 0 };
    public int Accuracy => _plugin is { MagneticAccuracy: >= 0 and var accuracy } ? Math.Min(accuracy, (int)AccuracyType.High) : (int)AccuracyType.Undefined;
    public float RotationRate => _plugin is { } plugin ? (float)plugin.RotationRate.Length : 0;
    public Vector3D Gravity => _plugin?.Gravity ?? default;
    public Vector3D Acceleration => _plugin?.Acceleration ?? default;
    public Vector3D Magnetic => _plugin?.Magnetic ?? default;
    public double GyroTime => _plugin?.GyroTime ?? 0;
    public double MagneticTime => _plugin?.MagneticTime ?? 0;
    public float MagneticDeclination => _plugin?.MagneticDeclination ?? 0;

    /// <summary>Degrees from true north, and its quality.</summary>
    public Vector2 RawHeading { get; private set; }
    public float Heading => (float)HeadingCorrection.To180(HeadingCorrection.HeadingOf(OutputRotation));
    public QuaternionD OutputRotation => RotateByScreen(_output);
    public QuaternionD GyroRotation => _plugin is { } plugin ? _x90 * plugin.Rotation * _z180 : QuaternionD.Identity;

    private bool IsGyroLive => _plugin is { IsGyroAvailable: true, GyroTime: > 0 };

    public void Start()
    {
        TurnCompass(true);
        if (_plugin == null)
            _plugin = _makePlugin();
        else
            _plugin.Resume();
        Reset();
    }

    public void Stop()
    {
        TurnCompass(false);
        if (_plugin == null)
            return;
        _plugin.Stop();
        (_userCalibrationOnStop, _userCalibrationToRestore) = (_calibration.UserCalibrationDelta, null);
    }

    public void Reset()
    {
        _headingCorr.Reset();
        _calibration.Reset();
        _stabilization.Reset();
        RawHeading = default;
        _plugin?.ResetFilter();
    }

    /// <summary>The view begins to follow: it wants a fresh heading.</summary>
    public void CheckCompass()
    {
        if (InputWrapper.CompassEnabled)
            return;
        TurnCompass(true);
        _headingCorr.Reset();
        RawHeading = default;
    }

    public void TurnCompass(bool on)
    {
        if (CompassRequest != null)
            CompassRequest(on);
        else
            InputWrapper.CompassEnabled = on;
    }

    /// <summary>Takes the readings of a frame. Places are in degrees and metres, fields of view in degrees.</summary>
    public void Update(double userLongitude, double userLatitude, double userAltitude, bool orvidOn, bool realityOn, float cameraFOV)
    {
        if (_plugin is not { } plugin)
            return;
        plugin.UpdateState();
        var (isGyroLive, isCompassOn) = (IsGyroLive, IsCompassEnabled);
        if (!isGyroLive && !isCompassOn)
            return;
        var isValid = isCompassOn && ReadCompass(plugin, new(userLongitude, userLatitude, userAltitude), isGyroLive);
        if (isGyroLive)
        {
            BeginCalibration();
            _gyro = _stabilization.Update(GyroRotation, realityOn, cameraFOV);
            if (isValid)
                _headingCorr.UpdateTargetCorr(RawHeading, _gyro);
            _headingCorr.UpdateHeadingCorr();
        }

        RestoreCalibration();
        if (isCompassOn && !orvidOn && isGyroLive && _headingCorr.ReadyToReleaseCompass)
            TurnCompass(false);
        var source = isGyroLive ? _gyro : _compass;
        _output = _calibration.HasValue ? Turned(source, _calibration.HeadingCorr(source))
            : Turned(source, isGyroLive ? _headingCorr.Output : plugin.MagneticDeclination);
    }

    private static QuaternionD Turned(QuaternionD rotation, double degrees) => QuaternionD.YRotation(double.DegreesToRadians(degrees)) * rotation;

    /// <summary>Turns an attitude about the screen's own normal, as the system has turned the display.</summary>
    private static QuaternionD RotateByScreen(QuaternionD rotation) => Screen.Turn is not 0 and var degrees
        ? QuaternionD.AngleAxis(double.DegreesToRadians(degrees), rotation * new Vector3D(0, 0, -1)) * rotation
        : rotation;

    private bool ReadCompass(IGyrocompassPlugin plugin, Vector3D place, bool isGyroLive)
    {
        var isValid = ReadAttitude(plugin.Magnetic, plugin.IsGyroAvailable ? plugin.Gravity : plugin.Acceleration);
        var way = place - _location;
        if (Math.Abs(way.X) > PlaceDegrees || Math.Abs(way.Y) > PlaceDegrees || Math.Abs(way.Z) > PlaceMetres)
        {
            _location = place;
            plugin.RefreshDeclination((float)place.X, (float)place.Y, (float)place.Z);
        }

        RawHeading = new(plugin.MagneticDeclination + (float)HeadingCorrection.HeadingOf(_compass), 0);
        if (isValid && !isGyroLive)
            _compassCache = _compass = QuaternionD.Slerp(_compassCache, _compass, Math.Min(1, CompassShareASecond * Clock.Delta));
        return isValid;
    }

    /// <summary>From the two directions that a device at rest can feel. False, and nothing changed, where they don't tell enough.</summary>
    private bool ReadAttitude(Vector3D field, Vector3D gravity)
    {
        if (gravity.Length <= 0)
            return false;
        var down = gravity.Normalized;
        var north = field - (down * Vector3D.Dot(down, field));
        if (north.Length <= 0)
            return false;
        north = north.Normalized;
        if (Math.Abs(Vector3D.Dot(north, down)) >= 1)
            return false;
        var inverse = QuaternionD.Inverse(QuaternionD.LookRotation(north, down * -1));
        if (QuaternionD.Dot(inverse, inverse) is not (> 0 and <= 10))
            return false;
        _compass = _x180 * inverse * _z180;
        return true;
    }
}
