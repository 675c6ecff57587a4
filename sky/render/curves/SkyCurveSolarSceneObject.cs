using Ostrel.Sky;

namespace Ostrel.NoctovaPro.SkyCurves;

/// <summary>A copy of a body at one moment of a curve. Its clock stands at that moment.</summary>
public sealed class SkyCurveSolarSceneObject : SolarSceneObject
{
    // Pictures that overlap lie behind each other in the order of their moments: so far for a day, and the first one so far.
    private const double PushedByDay = 10, PushedAtLeast = 1;

    private CurveTimeData? _timeData;
    private ITimeData? _currentTimeData;

    public SkyCurvePosition? PositionData { get; private set; }

    /// <summary>Copies nearer to this moment stand in front; null where they don't overlap.</summary>
    public double? OrderByJd { get; set; }

    /// <summary>All copies of the Moon turn the same picture.</summary>
    public bool UseSharedTexture { get; set; }

    /// <summary>The curve keeps its place over the horizon, otherwise among the stars.</summary>
    public bool IsHorizontal { get; set; }

    /// <summary>The copies of the Sun and the Moon are discs at any size.</summary>
    public override bool IsPoint => !IsDisc && base.IsPoint;

    protected override double SceneJd => _currentTimeData?.Jd ?? base.SceneJd;
    protected override bool MayPreload => false;

    private bool IsDisc => SkyCurveFactory.IsSun(SolarObject) || SkyCurveFactory.IsMoon(SolarObject);

    public override void Create(SolarObject solarObject, ITimeData timeData, IViewer viewer, IInfoState infoState, string mainTag, IReadOnlyList<string>? tags)
    {
        (_timeData, _currentTimeData) = (timeData as CurveTimeData, ServiceInitializer.Instance<ITimeData>());
        base.Create(solarObject, timeData, viewer, infoState, mainTag, tags);
    }

    /// <summary>Shows another moment.</summary>
    public void UpdateTime(SkyCurvePosition positionData)
    {
        PositionData = positionData;
        _timeData?.UpdateTime(positionData.Jd);
    }

    public override BaseBody? LoadSurface() => SkyCurveFactory.IsSun(SolarObject) ? CreateBody<SkyCurvePointBody>("CurveSun")
        : SkyCurveFactory.IsMoon(SolarObject) ? CreateBody<SkyCurvePointBody>(UseSharedTexture ? "CurveMoonShared" : "CurveMoon")
        : base.LoadSurface();

    public override BaseBody? LoadPoint() => IsDisc ? null : base.LoadPoint();

    public override Vector3D CalculatePosition(double jd, INavigator navigator)
    {
        if (PositionData is not { } sample)
            return Vector3D.Zero;
        if (OrderByJd is not { } first || _currentTimeData is not { } clock)
            return sample.Position;

        // The body itself stands among them at its own moment.
        var push = (Math.Abs(jd - first) * PushedByDay) + PushedAtLeast;
        if (jd > clock.Jd)
            push -= (Math.Abs(clock.Jd - first) * PushedByDay) + (2 * PushedAtLeast);
        var observer = navigator.Position(clock.Jd);
        var sight = sample.Position - observer;
        return observer + (sight.Normalized * (sight.Length + push));
    }
}
