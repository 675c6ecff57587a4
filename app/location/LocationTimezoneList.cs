/*
 * Lists the time zones in sections by region, filters them by the typed text and reports the one
 * that is clicked. OnCreate sorts the zones once into _sections; Filter then copies those that
 * match into _shown, from which the base list is told its counts, heights and rows. Both lists
 * have the same section indices, so a section without matches stays and only takes no room.
 * SetState belongs after OnCreate, for before it there are no rows to scroll to.
 */
using System.Globalization;

namespace Ostrel.NoctovaPro.UI.Controls.LocationPanel;

/// <summary>All time zones by region, each with its present distance from UTC.</summary>
public sealed partial class LocationTimezoneList : ReusedRowsList
{
    private readonly List<(string Title, List<string> Zones)> _sections = [];

    // The rows that are shown, by section.
    private readonly List<List<string>> _shown = [];
    private readonly Dictionary<string, TimeSpan> _offsets = [];
    /// <summary>
    /// Begins as the empty text for which OnCreate filters, so a first call with "" has nothing to
    /// do.
    /// </summary>
    private string _lastText = "";

    public event Action<string>? TextChanged;

    public TimezoneChangedHandler? TimezoneChanged { get; set; }
    public EditText? EditText { get; set; }

    /// <summary>Stands in place of the zones.</summary>
    public Control? NothingFound { get; set; }
    public Template? HeaderTemplate { get; set; }
    public Template? ItemTemplate { get; set; }

    // In points.
    public float ItemSpace { get; set; } = 54;
    public float HeaderSpace { get; set; } = 30;

    /// <summary>All zones, at the one in use.</summary>
    public void SetState(string? timeZone)
    {
        EditText?.Text = "";
        // Should the field have reported its emptying already, this call ends at the comparison
        // with _lastText. It has to come before the scrolling, which looks only among the rows
        // that are shown.
        OnTextChanged("");
        ScrollToTimezone(timeZone);
    }

    /// <summary>One that the list leaves out stands under the row of the same name.</summary>
    public void ScrollToTimezone(string? timeZone)
    {
        if (string.IsNullOrEmpty(timeZone))
            return;
        // The exact zone goes first. Otherwise offset and name decide: "Etc/GMT+0" and "Etc/GMT-0"
        // read alike and both have the offset zero, so the one left out leads to the row of the
        // other. With no match the list stays where it is.
        var row = Find(zone => zone == timeZone)
            ?? Find(zone => Offset(zone) == Offset(timeZone)
                && (FormatEnglishName(zone) == FormatEnglishName(timeZone) || FormatTimezoneName(zone) == FormatTimezoneName(timeZone)));
        if (row is var (section, index))
            ScrollToItem(section, index, false);
    }

    public void OnTextChanged(string text)
    {
        if (text == _lastText)
            return;
        _lastText = text;
        // The rows have to be filtered before ResetContent, which builds on their counts, and
        // TextChanged comes last so that listeners find the new rows.
        Filter(text);
        ResetContent();
        ScrollToPos(0, false, false);
        TextChanged?.Invoke(text);
    }

    /// <summary>
    /// Counts sections without matches too, as the index has to fit both _sections and _shown.
    /// </summary>
    public override int SectionCount() => _sections.Count;
    public override int ItemCount(int section) => _shown[section].Count;
    public override float GetHeaderSpace(int section) => _shown[section].Count > 0 ? HeaderSpace : 0;
    public override float GetItemSpace(int section, int index) => ItemSpace;

    public override Control? CreateHeader(int section)
    {
        if (_shown[section].Count == 0 || HeaderTemplate?.Create(SceneObject).Get<Control>() is not { } header)
            return null;
        header.GetChildRecursively<SpriteText>("title")?.Text = _sections[section].Title;
        UIUtils.ChangeStyleRecursively(header.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        return header;
    }

    public override Control? CreateItem(int section, int index)
    {
        if (TakeRow() is not { } row)
            return null;
        var zone = _shown[section][index];
        row.Right ??= row.GetChildRecursively<SpriteText>("UTC");
        if (row.Right is SpriteText offset)
        {
            offset.Text = FormatTimezoneComment(zone);
            UIUtils.ChangeStyleRecursively(offset.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
            // Measured after the style is applied, since that may change the font size. The width
            // is rounded up, so that the text is not cut by a fraction.
            offset.DesignSize = offset.DesignSize with { X = MathF.Ceiling(offset.GetTextSizeSimple(offset.Text).X) };
        }

        row.Title = FormatTimezoneName(zone);
        // Only the first row draws a line above it; for the others the line below the row before
        // serves, and two would lie together.
        row.UpdateTopSeparator(index == 0 ? SeparatorState.Full : SeparatorState.None);
        row.UpdateBottomSeparator(index == _shown[section].Count - 1 ? SeparatorState.Full : SeparatorState.Bordered);
        // Rows are used again for other zones, so the handler is replaced: an added one would
        // still report the earlier index.
        row.OnButtonClick = _ => OnItemClick(section, index);
        UIUtils.ChangeStyleRecursively(row.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        row.UpdateHeight(ItemSpace);
        return row;
    }

    public override void OnItemClick(int section, int index) => TimezoneChanged?.Invoke(_shown[section][index]);

    protected override void OnCreate()
    {
        base.OnCreate();
        EditText?.OnTextChanged = (_, text) => OnTextChanged(text);
        foreach (var zone in SortTimeZones(AstronomyTimeZoneInfo.SystemTimeZones, Offset))
        {
            var title = FormatTimezoneHeader(zone);
            // The zones come sorted, so the sections take the order in which their titles first
            // appear, with "GMT" before the regions.
            var section = _sections.FindIndex(it => it.Title == title);
            if (section < 0)
            {
                section = _sections.Count;
                _sections.Add((title, []));
                _shown.Add([]);
            }

            _sections[section].Zones.Add(zone);
        }

        Filter("");
    }

    protected override ListItem? MakeRow() => ItemTemplate?.Create(SceneObject).Get<ListItem>();

    private void Filter(string text)
    {
        for (var s = 0; s < _sections.Count; s++)
        {
            _shown[s].Clear();
            foreach (var zone in _sections[s].Zones)
                if (IsMeant(zone, text))
                    _shown[s].Add(zone);
        }

        NothingFound?.SetActive(_shown.TrueForAll(static zones => zones.Count == 0));
    }

    /// <summary>The English name is found in every language, accents may be left out, and people type a hyphen where a minus stands.</summary>
    private bool IsMeant(string zone, string text)
    {
        // Both sides are brought to the hyphen. An offset of minus half an hour is shown with a
        // true minus before "0:30", and typing "-0:30" finds it.
        text = Typed(text);
        return text.Length == 0 || IsIn(FormatTimezoneName(zone)) || IsIn(FormatEnglishName(zone)) || IsIn(FormatTimezoneComment(zone));

        static string Typed(string shown) => shown.Replace(FormatUtils.Minus, "-", StringComparison.Ordinal);
        // The second comparison ignores accents, so "sao" finds "São".
        bool IsIn(string name) => Typed(name).Contains(text, StringComparison.OrdinalIgnoreCase)
            || CultureInfo.InvariantCulture.CompareInfo.IndexOf(Typed(name), text, CompareOptions.IgnoreCase | CompareOptions.IgnoreNonSpace) >= 0;
    }

    private (int Section, int Index)? Find(Predicate<string> test)
    {
        for (var s = 0; s < _shown.Count; s++)
            if (_shown[s].FindIndex(test) is >= 0 and var index)
                return (s, index);
        return null;
    }

    private string FormatTimezoneComment(string zone) => FormatOffset(Offset(zone));

    // Asked once: it holds as long as the list lives.
    private TimeSpan Offset(string zone)
    {
        // SortTimeZones asks through here as well, so the order of the rows and the offsets they
        // show rest on the same values, even if a clock change comes while the list is open.
        if (!_offsets.TryGetValue(zone, out var offset))
            _offsets[zone] = offset = OffsetNow(zone);
        return offset;
    }
}
