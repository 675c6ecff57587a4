namespace Ostrel;

// How it goes on by itself.
public partial class Spinner
{
    /// <summary>Loss of speed with <see cref="PhysicsType.SLOWDOWN"/>, units a second in a second.</summary>
    public const double sliderSlowdown = 600;
    public const double MaxSpeed = 1000;

    /// <summary>Slower than this it stops dead, or creeps to the grid.</summary>
    public const double MinSpeed = 100;
    public const double ZeroSpeed = 1 / 256.0;

    private Slowdown? _slowdown;

    /// <summary>Distance from a soft border at which it begins to brake.</summary>
    public double borderCatchRange { get; set; } = 80;

    /// <summary>Seconds of the way back from beyond a soft border.</summary>
    public float borderReturnTime { get; set; } = 0.2f;

    /// <summary>Distance of the positions at which it may rest; 0 for anywhere.</summary>
    public double discretization { get; set; }

    /// <summary>Where it will come to rest.</summary>
    public double InertionTarget
    {
        get
        {
            var rest = sliderPos;
            if (physicsType == PhysicsType.SLOWDOWN && Math.Abs(sliderSpeed) > ZeroSpeed)
                rest = MathEx.clamp(rest + (sliderSpeed * Math.Abs(sliderSpeed) / (2 * sliderSlowdown)), minimalPos, maximalPos);
            if (discretization == 0)
                return rest;

            const double Near = 0.1;
            var steps = rest / discretization;
            var lower = Math.Floor(steps);
            if (steps - lower < Near)
                return lower * discretization;
            return (lower + 1 - steps < Near || sliderSpeed > 0 ? lower + 1 : lower) * discretization;
        }
    }

    protected override void OnUpdate()
    {
        if (MouseManager.ScrolledControl != this)
            Go(Clock.Delta);
        prevSliderPos = sliderPos;
    }

    private void Go(double seconds)
    {
        var (before, speed) = (sliderPos, sliderSpeed);
        switch (physicsType)
        {
            case PhysicsType.INFINITE_INNERTION:
                sliderPos = MathEx.clamp(before + (speed * seconds), minimalPos, maximalPos);
                if (sliderPos != before + (speed * seconds))
                    sliderSpeed = 0;
                break;
            case PhysicsType.SLOWDOWN:
                if (Math.Abs(speed) > MinSpeed)
                    Brake(seconds);
                else if (discretization > 0)
                    Creep(seconds);
                else
                    sliderSpeed = 0;
                break;
            case PhysicsType.BORDER_SLOWDOWN:
                GoToBorder(seconds);
                break;
            default:
                sliderSpeed = 0;
                break;
        }

        if (sliderPos != before || sliderSpeed != speed)
            SetUV();
        if (sliderPos != before)
            OnUpdated?.Invoke(this, sliderPos, sliderPos - before);
    }

    private void Brake(double seconds)
    {
        var next = Math.CopySign(Math.Max(Math.Abs(sliderSpeed) - (sliderSlowdown * seconds), 0), sliderSpeed);
        sliderPos = MathEx.clamp(sliderPos + ((sliderSpeed + next) / 2 * seconds), minimalPos, maximalPos);
        sliderSpeed = next;
    }

    /// <summary>The last bit of the way, to a position of the grid.</summary>
    private void Creep(double seconds)
    {
        var target = InertionTarget;
        var way = target - sliderPos;
        if ((float)way == 0 || double.IsNaN(way))
        {
            (sliderPos, sliderSpeed) = (double.IsNaN(way) ? sliderPos : target, 0);
            return;
        }

        var step = Math.Max(0.5, Math.Min(100 * seconds, Math.Abs(way) / 10));
        sliderSpeed = Math.CopySign(ZeroSpeed, way);
        if (step >= Math.Abs(way))
            (sliderPos, sliderSpeed) = (target, 0);
        else
            sliderPos = MathEx.clamp(sliderPos + Math.CopySign(step, way), minimalPos, maximalPos);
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
            if (Math.Abs(sliderSpeed) < ZeroSpeed)
                sliderSpeed = 0;
            sliderPos += sliderSpeed * seconds;
            return;
        }

        // Once begun it is followed to its end: a hair before that the drum stands on the border and still has some speed.
        var next = way.Value(now, out var finish);
        sliderSpeed = finish ? 0 : (next - sliderPos) / seconds;
        sliderPos = next;
        if (finish)
            _slowdown = null;
    }

    /// <summary>None while the drum is far from the borders, or rests between them.</summary>
    private Slowdown? WayToBorder(double from)
    {
        var (toMin, toMax) = (minimalPos - sliderPos, maximalPos - sliderPos);
        var isBeyond = toMin > 0 || toMax < 0;
        if (Math.Abs(sliderSpeed) < ZeroSpeed && !isBeyond)
            return null;
        var nearMin = toMin > 0 || (toMin > -borderCatchRange && sliderSpeed < 0);
        var nearMax = toMax < 0 || (toMax < borderCatchRange && sliderSpeed > 0);
        if (!nearMin && !nearMax)
            return null;
        var border = nearMin && (!nearMax || Math.Abs(toMin) < Math.Abs(toMax)) ? minimalPos : maximalPos;
        return isBeyond ? new(from, borderReturnTime, sliderSpeed, sliderPos, border) : new(from, sliderSpeed, sliderPos, border);
    }
}
