using Ostrel.Sky;
using VisibilityInfo = Ostrel.Sky.Calendar.VisibilityInfo;

namespace Ostrel.NoctovaPro;

/// <summary>The 24 hours as rings round the number, midnight at the top. In low cells the number has no room there and stands beside them.</summary>
public sealed class VisibilityCalendarCell_CircleChart : VisibilityCalendarCell
{
    // Of the cell's height.
    private const float SizeShare = 0.85f;
    private const float LowCell = 80, NumberWidth = 24;

    // From the rings to the next day's number, which would seem to belong to them.
    private const float Apart = 8;

    public CircleChart Chart { get; set; } = null!;

    protected override void Show(VisibilityInfo visibilityInfo, SkyParams skyParams) =>
        Chart.Show(CalendarInfoBlockHelper.CreateCharts(visibilityInfo, new(skyParams), CalendarInfoBlockHelper.CircleClamp));

    protected override void Place()
    {
        // Beside two columns a low cell is hardly wider than high.
        var isLow = DesignSize.Y < LowCell;
        var room = isLow ? Math.Min(DesignSize.Y * SizeShare, DesignSize.X - NumberWidth - Apart) : DesignSize.Y * SizeShare;
        var side = EvenSize(room - 0.5f);

        // Both in the middle together.
        Chart.DesignSize = new(side);
        Chart.BorderMin = new(isLow ? NumberWidth : 0, 0);
        Date.BorderMax = new(isLow ? side : 0, 0);
    }
}
