/*
 * Turns taps, steps of wheel or keys and choices of a unit into new times for the clock or events
 * for listeners. Init wires the handlers. The date dialog, the reset and a new unit end in
 * ReloadView; a tapped word or a step only sets the clock's Jd and leaves the view to
 * OnTimeChanged, which listens to the clock.
 */
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// What the user taps.
public partial class TimeMachine
{
    private static void Log(string source) => Analytics.LogEvent("TimeMachine", "Click", new Dictionary<string, string?> { ["Source"] = source });

    private void OnButtonClicked(Button button)
    {
        Log(button.SceneObject.Name);
        if (_timeProvider is not { } clock)
            return;
        if (button == UpReset)
        {
            clock.Now = true;
            ReloadView();
            return;
        }

        // Stopped first, so that the moment given to the dialog or the reminder doesn't run on
        // with the scale.
        TimeSpinner.Stop();
        if (button == DatePick)
            OpenSetDateTimeAlert(clock);
        else if (button == UpBell && UpBell.Enabled)
            NotificationSet?.Invoke(clock.Jd);
        else if (button == UpBell)
            NotificationDisabled?.Invoke();
    }

    private void OpenSetDateTimeAlert(ITimeProvider clock)
    {
        if (ServiceInitializer.Instance<IDateTimeAlertController>() is not { } dialogs || ServiceInitializer.Instance<ISkyCore>() is not { } core)
            return;
        var here = core.SkyParamsProvider().Current;
        dialogs.SetDateTime(new(clock.Jd, here), true, (success, chosen, now) =>
        {
            if (success)
            {
                if (now)
                    clock.Now = true;
                else
                    clock.Jd = chosen.Jd;
            }

            // After a cancel too: the clock is then left alone, but the scale is set up from it
            // again.
            ReloadView();
        }, clock.Now, new(clock.MinJd, here), new(clock.MaxJd, here));
    }

    private void OnDateClicked(AstroDate date)
    {
        // The touch that ends on the word doesn't turn the scale as well.
        TimeSpinner.IgnoreSlide = true;
        if (_timeProvider != null)
            _timeProvider.Jd = date.Jd;
    }

    /// <summary>Each is a unit of the scale; down leads into the future.</summary>
    private void OnNotches(int notches)
    {
        if (_timeProvider is not { } clock)
            return;
        var date = LocalDate;
        // A run of steps ends when the clock has left its last date, or zone or unit has changed.
        if (date != _notched.To || !Equals(date.TimeZone, _notched.To.TimeZone) || Mode != _notched.Unit)
            _notched = (date, date, 0, Mode);
        _notched.Count -= notches;
        // Counted from the start of the run: by months, 31 January leads to the end of February,
        // then to 31 March. _step is set before the clock, because LocalDate reads it when the
        // change is told.
        _notched.To = _step = _notched.From.Add(Mode, _notched.Count);
        clock.Jd = Math.Clamp(_step.Jd, clock.MinJd, Math.Max(clock.MinJd, clock.MaxJd));
        TimeChanged?.Invoke(clock.Jd);
    }

    private void OnModeSelected(TimeTabControl? who, TimePickMode mode, bool withClick)
    {
        if (withClick)
            _screen?.TimeUnit = TimeTabContainer.TimeTab.Selected;
        TopRightButtonController.OnModeSelected(withClick);
        Log(mode.ToString());
        ReloadView();
    }
}
