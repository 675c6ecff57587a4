/*
 * Draws one day of a calendar in which meteor showers run through the week as bars, each in its
 * lane. Init notes the lanes in use, which side each bar holds to, and the week that the cell
 * belongs to. Place turns this into sizes and positions: it has the week laid out for the cell's
 * size, sets up full bars, then cuts away what names cover. Init only adds to what is there, so a
 * cell that is used again needs ResetCell first.
 */
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>A day with a bar for each meteor shower, as high as on its neighbours. The first and the last day have half a bar.</summary>
/// <remarks>A name stands in place of a piece of its bar. It may reach over several days.</remarks>
public sealed class MeteorsCalendarCell : CalendarCell
{
    private const float NumberHeight = 20, Margin = 4, NameHeight = 20, MarkWidth = 36;

    /// <summary>Lower days have no room to give away.</summary>
    private const float LowCell = 60, LowNumberHeight = 18, LowMargin = 1;

    /// <summary>
    /// Grows as needed and is kept for reuse; texts that aren't needed are hidden, not removed.
    /// </summary>
    private readonly List<SpriteText> _texts = [];
    private readonly HashSet<int> _lanes = [];
    private MeteorsWeek? _week;
    private int _column;

    /// <summary>By lane.</summary>
    public Control[] MeteorShowers { get; set; } = [];

    /// <summary>A mark on the bar of the day with the most meteors.</summary>
    public Control[] MeteorPeaks { get; set; } = [];

    public Template NameTemplate { get; set; } = null!;

    /// <param name="week">That of the day.</param>
    /// <param name="column">Of the day in its week.</param>
    public void Init(IReadOnlyList<SortedEvent> meteors, SkyParams param, MeteorsWeek week, int column)
    {
        (_week, _column) = (week, column);
        var day = LocalDay.Of(param);
        foreach (var (meteor, lane) in meteors)
        {
            // The lane is an index into both arrays, so MeteorPeaks needs as many entries as
            // MeteorShowers. Events without a lane here are left out.
            if (lane < 0 || lane >= MeteorShowers.Length)
                continue;
            if (meteor.Type == CalendarEventType.MeteorShowerPeak)
            {
                // Only switched on here; Place gives the mark its size and position along with the
                // bar of its lane.
                MeteorPeaks[lane].SceneObject.Active = true;
                continue;
            }

            _lanes.Add(lane);
            // On its first day a bar holds to the right side, on its last to the left, in between
            // to both. If both fall on one day, the first counts.
            MeteorShowers[lane].Anchor[0] = LocalDay.Of(meteor.StartDate, param.TimeZone) == day ? MAX_SIDE
                : LocalDay.Of(meteor.EndDate, param.TimeZone) == day ? MIN_SIDE : BOTH_SIDE;
        }

        SetReady();
    }

    public override void ResetCell()
    {
        base.ResetCell();
        foreach (var mark in MeteorPeaks)
            mark.SceneObject.Active = false;
        foreach (var bar in MeteorShowers)
            bar.SceneObject.Active = false;
        _lanes.Clear();
        HideTexts(0);
    }

    protected override void Place()
    {
        var (margin, number) = DesignSize.Y < LowCell ? (LowMargin, LowNumberHeight) : (Margin, NumberHeight);
        PlaceNumber(margin, number);
        PlaceMarks(margin, new(MarkWidth, number));
        HideTexts(0);
        if (_week == null)
            return;
        // One step from column to column, gap included. In a cell 80 high, top is 4 + 20 = 24 and
        // 52 points remain for the lanes; in one 50 high it is 19, and 30 remain.
        var (day, top, shown) = (DesignSize.X + CalendarGrid.Gap, margin + number, 0);
        // Comes before the week's thickness, middles and names are read. Measuring borrows the
        // first text and switches it on, which is one reason for hiding the unused ones at the
        // end.
        _week.Place(day, DesignSize.Y - top - margin, name => EvenSize(TextAt(0).GetTextSizeSimple(name).X));
        foreach (var lane in _lanes)
        {
            var (bar, thick, middle) = (MeteorShowers[lane], _week.Thickness, top + _week.Middle(lane));
            var place = WholePixel(middle - (thick / 2));
            // Visibility, size and border start afresh each time, since ShortenBar may have
            // changed them in the last layout.
            bar.SceneObject.Active = true;
            (bar.DesignSize, bar.BorderMin, bar.BorderMax) = (new(EvenSize((DesignSize.X / 2) - 0.5f), thick), default, new(0, place));
            (MeteorPeaks[lane].DesignSize, MeteorPeaks[lane].BorderMax) =
                (new(thick + (2 * MeteorsWeek.PeakReach)), new(0, place - MeteorsWeek.PeakReach));
            foreach (var (name, left, right) in _week.NamesOf(lane))
            {
                // From the week's coordinates to the cell's: with a step of 100, a name from 210
                // to 450 is at 10 to 250 in column 2 and at -190 to 50 in column 4. Only the cell
                // where it begins shows it, but every cell it crosses must cut its own bar.
                var (from, to) = (left - (_column * day), right - (_column * day));
                if (from >= 0 && from < day)
                    ShowName(TextAt(shown++), name, lane, from, to, middle);
                ShortenBar(bar, day, from, to + MeteorsWeek.Margin);
            }
        }

        HideTexts(shown);
    }

    private void ShowName(SpriteText text, string name, int lane, float from, float to, float middle)
    {
        (text.Text, text.ColorTag) = (name, MeteorsCalendarGridProvider.ColorTag(lane));
        text.ColorizeByTag(Styles.Instance.ColorByKey);
        (text.DesignSize, text.BorderMin) = (new(to - from, NameHeight), new(WholePixel(from), 0));
        text.BorderMax = new(0, WholePixel(middle - (NameHeight / 2)));
    }

    /// <summary>It begins behind the name, or not at all on this day.</summary>
    private static void ShortenBar(Control bar, float day, float nameFrom, float nameTo)
    {
        // Where the bar lies now, in the cell's coordinates; a name that misses this stretch
        // changes nothing.
        var (begin, end) = bar.Anchor[0] switch
        {
            MAX_SIDE => (day - bar.DesignSize.X, day),
            MIN_SIDE => (0, bar.DesignSize.X),
            _ => (0, day),
        };
        if (nameTo <= begin || nameFrom >= end)
            return;
        bar.SceneObject.Active = nameTo < end;
        // A bar on the right keeps its right edge: with a step of 100 and a name up to 70, its
        // width becomes 30. One on the left needs both the new width and a new left edge, one that
        // holds to both sides only the edge.
        if (bar.Anchor[0] != BOTH_SIDE)
            bar.DesignSize = bar.DesignSize with { X = end - nameTo };
        if (bar.Anchor[0] != MAX_SIDE)
            bar.BorderMin = new(nameTo, 0);
    }

    /// <summary>
    /// Creates at most one text per call, so indexes must be asked for without leaving any out.
    /// </summary>
    private SpriteText TextAt(int index)
    {
        if (index == _texts.Count)
        {
            _texts.Add(NameTemplate.Create(AnimControl.SceneObject).Get<SpriteText>()!);
            UIUtils.ChangeStyleRecursively(_texts[index].SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        }

        _texts[index].SceneObject.Active = true;
        return _texts[index];
    }

    private void HideTexts(int from)
    {
        for (var i = from; i < _texts.Count; i++)
            _texts[i].SceneObject.Active = false;
    }
}
