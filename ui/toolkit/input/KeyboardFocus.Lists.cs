namespace Ostrel;

// From row to row, and through long texts.
internal sealed partial class KeyboardFocus
{
    // In a list the next rows come into view before one gets to its edge.
    private const float ListEdge = 0.2f;
    private const float ListStep = 0.5f;

    // The last lines of a page stand at the beginning of the next.
    private const float PageShare = 0.9f;

    // Points. So close to its end a list is there.
    private const float TextStep = 80, AtEnd = 0.5f;

    // What takes more of a list's width is one of its rows.
    private const float RowShare = 0.9f;

    /// <summary>
    /// From row to row, and out of a list only at its end. Elsewhere to what lies there, and where nothing does, through the page's list or text.
    /// Down from a field leads to what it has found, past what sorts that.
    /// </summary>
    /// <param name="way">1 down, -1 up.</param>
    private void MoveUpOrDown(int way)
    {
        var at = Here;
        var around = ListOf(at);
        if (around != null && NextRow(around, at!.ScreenMiddle.Y, way) is { } row)
            Go(row);
        else if (at != null && (around == null || IsAtEnd(around, way)) && !(at is IEditText && way > 0 && MouseManager.LargestText() != null)
            && Neighbour(at, ListControl.Vertical, -way) is { } next && !IsBehindText(next, way))
            Go(next);
        else if (around != null)
            around.ScrollByKeys(way * TextStep);
        else
            MoveInPage(way);
    }

    private void MoveInPage(int way)
    {
        var text = MouseManager.LargestText();

        // A page that begins with rows is a list of them, any other one is there to be read.
        if (text is ListControl list && NextRow(list, text.ScreenMiddle.Y + text.PixelSize.Y, way) is { } next && next.ScreenMiddle.Y > text.ScreenMiddle.Y)
            Go(next);
        else if (text is not (null or ListControl { CanScrollContent: false }))
            text.ScrollByKeys(way * TextStep);
        else if (Here == null)
            Step(way);
    }

    /// <summary>From the midst of a thousand rows to what stands before or behind them.</summary>
    /// <param name="way">From there: 1 down, so that it is the beginning.</param>
    private void MoveToEnd(int way)
    {
        if ((ListOf(Here) ?? MouseManager.LargestText()) is not ListControl list)
            return;
        list.Jump(way > 0 ? 0 : double.MaxValue);
        if (NextRow(list, list.ScreenMiddle.Y + (way * list.PixelSize.Y), way) is { } row)
            Go(row);
    }

    /// <summary>As much as is in view, and with it from row to row at the same height.</summary>
    /// <param name="way">1 down, -1 up.</param>
    private void MoveByPage(int way)
    {
        var at = Here;
        var around = ListOf(at);
        if ((around ?? MouseManager.LargestText()) is not { } text)
            return;
        var page = way * text.PixelSize.Y / text.PixelScale * PageShare;
        if (around == null || !IsRow(at!, around))
        {
            text.ScrollByKeys(page);
            return;
        }

        var (from, before) = (at!.ScreenMiddle.Y + (way * at.PixelSize.Y / 2), around.ScrollPosition);
        around.Jump(before + page);

        // Where the list ends, the ring goes the rest of the way.
        from -= (float)(before + page - around.ScrollPosition) * around.PixelScale;
        if ((NextRow(around, from, way) ?? NextRow(around, from, -way)) is { } row)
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
        if (StripOf(control) is { } strip)
            strip.ScrollByKeys((control.ScreenMiddle.X - strip.ScreenMiddle.X) / strip.PixelScale);
        if (ListOf(control) is not { PixelSize.Y: > 0 } list)
            return;
        var share = ((control.ScreenMiddle.Y - list.ScreenMiddle.Y) / list.PixelSize.Y) + 0.5f;
        var way = share < ListEdge ? ListStep : share > 1 - ListEdge ? -ListStep : 0;
        if (way != 0)
            list.ScrollByKeys(way * list.PixelSize.Y / list.PixelScale);
    }

    private static bool IsAtEnd(ListControl list, int way) => Math.Abs(list.ClampPos(list.ScrollPosition + way) - list.ScrollPosition) < AtEnd;

    /// <summary>Such as a link far down in an article, which one rather reads from where one comes.</summary>
    private static bool IsBehindText(Control control, int way) =>
        ListOf(control) is { } list && (list.ScreenMiddle.Y - control.ScreenMiddle.Y) * way > 0 && !IsAtEnd(list, way) && !IsRow(control, list);

    private static bool IsRow(Control control, ListControl list)
    {
        if (ListOf(control) != list)
            return false;
        if (IsWide(control, list))
            return true;

        // A row of a menu has one control, such as a switch.
        var at = control;
        while (at != list && at is not ListItem)
            at = at!.Parent;
        return at != list;
    }

    /// <summary>From edge to edge of a dialog or panel, and without a surface of its own.</summary>
    private static bool IsBareRow(Control control) =>
        control.Parent is { } home && IsWide(control, home) && home.PixelSize.Y > control.PixelSize.Y + 1 && control.SceneObject.Find("normal")?.Get<Sprite9>() == null;

    private static bool IsWide(Control control, Control list) => control.PixelSize.X > list.PixelSize.X * RowShare;

    /// <summary>The one that moves up and down: a list of choices stands in a menu at its full length.</summary>
    private static ListControl? ListOf(Control? control)
    {
        var above = control?.Parent;
        while (above is not (null or ListControl { ScrollsByKeys: true }))
            above = above.Parent;
        return above as ListControl;
    }

    /// <summary>One whose tiles stand side by side. It has no room above and below them.</summary>
    private static ListControl? StripOf(Control control)
    {
        var above = control.Parent;
        while (above is not (null or ListControl { Dimension: ListControl.Horizontal }))
            above = above.Parent;
        return above as ListControl;
    }
}
