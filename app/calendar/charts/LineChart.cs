namespace Ostrel.NoctovaPro;

/// <summary>A day as rows of bars: light, darkness, Moon.</summary>
public sealed class LineChart : Control
{
    private readonly List<Sprite> _bars = [];
    private List<ChartSegment>[] _segments = [];
    private bool _isPlaced;
    private float _placedFor;

    public Template BarTemplate { get; set; } = null!;

    /// <summary>Points.</summary>
    public float RowHeight { get; set => (field, _isPlaced) = (value, false); } = 8;
    public float RowSpace { get; set => (field, _isPlaced) = (value, false); } = 4;

    /// <summary>The share of the day at the left edge, and at the right one.</summary>
    public (float From, float To) Span { get; set; } = (0, 1);

    public void Show(List<ChartSegment>[] segments)
    {
        (_segments, _isPlaced) = (segments, false);
        var count = 0;
        foreach (var (row, segment) in All())
        {
            if (count == _bars.Count)
                _bars.Add(BarTemplate.Create(SceneObject).Get<Sprite>()!);
            var bar = _bars[count++];
            bar.ColorTag = segment.ColorTag;
            bar.ColorizeByTag(Styles.Instance.ColorByKey);
        }

        for (var i = 0; i < _bars.Count; i++)
            _bars[i].SceneObject.Active = i < count;
    }

    /// <summary>Points from the left edge.</summary>
    public float PlaceOf(float share) => (share - Span.From) / (Span.To - Span.From) * Size(inPoints: true).X;

    public override void OnLayout()
    {
        base.OnLayout();
        var width = Size(inPoints: true).X;
        if ((_isPlaced && _placedFor == width) || width <= 0)
            return;
        (_isPlaced, _placedFor) = (true, width);
        var i = 0;
        foreach (var (row, segment) in All())
        {
            // On whole pixels, so that neighbours meet; the shortest one is still seen.
            var (left, right) = (WholePixel(PlaceOf(segment.Start)), WholePixel(PlaceOf(segment.End)));
            var bar = _bars[i++];
            bar.DesignSize = new(Math.Max(right - left, 1 / PixelScale), RowHeight);
            (bar.BorderMin, bar.BorderMax) = (new(left, 0), new(0, row * (RowHeight + RowSpace)));
        }
    }

    // The first of several that overlap comes last, and so lies on top.
    private IEnumerable<(int Row, ChartSegment Segment)> All()
    {
        for (var row = 0; row < _segments.Length; row++)
        {
            yield return (row, new("CardColor", Span.From, Span.To));
            for (var i = _segments[row].Count - 1; i >= 0; i--)
                yield return (row, _segments[row][i]);
        }
    }
}
