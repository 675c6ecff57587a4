/*
 * Holds the rows of colours and labels for each type of event and turns them into list items.
 * SetEventType replaces the items, Recolor paints them, and UpdateSize measures them once the
 * legend knows its room. The item at an index in _items belongs to the row at the same index from
 * GetItemData, and Recolor relies on that. The overrides hand the finished items to the base list,
 * which is told to reset whenever items or heights change.
 */
using System.Numerics;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>The colours of the map of an event, each with its meaning.</summary>
public sealed class EventVisibilityMapLegendList : ListControl
{
    public const float MinItemHeight = 24;

    // As in the drawings.
    private const string BothSeen = "Occultation_Grazing";
    private const float ZoneOpacity = 0.6f, BothSeenOpacity = 0.35f;

    /// <summary>
    /// The colour keys and the label keys count down together, from LunarEclipse_7 with label 7 to
    /// LunarEclipse_2 with label 2.
    /// </summary>
    private static readonly (string, IconType, string)[] _totalLunar = Solid("LunarEclipse_", 7, 2, "LEGEND_MAP_LUNAR_TOTAL_");
    private static readonly (string, IconType, string)[] _partialLunar = Solid("LunarEclipse_", 5, 2, "LEGEND_MAP_LUNAR_PARTIAL_");
    private static readonly (string, IconType, string)[] _penumbralLunar =
        [("LunarEclipse_4", IconType.Solid, "LEGEND_MAP_LUNAR_PENUMBRAL_3"), ("LunarEclipse_2", IconType.Solid, "LEGEND_MAP_LUNAR_PENUMBRAL_2")];
    /// <summary>
    /// Shared by the four solar types. The total, annular and hybrid ones put a row 7 with a label
    /// of their own before these five.
    /// </summary>
    private static readonly (string, IconType, string)[] _partialSolar = Solid("SolarEclipse_", 6, 2, "LEGEND_MAP_SOLAR_");
    private static readonly (string, IconType, string)[] _occultation =
    [
        (BothSeen, IconType.Solid, "LEGEND_MAP_OCCULTATION_BOTH"),
        ("Occultation_ReappearanceLine", IconType.Solid, "LEGEND_MAP_OCCULTATION_REAPPEARANCE"),
        ("Occultation_DisappearanceLine", IconType.Solid, "LEGEND_MAP_OCCULTATION_DISAPPEARANCE"),
        (BothSeen, IconType.Stroke, "LEGEND_MAP_OCCULTATION_GRAZING"),
        ("Occultation_ReappearanceLine", IconType.DashedStroke, "LEGEND_MAP_OCCULTATION_REAPPEARANCE_POOR"),
        ("Occultation_DisappearanceLine", IconType.DashedStroke, "LEGEND_MAP_OCCULTATION_DISAPPEARANCE_POOR"),
    ];

    private readonly List<EventVisibilityMapLegendItem> _items = [];
    private CalendarEventType? _eventType;

    public enum IconType { Solid = 0, Stroke = 1, DashedStroke = 2 }

    /// <summary>Set in the template.</summary>
    public Template ItemTemplate { get; set; } = null!;

    /// <summary>Wherever it is clicked.</summary>
    public Action<Vector2>? Clicked { get; set; }

    /// <summary>
    /// Null and types without a map legend give no rows, and the legend then hides itself.
    /// </summary>
    public static IReadOnlyList<(string ColorKey, IconType Icon, string LabelKey)> RowsOf(CalendarEventType? type) => type switch
    {
        CalendarEventType.TotalLunarEclipse => _totalLunar,
        CalendarEventType.PartialLunarEclipse => _partialLunar,
        CalendarEventType.PenumbralLunarEclipse => _penumbralLunar,
        CalendarEventType.TotalSolarEclipse => [("SolarEclipse_7", IconType.Solid, "LEGEND_MAP_SOLAR_TOTAL_7"), .. _partialSolar],
        CalendarEventType.AnnularSolarEclipse => [("SolarEclipse_7", IconType.Solid, "LEGEND_MAP_SOLAR_ANNULAR_7"), .. _partialSolar],
        CalendarEventType.HybridSolarEclipse => [("SolarEclipse_7", IconType.Solid, "LEGEND_MAP_SOLAR_HYBRID_7"), .. _partialSolar],
        CalendarEventType.PartialSolarEclipse => _partialSolar,
        CalendarEventType.Occultation => _occultation,
        _ => [],
    };

    /// <summary>
    /// Null past the last row is what ends the loop in SetEventType.
    /// </summary>
    public (string ColorKey, IconType Icon, string LabelKey)? GetItemData(int index) =>
        RowsOf(_eventType) is var rows && index >= 0 && index < rows.Count ? rows[index] : null;

    public void SetEventType(CalendarEventType? eventType)
    {
        _eventType = eventType;
        // The old items are destroyed here because WillItemDestroy keeps the base list from doing
        // it.
        foreach (var item in _items)
            item.SceneObject.Destroy();
        _items.Clear();
        for (var i = 0; GetItemData(i) is { } data; i++)
        {
            var item = ItemTemplate.Create(SceneObject).Get<EventVisibilityMapLegendItem>()!;
            UIUtils.ChangeStyleRecursively(item.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
            item.Text = Localization.Localize(data.LabelKey);
            item.SceneObject.Active = false;
            _items.Add(item);
        }
        // Comes after the loop, since it walks the items and their rows side by side, and after
        // the styling, so that the tinted colours are set last.
        Recolor();
        ResetContent();
    }

    /// <summary>Makes the rows as high as their texts need, and itself as large as the rows.</summary>
    /// <param name="maxSize">Points.</param>
    public void UpdateSize(Vector2 maxSize)
    {
        var (width, height) = (0f, 0f);
        foreach (var item in _items)
        {
            var label = item.SpriteText;
            var (text, beside) = (label.Text + " ", label.BorderMin.X + label.BorderMax.X);
            var single = label.GetTextWidthForCharacterSize(text, label.BaseCharacterSize);
            // At least 1, so that a very narrow window can't lead to a division by zero or a
            // negative count of lines.
            var room = Math.Max(1, maxSize.X - beside);
            label.SetExpectedWidth(room);
            var lines = MathF.Ceiling(single / room);
            // With 220 points at most and 20 beside the label, a text of 450 has 200 to itself and
            // takes 3 lines. At 14 a line and borders of 3 and 3 the row is 42 + 6 + 2 = 50 high.
            // A single line would come to 22 and is raised to 24.
            var rowHeight = Math.Max((lines * label.GetTextSizeSimple("1").Y) + label.BorderMin.Y + label.BorderMax.Y + 2, MinItemHeight);
            item.DesignSize = new(beside + Math.Min(room, single) + 2, rowHeight);
            (width, height) = (Math.Max(width, item.DesignSize.X), height + rowHeight);
        }
        // The rows may add up to more than the room allows; the list itself is then cut to the
        // room while the rows keep their heights.
        DesignSize = new(Math.Min(width, maxSize.X), Math.Min(height, maxSize.Y));
        ResetContent();
    }

    public override int ItemCount(int section) => _items.Count;
    public override Control? CreateItem(int section, int index) => _items[index];
    public override bool WillItemDestroy(Control ctrl, int section, int index) => false;
    /// <summary>
    /// Until UpdateSize has run, an item still has its template's height, so the minimum holds here
    /// too.
    /// </summary>
    public override float GetItemSpace(int section, int index) => Math.Max(_items[index].DesignSize.Y, MinItemHeight);

    /// <summary>
    /// Hands a press on the rows to the legend, which sets Clicked to its own OnClick, so the open
    /// legend folds wherever it is pressed.
    /// </summary>
    public override void OnClick(Vector2 pos) => Clicked?.Invoke(pos);

    protected override void OnCreate()
    {
        base.OnCreate();
        // Must be matched in OnDestroy, or the shared styles would keep this list referenced and
        // call it after its end.
        Styles.Instance.OnModeChanged += Recolor;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Styles.Instance.OnModeChanged -= Recolor;
    }

    /// <summary>
    /// Both ends are included: from 5 to 2 gives 5 - 2 + 1 = 4 rows, the highest number first.
    /// </summary>
    private static (string, IconType, string)[] Solid(string color, int from, int to, string label) =>
        [.. Enumerable.Range(0, from - to + 1).Select(i => ($"{color}{from - i}", IconType.Solid, $"{label}{from - i}"))];

    /// <summary>The map is drawn in the colours of the day and tinted as a whole. So are these; those of areas as they stand on the sea.</summary>
    private void Recolor()
    {
        var (tint, sea) = (Styles.Instance.ColorByKey("PictureColor"), Styles.Instance.ColorByKey("MapSeaColor"));
        for (var i = 0; i < _items.Count && GetItemData(i) is { } data; i++)
        {
            var day = Styles.Instance.ColorByKey(data.ColorKey);
            var share = data.Icon != IconType.Solid ? 1 : data.ColorKey == BothSeen ? BothSeenOpacity : ZoneOpacity;
            var color = new Color(float.Lerp(sea.R, day.R, share) * tint.R, float.Lerp(sea.G, day.G, share) * tint.G,
                float.Lerp(sea.B, day.B, share) * tint.B, day.A * tint.A);
            if (data.Icon == IconType.Solid)
                _items[i].SetColorAsFill(color);
            else if (data.Icon == IconType.Stroke)
                _items[i].SetColorAsStroke(color);
            else
                _items[i].SetColorAsDashedStroke(color);
        }
    }
}
