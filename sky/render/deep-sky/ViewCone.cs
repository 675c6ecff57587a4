namespace Ostrel.Sky;

/// <summary>The cone round the whole picture with its corners, to sort out quickly what lies beside it.</summary>
internal readonly struct ViewCone
{
    // Diameters of a deep-sky object from its middle to the farthest corner of its picture.
    private const double FarthestCorner = 2;

    private readonly Vector3D _forward;
    private readonly double _sin, _cos;

    public ViewCone(IViewer viewer)
    {
        var (width, height) = ((double)SkyScreen.Width, (double)SkyScreen.Height);
        var corner = viewer.Tan * Math.Sqrt((width * width) + (height * height)) / height;
        (_forward, _cos) = (viewer.Forward, Math.Min(viewer.UniversalCos, 1 / Math.Sqrt(1 + (corner * corner))));
        _sin = Math.Sqrt(1 - (_cos * _cos));
    }

    /// <summary>Of the angle between the middle and the corners.</summary>
    public double Cosine => _cos;

    /// <summary>Sine and cosine of the angle that an object may reach from its middle.</summary>
    public static (double Sin, double Cos) ReachOf(DeepSpaceObject dso) => Math.SinCos(double.DegreesToRadians(FarthestCorner * dso.AngularDiameter));

    /// <summary>Whether a part of it may be seen: the middle of a large one often lies beside the picture that it fills.</summary>
    public bool Meets(Vector3D direction, (double Sin, double Cos) reach) =>
        Vector3D.Dot(direction, _forward) > (_cos * reach.Cos) - (_sin * reach.Sin);
}
