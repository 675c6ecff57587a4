using System.Diagnostics;

namespace Ostrel.Sky;

// Where the samples lie. Dates are counted in steps of 2^-36 days:
// a date in a double moves in steps of 40 microseconds, and a fast satellite's path would shiver.
public sealed partial class Trajectory
{
    private const int MaxPoints = 1000;
    private const double JDFactor = 68719476736;

    /// <summary>Shorter steps are blended from one of this length, or the noise of the theory would show.</summary>
    private const int NoiseStep = 687;
    private const int LeastStep = 6;
    private const double BorderDays = 0.0001;
    private const double LargestTurn = Math.PI / 18;
    private const double LargestScale = 1 << 28;

    /// <summary>
    /// What sampling may take of a frame. The theory of the Moon needs a twentieth of a second for a month:
    /// then the line grows out of the object for some frames.
    /// </summary>
    private const double MillisecondsInFrame = 3;
    private const int SamplesBetweenLooks = 8;

    private readonly IndexedDeque<Vector3D> _pos = new();
    private readonly IndexedDeque<double> _time = new();

    // What is drawn, and what is sampled, as shares of the period and in points.
    private readonly (float Begin, float End) _pastPart;
    private readonly (float Begin, float End) _futurePart;
    private readonly (int Begin, int End) _pastCount;
    private readonly (int Begin, int End) _futureCount;

    private double _jd;
    private double _scale = 1;
    private SolarOrbit? _orbit;
    private Ostrel.Astronomy.IBodyMath? _way;
    private SolarObject? _parent;
    private int _from;
    private int _firstVisible;
    private int _lastVisible;

    // Samples that may still be added at each end.
    private int _pastLeft;
    private int _futureLeft;

    public double Scale => Math.Clamp(ScaleCoef, 1 / LargestScale, LargestScale);

    /// <summary>How much of the picture a unit of the line takes where the object is.</summary>
    public double ScaleCoef
    {
        get
        {
            var (obj, viewer) = (_obj!, _viewer!);
            var (rotation, focus) = (obj.TrajectoryRotation(_jd), obj.TrajectoryFocus(_jd, viewer, true));
            var place = (rotation * obj.TrajectoryPosition(_jd, true)) + focus;
            var sight = place - viewer.Position;
            var coef = 1 / (sight.Length / TransformScale * viewer.UniversalTan);
            if (!AngleSensitiveFrequency)
                return coef;
            var next = (rotation * obj.TrajectoryPosition(_jd + Probe(obj.TrajectoryPeriod(_jd)), true)) + focus;
            return coef * Math.Max(Math.Abs(Math.Sin(Vector3D.Angle(sight, next - place))), 0.3);
        }
    }

    /// <summary>How far the scale has gone from the one that it was sampled for.</summary>
    public double PriorityValue
    {
        get
        {
            if (_obj == null || _viewer == null || Alpha == 0 || TransformScale == 0)
                return 1;
            var coef = ScaleCoef;
            return Math.Max(coef / _scale, _scale / coef);
        }
    }

    private static double Probe(double period) => Math.Clamp(period / 100000, 0.0001, 1);

    private static long LongJD(double jd)
    {
        var size = Math.Abs(jd);
        var days = Math.Floor(size);
        return Math.Sign(jd) * (((long)days * (long)JDFactor) + (long)Math.Floor(((size - days) * JDFactor) + 0.5));
    }

    /// <summary>A craft that stands somewhere or circles another body has no path then, nor has a body beyond what its theory covers.</summary>
    private bool HiddenPoint(double t)
    {
        if (_obj!.TrajectoryOrbit(t) is not { } orbit)
            return false;
        if (orbit.Kind == SolarOrbit.OrbitType.Stationary)
            return true;
        if (orbit != _obj.TrajectoryOrbit(_jd) && orbit.Parent is { } center && center.Parent(t) is { } above && above == _obj.TrajectoryParent(t))
            return true;
        return t < orbit.BodyMath.MinValidDate || t > orbit.BodyMath.MaxValidDate;
    }

    private void SampleAll(bool isWhole)
    {
        _pos.Clear();
        _time.Clear();
        (_pastLeft, _futureLeft) = (_pastCount.End, _futureCount.End);
        Extend(isWhole);
        SetVisible(_obj!.TrajectoryPeriod(_jd));
    }

    /// <summary>Adds samples at both ends, nearest first, and answers whether there were any.</summary>
    private bool Extend(bool isWhole)
    {
        var (start, count) = (Stopwatch.GetTimestamp(), _time.Count);
        while (_pastLeft > 0 || _futureLeft > 0)
        {
            // Where the present has no place, the line begins somewhere far off.
            var most = isWhole || (_time.Count == 0 && HiddenPoint(_jd)) ? MaxPoints : SamplesBetweenLooks;
            var (past, future) = (Math.Min(_pastLeft, most), Math.Min(_futureLeft, most));
            _pastLeft = AddTail(-1, past) ? _pastLeft - past : 0;
            _futureLeft = AddTail(1, future) ? _futureLeft - future : 0;
            if (!isWhole && Stopwatch.GetElapsedTime(start).TotalMilliseconds > MillisecondsInFrame)
                break;
        }
        return _time.Count > count;
    }

    private void SetVisible(double period)
    {
        _from = FindJDInList(_jd);
        _firstVisible = Math.Max(_from - _pastCount.Begin, FindJDInList(TimeBack(period, _pastPart.Begin))) + 1;
        _lastVisible = Math.Min(_from + _futureCount.Begin, FindJDInList(TimeForward(period, _futurePart.Begin)));
    }

    /// <summary>The last sample up to a date.</summary>
    private int FindJDInList(double t)
    {
        if (_time.Count == 0)
            return 0;
        var (low, high) = (_time.FirstIndex, _time.LastIndex);
        if (t <= _time.First)
            return low;
        if (t >= _time.Last)
            return high;
        while (high - low > 1)
        {
            var middle = (low + high) >> 1;
            if (t < _time[middle])
                high = middle;
            else
                low = middle;
        }
        return low;
    }

    private double TimeBack(double period, float part)
    {
        var t = _jd - (period * part);
        return _orbit is { } orbit && _jd >= orbit.StartJD && double.IsFinite(orbit.StartJD)
            ? Math.Max(t, orbit.StartJD - (_obj!.TrajectoryPeriod(orbit.StartJD - BorderDays) * part))
            : t;
    }

    private double TimeForward(double period, float part)
    {
        var t = _jd + (period * part);
        return _orbit is { } orbit && _jd < orbit.FinishJD && double.IsFinite(orbit.FinishJD)
            ? Math.Min(t, orbit.FinishJD + (_obj!.TrajectoryPeriod(orbit.FinishJD) * part))
            : t;
    }

    /// <summary>False when the tail ends there.</summary>
    private bool AddTail(int direction, int count)
    {
        if (count < 1 || TransformScale == 0)
            return false;
        var (obj, viewer) = (_obj!, _viewer!);
        if (_pos.Count == 0 && !HiddenPoint(_jd))
        {
            _time.AddLast(_jd);
            _pos.AddLast(obj.TrajectoryPosition(_jd, true));
        }
        var period = obj.TrajectoryPeriod(_jd);
        var start = _time.Count == 0 ? _jd : direction < 0 ? _time.First : _time.Last;
        if (IsBeyond(start, period))
            return false;
        var a = LongJD(start);
        var b = a / JDFactor;
        var prev = _pos.Count == 0 ? obj.TrajectoryPosition(b, true) : direction < 0 ? _pos.First : _pos.Last;
        var eye = viewer.Position - obj.TrajectoryFocus(_jd, viewer, true);
        if (((prev * TransformScale) - eye).Length > viewer.Far)
            return false;

        var orbit = obj.TrajectoryOrbit(b);
        var curvature = orbit == null ? 1 : viewer.UniversalTan * orbit.BodyMath.Curvature;
        for (var i = 0; i < count; i++)
        {
            var probe = Probe(period);
            var ahead = probe * direction;
            var way = obj.TrajectoryPosition(b + ahead, true) - prev;
            var speed = way.Length / probe;
            if (speed == 0)
                return false;
            var step = Math.Min(BaseSpaceStep / _scale / speed, period / 30);
            if (orbit is { RegularOrbit: false } && curvature * ((prev * TransformScale) - eye).Length > (prev * TransformScale).Length)
                step /= Math.Max(Turn(obj, b, step, ahead, way, prev, eye) / LargestTurn, 1);

            var n = Math.Max(LongJD(step), LeastStep);
            var next = a + (n * direction);
            b = next / JDFactor;
            if (orbit != null && obj.TrajectoryOrbit(b) is var other && other != orbit)
            {
                // The line must bend exactly where one part of the orbit ends and the next begins.
                b = Math.Clamp(b, orbit.StartJD - BorderDays, orbit.FinishJD);
                next = LongJD(b);
                orbit = obj.TrajectoryOrbit(b);
                curvature = orbit == null ? 1 : viewer.UniversalTan * orbit.BodyMath.Curvature;
                n = Math.Abs(next - a);
            }
            period = obj.TrajectoryPeriod(b);
            if (IsBeyond(b, period))
                return false;
            if (HiddenPoint(b))
            {
                if (_pos.Count > 0)
                    return false;
            }
            else
            {
                prev = n > NoiseStep
                    ? obj.TrajectoryPosition(b, true)
                    : prev + ((obj.TrajectoryPosition((a + (NoiseStep * direction)) / JDFactor, true) - prev) * ((double)n / NoiseStep));
                Insert(direction, b, prev);
            }
            a = next;
        }
        return true;
    }

    private bool IsBeyond(double t, double period) => t - _jd > period * _futurePart.End || _jd - t > period * _pastPart.End;

    private void Insert(int direction, double t, Vector3D position)
    {
        if (direction < 0)
        {
            _time.AddFirst(t);
            _pos.AddFirst(position);
            return;
        }
        _time.AddLast(t);
        _pos.AddLast(position);
    }

    /// <summary>The largest angle by which the line would turn within a step, in itself or for the eye.</summary>
    private static double Turn(ITrajectoryObject obj, double b, double step, double ahead, Vector3D way, Vector3D prev, Vector3D eye)
    {
        var after = obj.TrajectoryPosition(b + step, true);
        var m1 = obj.TrajectoryPosition(b - step + ahead, true) - obj.TrajectoryPosition(b - step, true);
        var m2 = obj.TrajectoryPosition(b + step + ahead, true) - after;
        return Math.Max(Math.Max(Vector3D.Angle(m1, m2), Vector3D.Angle(way, m2)), Math.Max(Vector3D.Angle(way, m1), Vector3D.Angle(prev - eye, after - eye)));
    }
}
