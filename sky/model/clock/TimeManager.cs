using static Ostrel.AstroConstants;

namespace Ostrel.Sky;

public class TimeManager : ITimeManager
{
    private const double EarliestJd = 1356538.5;
    private const double LatestJd = 3182029.5;

    private bool _nowMode = true;
    private double _jdSpeed;

    public TimeManager() => NowJd = Jd = TimeUtils.GetNowJD();

    /// <summary>A clock of one's own that begins where another is. It follows the present too, or stands: nobody would stop it.</summary>
    public TimeManager(ITimeManager other)
    {
        NowJd = TimeUtils.GetNowJD();
        Jd = other.Jd;
        _jdSpeed = other.NowMode ? other.JdSpeed : 0;
        _nowMode = other.NowMode;
        MinJd = other.MinJd;
        MaxJd = other.MaxJd;
    }

    public double NowJd { get; private set; }
    public double Jd { get; set; }
    public double MinJd { get; set; } = EarliestJd;
    public double MaxJd { get; set; } = LatestJd;
    public double MaxSpeed { get; set; } = double.PositiveInfinity;

    /// <summary>The first of January of the year -998, and of 4000.</summary>
    public double FromJd => EarliestJd;
    public double ToJd => LatestJd;
    public double NowSpeed => 1 / SecondsPerDay;
    public double JdStep => _jdSpeed * Clock.Delta;

    public double JdSpeed
    {
        get => _jdSpeed;
        set
        {
            _jdSpeed = Math.Clamp(value, -MaxSpeed, MaxSpeed);
            NowMode = false;
        }
    }

    public bool NowMode
    {
        get => _nowMode;
        set
        {
            if (value == _nowMode)
                return;
            _nowMode = value;
            if (value)
                (NowJd, Jd, _jdSpeed) = (TimeUtils.GetNowJD(), TimeUtils.GetNowJD(), NowSpeed);
        }
    }

    public virtual double Update(float deltaTime)
    {
        NowJd = TimeUtils.GetNowJD();
        return Jd = _nowMode ? NowJd : Math.Clamp(Jd + (_jdSpeed * deltaTime), MinJd, MaxJd);
    }
}
