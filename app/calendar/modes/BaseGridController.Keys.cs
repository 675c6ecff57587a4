using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// Arrow keys lead from day to day, and at the ends of a month to the next page. What they come to isn't chosen yet.
public abstract partial class BaseGridController
{
    // On the page that is turning up.
    private SkyParams? _dayForKeyboard;

    /// <summary>After whatever else has changed the page, the first of them leads to the day to which Tab leads too.</summary>
    protected void AwaitArrowKeys() => SceneObject.FindAny<BaseInterface>()?.SetKeyboardStart(Grid, FirstByKey);

    /// <summary>The chosen day, or where that isn't seen, the first one.</summary>
    private Button? FirstByKey()
    {
        var shown = Bar.SkyParams.Date();
        return (CellProvider.GetCell(Grid.CurrentGrid, SelectedParams)
            ?? CellProvider.GetCell(Grid.CurrentGrid, Midnight(new(shown.Year, shown.Month, 1, shown.TimeZone))))?.Button;
    }

    private void LeadKeyboardOn(CalendarCell from, int days)
    {
        if (Grid.IsAnim)
            return;
        var day = from.SkyParams.AddDays(days).StartOfDay();
        if (LeadKeyboardTo(day))
            return;
        Grid.MoveToTarget(day, Math.Sign(days));
        _dayForKeyboard = Grid.IsAnim ? day : null;
    }

    private void ArriveByKey()
    {
        if (_dayForKeyboard is not { } day || !LeadKeyboardTo(day))
            AwaitArrowKeys();
        _dayForKeyboard = null;
    }

    /// <summary>False where the page has no such day.</summary>
    private bool LeadKeyboardTo(SkyParams day)
    {
        if (CellProvider.GetCell(Grid.CurrentGrid, day)?.Button is not { } button)
            return false;
        SceneObject.FindAny<BaseInterface>()?.LeadKeyboardTo(button);
        return true;
    }
}
