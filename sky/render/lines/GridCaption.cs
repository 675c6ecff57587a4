namespace Ostrel.Sky;

/// <summary>A place where the value of a grid's line is written along it.</summary>
internal sealed class GridCaption
{
    public GridCaption(GridLine line, float position)
    {
        Line = line;
        var (azimuth, altitude) = line.IsMeridian ? ((float)line.Angle, position) : (position, line.Angle);
        Altitude = altitude;
        var (sin, cos) = Math.SinCos(GridLine.Radians(altitude));
        LocalPos = QuaternionD.AngleAxis(GridLine.Radians(azimuth), Vector3D.Up) * new Vector3D(0, sin, cos);
        LocalRot = QuaternionD.LookRotation(LocalPos);
        if (line.IsMeridian)
            LocalRot = QuaternionD.AngleAxis(position > 0 ? Math.PI / 2 : -Math.PI / 2, LocalPos) * LocalRot;
    }

    public GridLine Line { get; }
    public float Altitude { get; }
    public Vector3D LocalPos { get; }
    public QuaternionD LocalRot { get; }
    public TextMesh? Text { get; set; }
    public float Alpha { get; set; }
    public int FrameWhenVisible { get; set; }

    /// <summary>Also while it is too far from the middle to be seen.</summary>
    public int FrameWhenAsked { get; set; }

    /// <summary>It stands below the horizon.</summary>
    public bool IsBelow { get; set; }

    /// <summary>It would stand on its head.</summary>
    public bool IsTurned { get; set; }
}
