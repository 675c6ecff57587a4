using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using TimeProvider = Ostrel.Sky.TimeProvider;

namespace Ostrel.NoctovaPro;

/// <summary>A panel whose body is a sorted list: a time leads into the sky, the rest of a row to its card.</summary>
public abstract class BaseItemListPanel : Panel, INavigationPanel
{
    public SpriteText? _title { get; set; }
    public TimeProvider? _timeProvider { get; set; }
    protected override void UpdateAppearanceProgress(float animationState) { }
    public virtual Control RootControl => this;
    public virtual bool CanBeMinimized => true;
    public virtual bool IsMinimized { get; set; }

    public virtual void Init() { }

    /// <summary>Notes how the user leaves the panel.</summary>
    public abstract void SetStateSource(NavigationSource source);

    /// <summary>The moment and place that the panel shows, and whether it is the present.</summary>
    public abstract (SkyParams Params, bool IsNow) GetStateParams();
    public abstract (ITimeProvider TimeProvider, double Jd) GetStateTimeProvider();
    public virtual void OnObjectTimeClicked(SkyObject obj, SkyParams param, NotificationType type) { }
    public virtual void OnObjectTimeLongPressed(SkyObject obj, SkyParams param, NotificationType type) { }
    public virtual void OnObjectViewInSkyClicked(SkyObject skyObject) { }
    public virtual void OnObjectItemSelected(SkyObject skyObject) { }
    public virtual void OnEventTimeClicked(CalendarEvent e, SkyParams param) { }
    public virtual void OnEventTimeLongPressed(CalendarEvent e, SkyParams param) { }
    public virtual void OnEventViewInSkyClicked(CalendarEvent e) { }
    public virtual void OnEventItemSelected(CalendarEvent e) { }
    public virtual void SetState(IPanelState panelState, Action ready) { }
}
