/*
 * Holds what is fixed about one line, namely its circle on the unit sphere and its text, beside
 * the changing state that Grid keeps on it. Captions are created on first request and stay in the
 * dictionary until Grid forgets them.
 */
namespace Ostrel.Sky;

/// <summary>A meridian or parallel of one level. It has an object in the scene only while it is seen.</summary>
internal sealed class GridLine
{
    public GridLine(bool isMeridian, bool isEquatorial, int level, int angle)
    {
        (IsMeridian, IsEquatorial, Level, Angle) = (isMeridian, isEquatorial, level, angle);
        // A meridian is the unit circle turned about the vertical. A parallel is shrunk and
        // lifted: at 60° its scale is 0.5 and its height 0.87.
        var radians = Radians(angle);
        if (isMeridian)
            LocalRot = QuaternionD.AngleAxis(radians, Vector3D.Up);
        else
            (Scale, LocalPos) = (Math.Cos(radians), new(0, Math.Sin(radians), 0));
        // Right ascension runs against the azimuth: 90° becomes 270°, written 18h. The outer
        // remainder keeps 0 at 0h instead of 24h.
        Text = !isMeridian ? GridSteps.FormatGrades(angle, true)
            : isEquatorial ? GridSteps.FormatRA((GridSteps.Circle - angle) % GridSteps.Circle)
            : GridSteps.FormatGrades(angle, false);
    }

    public bool IsMeridian { get; }

    /// <summary>Only of meridians; parallels serve both grids.</summary>
    public bool IsEquatorial { get; }
    public int Level { get; }

    /// <summary>Azimuth or altitude.</summary>
    public int Angle { get; }
    public string Text { get; }
    public double Scale { get; } = 1;
    public Vector3D LocalPos { get; }
    public QuaternionD LocalRot { get; } = QuaternionD.Identity;
    public MeshRenderer? Line { get; set; }
    public float Alpha { get; set; }
    public int FrameWhenVisible { get; set; }

    /// <summary>By their position along the line.</summary>
    public Dictionary<float, GridCaption> Captions { get; } = [];

    public static double Radians(double angle) => angle / GridSteps.Degree * Math.PI / 180;

    public bool IsVisible(int viewAzimuth, int viewAltitude, int azimuthInterval, int altitudeInterval)
    {
        if (!IsMeridian)
            return Math.Abs(Angle - viewAltitude) < altitudeInterval;
        const int Half = GridSteps.Circle / 2;
        // Takes the shorter way round: 359° seen from 1° gives 358 + 180 = 538, remainder 178,
        // less 180 is −2°. Near a pole every meridian counts as visible.
        return Math.Abs(MathEx.Remainder(Angle - viewAzimuth + Half, GridSteps.Circle) - Half) < azimuthInterval
            || Math.Abs(Math.Abs(viewAltitude) - GridSteps.Quarter) < altitudeInterval;
    }

    public GridCaption Caption(float position)
    {
        // A float works as key because the same step and field give the same number each time.
        if (!Captions.TryGetValue(position, out var caption))
            Captions[position] = caption = new(this, position);
        caption.FrameWhenAsked = Clock.Frame;
        return caption;
    }
}
