namespace Ostrel;

/// <summary>Shows a long sequence of sections, each of a header and items, and keeps only those rows alive that are in view.</summary>
/// <remarks>
/// A subclass answers how many rows there are, how much space each takes and how it looks; after a change it calls one of the resets.
/// Lengths are in points along the list, from its top or left end. Offsets and times are in double precision: at a million points, and
/// after a day, a float moves in visible steps.
/// </remarks>
public partial class ListControl : Control
{
    public const int Horizontal = 0;
    public const int Vertical = 1;

    /// <summary>Cuts the rows at the list's edge; made at the first layout when the template has none.</summary>
    public ClippingPanel? ClippingPanel { get; set; }

    /// <summary><see cref="Horizontal"/> or <see cref="Vertical"/>.</summary>
    public int Dimension
    {
        get;
        set => field = value is Horizontal or Vertical ? value : throw new ArgumentOutOfRangeException(nameof(value), value, "A list runs along x or y");
    } = Vertical;

    /// <summary>A header stays at the leading edge while its section passes under it.</summary>
    public bool FloatingHeader { get; set; } = true;

    /// <summary>Rows end at a floating header that has no ground to hide them. For a list of one section.</summary>
    public bool CutsRowsAtHeader { get; set; }

    /// <summary>Rows stand on whole device pixels.</summary>
    public bool UseWholePixelDisplacement { get; set; }

    /// <summary>Margins at both ends, under which the rows pass.</summary>
    public float MinInset { get; set; }
    public float MaxInset { get; set; }

    /// <summary>What a frame has for new rows, for a list that must not hold it up.</summary>
    public double SecondsForNewRows { get; set; } = double.PositiveInfinity;

    /// <summary>All that are in view have been made.</summary>
    public bool HasAllRows { get; private set; }

    // What the subclass answers.
    public virtual int SectionCount() => 1;
    public virtual int ItemCount(int section) => 0;

    /// <summary>The control of a header that comes into view; null leaves its space empty.</summary>
    public virtual Control? CreateHeader(int section) => null;

    /// <summary>The control of an item that comes into view; null leaves its space empty.</summary>
    public virtual Control? CreateItem(int section, int index) => null;

    /// <summary>False keeps the switched off control: it belongs to the subclass from then on.</summary>
    public virtual bool WillHeaderDestroy(Control ctrl, int section) => true;

    /// <inheritdoc cref="WillHeaderDestroy"/>
    public virtual bool WillItemDestroy(Control ctrl, int section, int index) => true;
    public virtual float GetHeaderSpace(int section) => 0;
    public virtual float GetItemSpace(int section, int index) => 0;

    /// <summary>Long words take more lines in a narrow list: it asks for all spaces again when it gets another width.</summary>
    protected virtual bool SpacesFollowWidth => false;

    /// <summary>What a row shows: by this the keyboard finds it again.</summary>
    public virtual object SubjectOf(int section, int index) => (section, index);
    public virtual void OnItemClick(int section, int index) { }
    public virtual void OnHeaderClick(int section) { }

    /// <summary>A tap that hit no row.</summary>
    public virtual void OnBesideClick() { }

    public virtual bool IsFirstItemInSection(int section, int index) => index == 0;
    public virtual bool IsLastItemInSection(int section, int index) => ItemCount(section) == index + 1;

    /// <summary>Makes everything anew.</summary>
    public virtual void ResetContent() => ResetContent(0, 0);

    /// <summary>Makes the rows from this item on anew. The header of its section is among them only when the item is the first.</summary>
    public virtual void ResetContent(int fromSection, int fromItem)
    {
        HeadersToRemove.Clear();
        ItemsToRemove.Clear();
        foreach (var section in VisibleHeaders.Keys)
            if (section > fromSection || (section == fromSection && fromItem == 0))
                HeadersToRemove.Add(section);
        foreach (var row in _visibleItems.Keys)
            if (row.Section > fromSection || (row.Section == fromSection && row.Index >= fromItem))
                ItemsToRemove.Add(row);
        RemoveHeadersAndItems(HeadersToRemove, ItemsToRemove);
        SimpleResetContent();
    }

    /// <summary>The same rows with other spaces.</summary>
    public void SimpleResetContent() => TotalSpace = 0;

    /// <summary>Null when the item is out of view or has no control.</summary>
    public Control? GetItem(int section, int index) => _visibleItems.GetValueOrDefault((section, index));

    internal object? SubjectOf(Control row)
    {
        foreach (var ((section, index), control) in _visibleItems)
            if (control == row)
                return SubjectOf(section, index);
        return null;
    }

    /// <summary>Null when none in view shows it.</summary>
    internal Control? FindRow(object subject)
    {
        foreach (var ((section, index), control) in _visibleItems)
            if (subject.Equals(SubjectOf(section, index)))
                return control;
        return null;
    }

    public void UpdateVisibleItems(Action<Control, (int Section, int Index)> action)
    {
        foreach (var (row, control) in _visibleItems)
            if (control != null)
                action(control, row);
    }

    /// <summary>What lies over its lower end makes it shorter, whatever its own border is.</summary>
    public override void Layout(Control? parent)
    {
        var root = parent;
        while (root is not (null or BaseInterface))
            root = root.Parent;
        var taken = (root as BaseInterface)?.TakenBelow(this, parent!) ?? 0;
        BorderMin = BorderMin with { Y = BorderMin.Y + taken };
        base.Layout(parent);
        BorderMin = BorderMin with { Y = BorderMin.Y - taken };
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        MouseControl = true;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        ListLayers.Free(_ownLayer);
    }
}
