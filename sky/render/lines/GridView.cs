namespace Ostrel.Sky;

/// <summary>Where the viewer looks, as a grid sees it, and the steps that fit the field of view.</summary>
internal readonly struct GridView
{
    public GridView(bool isEquatorial, QuaternionD frame, IViewer viewer)
    {
        Frame = frame;
        Fov = viewer.UniversalFieldOfView;
        Radius = (viewer.Near + viewer.Far) / 2;
        Direction = frame.Inverse() * viewer.Forward;
        Horizontal = Math.Sqrt((Direction.X * Direction.X) + (Direction.Z * Direction.Z));
        Azimuth = Rounded(Degrees(Math.Atan2(Direction.X, Direction.Z)));
        Altitude = Rounded(Degrees(Math.Atan2(Direction.Y, Horizontal)));

        var narrowing = Math.Max(1e-20, Horizontal);
        Wanted = Fov * GridSteps.Degree * 15 / 90;
        ParallelStep = GridSteps.ForParallels(Wanted);
        (Level, MeridianStep) = GridSteps.ForMeridians(isEquatorial, Wanted, ParallelStep, narrowing);

        // Near a pole the whole circle is in view.
        AzimuthInterval = Rounded(Math.Min(Fov / narrowing, 360));
        AltitudeInterval = Rounded(Fov);
    }

    public QuaternionD Frame { get; }

    /// <summary>Degrees.</summary>
    public float Fov { get; }
    public double Radius { get; }
    public Vector3D Direction { get; }

    /// <summary>Its length on the plane of the horizon or equator.</summary>
    public double Horizontal { get; }

    // From here on tenths of a second of arc.
    public int Azimuth { get; }
    public int Altitude { get; }
    public int AzimuthInterval { get; }
    public int AltitudeInterval { get; }
    public double Wanted { get; }
    public int ParallelStep { get; }
    public int MeridianStep { get; }
    public int Level { get; }

    /// <summary>Beyond this altitude there is no room for captions.</summary>
    public int PolarLimit => GridSteps.Quarter - (int)Math.Clamp(1.5 * Wanted, ParallelStep, ParallelStep * 3 / 2);

    private static double Degrees(double radians) => radians * 180 / Math.PI;
    private static int Rounded(double degrees) => (int)((degrees * GridSteps.Degree) + 0.5);
}
