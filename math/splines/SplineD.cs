namespace Ostrel;

/// <summary>Stands in front of a costly function of time and answers with a cubic between samples of it, which are computed once and kept.</summary>
/// <remarks>
/// The samples lie on a regular grid. Where the cubic misses the function in the middle of an interval, the interval is sampled again on a grid half as
/// wide, level by level, and its first sample remembers the verdict. Belongs to one thread. Over a thousand bodies keep samples: when the time runs or
/// jumps, old ones are of no more use, and so they last only until all splines together have made many new ones.
/// </remarks>
public sealed class SplineD
{
    private const double NoSlope = 9.999999439624929e-11;

    // Samples. So few aren't worth forgetting: most of them would be made anew at once.
    private const int FewSamples = 16;

    // Samples of all splines, some 2 MB.
    private const long Lifetime = 15_000;

    private static long _madeByAll;

    private readonly Dictionary<SplineKey, SplinePointD> _hashPositions = [];
    private long _madeAtBegin;
    private int _hashLimit = 3000;
    private int _maxStepLevel = 5;
    private double _epsilon = 0.001;
    private bool _isRegular;
    private double _step;

    // The interval in use: grid index, samples at its ends, spacing in days and level (1 is the widest).
    private bool _firstCall = true;
    private long _lastSplineN = -1;
    private SplinePointD _lastSplineT0;
    private SplinePointD _lastSplineT1;
    private double _lastStep;
    private int _stepLevel;

    /// <summary>Whether the cubic over the interval that begins at a sample has been found near enough to the function.</summary>
    private enum NodeQuality
    {
        Unknown,
        Good,
        Bad,
    }

    /// <summary>The function of the Julian date.</summary>
    public required Func<double, Vector3D> CalcVal { get; init; }

    /// <summary>Days between samples of the widest grid; 0 stands for a constant.</summary>
    public double Step
    {
        get => _step;
        set
        {
            if (value != _step)
            {
                // Samples are found by their number on the grid: on another grid they would be those of other dates.
                _hashPositions.Clear();
            }

            (_step, _lastStep, _stepLevel, _firstCall) = (value, value, 1, true);
        }
    }

    /// <summary>Never refines the grid, whatever the accuracy.</summary>
    public bool Regular
    {
        get => _isRegular;
        set => (_isRegular, _maxStepLevel) = (value, value ? 1 : 5);
    }

    /// <summary>The finest grid that is still refined, beyond the fifth level, in days.</summary>
    private static double MaxStep => 0.01;

    /// <summary>The relative error that is allowed in each coordinate.</summary>
    public void SetEpsilon(double value) => _epsilon = value;

    /// <summary>Forgets all samples, and from now on whenever there are more than this; 0 keeps the present limit.</summary>
    public void SetHashLimit(int limit)
    {
        _hashLimit = limit != 0 ? limit : _hashLimit;
        _hashPositions.Clear();
    }

    public Vector3D GetValue(double jd)
    {
        if (_step == 0)
        {
            return FindSplinePoint(0).Val;
        }

        var t = jd / _lastStep;
        var n = (long)Math.Floor(t);
        if (_firstCall || n != _lastSplineN)
        {
            t = ChooseInterval(jd);
            n = _lastSplineN;
        }

        return GetHermiteInternal(_lastSplineT0, _lastSplineT1, t - n, _lastStep);
    }

    /// <summary>Takes the widest interval around the date that is good enough, and gives the date in units of its spacing.</summary>
    private double ChooseInterval(double jd)
    {
        _firstCall = false;
        for (var (step, level) = (_step, 1); ; step /= 2, level++)
        {
            (_lastStep, _stepLevel) = (step, level);
            var t = jd / step;
            var n = (long)Math.Floor(t);
            _lastSplineN = n;
            _lastSplineT0 = FindSplinePoint(n);
            _lastSplineT1 = FindSplinePoint(n + 1);
            if (_lastSplineT0.Dir.LengthSquared < NoSlope)
            {
                _lastSplineT0.Dir = (_lastSplineT1.Val - FindSplinePoint(n - 1).Val) * (0.5 / step);
                UpdateNode(n, _lastSplineT0);
            }

            if (_lastSplineT1.Dir.LengthSquared < NoSlope)
            {
                _lastSplineT1.Dir = (FindSplinePoint(n + 2).Val - _lastSplineT0.Val) * (0.5 / step);
                UpdateNode(n + 1, _lastSplineT1);
            }

            if (_isRegular)
            {
                return t;
            }

            if (_lastSplineT0.Quality == NodeQuality.Unknown)
            {
                _lastSplineT0.Quality = IsNear(n, step) ? NodeQuality.Good : NodeQuality.Bad;
                UpdateNode(n, _lastSplineT0);
            }

            if (_lastSplineT0.Quality == NodeQuality.Good || (level >= _maxStepLevel && step / 2 < MaxStep))
            {
                return t;
            }
        }
    }

    /// <summary>Compares cubic and function in the middle of the interval in use.</summary>
    private bool IsNear(long n, double step)
    {
        var cubic = GetHermiteInternal(_lastSplineT0, _lastSplineT1, 0.5, step);
        var value = CalcVal((n + 0.5) * step);
        var floor = _epsilon * 0.001;
        double Error(double v, double h) => Math.Abs((v - h) / (Math.Abs(v) + floor));
        return Math.Max(Error(value.X, cubic.X), Math.Max(Error(value.Y, cubic.Y), Error(value.Z, cubic.Z))) < _epsilon;
    }

    private SplinePointD FindSplinePoint(long ijd)
    {
        if (_hashPositions.TryGetValue(new(ijd, _stepLevel), out var point))
        {
            return point;
        }

        var made = Interlocked.Increment(ref _madeByAll);
        if (_hashPositions.Count > _hashLimit || (_hashPositions.Count > FewSamples && made - _madeAtBegin > Lifetime))
        {
            // Its room stays for as many again, and goes after a time in which it needed much less.
            var count = _hashPositions.Count;
            _hashPositions.Clear();
            if (count < _hashPositions.EnsureCapacity(0) / 4)
                _hashPositions.TrimExcess(count);
            _madeAtBegin = made;
        }

        point = new() { Val = CalcVal(_lastStep * ijd) };
        UpdateNode(ijd, point);
        return point;
    }

    private void UpdateNode(long ijd, in SplinePointD value) => _hashPositions[new(ijd, _stepLevel)] = value;

    private static Vector3D GetHermiteInternal(in SplinePointD t0, in SplinePointD t1, double t, double dt)
    {
        var h01 = t * t * (3 - (2 * t));
        var h00 = 1 - h01;
        var h10 = t * (1 - t) * (1 - t) * dt;
        var h11 = t * t * (t - 1) * dt;
        return new(
            (h00 * t0.Val.X) + (h01 * t1.Val.X) + (h10 * t0.Dir.X) + (h11 * t1.Dir.X),
            (h00 * t0.Val.Y) + (h01 * t1.Val.Y) + (h10 * t0.Dir.Y) + (h11 * t1.Dir.Y),
            (h00 * t0.Val.Z) + (h01 * t1.Val.Z) + (h10 * t0.Dir.Z) + (h11 * t1.Dir.Z));
    }

    /// <summary>A sample, and its slope a day, which is zero until it is estimated from the neighbours.</summary>
    private struct SplinePointD
    {
        public Vector3D Val;
        public Vector3D Dir;
        public NodeQuality Quality;
    }

    /// <summary>The place of a sample: its number on the grid of a level.</summary>
    private readonly record struct SplineKey(long IJd, int StepLevel)
    {
        public override int GetHashCode() => 8993 + (23 * IJd.GetHashCode()) + StepLevel;
    }
}
