using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>A day with a bar for each meteor shower, in the same lane as on its neighbours. The first and the last day have half a bar.</summary>
/// <remarks>Where there is room, a name stands in place of the first piece of its bar. It may reach over several days.</remarks>
public sealed class MeteorsCalendarCell : CalendarCell
{
    private const float NumberHeight = 20, Margin = 4, Thickest = 4;

    // So much of a bar is left beside its name at least, in points; and the height of a capital as a share of the letters' size.
    private const float LeastBar = 12, Capital = 0.72f;

    // Nobody sees letters touch bars by so little. Points.
    private const float Touch = 1;

    private readonly List<(string Name, int Lane, float Start, float Days, bool GivesWay)> _names = [];
    private readonly List<SpriteText> _texts = [];
    private readonly HashSet<int> _lanes = [];

    /// <summary>By lane, from above.</summary>
    public Control[] _meteorShowers { get; set; } = [];

    /// <summary>A mark on the bar of the day with the most meteors.</summary>
    public Control[] _meteorPeaks { get; set; } = [];

    public Template nameTemplate { get; set; } = null!;

    public void Init(IReadOnlyList<SortedEvent> meteors, SkyParams param)
    {
        var day = LocalDay.Of(param);
        foreach (var (meteor, lane) in meteors)
        {
            if (lane < 0 || lane >= _meteorShowers.Length)
                continue;
            if (meteor.Type == CalendarEventType.MeteorShowerPeak)
            {
                _meteorPeaks[lane].SceneObject.Active = true;
                continue;
            }

            _lanes.Add(lane);
            _meteorShowers[lane].Anchor[0] = LocalDay.Of(meteor.StartDate, param.TimeZone) == day ? MAX_SIDE
                : LocalDay.Of(meteor.EndDate, param.TimeZone) == day ? MIN_SIDE : BOTH_SIDE;
        }

        SetReady();
    }

    /// <summary>Each day of a week that a bar crosses is told of its name, and all come to the same end whether it fits.</summary>
    /// <param name="name">Of the shower.</param>
    /// <param name="lane">Its lane.</param>
    /// <param name="start">Where the bar begins in this week, in days from the left edge of this one.</param>
    /// <param name="days">How far it goes on from there without its peak.</param>
    /// <param name="givesWay">To the name in the lane above, where lanes are narrower than letters.</param>
    public void AddName(string name, int lane, float start, float days, bool givesWay) => _names.Add((name, lane, start, days, givesWay));

    public override void ResetCell()
    {
        base.ResetCell();
        foreach (var mark in _meteorPeaks)
            mark.SceneObject.Active = false;
        foreach (var bar in _meteorShowers)
            bar.SceneObject.Active = false;
        _lanes.Clear();
        _names.Clear();
        HideTexts(0);
    }

    protected override void Place()
    {
        PlaceNumber(Margin, NumberHeight);
        var top = Margin + NumberHeight + (Margin / 2);
        var lane = (DesignSize.Y - top - (Margin / 2)) / _meteorShowers.Length;
        var thick = Math.Max(2, Math.Min(Thickest, MathF.Floor(lane - 1)));
        for (var i = 0; i < _meteorShowers.Length; i++)
        {
            var (bar, place) = (_meteorShowers[i], WholePixel(top + (i * lane)));
            bar.SceneObject.Active = _lanes.Contains(i);
            (bar.DesignSize, bar.BorderMin, bar.BorderMax) = (new(EvenSize((DesignSize.X / 2) - 0.5f), thick), default, new(0, place));
            (_meteorPeaks[i].DesignSize, _meteorPeaks[i].BorderMax) = (new(2 * thick), new(0, place - (thick / 2)));
        }

        PlaceNames(lane, thick);
    }

    private void PlaceNames(float lane, float thick)
    {
        var (day, shown) = (DesignSize.X + CalendarGrid.Gap, 0);
        foreach (var (name, number, start, days, givesWay) in _names)
        {
            var text = TextAt(shown);
            var width = EvenSize(text.GetTextSizeSimple(name).X);
            var room = givesWay ? lane : (2 * lane) - thick;
            if (text.RealCharacterSize * Capital > room + Touch || width + Margin + LeastBar > days * day)
                continue;
            var (left, bar) = (WholePixel(start * day), _meteorShowers[number]);
            if (start >= 0)
            {
                shown++;
                (text.Text, text.colorTag) = (name, MeteorsCalendarGridProvider.ColorTag(number));
                text.ColorizeByTag(Styles.Instance.ColorByKey);
                (text.DesignSize, text.BorderMin) = (new(width, NumberHeight), new(left + (start == 0 ? Margin : 0), 0));
                text.BorderMax = new(0, WholePixel(bar.BorderMax.Y + ((thick - NumberHeight) / 2)));
            }

            ShortenBar(bar, day, left + (start == MathF.Floor(start) ? Margin : 0) + width + Margin);
        }

        HideTexts(shown);
    }

    /// <summary>It begins behind the name, or not at all on this day.</summary>
    private static void ShortenBar(Control bar, float day, float from)
    {
        var (begin, end) = bar.Anchor[0] switch
        {
            MAX_SIDE => (day - bar.DesignSize.X, day),
            MIN_SIDE => (0, bar.DesignSize.X),
            _ => (0, day),
        };
        if (from <= begin)
            return;
        bar.SceneObject.Active = from < end;
        if (bar.Anchor[0] != BOTH_SIDE)
            bar.DesignSize = bar.DesignSize with { X = end - from };
        if (bar.Anchor[0] != MAX_SIDE)
            bar.BorderMin = new(from, 0);
    }

    private SpriteText TextAt(int index)
    {
        if (index == _texts.Count)
        {
            _texts.Add(nameTemplate.Create(animControl.SceneObject).Get<SpriteText>()!);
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
