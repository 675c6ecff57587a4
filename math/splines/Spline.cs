using System.Numerics;

namespace Ostrel;

/// <summary>The single-precision cousin of <see cref="SplineD"/>, for pictures rather than places: one hundredth of error is allowed.</summary>
public sealed class Spline
{
    private const int HashLimit = 5000;

    private readonly Dictionary<(long IJd, int StepLevel), Vector3> _hashPositions = [];
    private double _step;

    private bool _firstCall = true;
    private long _lastSplineN;
    private double _lastStep;
    private int _stepLevel;
    private (Vector3 val, Vector3 dir) _lastSplineT0;
    private (Vector3 val, Vector3 dir) _lastSplineT1;

    public required Func<double, Vector3> CalcVal { get; init; }

    /// <summary>Days between samples of the widest grid; 0 stands for a constant.</summary>
    public double Step
    {
        get => _step;
        set
        {
            _hashPositions.Clear();
            (_step, _lastStep, _stepLevel, _firstCall) = (value, value, 1, true);
        }
    }

    public Vector3 GetValue(double jd)
    {
        if (_step == 0)
        {
            return FindSplinePoint(0);
        }

        if (_firstCall || (long)Math.Floor(jd / _lastStep) != _lastSplineN)
        {
            ChooseInterval(jd);
        }

        var t = (float)((jd / _lastStep) - _lastSplineN);
        var h01 = t * t * (3 - (2 * t));
        return ((1 - h01) * _lastSplineT0.val) + (h01 * _lastSplineT1.val) + (t * (1 - t) * (((1 - t) * _lastSplineT0.dir) - (t * _lastSplineT1.dir)));
    }

    private void ChooseInterval(double jd)
    {
        _firstCall = false;
        (_lastStep, _stepLevel) = (_step, 1);
        while (true)
        {
            var n = _lastSplineN = (long)Math.Floor(jd / _lastStep);
            Vector3 before = FindSplinePoint(n - 1), begin = FindSplinePoint(n), end = FindSplinePoint(n + 1), after = FindSplinePoint(n + 2);
            _lastSplineT0 = (begin, (end - before) * 0.5f);
            _lastSplineT1 = (end, (after - begin) * 0.5f);

            var cubic = (0.5f * (begin + end)) + (0.125f * (_lastSplineT0.dir - _lastSplineT1.dir));
            var value = CalcVal((n + 0.5) * _lastStep);
            var isNear = (cubic - value).Length() / (value.Length() + 5e-6f) < 0.01f;
            if (isNear || (_stepLevel >= 5 && _lastStep / 2 < 0.01))
            {
                return;
            }

            (_lastStep, _stepLevel) = (_lastStep / 2, _stepLevel + 1);
        }
    }

    private Vector3 FindSplinePoint(long ijd)
    {
        if (!_hashPositions.TryGetValue((ijd, _stepLevel), out var value))
        {
            if (_hashPositions.Count > HashLimit)
            {
                _hashPositions.Clear();
            }

            value = _hashPositions[(ijd, _stepLevel)] = CalcVal(_lastStep * ijd);
        }

        return value;
    }
}
