using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// Arrow keys lead from day to day, and at the ends of a month to the next page. What they come to isn't chosen yet.
public abstract partial class BaseGridController
{
    // On the page that is turning up.
    private SkyParams? _dayForKeyboard;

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
        if (_dayForKeyboard is { } day)
            LeadKeyboardTo(day);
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
