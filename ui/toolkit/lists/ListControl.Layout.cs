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
    protected readonly List<int> headersToRemove = [];
    protected readonly List<(int Section, int Index)> itemsToRemove = [];

    protected readonly Dictionary<int, Control?> visibleHeaders = [];
    protected readonly List<float> headerSpaces = [];
    protected readonly List<double> headerOffsets = [];
    protected readonly Dictionary<(int Section, int Index), Control?> visibleItems = [];
    protected readonly List<List<float>> itemSpaces = [];
    protected readonly List<List<double>> itemOffsets = [];

    /// <summary>Length of the whole content; 0 until the next layout works out the offsets.</summary>
    protected double totalSpace;

    private string? _ownLayer;
    private SoftEdges? _edges;
    private float _laidOutScale;
    private float _laidOutWidth;

    public double TotalSpace => totalSpace;

    /// <summary>What is in view now. An item without a control counts too.</summary>
    public IReadOnlyDictionary<(int Section, int Index), Control?> VisibleItems => visibleItems;

    public (int Section, int Index) FirstVisibleItem
    {
        get
        {
            (int Section, int Index)? first = null;
            foreach (var row in visibleItems.Keys)
                if (first == null || row.CompareTo(first.Value) < 0)
                    first = row;
            return first ?? (0, 0);
        }
    }

    public bool CanScrollContent => totalSpace > InsetedSize;

    /// <summary>Length of the viewport between the insets.</summary>
    public double InsetedSize => ((double)size[Dimension] / PixelScale) - minInset - maxInset;

    public override void OnLayout()
    {
        var begin = Stopwatch.GetTimestamp();
        HasAllRows = false;
        _laidOutScale = PixelScale;
        if (SpacesFollowWidth && size.X != _laidOutWidth)
            SimpleResetContent();
        _laidOutWidth = size.X;
        clippingPanel ??= MakePanel();
        var layer = Layer.Named(clippingPanel.layerName);
        SceneObject.Layer = layer;
        if (totalSpace == 0)
            RenewOffsets();
        MeetFirstSize();
        RemoveHidden();
        SoftenEdges();

        // Such a header stands outside of what is cut.
        var headerLayer = cutsRowsAtHeader ? SceneObject.Parent!.Layer : layer;
        if (cutsRowsAtHeader && headerOffsets.Count > 0)
            clippingPanel.BorderMax = clippingPanel.BorderMax with { Y = (float)HeaderPos(0) + minInset + headerSpaces[0] };

        var from = scrollPosition - minInset;
        var to = scrollPosition + InsetedSize + maxInset;
        var firstSection = FirstSection(from);
        for (var s = firstSection; s < headerOffsets.Count && HeaderPos(s) + scrollPosition < to; s++)
        {
            if (IsHeaderHidden(s))
                continue;
            if (!visibleHeaders.TryGetValue(s, out var header))
                visibleHeaders[s] = header = Adopt(CreateHeader(s));
            if (header != null)
                Place(header, HeaderPos(s), headerSpaces[s], headerLayer);
        }

        for (var s = firstSection; s < headerOffsets.Count && headerOffsets[s] < to; s++)
        {
            var (offsets, spaces) = (itemOffsets[s], itemSpaces[s]);
            for (var i = FirstItem(offsets, spaces, from + Sliver); i < offsets.Count && offsets[i] < to - Sliver; i++)
            {
                if (!visibleItems.TryGetValue((s, i), out var item))
                {
                    // The others follow in the next frames.
                    if (Stopwatch.GetElapsedTime(begin).TotalSeconds > secondsForRows)
                        return;
                    visibleItems[(s, i)] = item = Adopt(CreateItem(s, i));
                }

                if (item != null)
                    Place(item, offsets[i] - scrollPosition, spaces[i], layer);
            }
        }

        HasAllRows = true;
    }

    /// <summary>Distance of a header from the leading edge.</summary>
    protected virtual double HeaderPos(int s)
    {
        var offset = headerOffsets[s] - scrollPosition;
        if (!floatingHeader)
            return offset;
        offset = Math.Max(offset, 0);

        // The next header pushes it out.
        return s + 1 < headerOffsets.Count ? Math.Min(offset, headerOffsets[s + 1] - scrollPosition - headerSpaces[s]) : offset;
    }

    [MethodImpl(EarlyCode.Whole)]
    protected void CalculateOffsets()
    {
        totalSpace = 0;
        headerSpaces.Clear();
        headerOffsets.Clear();
        itemSpaces.Clear();
        itemOffsets.Clear();
        _snapPoints.Clear();
        var count = SectionCount();
        for (var s = 0; s < count; s++)
        {
            headerSpaces.Add(GetHeaderSpace(s));
            headerOffsets.Add(totalSpace);
            totalSpace += headerSpaces[s];
            var items = ItemCount(s);
            var (spaces, offsets) = (new List<float>(items), new List<double>(items));
            for (var i = 0; i < items; i++)
            {
                spaces.Add(GetItemSpace(s, i));
                offsets.Add(totalSpace);
                totalSpace += spaces[i];
            }

            itemSpaces.Add(spaces);
            itemOffsets.Add(offsets);
        }

        targetPosition = ClampPos(targetPosition);
    }

    /// <summary>Some neighbours have changed places: together they need the space that they needed before.</summary>
    protected void PlaceAgain(int section, int from, int to)
    {
        // Before the first layout there is nothing to change.
        if (section >= itemSpaces.Count || to > itemSpaces[section].Count)
            return;
        _snapPoints.Clear();
        var (spaces, offsets, offset) = (itemSpaces[section], itemOffsets[section], itemOffsets[section][from]);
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
            if (!visibleHeaders.Remove(section, out var header) || !header.IsAlive())
                continue;
            header!.SceneObject.Active = false;
            if (WillHeaderDestroy(header, section))
                header.SceneObject.Destroy();
        }

        foreach (var row in itemsToRemove)
        {
            if (!visibleItems.Remove(row, out var item) || !item.IsAlive())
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
        if (visibleItems.Count > 0)
        {
            row = FirstVisibleItem;
            if (Has(row) && itemSpaces[row.Section][row.Index] > 0)
                share = (scrollPosition - itemOffsets[row.Section][row.Index]) / itemSpaces[row.Section][row.Index];
        }

        CalculateOffsets();
        if (!Has(row))
        {
            // Content that has become shorter must not leave an empty picture until the next frame.
            scrollPosition = ClampPos(scrollPosition);
            return;
        }

        var (offset, space) = (itemOffsets[row.Section][row.Index], itemSpaces[row.Section][row.Index]);
        scrollPosition = ClampPos(offset + (share * space));
        scrollSpeed = scrollFriction * (ClampPos(share > 0.5 ? offset + space : offset) - scrollPosition);
        SaveReleaseState();
    }

    protected bool Has((int Section, int Index) row) => row.Section >= 0 && row.Section < itemOffsets.Count && row.Index < itemOffsets[row.Section].Count;

    private bool IsHeaderHidden(int s) => headerSpaces[s] + HeaderPos(s) <= -minInset || HeaderPos(s) >= InsetedSize + maxInset;

    private void RemoveHidden()
    {
        headersToRemove.Clear();
        itemsToRemove.Clear();
        foreach (var section in visibleHeaders.Keys)
            if (section >= headerOffsets.Count || IsHeaderHidden(section))
                headersToRemove.Add(section);
        foreach (var row in visibleItems.Keys)
        {
            if (Has(row))
            {
                var distance = itemOffsets[row.Section][row.Index] - scrollPosition;
                if (itemSpaces[row.Section][row.Index] + distance > -minInset && distance < InsetedSize + maxInset)
                    continue;
            }

            itemsToRemove.Add(row);
        }

        if (headersToRemove.Count + itemsToRemove.Count > 0)
            RemoveHeadersAndItems(headersToRemove, itemsToRemove);
    }

    /// <summary>The first section that ends behind an offset.</summary>
    private int FirstSection(double from)
    {
        var (low, high) = (0, headerOffsets.Count);
        while (low < high)
        {
            var middle = (low + high) / 2;
            if ((middle + 1 < headerOffsets.Count ? headerOffsets[middle + 1] : totalSpace) > from)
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
        if (useWholePixelDisplacement)
            shown = WholePixel(shown);
        if (Dimension == Vertical)
        {
            row.Anchor[1] = AnchorRule.MAX_SIDE;
            row.BorderMax = row.BorderMax with { Y = shown + minInset };
            row.DesignSize = row.DesignSize with { Y = space };
        }
        else
        {
            row.Anchor[0] = AnchorRule.MIN_SIDE;
            row.BorderMin = row.BorderMin with { X = shown + minInset };
            row.DesignSize = row.DesignSize with { X = space };
        }
    }

    /// <summary>As soon as something lies beyond them. A header that stays above has a ground of its own, and the edge of the window needs none.</summary>
    private void SoftenEdges()
    {
        if (!IsScrollable || Dimension != Vertical || clippingPanel!.Outer != null)
            return;
        var endsInWindow = position.Y - (size.Y / 2) > 1 - (Screen.Height / 2f);
        var (below, above) = (endsInWindow ? totalSpace - scrollPosition - InsetedSize - maxInset : 0,
            floatingHeader && headerSpaces.Exists(static space => space > 0) ? 0 : scrollPosition);
        _edges ??= clippingPanel.SceneObject.Get<SoftEdges>() ?? clippingPanel.SceneObject.Add<SoftEdges>();
        (_edges.Scale, _edges.Softness) = (PixelScale, (Softness(below), Softness(above)));

        static float Softness(double beyond) => (float)Math.Clamp((beyond - EmptyRim) / SoftEdges.Height, 0, 1);
    }

    private ClippingPanel MakePanel()
    {
        _ownLayer = ListLayers.Take();
        ListControl? outer = null;
        for (var above = SceneObject.Parent; above != null && outer == null; above = above.Parent)
            outer = above.Get<ListControl>();
        return SceneObject.AddFilling<ClippingPanel>("ClippingPanel", panel => (panel.layerName, panel.Outer) = (_ownLayer, outer?.clippingPanel));
    }
}
