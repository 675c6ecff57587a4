namespace Ostrel;

/// <summary>The usual row of a list: a cell with title, comment and a control at either side, a description below it, and lines at its edges.</summary>
/// <remarks>The template sets the parts; any may be missing. Lengths are in points.</remarks>
public partial class ListItem : Button
{
    private Control? _left;
    private Control? _right;
    private bool _needLayout = true;
    private float _customHeight;

    /// <summary>Holds title, comment and accessories.</summary>
    public Control? CellContainer { get; set; }
    public Control? DescriptionContainer { get; set; }
    public SpriteText? TitleText { get; set; }
    public SpriteText? CommentText { get; set; }
    public SpriteText? DescriptionText { get; set; }
    public Control? SeparatorTop { get; set; }
    public Control? SeparatorBottom { get; set; }

    /// <summary>Margin of texts, accessories and lines at both sides.</summary>
    public float DefaultBorder { get; set; }

    /// <summary>Gaps between the accessories and the texts.</summary>
    public float LeftControlSpace { get; set; }
    public float RightControlSpace { get; set; }

    public float SpaceBeforeTitle { get; set; }
    public float SpaceAfterTitle { get; set; }
    public float SpaceAfterComment { get; set; }
    public float SpaceBeforeDescription { get; set; }
    public float SpaceAfterDescription { get; set; }

    /// <summary>The row is as high as its texts need; else it has the height of <see cref="UpdateHeight"/>.</summary>
    public bool FloatingItemHeight { get; set; }

    /// <summary>A row that follows its texts still has a cell at least as high as <see cref="UpdateHeight"/> says.</summary>
    public bool MinCellHeight { get; set; }

    /// <summary>The template places the texts itself along that axis.</summary>
    public bool IgnoreHorizontalLayout { get; set; }
    public bool IgnoreVerticalLayout { get; set; }

    public virtual Control? Left
    {
        get => _left;
        set => SetAccessory(out _left, value, "Left", AnchorRule.MIN_SIDE);
    }

    public virtual Control? Right
    {
        get => _right;
        set => SetAccessory(out _right, value, "Right", AnchorRule.MAX_SIDE);
    }

    public virtual string Title
    {
        get => TitleText?.Text ?? "";
        set => Write(TitleText, value, hidesEmpty: false);
    }

    public virtual string Comment
    {
        get => CommentText?.Text ?? "";
        set => Write(CommentText, value, hidesEmpty: true);
    }

    public string Description { set => Write(DescriptionText, value, hidesEmpty: true); }

    public bool HasTitle => Shows(TitleText);
    public bool HasComment => Shows(CommentText);
    public bool HasDescription => Shows(DescriptionText);

    /// <summary>Colour keys; a new one shows at the next restyling.</summary>
    public string TextColorTag
    {
        get => TitleText?.ColorTag ?? "";
        set => SetTag(TitleText, value);
    }

    public string CommentColorTag
    {
        get => CommentText?.ColorTag ?? "";
        set => SetTag(CommentText, value);
    }

    /// <summary>Of the background at rest; null when that has no colour.</summary>
    public string? NormalColorTag
    {
        get => (NormalControl as Colored)?.ColorTag;
        set => SetTag(NormalControl as Colored, value ?? "");
    }

    public virtual void UpdateTopSeparator(SeparatorState state) => ShowSeparator(SeparatorTop, state);
    public virtual void UpdateBottomSeparator(SeparatorState state) => ShowSeparator(SeparatorBottom, state);

    /// <param name="height">0 takes the template's.</param>
    public virtual void UpdateHeight(float height)
    {
        // By now it may have that of its texts in another window.
        _customHeight = height != 0 ? height : InitialSize.Y > 0 ? InitialSize.Y : DesignSize.Y;
        _needLayout = true;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Orientation.Instance?.OrientationChanged += LayoutAgain;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (Orientation.HasInstance)
            Orientation.Instance!.OrientationChanged -= LayoutAgain;
    }

    private void LayoutAgain() => _needLayout = true;

    private void SetAccessory(out Control? field, Control? value, string name, AnchorRule side)
    {
        field = value;
        _needLayout = true;
        if (value == null)
            return;
        if (CellContainer != null)
            value.SceneObject.SetParent(CellContainer.SceneObject);
        value.SceneObject.SetLayer(SceneObject.Layer);
        value.SceneObject.Name = name;
        value.Anchor[0] = side;
    }

    private void Write(SpriteText? control, string text, bool hidesEmpty)
    {
        if (control == null || control.Text == text)
            return;
        control.Text = text;
        if (hidesEmpty)
            control.SceneObject.Active = text.Length > 0;
        _needLayout = true;
    }

    private void ShowSeparator(Control? line, SeparatorState state)
    {
        if (line == null)
            return;
        line.SceneObject.Active = state != SeparatorState.None;
        line.BorderMin = line.BorderMin with { X = state is SeparatorState.Bordered or SeparatorState.LeftBorder ? DefaultBorder : 0 };
        line.BorderMax = line.BorderMax with { X = state is SeparatorState.Bordered or SeparatorState.RightBorder ? DefaultBorder : 0 };
    }

    private static bool Shows(SpriteText? text) => text is { Text.Length: > 0, SceneObject.Active: true };

    private static void SetTag(Colored? control, string tag)
    {
        if (control != null)
            control.ColorTag = tag;
    }
}
