/*
 * Places the calendar's month and day sides at each layout: one above the other in portrait,
 * otherwise in two halves with the edge between them. OnLayout takes the window's size and the FLB
 * place from settings kept once found, and sets the borders with the help of Side and PanelTop.
 */
using Ostrel.NoctovaPro.Settings;
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

// Lengths are in points.
public sealed partial class CalendarPanel
{
    private const float Widest = 640, LeastBlock = 200;

    private IUISettings? _settings;

    /// <summary>Title, tabs and month; and what is told about the day.</summary>
    public Control monthSide { get; set; } = null!;
    public Control daySide { get; set; } = null!;

    /// <summary>Stands between them in a wide window.</summary>
    public Control edge { get; set; } = null!;
    public CalendarColumn column { get; set; } = null!;

    public override void OnLayout()
    {
        base.OnLayout();
        _settings ??= ServiceInitializer.Instance<IUISettings>();
        // Without settings the comparison is false, and the month goes to the right half.
        var (window, isNarrow, isLeft) = (Size(inPoints: true), Device.IsPortrait, _settings?.FLBPlace.Value == FLBPlace.Left);
        edge.SetActive(!isNarrow);
        column.beside = isNarrow ? 0 : InterfaceScript.InsetWithButton;
        if (isNarrow)
        {
            var above = column.BorderMax.Y;
            // The day keeps 200 unless that would cut into what stands above the grid: in a window
            // 800 high, with 150 above and a grid of 500, the month gets min(650, 600) = 600.
            var month = Math.Min(above + column.grid.DesignSize.Y, Math.Max(above, window.Y - LeastBlock));
            var side = Side(window.X);
            (monthSide.BorderMin, monthSide.BorderMax) = (new(side, WholePixel(window.Y - month)), new(side, 0));
            (daySide.BorderMin, daySide.BorderMax) = (new(side, 0), new(side, WholePixel(month)));
            return;
        }

        var half = WholePixel(window.X / 2);
        var free = Side(half);
        var (left, right) = (isLeft ? monthSide : daySide, isLeft ? daySide : monthSide);
        (left.BorderMin, left.BorderMax) = (new(free, 0), new(window.X - half + free, PanelTop(left)));
        (right.BorderMin, right.BorderMax) = (new(half + free, 0), new(free, PanelTop(right)));
    }

    /// <summary>
    /// A room of 1000 leaves 180 on either side, one of 640 or less leaves 0.
    /// </summary>
    private static float Side(float room) => MathF.Floor(Math.Max(0, (room - Widest) / 2));

    // The tabs that lead back hang over the half with the month.
    private float PanelTop(Control side) => side == daySide ? PanelParts.ContentTop : 0;
}
