/*
 * Turns a menu description into the sections, headers and rows that the base list asks for through
 * the overrides. Init has to come first: it stores the controller and the builder and reads the
 * description, and until then the list counts zero sections. Each layout updates the items, while
 * the controller decides by name what is visible and enabled. A change of the device's orientation
 * resets the content, or leaves that to OnEnable when the list isn't running.
 */
namespace Ostrel;

/// <summary>The rows of a page. They are made once and follow the controller in every frame.</summary>
public class NewMenuList : ListControl
{
    private const float HEADER_HEIGHT = 28;

    private bool _needResetContent;
    private IMenuController? _controller;
    private IMenuBuilder? _builder;

    public ListDescription? Description { get; private set; }

    /// <summary>Of a visible section header, in points.</summary>
    public float HeaderHeight { get; private set; } = HEADER_HEIGHT;

    /// <summary>All headers and rows, without what fillers take.</summary>
    public float Height
    {
        get
        {
            var height = 0f;
            for (var s = 0; s < SectionCount(); s++)
            {
                height += GetHeaderSpace(s);
                // The 0 prevents endless recursion: with null, a filler would ask SpaceLeft, which
                // reads Height again. A filler therefore counts here with its initial height
                // alone.
                for (var i = 0; i < ItemCount(s); i++)
                    height += GetItemSpace(s, i, 0);
            }

            return height;
        }
    }

    public bool FitsInHeight => SpaceLeft >= 0;
    public float SpaceLeft => MathF.Floor((float)InsetedSize) - Height;

    public void Init(string listName, IReadOnlyList<object?>? sections, IMenuController controller, IMenuBuilder builder)
    {
        (_controller, _builder) = (controller, builder);
        // OnDestroy takes off one such subscription, so Init is meant to run once for a list.
        controller.OrientationChanged += UpdateScrollability;
        // Zero or a negative height keeps the 28 points.
        if (controller.DefaultSectionHeaderHeight > 0)
            HeaderHeight = controller.DefaultSectionHeaderHeight;
        CrashReporterHelper.Log($"NewMenuList.Init: {listName}");
        if (ListDescription.IsHelp(listName))
            DiscreteMagnet = false;
        Description = ListDescription.Read(listName, sections, controller, builder, SceneObject);
    }

    public void Open() => ForEach(item => item.Open());
    public void Close() => ForEach(item => item.Close());

    /// <summary>From the top, with other heights.</summary>
    public void UpdateScrollability()
    {
        ScrollToItem(0, 0, false);
        SimpleResetContent();
    }

    public SectionDescription GetSection(int index) => Description![index];

    public override int SectionCount() => Description?.SectionsCount ?? 0;
    public override int ItemCount(int section) => GetSection(section).ItemsCount;
    /// <summary>
    /// Uses the same test as CreateHeader, so a section without a visible name leaves no gap.
    /// </summary>
    public override float GetHeaderSpace(int section) => IsSectionVisible(section) ? HeaderHeight : 0;
    public override float GetItemSpace(int section, int index) => GetItemSpace(section, index, null);

    /// <summary>After this frame's touches, so that what they change shows at once.</summary>
    public override void OnLayout()
    {
        Refresh();
        base.OnLayout();
    }

    public override Control? CreateHeader(int section)
    {
        if (!IsSectionVisible(section) || _builder!.Create<Control>(_controller!.GetMenuSectionHeaderPath, null, true) is not { } header)
            return null;
        if (header.GetChildRecursively<SpriteText>("title") is { } title)
            title.Text = SectionTitle(section);
        UIUtils.ChangeStyleRecursively(header.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        return header;
    }

    public override Control? CreateItem(int section, int index)
    {
        var item = GetSection(section)[index];
        // Written before the early return, so that a hidden item learns its state too.
        item.IsVisible = _controller!.IsItemVisible(item.Name);
        if (!_controller.IsItemVisible(item.Name))
            return null;
        item.IsEnabled = _controller.IsItemEnabled(item.Name);
        item.Update(_controller, SceneObject);
        if (item.Control is not { } row)
            return null;
        UIUtils.ChangeStyleRecursively(row.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        var items = GetSection(section).Items;
        // With items hidden, shown, shown, the args for index 1 say that it is the first, yet
        // PreviousItem is the hidden item 0. A neighbour is null just past either end of the
        // section.
        var args = new SeparatorArgs(index, IsFirstItemInSection(section, index), IsLastItemInSection(section, index), item,
            index > 0 ? items[index - 1] : null, index + 1 < items.Count ? items[index + 1] : null);
        row.UpdateTopSeparator(_controller.ItemSeparatorState(SeparatorPosition.Top, args));
        row.UpdateBottomSeparator(_controller.ItemSeparatorState(SeparatorPosition.Bottom, args));
        return row;
    }

    /// <summary>A row belongs to its item, which shows it again.</summary>
    public override bool WillItemDestroy(Control ctrl, int section, int index) => false;

    public override bool IsFirstItemInSection(int section, int index) => IsVisible(section, index) && !AnyVisible(section, 0, index);
    public override bool IsLastItemInSection(int section, int index) => IsVisible(section, index) && !AnyVisible(section, index + 1, ItemCount(section));

    protected virtual string SectionTitle(int section) => ProductNameIdentifier.ReplaceAppName(Localization.Localize(GetSection(section).Name!));

    /// <summary>
    /// The name is both the key of the title and what the controller is asked about. Hiding it
    /// takes away the header alone, since rows are asked about by their own names.
    /// </summary>
    protected bool IsSectionVisible(int section) => GetSection(section).Name is { Length: > 0 } name && _controller!.IsItemVisible(name);

    protected override void OnStart()
    {
        if (Orientation.HasInstance)
            Orientation.Instance!.OrientationChanged += UpdateOrientation;
        // Called once directly, so that the inset is set without waiting for a first rotation.
        UpdateOrientation();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (!_needResetContent)
            return;
        _needResetContent = false;
        ResetContent();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (Orientation.HasInstance)
            Orientation.Instance!.OrientationChanged -= UpdateOrientation;
        if (_controller != null)
            _controller.OrientationChanged -= UpdateScrollability;
    }

    private void Refresh()
    {
        if (_controller == null || Description == null)
            return;
        // Declared outside the try so that the log can tell where the pass stopped: "1 3" is the
        // fourth item of the second section. An exception ends this pass, but the layout still
        // follows, and the next pass starts from the first item again.
        var (s, i) = (0, 0);
        try
        {
            for (s = 0; s < Description.SectionsCount; s++)
                for (i = 0; i < Description[s].ItemsCount; i++)
                    Description[s][i].Update(_controller, SceneObject);
        }
        catch (Exception e)
        {
            CrashReporterHelper.Log($"NewMenuList.Update: {Description != null} {Description?.Name} {Description?.SectionsCount > 0} {s} {i}");
            CrashReporterHelper.LogException(e);
        }
    }

    private void UpdateOrientation()
    {
        // Dividing by the scale turns the inset into the list's units: 102 at a scale of 3 gives
        // 34.
        MaxInset = SafeZones.GetInterfaceSafeZoneInsets().Bottom / PixelScale;
        if (IsRunning)
            ResetContent();
        else
            _needResetContent = true;
    }

    /// <param name="left">What is left for a filler; none works it out.</param>
    private float GetItemSpace(int section, int index, float? left)
    {
        var item = GetSection(section)[index];
        item.IsEnabled = _controller!.IsItemEnabled(item.Name);
        item.IsVisible = _controller.IsItemVisible(item.Name);
        var space = item.Space;
        // A negative Space marks a filler, which gets its initial height plus what is left, and no
        // less than that height. With a height of 40 and 120 left it takes 160; with -30 left it
        // takes 40.
        return space >= 0 ? space : MenuItem.InitialHeight(item.Control) + Math.Max(0, left ?? SpaceLeft);
    }

    private bool IsVisible(int section, int index) => _controller!.IsItemVisible(GetSection(section)[index].Name);

    /// <summary>
    /// The range leaves out its end, and an empty range gives false, so a visible item at index 0
    /// counts as the first.
    /// </summary>
    private bool AnyVisible(int section, int from, int to)
    {
        for (var i = from; i < to; i++)
            if (IsVisible(section, i))
                return true;
        return false;
    }

    /// <summary>
    /// Reaches hidden items too, and does nothing before Init.
    /// </summary>
    private void ForEach(Action<IMenuItem> action)
    {
        foreach (var section in Description?.Sections ?? [])
            foreach (var item in section.Items)
                action(item);
    }
}
