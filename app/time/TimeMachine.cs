using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Moves the time of a clock: by an endless strip in a unit of the user's choice, by a date, or back to now.</summary>
public partial class TimeMachine : Control
{
    public delegate void TimeChangedEventHandler(double jd);
    public delegate void NotificationSetEventHandler(double jd);
    public delegate void SpinnerStoppedDelegate();
    public delegate void NotificationDisableDelegate();

    /// <summary>The user has moved the time.</summary>
    public event TimeChangedEventHandler? TimeChanged;

    /// <summary>The user asks for a reminder at this moment.</summary>
    public event NotificationSetEventHandler? NotificationSet;
    public event SpinnerStoppedDelegate? SpinnerStopped;

    /// <summary>The bell was tapped for a moment that is over.</summary>
    public event NotificationDisableDelegate? NotificationDisabled;

    /// <summary>Begins as a small bar.</summary>
    public bool compactMode { get; set; }

    /// <summary>Tells the sky's clock the speed of the strip in every frame.</summary>
    public bool syncWithTimeManager { get; set; }

    /// <summary>Points of the strip for one unit.</summary>
    public float spinnerSegmentWidth { get; set; } = 60;

    /// <summary>The clock that it moves and follows.</summary>
    public virtual ITimeProvider? TimeProvider { get; set; }

    /// <summary>The chosen unit.</summary>
    public TimePickMode Mode => TimePickMode.Hour;

    /// <summary>Chooses a unit by the name of its tab, such as "minute"; other names are ignored.</summary>
    public string SelectedMode { set => _ = value; }

    /// <summary>Days a second at which the strip runs.</summary>
    public double JdSpeed => 0;
    public bool IsSpinnerInsideBorders => true;

    /// <summary>What it takes of the screen's height, borders included, in points.</summary>
    public float Height => DesignSize.Y + BorderMax.Y + BorderMin.Y;

    /// <summary>Shows the clock's time anew and stops the strip.</summary>
    public void ReloadView() { }

    /// <summary>Stops the strip.</summary>
    public void Stop() { }
    public void EnableDatePick(bool enable) => _ = enable;

    // Until the strip is there.
    private protected void Raise(double jd)
    {
        TimeChanged?.Invoke(jd);
        NotificationSet?.Invoke(jd);
        SpinnerStopped?.Invoke();
        NotificationDisabled?.Invoke();
    }
}
