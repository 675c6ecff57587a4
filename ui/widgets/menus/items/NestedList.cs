namespace Ostrel;

/// <summary>The choices in a row of a menu, with a check mark at the chosen one.</summary>
public class NestedList : ListControl
{
    private string?[] _texts = [];
    private IMenuController? _controller;
    private int _variant;

    /// <summary>Of one choice.</summary>
    public Template? RowTemplate { get; set; }
    public NestedListItemSelectedDelegate? NestedListItemSelected { get; set; }

    /// <summary>The number of the chosen one.</summary>
    public int Variant
    {
        get => _variant;
        set
        {
            if (_variant == value)
                return;
            _variant = value;
            ResetContent();
        }
    }

    // It stands at its full length, and the menu around it scrolls.
    public override bool HasVerticalRespond => false;
    public override bool IsScrollable => false;

    public void Init(string?[] texts, IMenuController controller) => (_texts, _controller) = (texts, controller);

    public override int ItemCount(int section) => _texts.Length;
    public override float GetItemSpace(int section, int index) => _controller?.DefaultItemHeight ?? 0;

    /// <summary>The menu cuts its choices together with its own rows: they come and go with the page.</summary>
    public override void OnLayout()
    {
        for (var above = SceneObject.Parent; above != null && ClippingPanel == null; above = above.Parent)
            ClippingPanel = above.Get<ListControl>()?.ClippingPanel;
        base.OnLayout();
    }

    public override Control? CreateItem(int section, int index)
    {
        if (RowTemplate?.Create(SceneObject).Get<ListItem>() is not { } row)
            return null;
        var isChosen = index == _variant;
        row.Right = Utils.CreateComponent<Control>($"{MenuBuilder.InterfaceTemplates}/Menu/Icons/CheckMark");
        row.Right?.SceneObject.Active = isChosen;
        row.GetChildRecursively<Control>("enable")?.SceneObject.Active = isChosen;
        row.Title = Localization.Localize(_texts[index] ?? "");
        row.OnButtonClick = _ => OnItemClick(section, index);
        row.UpdateHeight(GetItemSpace(section, index));
        UIUtils.ChangeStyleRecursively(row.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        var args = new SeparatorArgs(index, IsFirstItemInSection(section, index), IsLastItemInSection(section, index), null, null, null);
        row.UpdateTopSeparator(GetSeparatorState(SeparatorPosition.Top, args));
        row.UpdateBottomSeparator(GetSeparatorState(SeparatorPosition.Bottom, args));
        return row;
    }

    public virtual SeparatorState GetSeparatorState(SeparatorPosition position, SeparatorArgs args) =>
        _controller?.ItemSeparatorState(position, args) ?? SeparatorState.None;

    public override void OnItemClick(int section, int index)
    {
        _controller?.PlayClick();
        _variant = index;
        NestedListItemSelected?.Invoke(index);
        ResetContent();
    }
}
