using System.Buffers.Binary;

namespace Ostrel.Astronomy;

/// <summary>A course computed beforehand: a cubic from each node to the next, which can be bent at both ends to meet other courses.</summary>
public sealed class SplineBodyMath : BaseBodyMath
{
    private const int DoublesInNode = 14;

    // For each node its date, the period there, and the factors of the third to the zeroth power of the days since then.
    private readonly double[] _jd, _periods;
    private readonly Vector3D[] _a, _b, _s, _x;

    private Vector3D _startCorrection, _finishCorrection;
    private double _startCorrectionFinishJD = double.NegativeInfinity, _startCorrectionDuration;
    private double _finishCorrectionStartJD = double.PositiveInfinity, _finishCorrectionDuration;

    /// <summary>
    /// Takes little-endian doubles: for each node its date, period and factors in right-handed ecliptic axes, z up; after all nodes the
    /// whole angle flown and the size.
    /// </summary>
    public SplineBodyMath(ReadOnlySpan<byte> data)
        : this(data.Length / sizeof(double) / DoublesInNode)
    {
        int position = 0;
        for (int i = 0; i < _jd.Length; i++)
        {
            _jd[i] = Number(data, ref position);
            _periods[i] = Number(data, ref position);
            _a[i] = Triple(data, ref position);
            _b[i] = Triple(data, ref position);
            _s[i] = Triple(data, ref position);
            _x[i] = Triple(data, ref position);
        }

        // The angle is for whoever wants one period for all; here each node has its own.
        position += sizeof(double);
        if (_jd.Length > 0 && data.Length >= position + sizeof(double))
        {
            FixedOrbitSize = Number(data, ref position);
        }

        SetSpan();
    }

    /// <summary>Takes places from the parent, speeds a day, and ascending dates, as many of each.</summary>
    public SplineBodyMath(IReadOnlyList<Vector3D> positions, IReadOnlyList<Vector3D> speeds, IReadOnlyList<double> dates)
        : this(dates.Count)
    {
        double sweep = 0;
        for (int i = 0; i < _jd.Length; i++)
        {
            (_jd[i], _x[i], _s[i]) = (dates[i], positions[i], speeds[i]);
            if (i > 0)
            {
                double days = _jd[i] - _jd[i - 1];
                (_a[i - 1], _b[i - 1]) = TwoPointSplineBodyMath.Cubic((_x[i - 1], _s[i - 1]), (_x[i], _s[i]), days);
                _periods[i - 1] = FlightMath.Period(days, _x[i - 1], _x[i]);
                sweep += Vector3D.Angle(_x[i - 1], _x[i]);
            }
        }

        if (_jd.Length > 0)
        {
            _periods[^1] = (LastJD - FirstJD) * 2 * Math.PI / sweep;
            FixedOrbitSize = _x.Max(place => place.Length);
        }

        SetSpan();
    }

    private SplineBodyMath(int nodes)
    {
        (_jd, _periods) = (new double[nodes], new double[nodes]);
        (_a, _b, _s, _x) = (new Vector3D[nodes], new Vector3D[nodes], new Vector3D[nodes], new Vector3D[nodes]);
        FixedCurvature = 10000;
    }

    public double FirstJD => _jd[0];

    public double LastJD => _jd[^1];

    /// <summary>Bends the course so that it is at a place (from the root of the hierarchy) at a date; the bend fades out afterwards.</summary>
    public void StartCorrection(Vector3D realPos, double jd, double duration)
    {
        _startCorrection = Vector3D.Zero;
        _startCorrection = Miss(realPos, jd);
        _startCorrectionFinishJD = jd + duration;
        _startCorrectionDuration = duration;
        Cache?.Recalculate();
    }

    public void StartCorrection(IBodyMath body, double jd, double duration) =>
        StartCorrection(FlightMath.RealPlace(body, jd), jd, duration);

    /// <summary>The same at the end of the course: the bend fades in before the date.</summary>
    public void FinishCorrection(Vector3D realPos, double jd, double duration)
    {
        _finishCorrection = Vector3D.Zero;
        _finishCorrection = Miss(realPos, jd);
        _finishCorrectionStartJD = jd - duration;
        _finishCorrectionDuration = duration;
        Cache?.Recalculate();
    }

    public void FinishCorrection(IBodyMath body, double jd, double duration) =>
        FinishCorrection(FlightMath.RealPlace(body, jd), jd, duration);

    public override double OrbitPeriod(double jd)
    {
        if (_jd.Length == 0)
        {
            return FixedOrbitPeriod;
        }

        int k = FlightMath.IndexAt(_jd, jd);
        return k + 1 == _jd.Length
            ? _periods[k]
            : _periods[k] + (_periods[k + 1] - _periods[k]) * MathEx.Clamp01((jd - _jd[k]) / (_jd[k + 1] - _jd[k]));
    }

    public override Vector3D GetPosition(double jd)
    {
        if (_jd.Length == 0)
        {
            return Vector3D.Zero;
        }

        int k = FlightMath.IndexAt(_jd, jd);
        double d = jd - _jd[k];
        Vector3D place = ((_a[k] * d + _b[k]) * d + _s[k]) * d + _x[k];
        if (jd < _startCorrectionFinishJD)
        {
            place += _startCorrection * FlightMath.Ease(MathEx.Clamp01((_startCorrectionFinishJD - jd) / _startCorrectionDuration));
        }

        if (jd > _finishCorrectionStartJD)
        {
            place += _finishCorrection * FlightMath.Ease(MathEx.Clamp01((jd - _finishCorrectionStartJD) / _finishCorrectionDuration));
        }

        return place;
    }

    private static double Number(ReadOnlySpan<byte> data, ref int position)
    {
        double number = BinaryPrimitives.ReadDoubleLittleEndian(data[position..]);
        position += sizeof(double);
        return number;
    }

    private static Vector3D Triple(ReadOnlySpan<byte> data, ref int position)
    {
        (double x, double y, double z) = (Number(data, ref position), Number(data, ref position), Number(data, ref position));
        return new Vector3D(-x, z, -y);
    }

    private Vector3D Miss(Vector3D realPos, double jd)
    {
        Vector3D parent = FlightMath.CacheOf(this).GetParentPosition?.Invoke(jd) ?? Vector3D.Zero;
        return realPos - parent - GetPosition(jd);
    }

    /// <summary>A course without nodes is valid at no date.</summary>
    private void SetSpan() => MinValidDate = _jd.Length > 0 ? _jd[0] : double.PositiveInfinity;
}
