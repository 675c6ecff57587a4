/*
 * Shows the calendar and holds what it needs while it is enabled. OnEnableImplOstrel loads the
 * Moon's pictures and listens for tab changes, OnDisableImplOstrel undoes both, and Show and
 * LocationChanged hand the state or the change of place on to GridController.
 */
using Ostrel.Sky;
using Ostrel.Sky.Calendar;

namespace Ostrel.NoctovaPro;

/// <summary>The sky's year, month by month, with the chosen day beside it.</summary>
public sealed class CalendarPanel : MonthPanel
{
    // From the template.
    public CalendarGridController GridController { get; set; } = null!;

    public override string PanelTag => "calendar";

    // The Moon's pictures are there while the calendar is seen.
    public override void OnEnableImplOstrel()
    {
        base.OnEnableImplOstrel();
        ServiceInitializer.Instance<CalendarMoonPhoto>()?.LoadResources();
        ServiceInitializer.Instance<IExternalLaunchManager>()?.CalendarTabChanged += GridController.SelectMode;
    }

    public override void OnDisableImplOstrel()
    {
        base.OnDisableImplOstrel();
        ServiceInitializer.Instance<CalendarMoonPhoto>()?.UnloadResources();
        // Pairs with the subscription made on enabling; without it, each reopening would add one
        // more SelectMode call per tab change.
        ServiceInitializer.Instance<IExternalLaunchManager>()?.CalendarTabChanged -= GridController.SelectMode;
    }

    protected override void Show(IPanelState state, CalendarGridSettingsProvider settings)
    {
        GridController.Bar.TitleText.Text = Localization.Localize("CALENDAR");
        // A state of another kind gets the title and nothing more.
        if (state is CalendarPanelState calendar)
            GridController.Init(settings, this, calendar);
    }

    protected override void LocationChanged(Location location)
    {
        ServiceInitializer.Instance<IDayInfoProvider>()?.Reset();
        GridController.Renew();
    }
}
