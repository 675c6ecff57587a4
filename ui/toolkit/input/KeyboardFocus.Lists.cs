namespace Ostrel;

// From row to row, and through long texts.
internal sealed partial class KeyboardFocus
{
    // In a list the next rows come into view before one gets to its edge.
    private const float ListEdge = 0.2f;
    private const float ListStep = 0.5f;

    // Points.
    private const float TextStep = 80;

    // What takes more of a list's width is one of its rows.
    private const float RowShare = 0.9f;

    /// <param name="way">1 down, -1 up.</param>
    private void MoveInList(int way)
    {
        var around = Current == null ? null : ListOf(Current);
        if ((around ?? MouseManager.LargestText()) is not { } text)
        {
            // Rows that always fit, such as the ways to a place or the choices of a dialog, need no list.
            Step(way);
            return;
        }

        // A page that begins with rows is a list of them, any other one is there to be read.
        var from = around != null ? Current!.ScreenMiddle.Y : text.ScreenMiddle.Y + text.size.Y;
        if (text is ListControl list && NextRow(list, from, way) is { } next && (around != null || next.ScreenMiddle.Y > text.ScreenMiddle.Y))
            Go(next);
        else
            text.ScrollByKeys(way * TextStep);
    }

    /// <summary>From the midst of a thousand rows to what stands before or behind them.</summary>
    /// <param name="way">From there: 1 down, so that it is the beginning.</param>
    private void MoveToEnd(int way)
    {
        if (((Current == null ? null : ListOf(Current)) ?? MouseManager.LargestText()) is not ListControl list)
            return;
        list.Jump(way > 0 ? 0 : double.MaxValue);
        if (NextRow(list, list.ScreenMiddle.Y + (way * list.size.Y), way) is { } row)
            Go(row);
    }

    private Control? NextRow(ListControl list, float from, int way)
    {
        var (next, least) = ((Control?)null, float.MaxValue);
        MouseManager.CollectFocusable(_all);
        foreach (var row in _all)
            if ((from - row.ScreenMiddle.Y) * way is > 1 and var distance && distance < least && IsRow(row, list))
                (next, least) = (row, distance);
        return next;
    }

    private static void BringIntoView(Control control)
    {
        if (ListOf(control) is not { size.Y: > 0 } list)
            return;
        var share = ((control.ScreenMiddle.Y - list.ScreenMiddle.Y) / list.size.Y) + 0.5f;
        var way = share < ListEdge ? ListStep : share > 1 - ListEdge ? -ListStep : 0;
        if (way != 0)
            list.ScrollByKeys(way * list.size.Y / list.PixelScale);
    }

    private static bool IsRow(Control control, ListControl list)
    {
        if (ListOf(control) != list)
            return false;
        if (IsWide(control, list))
            return true;

        // A row of a menu has one control, such as a switch.
        var at = control;
        while (at != list && at is not ListItem)
            at = at!.parent;
        return at != list;
    }

    private static bool IsWide(Control control, ListControl list) => control.size.X > list.size.X * RowShare;

    /// <summary>The one that moves up and down: a list of choices stands in a menu at its full length.</summary>
    private static ListControl? ListOf(Control control)
    {
        var above = control.parent;
        while (above is not (null or ListControl { ScrollsByKeys: true }))
            above = above.parent;
        return above as ListControl;
    }
}
