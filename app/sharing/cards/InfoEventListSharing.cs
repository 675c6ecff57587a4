/*
 * Stacks a row for each event, the one that ends first on top, and keeps the rows in _rows.
 * FitInto only switches these rows on or off, so it needs Init first and can be repeated with
 * another height.
 */
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>Events of an object on a card, by their ends.</summary>
public sealed class InfoEventListSharing : Control
{
    private readonly List<SharingRow> _rows = [];

    public void Init(IEnumerable<CalendarEvent> events, SkyParams now)
    {
        InitialSize = new(1, 0);
        foreach (var e in events.OrderBy(static it => it.EndDate))
            if (TemplateParts.Create<SharingRow>("Templates/Sharing/Row", SceneObject) is { } row)
            {
                // Counts the rows made so far, not the events, so a row that couldn't be created
                // leaves no hole.
                row.BorderMax = new(0, _rows.Count * row.DesignSize.Y);
                row.Show(e, now, isDayEnough: true);
                _rows.Add(row);
            }
    }

    /// <summary>Hides the rows that have no room.</summary>
    public void FitInto(float height)
    {
        foreach (var row in _rows)
            row.SceneObject.Active = row.BorderMax.Y + row.DesignSize.Y <= height;
    }
}
