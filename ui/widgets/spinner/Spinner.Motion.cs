namespace Ostrel;

// How it goes on by itself.
public partial class Spinner
{
    /// <summary>Loss of speed with <see cref="PhysicsType.SLOWDOWN"/>, units a second in a second.</summary>
    public const double SliderSlowdown = 600;
    public const double MaxSpeed = 1000;

    /// <summary>Slower than this it stops dead, or creeps to the grid.</summary>
    public const double MinSpeed = 100;
    public const double ZeroSpeed = 1 / 256.0;

    private Slowdown? _slowdown;

    /// <summary>Distance from a soft border at which it begins to brake.</summary>
    public double BorderCatchRange { get; set; } = 80;

    /// <summary>Seconds of the way back from beyond a soft border.</summary>
    public float BorderReturnTime { get; set; } = 0.2f;

    /// <summary>Distance of the positions at which it may rest; 0 for anywhere.</summary>
    public double Discretization { get; set; }

    /// <summary>Where it will come to rest.</summary>
    public double InertionTarget
    {
        get
        {
            var rest = SliderPos;
            if (Physics == PhysicsType.SLOWDOWN && Math.Abs(SliderSpeed) > ZeroSpeed)
                rest = MathEx.Clamp(rest + (SliderSpeed * Math.Abs(SliderSpeed) / (2 * SliderSlowdown)), MinimalPos, MaximalPos);
            if (Discretization == 0)
                return rest;

            const double Near = 0.1;
            var steps = rest / Discretization;
            var lower = Math.Floor(steps);
            if (steps - lower < Near)
                return lower * Discretization;
            return (lower + 1 - steps < Near || SliderSpeed > 0 ? lower + 1 : lower) * Discretization;
        }
    }

    protected override void OnUpdate()
    {
        if (MouseManager.ScrolledControl != this)
            Go(Clock.Delta);
        _prevSliderPos = SliderPos;
    }

    private void Go(double seconds)
    {
        var (before, speed) = (SliderPos, SliderSpeed);
        switch (Physics)
        {
            case PhysicsType.INFINITE_INNERTION:
                SliderPos = MathEx.Clamp(before + (speed * seconds), MinimalPos, MaximalPos);
                if (SliderPos != before + (speed * seconds))
                    SliderSpeed = 0;
                break;
            case PhysicsType.SLOWDOWN:
                if (Math.Abs(speed) > MinSpeed)
                    Brake(seconds);
                else if (Discretization > 0)
                    Creep(seconds);
                else
                    SliderSpeed = 0;
                break;
            case PhysicsType.BORDER_SLOWDOWN:
                GoToBorder(seconds);
                break;
            default:
                SliderSpeed = 0;
                break;
        }

        if (SliderPos != before || SliderSpeed != speed)
            SetUV();
        if (SliderPos != before)
            OnUpdated?.Invoke(this, SliderPos, SliderPos - before);
    }

    private void Brake(double seconds)
    {
        var next = Math.CopySign(Math.Max(Math.Abs(SliderSpeed) - (SliderSlowdown * seconds), 0), SliderSpeed);
        SliderPos = MathEx.Clamp(SliderPos + ((SliderSpeed + next) / 2 * seconds), MinimalPos, MaximalPos);
        SliderSpeed = next;
    }

    /// <summary>The last bit of the way, to a position of the grid.</summary>
    private void Creep(double seconds)
    {
        var target = InertionTarget;
        var way = target - SliderPos;
        if ((float)way == 0 || double.IsNaN(way))
        {
            (SliderPos, SliderSpeed) = (double.IsNaN(way) ? SliderPos : target, 0);
            return;
        }

        var step = Math.Max(0.5, Math.Min(100 * seconds, Math.Abs(way) / 10));
        SliderSpeed = Math.CopySign(ZeroSpeed, way);
        if (step >= Math.Abs(way))
            (SliderPos, SliderSpeed) = (target, 0);
        else
            SliderPos = MathEx.Clamp(SliderPos + Math.CopySign(step, way), MinimalPos, MaximalPos);
    }

    private void GoToBorder(double seconds)
    {
        // A frame that takes no time moves nothing and says nothing about the speed.
        if (seconds <= 0)
            return;
        var now = Clock.Game;
        _slowdown ??= WayToBorder(now - seconds);
        if (_slowdown is not { } way)
        {
            if (Math.Abs(SliderSpeed) < ZeroSpeed)
                SliderSpeed = 0;
            SliderPos += SliderSpeed * seconds;
            return;
        }

        // Once begun it is followed to its end: a hair before that the drum stands on the border and still has some speed.
        var next = way.Value(now, out var finish);
        SliderSpeed = finish ? 0 : (next - SliderPos) / seconds;
        SliderPos = next;
        if (finish)
            _slowdown = null;
    }

    /// <summary>None while the drum is far from the borders, or rests between them.</summary>
    private Slowdown? WayToBorder(double from)
    {
        var (toMin, toMax) = (MinimalPos - SliderPos, MaximalPos - SliderPos);
        var isBeyond = toMin > 0 || toMax < 0;
        if (Math.Abs(SliderSpeed) < ZeroSpeed && !isBeyond)
            return null;
        var nearMin = toMin > 0 || (toMin > -BorderCatchRange && SliderSpeed < 0);
        var nearMax = toMax < 0 || (toMax < BorderCatchRange && SliderSpeed > 0);
        if (!nearMin && !nearMax)
            return null;
        var border = nearMin && (!nearMax || Math.Abs(toMin) < Math.Abs(toMax)) ? MinimalPos : MaximalPos;
        return isBeyond ? new(from, BorderReturnTime, SliderSpeed, SliderPos, border) : new(from, SliderSpeed, SliderPos, border);
    }
}
