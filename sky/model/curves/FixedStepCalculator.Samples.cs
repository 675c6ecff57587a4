using Ostrel.Sky;

namespace Ostrel.NoctovaPro.SkyCurves;

// The moments that were found, and which of them are in view.
public partial class FixedStepCalculator
{
    // Copies come and go beyond the edges of the screen.
    private const double VisibilityMultiplayer = 2;

    // So many moments tell whether the curve comes above the horizon.
    private const int MaxPointsInRawTimeData = 500;

    // Of a whole day in steps of a second nobody sees more than a few: so close by, the curve has the part around the clock.
    private const int MostPlaces = 8192;

    // Within a shorter time no body crosses its own path.
    private const double ShortestLoop = 28;

    // Between two sides that are as long as copies are apart, an angle of 120 degrees: the square of what lies opposite.
    private const double WidestTurn = 3;

    // So many days of a line are shown however it winds.
    private const double NextMonths = 183;

    private readonly List<int> _turns = [];
    private readonly List<SkyCurvePosition> _samples = [];
    private readonly List<SkyCurvePosition> _visible = [];
    private readonly List<SkyCurvePosition> _line = [];

    // Places on the grid, NaN where nobody has asked yet. A new density on the same span asks for the same ones.
    private Vector3D[] _grid = [];
    private (double Start, double Step, Vector3D Observer) _gridKey;

    // Squares of half the distance: between neighbours, and for two that just touch.
    private double _spacing, _touching;
    private bool _isVisibleAboveHorizon = true;
    private double _placedFor;
    private View _view;

    public IReadOnlyList<SkyCurvePosition> CalculateVisibleTimes(double currentJd, bool skipCurrent)
    {
        if (_samples.Count == 0)
            FindSamples();
        Place(currentJd);
        var view = new View(currentJd, Viewer.Forward, Viewer.Up, Viewer.Tan, SkyScreen.Width, SkyScreen.Height, skipCurrent);
        if (view == _view)
            return _visible;
        _view = view;
        _visible.Clear();
        var body = solarObject.GetPosition(currentJd, Navigator);
        foreach (var sample in _samples)
        {
            if (skipCurrent && (Math.Abs(sample.Jd - currentJd) < Millisecond || !CurveCalculatorHelper.IsEnoughSpace(sample.Position, body, _spacing)))
                continue;
            if (CurveCalculatorHelper.IsVisible(sample.Position, VisibilityMultiplayer))
                _visible.Add(sample);
        }
        return _visible;
    }

    public IReadOnlyList<SkyCurvePosition> CalculateTimes(double currentJd, int maxCount)
    {
        if (_line.Count == 0)
        {
            var stride = Math.Max(_gridEnd / maxCount, 1);
            for (var k = 0; k < _gridEnd; k += stride)
                _line.Add(Sample(k));
        }
        LastJd = currentJd;
        return _line;
    }

    public void Reset()
    {
        _samples.Clear();
        _visible.Clear();
        _line.Clear();
        (LastJd, _placedFor, _view) = (null, double.NaN, default);
    }

    protected Vector3D PositionAt(double jd) => CurveCalculatorHelper.GetFixedPosition(solarObject, jd, Navigator, isHorizontal);

    protected bool HasRoom(Vector3D prev, Vector3D next) => CurveCalculatorHelper.IsEnoughSpace(prev, next, _spacing);

    // Moments before the end of the span, and those that are shown.
    private int GridCount => IsPart ? MostPlaces : (int)Math.Ceiling((period / MinTimeStep) - 1e-6);
    private bool IsPart => period / MinTimeStep > MostPlaces;
    private int _gridEnd;

    private SkyCurvePosition Sample(int k) => new(StartJd + (k * MinTimeStep), GridPosition(k));

    private void KeepGrid()
    {
        var key = (StartJd, MinTimeStep, Navigator.Position(Time));
        if (key == _gridKey && _grid.Length == GridCount)
            return;
        (_gridKey, _grid) = (key, new Vector3D[GridCount]);
        Array.Fill(_grid, new(double.NaN, 0, 0));
    }

    private Vector3D GridPosition(int k) => double.IsNaN(_grid[k].X) ? _grid[k] = PositionAt(StartJd + (k * MinTimeStep)) : _grid[k];

    private void FindSamples()
    {
        FindTurns();
        for (var k = 0; k < _gridEnd; k++)
            if (k == 0 || _turns.Contains(k) || HasRoomBesideOthers(k))
                _samples.Add(Sample(k));

        bool HasRoomBesideOthers(int k) =>
            HasRoom(_samples[^1].FixedPosition, GridPosition(k)) && LeavesRoomForTurns(k) && !MeetsAnother(GridPosition(k));
    }

    /// <summary>
    /// Where the curve comes back the way it went. These moments are what it is looked at for, as the longest day on that of the Sun, and have their copies
    /// first: with one just before and one just after, there would be no room left for them.
    /// </summary>
    private void FindTurns()
    {
        _turns.Clear();
        var (from, tip) = (0, 0);
        for (var k = 1; k < _gridEnd; k++)
        {
            if ((GridPosition(k) - GridPosition(from)).LengthSquared >= (GridPosition(tip) - GridPosition(from)).LengthSquared)
            {
                tip = k;
                continue;
            }
            if (!HasRoom(GridPosition(tip), GridPosition(k)))
                continue;
            var before = tip;
            while (before > 0 && !HasRoom(GridPosition(tip), GridPosition(before)))
                before--;
            if (!CurveCalculatorHelper.IsEnoughSpace(GridPosition(before), GridPosition(k), WidestTurn * _spacing)
                && HasRoom(GridPosition(0), GridPosition(tip)) && LeavesRoomForTurns(tip))
                _turns.Add(tip);
            (from, tip) = (tip, k);
        }
    }

    /// <summary>Years of a line lie on each other, and nobody could tell them apart: it ends where it comes back to a place that it had left.</summary>
    private int FindReturn()
    {
        var (end, first) = (GridCount, (int)(NextMonths / MinTimeStep));
        for (var i = 0; i < end && first < end; i++)
        {
            var hasLeft = false;
            for (var k = i + 1; k < end; k++)
            {
                var isAway = HasRoom(GridPosition(i), GridPosition(k));
                if (hasLeft && !isAway && k > first)
                    end = k;
                hasLeft |= isAway;
            }
        }
        return end;
    }

    private bool LeavesRoomForTurns(int k)
    {
        foreach (var turn in _turns)
            if (!HasRoom(GridPosition(turn), GridPosition(k)))
                return false;
        return true;
    }

    /// <summary>Whether a part of the curve stands there now: one among the stars turns with them, wherever the body is at its moments.</summary>
    private bool IsAboveHorizon(double currentJd, in CurveFrame now)
    {
        var (observer, up) = (Navigator.Position(currentJd), Navigator.Up(currentJd));
        for (var k = 0; k < _gridEnd; k += Math.Max(_gridEnd / MaxPointsInRawTimeData, 1))
            if (SkyUtils.Altitude(now.ToSky(GridPosition(k)) - observer, up) > 0)
                return true;
        return false;
    }

    /// <summary>A curve that crosses itself, or comes back to its beginning, has no room for two copies there.</summary>
    private bool MeetsAnother(Vector3D place)
    {
        if (period < ShortestLoop)
            return false;
        foreach (var other in _samples)
            if (!CurveCalculatorHelper.IsEnoughSpace(other.FixedPosition, place, _touching))
                return true;
        return false;
    }

    private readonly record struct View(double Jd, Vector3D Forward, Vector3D Up, double Tan, int Width, int Height, bool SkipCurrent);

    private void Place(double currentJd)
    {
        LastJd = currentJd;
        if (_placedFor == currentJd)
            return;
        _placedFor = currentJd;
        var now = CurveFrame.At(currentJd, Navigator, isHorizontal);
        foreach (var sample in _samples)
            sample.UpdatePosition(now);
        _isVisibleAboveHorizon = IsAboveHorizon(currentJd, now);
    }
}
