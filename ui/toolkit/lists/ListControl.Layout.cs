using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Ostrel;

// Which rows are in view, and where they stand.
public partial class ListControl
{
    // A row that shows less than this many points counts as out of view.
    private const double Sliver = 0.001;

    // Points that a row leaves empty above and below its text: while only these are out of sight, all of it can be read.
    private const double EmptyRim = 14;

    // Reused by every layout.
    protected readonly List<int> HeadersToRemove = [];
    protected readonly List<(int Section, int Index)> ItemsToRemove = [];

    protected readonly Dictionary<int, Control?> VisibleHeaders = [];
    protected readonly List<float> HeaderSpaces = [];
    protected readonly List<double> HeaderOffsets = [];
    protected readonly List<List<float>> ItemSpaces = [];
    protected readonly List<List<double>> ItemOffsets = [];

    private readonly Dictionary<(int Section, int Index), Control?> _visibleItems = [];
    private string? _ownLayer;
    private SoftEdges? _edges;
    private float _laidOutScale;
    private float _laidOutWidth;

    /// <summary>Length of the whole content; 0 until the next layout works out the offsets.</summary>
    public double TotalSpace { get; protected set; }

    /// <summary>What is in view now. An item without a control counts too.</summary>
    public IReadOnlyDictionary<(int Section, int Index), Control?> VisibleItems => _visibleItems;

    public (int Section, int Index) FirstVisibleItem
    {
        get
        {
            (int Section, int Index)? first = null;
            foreach (var row in _visibleItems.Keys)
                if (first == null || row.CompareTo(first.Value) < 0)
                    first = row;
            return first ?? (0, 0);
        }
    }

    public bool CanScrollContent => TotalSpace > InsetedSize;

    /// <summary>Length of the viewport between the insets.</summary>
    public double InsetedSize => ((double)PixelSize[Dimension] / PixelScale) - MinInset - MaxInset;

    public override void OnLayout()
    {
        var begin = Stopwatch.GetTimestamp();
        HasAllRows = false;
        _laidOutScale = PixelScale;
        if (SpacesFollowWidth && PixelSize.X != _laidOutWidth)
            SimpleResetContent();
        _laidOutWidth = PixelSize.X;
        ClippingPanel ??= MakePanel();
        var layer = Layer.Named(ClippingPanel.LayerName);
        SceneObject.Layer = layer;
        if (TotalSpace == 0)
            RenewOffsets();
        MeetFirstSize();
        RemoveHidden();
        SoftenEdges();

        // Such a header stands outside of what is cut.
        var headerLayer = CutsRowsAtHeader ? SceneObject.Parent!.Layer : layer;
        if (CutsRowsAtHeader && HeaderOffsets.Count > 0)
            ClippingPanel.BorderMax = ClippingPanel.BorderMax with { Y = (float)HeaderPos(0) + MinInset + HeaderSpaces[0] };

        var from = ScrollPosition - MinInset;
        var to = ScrollPosition + InsetedSize + MaxInset;
        var firstSection = FirstSection(from);
        for (var s = firstSection; s < HeaderOffsets.Count && HeaderPos(s) + ScrollPosition < to; s++)
        {
            if (IsHeaderHidden(s))
                continue;
            if (!VisibleHeaders.TryGetValue(s, out var header))
                VisibleHeaders[s] = header = Adopt(CreateHeader(s));
            if (header != null)
                Place(header, HeaderPos(s), HeaderSpaces[s], headerLayer);
        }

        for (var s = firstSection; s < HeaderOffsets.Count && HeaderOffsets[s] < to; s++)
        {
            var (offsets, spaces) = (ItemOffsets[s], ItemSpaces[s]);
            for (var i = FirstItem(offsets, spaces, from + Sliver); i < offsets.Count && offsets[i] < to - Sliver; i++)
            {
                if (!_visibleItems.TryGetValue((s, i), out var item))
                {
                    // The others follow in the next frames.
                    if (Stopwatch.GetElapsedTime(begin).TotalSeconds > SecondsForNewRows)
                        return;
                    _visibleItems[(s, i)] = item = Adopt(CreateItem(s, i));
                }

                if (item != null)
                    Place(item, offsets[i] - ScrollPosition, spaces[i], layer);
            }
        }

        HasAllRows = true;
    }

    /// <summary>Distance of a header from the leading edge.</summary>
    protected virtual double HeaderPos(int s)
    {
        var offset = HeaderOffsets[s] - ScrollPosition;
        if (!FloatingHeader)
            return offset;
        offset = Math.Max(offset, 0);

        // The next header pushes it out.
        return s + 1 < HeaderOffsets.Count ? Math.Min(offset, HeaderOffsets[s + 1] - ScrollPosition - HeaderSpaces[s]) : offset;
    }

    [MethodImpl(EarlyCode.Whole)]
    protected void CalculateOffsets()
    {
        TotalSpace = 0;
        HeaderSpaces.Clear();
        HeaderOffsets.Clear();
        ItemSpaces.Clear();
        ItemOffsets.Clear();
        _snapPoints.Clear();
        var count = SectionCount();
        for (var s = 0; s < count; s++)
        {
            HeaderSpaces.Add(GetHeaderSpace(s));
            HeaderOffsets.Add(TotalSpace);
            TotalSpace += HeaderSpaces[s];
            var items = ItemCount(s);
            var (spaces, offsets) = (new List<float>(items), new List<double>(items));
            for (var i = 0; i < items; i++)
            {
                spaces.Add(GetItemSpace(s, i));
                offsets.Add(TotalSpace);
                TotalSpace += spaces[i];
            }

            ItemSpaces.Add(spaces);
            ItemOffsets.Add(offsets);
        }

        TargetPosition = ClampPos(TargetPosition);
    }

    /// <summary>Some neighbours have changed places: together they need the space that they needed before.</summary>
    protected void PlaceAgain(int section, int from, int to)
    {
        // Before the first layout there is nothing to change.
        if (section >= ItemSpaces.Count || to > ItemSpaces[section].Count)
            return;
        _snapPoints.Clear();
        var (spaces, offsets, offset) = (ItemSpaces[section], ItemOffsets[section], ItemOffsets[section][from]);
        for (var i = from; i < to; i++)
        {
            (spaces[i], offsets[i]) = (GetItemSpace(section, i), offset);
            offset += spaces[i];
        }
    }

    protected void RemoveHeadersAndItems(List<int> headersToRemove, List<(int Section, int Index)> itemsToRemove)
    {
        foreach (var section in headersToRemove)
        {
            if (!VisibleHeaders.Remove(section, out var header) || !header.IsAlive())
                continue;
            header!.SceneObject.Active = false;
            if (WillHeaderDestroy(header, section))
                header.SceneObject.Destroy();
        }

        foreach (var row in itemsToRemove)
        {
            if (!_visibleItems.Remove(row, out var item) || !item.IsAlive())
                continue;
            item!.SceneObject.Active = false;
            if (WillItemDestroy(item, row.Section, row.Index))
                item.SceneObject.Destroy();
        }
    }

    /// <summary>Keeps the first row in view where it is, though what is above it may have grown; the glide then takes the list back.</summary>
    private void RenewOffsets()
    {
        var (row, share) = ((Section: -1, Index: 0), 0.0);
        if (_visibleItems.Count > 0)
        {
            row = FirstVisibleItem;
            if (Has(row) && ItemSpaces[row.Section][row.Index] > 0)
                share = (ScrollPosition - ItemOffsets[row.Section][row.Index]) / ItemSpaces[row.Section][row.Index];
        }

        CalculateOffsets();
        if (!Has(row))
        {
            // Content that has become shorter must not leave an empty picture until the next frame.
            ScrollPosition = ClampPos(ScrollPosition);
            return;
        }

        var (offset, space) = (ItemOffsets[row.Section][row.Index], ItemSpaces[row.Section][row.Index]);
        ScrollPosition = ClampPos(offset + (share * space));
        ScrollSpeed = ScrollFriction * (ClampPos(share > 0.5 ? offset + space : offset) - ScrollPosition);
        SaveReleaseState();
    }

    protected bool Has((int Section, int Index) row) => row.Section >= 0 && row.Section < ItemOffsets.Count && row.Index < ItemOffsets[row.Section].Count;

    private bool IsHeaderHidden(int s) => HeaderSpaces[s] + HeaderPos(s) <= -MinInset || HeaderPos(s) >= InsetedSize + MaxInset;

    private void RemoveHidden()
    {
        HeadersToRemove.Clear();
        ItemsToRemove.Clear();
        foreach (var section in VisibleHeaders.Keys)
            if (section >= HeaderOffsets.Count || IsHeaderHidden(section))
                HeadersToRemove.Add(section);
        foreach (var row in _visibleItems.Keys)
        {
            if (Has(row))
            {
                var distance = ItemOffsets[row.Section][row.Index] - ScrollPosition;
                if (ItemSpaces[row.Section][row.Index] + distance > -MinInset && distance < InsetedSize + MaxInset)
                    continue;
            }

            ItemsToRemove.Add(row);
        }

        if (HeadersToRemove.Count + ItemsToRemove.Count > 0)
            RemoveHeadersAndItems(HeadersToRemove, ItemsToRemove);
    }

    /// <summary>The first section that ends behind an offset.</summary>
    private int FirstSection(double from)
    {
        var (low, high) = (0, HeaderOffsets.Count);
        while (low < high)
        {
            var middle = (low + high) / 2;
            if ((middle + 1 < HeaderOffsets.Count ? HeaderOffsets[middle + 1] : TotalSpace) > from)
                high = middle;
            else
                low = middle + 1;
        }

        return low;
    }

    /// <summary>The first item that ends behind an offset.</summary>
    private static int FirstItem(List<double> offsets, List<float> spaces, double from)
    {
        var (low, high) = (0, offsets.Count);
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (offsets[middle] + spaces[middle] > from)
                high = middle;
            else
                low = middle + 1;
        }

        return low;
    }

    private Control? Adopt(Control? row)
    {
        if (row == null)
            return null;
        row.SceneObject.SetParent(SceneObject);
        row.SceneObject.SetLayer(SceneObject.Layer);
        row.SceneObject.Active = true;
        return row;
    }

    private void Place(Control row, double distance, float space, Layer layer)
    {
        if (!row.IsAlive())
            return;
        if (row.SceneObject.Layer != layer)
            row.SceneObject.SetLayer(layer);
        var shown = (float)distance;
        if (UseWholePixelDisplacement)
            shown = WholePixel(shown);
        if (Dimension == Vertical)
        {
            row.Anchor[1] = AnchorRule.MAX_SIDE;
            row.BorderMax = row.BorderMax with { Y = shown + MinInset };
            row.DesignSize = row.DesignSize with { Y = space };
        }
        else
        {
            row.Anchor[0] = AnchorRule.MIN_SIDE;
            row.BorderMin = row.BorderMin with { X = shown + MinInset };
            row.DesignSize = row.DesignSize with { X = space };
        }
    }

    /// <summary>As soon as something lies beyond them. A header that stays above has a ground of its own, and the edge of the window needs none.</summary>
    private void SoftenEdges()
    {
        if (!IsScrollable || Dimension != Vertical || ClippingPanel!.Outer != null)
            return;
        var endsInWindow = PixelPosition.Y - (PixelSize.Y / 2) > 1 - (Screen.Height / 2f);
        var (below, above) = (endsInWindow ? TotalSpace - ScrollPosition - InsetedSize - MaxInset : 0,
            FloatingHeader && HeaderSpaces.Exists(static space => space > 0) ? 0 : ScrollPosition);
        _edges ??= ClippingPanel.SceneObject.Get<SoftEdges>() ?? ClippingPanel.SceneObject.Add<SoftEdges>();
        (_edges.Scale, _edges.Softness) = (PixelScale, (Softness(below), Softness(above)));

        static float Softness(double beyond) => (float)Math.Clamp((beyond - EmptyRim) / SoftEdges.Height, 0, 1);
    }

    private ClippingPanel MakePanel()
    {
        _ownLayer = ListLayers.Take();
        ListControl? outer = null;
        for (var above = SceneObject.Parent; above != null && outer == null; above = above.Parent)
            outer = above.Get<ListControl>();
        return SceneObject.AddFilling<ClippingPanel>("ClippingPanel", panel => (panel.LayerName, panel.Outer) = (_ownLayer, outer?.ClippingPanel));
    }
}
