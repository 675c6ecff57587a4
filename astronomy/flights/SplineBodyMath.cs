using System.Buffers.Binary;

namespace Ostrel.Astronomy;

/// <summary>A course computed beforehand: a cubic from each node to the next, which can be bent at both ends to meet other courses.</summary>
public sealed class SplineBodyMath : BaseBodyMath
{
    private const int DoublesInNode = 14;

    // For each node its date, the period there, and the factors of the third to the zeroth power of the days since then.
    private readonly double[] JD, periods;
    private readonly Vector3D[] A, B, S, X;

    private Vector3D startCorrection, finishCorrection;
    private double startCorrectionFinishJD = double.NegativeInfinity, startCorrectionDuration;
    private double finishCorrectionStartJD = double.PositiveInfinity, finishCorrectionDuration;

    /// <summary>
    /// Takes little-endian doubles: for each node its date, period and factors in right-handed ecliptic axes, z up; after all nodes the
    /// whole angle flown and the size.
    /// </summary>
    public SplineBodyMath(ReadOnlySpan<byte> data)
        : this(data.Length / sizeof(double) / DoublesInNode)
    {
        int position = 0;
        for (int i = 0; i < JD.Length; i++)
        {
            JD[i] = Number(data, ref position);
            periods[i] = Number(data, ref position);
            A[i] = Triple(data, ref position);
            B[i] = Triple(data, ref position);
            S[i] = Triple(data, ref position);
            X[i] = Triple(data, ref position);
        }

        // The angle is for whoever wants one period for all; here each node has its own.
        position += sizeof(double);
        if (JD.Length > 0 && data.Length >= position + sizeof(double))
        {
            orbitSize = Number(data, ref position);
        }

        SetSpan();
    }

    /// <summary>Takes places from the parent, speeds a day, and ascending dates, as many of each.</summary>
    public SplineBodyMath(IReadOnlyList<Vector3D> positions, IReadOnlyList<Vector3D> speeds, IReadOnlyList<double> dates)
        : this(dates.Count)
    {
        double sweep = 0;
        for (int i = 0; i < JD.Length; i++)
        {
            (JD[i], X[i], S[i]) = (dates[i], positions[i], speeds[i]);
            if (i > 0)
            {
                double days = JD[i] - JD[i - 1];
                (A[i - 1], B[i - 1]) = TwoPointSplineBodyMath.Cubic((X[i - 1], S[i - 1]), (X[i], S[i]), days);
                periods[i - 1] = FlightMath.Period(days, X[i - 1], X[i]);
                sweep += Vector3D.Angle(X[i - 1], X[i]);
            }
        }

        if (JD.Length > 0)
        {
            periods[^1] = (LastJD - FirstJD) * 2 * Math.PI / sweep;
            orbitSize = X.Max(place => place.magnitude);
        }

        SetSpan();
    }

    private SplineBodyMath(int nodes)
    {
        (JD, periods) = (new double[nodes], new double[nodes]);
        (A, B, S, X) = (new Vector3D[nodes], new Vector3D[nodes], new Vector3D[nodes], new Vector3D[nodes]);
        curvature = 10000;
    }

    public double FirstJD => JD[0];

    public double LastJD => JD[^1];

    /// <summary>Bends the course so that it is at a place (from the root of the hierarchy) at a date; the bend fades out afterwards.</summary>
    public void StartCorrection(Vector3D realPos, double JD, double duration)
    {
        startCorrection = Vector3D.zero;
        startCorrection = Miss(realPos, JD);
        startCorrectionFinishJD = JD + duration;
        startCorrectionDuration = duration;
        Cache?.Recalculate();
    }

    public void StartCorrection(IBodyMath body, double JD, double duration) =>
        StartCorrection(FlightMath.RealPlace(body, JD), JD, duration);

    /// <summary>The same at the end of the course: the bend fades in before the date.</summary>
    public void FinishCorrection(Vector3D realPos, double JD, double duration)
    {
        finishCorrection = Vector3D.zero;
        finishCorrection = Miss(realPos, JD);
        finishCorrectionStartJD = JD - duration;
        finishCorrectionDuration = duration;
        Cache?.Recalculate();
    }

    public void FinishCorrection(IBodyMath body, double JD, double duration) =>
        FinishCorrection(FlightMath.RealPlace(body, JD), JD, duration);

    public override double OrbitPeriod(double jd)
    {
        if (JD.Length == 0)
        {
            return orbitPeriod;
        }

        int k = FlightMath.IndexAt(JD, jd);
        return k + 1 == JD.Length
            ? periods[k]
            : periods[k] + (periods[k + 1] - periods[k]) * MathEx.clamp01((jd - JD[k]) / (JD[k + 1] - JD[k]));
    }

    public override Vector3D GetPosition(double jd)
    {
        if (JD.Length == 0)
        {
            return Vector3D.zero;
        }

        int k = FlightMath.IndexAt(JD, jd);
        double d = jd - JD[k];
        Vector3D place = ((A[k] * d + B[k]) * d + S[k]) * d + X[k];
        if (jd < startCorrectionFinishJD)
        {
            place += startCorrection * FlightMath.Ease(MathEx.clamp01((startCorrectionFinishJD - jd) / startCorrectionDuration));
        }

        if (jd > finishCorrectionStartJD)
        {
            place += finishCorrection * FlightMath.Ease(MathEx.clamp01((jd - finishCorrectionStartJD) / finishCorrectionDuration));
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
        Vector3D parent = FlightMath.CacheOf(this).GetParentPosition?.Invoke(jd) ?? Vector3D.zero;
        return realPos - parent - GetPosition(jd);
    }

    /// <summary>A course without nodes is valid at no date.</summary>
    private void SetSpan() => MinValidDate = JD.Length > 0 ? JD[0] : double.PositiveInfinity;
}
