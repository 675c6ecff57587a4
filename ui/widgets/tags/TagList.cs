/*
 * Turns strings into buttons and flows them into rows from the upper left. Init creates the
 * buttons hidden and marks the content as new; the next OnLayout, or a direct ForceLayout, sets
 * the widths and then places what fits. Placing moves one shared cursor, _offset, and takes each
 * placed button out of _remaining. A button without a place stays inactive, and Height counts
 * active ones only.
 */
using System.Numerics;

namespace Ostrel;

/// <summary>Short texts as buttons that flow into rows, within its width and a largest height.</summary>
public class TagList : Control, ITagList
{
    private readonly List<Button> _items = [];
    /// <summary>
    /// Tags without a place in the current pass; what is left at its end makes Auto show the more
    /// button.
    /// </summary>
    private readonly List<Button> _remaining = [];
    private readonly List<(Button Item, Vector2 Place)> _candidates = [];
    private Button? _moreItem;
    private Vector2 _offset;
    private float _prevWidth;
    private bool _contentReset;

    public event TagClickedEventHandler? TagClicked;
    public event MoreClickedEventHandler? MoreClicked;

    public MoreTagPrecence MoreTagPrecence { get; set; }

    /// <summary>Each holds a button with a text named "Text".</summary>
    public Template? TagItemTemplate { get; set; }
    public Template? MoreItemTemplate { get; set; }

    /// <summary>Any of the tags that fit comes next, not the first.</summary>
    public bool RandomOrder { get; set; }
    public float XSpace { get; set; } = 10;
    public float YSpace { get; set; } = 10;

    /// <summary>Rows end within it.</summary>
    public float MaxHeight { get; set; } = 100;

    /// <summary>Longer tags are cut; 0 allows the list's width.</summary>
    public float MaxTagWidth { get; set; } = 100;

    public string MoreItemText
    {
        get => field ??= "+ " + Localization.Localize("MORE_TAG", "main");
        set
        {
            field = value;
            if (_moreItem is { } more)
                TextOf(more)?.Text = value;
        }
    }

    /// <summary>Points from the upper edge to below the last row.</summary>
    public float Height
    {
        get
        {
            // The more button is moved behind each newly placed tag, so it stands in the last row.
            if (_moreItem is { SceneObject.Active: true } more)
                return Bottom(more, more.DesignSize.Y);
            var height = 0f;
            foreach (var item in _items)
                if (item.SceneObject.Active)
                    height = Math.Max(height, Bottom(item, _items[0].DesignSize.Y));
            return height;
        }
    }

    // In points.
    private float Width => PixelSize.X / PixelScale;

    public void Init(string[] tags, MoreTagPrecence moreTagPrecence)
    {
        // The same tags make Init return early, so a changed mode has to ask for the layout here,
        // before the old value is overwritten.
        _contentReset |= this.MoreTagPrecence != moreTagPrecence;
        this.MoreTagPrecence = moreTagPrecence;
        Init(tags);
    }

    /// <summary>The same tags again change nothing.</summary>
    public void Init(string[] tags)
    {
        if (IsShown(tags))
            return;
        _moreItem ??= CreateTagItem(MoreItemText, _ => MoreClicked?.Invoke(this), isMore: true);
        foreach (var item in _items)
            item.SceneObject.Destroy();
        _items.Clear();
        foreach (var tag in tags)
            if (CreateTagItem(tag, OnTagClick, isMore: false) is { } item)
                _items.Add(item);
        // Styles can change font sizes, so they come before the layout that measures the texts.
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        SceneObject.SetLayer(SceneObject.Layer);
        _contentReset = true;
    }

    public override void OnLayout()
    {
        base.OnLayout();
        // Only the width is watched, as LayoutTags writes the height itself. New spacing or limits
        // wait for the next layout.
        if (!_contentReset && Width == _prevWidth)
            return;
        (_contentReset, _prevWidth) = (false, Width);
        ForceLayout();
    }

    /// <summary>Measures and places the tags now.</summary>
    public void ForceLayout()
    {
        SetItemsWidth();
        LayoutTags();
    }

    private static SpriteText? TextOf(Button item) => item.SceneObject.Find("Text")?.Get<SpriteText>();

    private bool IsShown(string[] tags)
    {
        // Before the first Init an empty array would match the empty list; the missing more button
        // lets it go on.
        if (tags.Length != _items.Count || _moreItem == null)
            return false;
        for (var i = 0; i < tags.Length; i++)
            if (_items[i].SceneObject.Name != tags[i])
                return false;
        return true;
    }

    private Button? CreateTagItem(string tag, Action<Button> onClick, bool isMore)
    {
        if ((isMore ? MoreItemTemplate : TagItemTemplate)?.Create(SceneObject).Get<Button>() is not { } item)
            return null;
        // The name keeps the whole tag for IsShown and OnTagClick, even when the text is cut.
        item.SceneObject.Name = tag;
        item.OnButtonClick += onClick;
        TextOf(item)?.Text = tag;
        item.SceneObject.Active = false;
        return item;
    }

    private void OnTagClick(Button item) => TagClicked?.Invoke(this, _items.IndexOf(item), item.SceneObject.Name);

    private void SetItemsWidth()
    {
        // With a width of 300 and gaps of 10 the limit is 280, which just fills a row.
        var limit = MaxTagWidth == 0 ? Width - (2 * XSpace) : MaxTagWidth;
        foreach (var item in _items)
            SetWidth(item, limit);
        // The more button is never cut.
        if (_moreItem is { } more)
            SetWidth(more, float.PositiveInfinity);
    }

    private static void SetWidth(Button item, float limit)
    {
        if (TextOf(item) is not { } text)
            return;

        // Only a text that is set anew is measured whole again.
        var title = text.Text;
        Show(TruncateMode.DoNothing);
        // A text of 120 with borders of 4 and 4 needs 128; at a limit of 100 it is truncated and
        // the button becomes 100 wide.
        var width = text.RealTextWidth + text.BorderMin.X + text.BorderMax.X;
        if (width > limit)
            Show(TruncateMode.Truncate);
        item.DesignSize = item.DesignSize with { X = Math.Min(width, limit) };

        void Show(TruncateMode mode)
        {
            text.Text = "";
            text.TruncateMode = mode;
            text.Text = title;
        }
    }

    private void LayoutTags()
    {
        HideAll();
        if (_moreItem == null || _items.Count == 0 || Width == 0)
            return;
        _offset = new(XSpace, YSpace);
        if (MoreTagPrecence == MoreTagPrecence.Always)
            PlaceWithMore();
        else
            PlaceTags(withMore: false);
        // The first try reserved no room for the more button. If a tag is left over, everything is
        // placed again from the start with that room kept.
        if (MoreTagPrecence == MoreTagPrecence.Auto && _remaining.Count > 0)
        {
            HideAll();
            _offset = new(XSpace, YSpace);
            PlaceWithMore();
        }
        DesignSize = DesignSize with { Y = Height };
    }

    private void HideAll()
    {
        _moreItem?.SceneObject.Active = false;
        foreach (var item in _items)
            item.SceneObject.Active = false;
    }

    private void PlaceWithMore()
    {
        // If the more button finds no room even alone, nothing is shown.
        if (AccuratePlace(_offset, _moreItem!) == null)
            return;
        Place(_moreItem!, _offset);
        PlaceTags(withMore: true);
    }

    // First whatever fits into the row that is begun, then the rest in order, row by row.
    private void PlaceTags(bool withMore)
    {
        _remaining.Clear();
        _remaining.AddRange(_items);
        foreach (var mayWrap in (ReadOnlySpan<bool>)[false, true])
        {
            // Next gives null when no remaining tag can be placed, which does not match the
            // pattern and ends the pass.
            while (Next(withMore, mayWrap) is var (item, place))
            {
                Place(item, place);
                _remaining.Remove(item);
                _offset = After(item, place);
                if (withMore && AccuratePlace(_offset, _moreItem!) is { } end)
                    Place(_moreItem!, end);
            }
        }
    }

    private (Button Item, Vector2 Place)? Next(bool withMore, bool mayWrap)
    {
        _candidates.Clear();
        foreach (var item in _remaining)
        {
            if ((!mayWrap && !Fits(_offset, item)) || AccuratePlace(_offset, item) is not { } place)
                continue;
            // A tag is taken only if the more button still fits behind it, in the same row or the
            // next.
            if (withMore && AccuratePlace(After(item, place), _moreItem!) == null)
                continue;
            if (!RandomOrder)
                return (item, place);
            _candidates.Add((item, place));
        }
        // Min keeps the index valid if the drawn number reaches Count.
        return _candidates.Count == 0 ? null : _candidates[Math.Min((int)RandomSource.Range(0, _candidates.Count), _candidates.Count - 1)];
    }

    /// <summary>
    /// The gap counts at the right and lower edges too: at X 200 with a gap of 10, a width of 300
    /// takes a tag of 90 but not of 91.
    /// </summary>
    private bool Fits(Vector2 at, Button item) => Width >= XSpace + at.X + item.DesignSize.X && MaxHeight >= at.Y + item.DesignSize.Y + YSpace;

    private Vector2? AccuratePlace(Vector2 from, Button item)
    {
        // Too wide for the rest of the row, it starts the next one, lower by its own height and a
        // gap: from Y 10 with height 28 to 48. Null means that MaxHeight or the width forbids that
        // as well.
        var place = Width < XSpace + from.X + item.DesignSize.X ? new(XSpace, from.Y + item.DesignSize.Y + YSpace) : from;
        return Fits(place, item) ? place : null;
    }

    /// <summary>
    /// X may pass the right edge here; AccuratePlace then wraps the next button.
    /// </summary>
    private Vector2 After(Button item, Vector2 place) => place with { X = place.X + item.DesignSize.X + XSpace };

    private static void Place(Button item, Vector2 place)
    {
        item.BorderMin = item.BorderMin with { X = place.X };
        item.BorderMax = item.BorderMax with { Y = place.Y };
        item.SceneObject.Active = true;
    }

    /// <summary>
    /// Place stores the distance from the top in BorderMax.Y, so 48 with height 28 and gap 10 ends
    /// at 86.
    /// </summary>
    private float Bottom(Button item, float height) => item.BorderMax.Y + height + YSpace;
}
