using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// Arrow keys lead from day to day, and at the ends of a month to the next page. What they come to isn't chosen yet.
public abstract partial class BaseGridController
{
    // On the page that is turning up.
    private SkyParams? _dayForKeyboard;

    /// <summary>After whatever else has changed the page, the first of them leads to the day to which Tab leads too.</summary>
    protected void AwaitArrowKeys() => SceneObject.FindAny<BaseInterface>()?.SetKeyboardStart(grid, FirstByKey);

    /// <summary>The chosen day, or where that isn't seen, the first one.</summary>
    private Button? FirstByKey()
    {
        var shown = bar.SkyParams.Date();
        return (CellProvider.GetCell(grid.CurrentGrid, SelectedParams)
            ?? CellProvider.GetCell(grid.CurrentGrid, Midnight(new(shown.year, shown.month, 1, shown.timeZone))))?.button;
    }

    private void LeadKeyboardOn(CalendarCell from, int days)
    {
        if (grid.IsAnim)
            return;
        var day = from.SkyParams.AddDays(days).StartOfDay();
        if (LeadKeyboardTo(day))
            return;
        grid.MoveToTarget(day, Math.Sign(days));
        _dayForKeyboard = grid.IsAnim ? day : null;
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
        if (CellProvider.GetCell(grid.CurrentGrid, day)?.button is not { } button)
            return false;
        SceneObject.FindAny<BaseInterface>()?.LeadKeyboardTo(button);
        return true;
    }
}
