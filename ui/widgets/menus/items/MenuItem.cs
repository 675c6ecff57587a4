namespace Ostrel;

/// <summary>The base of all rows.</summary>
public abstract class MenuItem(string template) : IMenuItem
{
    private const string Rows = "ListItems/Menu/";

    protected IMenuController? Controller;
    protected ListItem? Row;

    public virtual ListItem? Control => Row;
    public virtual string Name => "";
    public virtual bool IsEnabled { get; set; } = true;
    public virtual bool IsVisible { get; set; } = true;

    /// <summary>The controller's height for rows.</summary>
    public virtual float Space
    {
        get
        {
            var height = Controller?.DefaultItemHeight ?? 0;
            Row?.UpdateHeight(height);
            return IsVisible ? height : 0;
        }
    }

    /// <summary>What the row itself needs, and at least the height given; 0 while it is hidden.</summary>
    protected float OwnHeight(float least = 0)
    {
        Control?.UpdateHeight(least);
        return IsVisible ? Control?.GetHeight() ?? 0 : 0;
    }

    /// <summary>As the template has it; lists change a row's height.</summary>
    public static float InitialHeight(Control? row) => row == null ? 0 : row.InitialSize.Y > 0 ? row.InitialSize.Y : row.DesignSize.Y;

    /// <summary>The template's name below the folder of menu rows.</summary>
    protected string RowTemplate => Rows + template;

    public void Init(IMenuController controller, IMenuBuilder builder, SceneObject parent)
    {
        Controller = controller;
        Row = MakeRow(builder, parent);
        if (Row == null)
            return;
        Fill(Row, controller, builder);
        Row.SceneObject.Active = false;
    }

    public virtual void Update(IMenuController controller, SceneObject parent) { }
    public virtual void Open() { }
    public virtual void Close() { }

    protected virtual ListItem? MakeRow(IMenuBuilder builder, SceneObject parent) =>
        builder.CreateWithFullPath<ListItem>($"{MenuBuilder.InterfaceTemplates}/{RowTemplate}", parent, true);

    /// <summary>Gives the new row its texts, its accessories and what a touch does.</summary>
    protected abstract void Fill(ListItem row, IMenuController controller, IMenuBuilder builder);

    protected static string Localize(string? key) => string.IsNullOrEmpty(key) ? "" : Localization.Localize(key);

    protected static void Restyle(Control? control) =>
        UIUtils.ChangeStyleRecursively(control?.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);

    /// <summary>Pressing the row or its button does the same.</summary>
    protected static void BindPress(ListItem row, IMenuController controller, IMenuBuilder builder, string? button, string? action, string? parameter)
    {
        void Click(Button _)
        {
            controller.PlayClick();
            controller.PerformAction(action, parameter);
        }

        row.OnButtonClick = Click;
        if (string.IsNullOrEmpty(button) || builder.Create<Button>($"Buttons/{button}", row.CellContainer, true) is not { } made)
            return;
        row.Right = made;
        (made.OnButtonClick, made.IsOwnStop) = (Click, false);
    }

    /// <summary>At the left side of the row.</summary>
    protected static Control? AddIcon(ListItem row, IMenuBuilder builder, string? icon)
    {
        if (string.IsNullOrEmpty(icon) || builder.Create<Control>("Menu/Icons/Icon", row.CellContainer, true) is not { } home)
            return null;
        row.Left = home;
        home.SceneObject.AddIcon(icon, icon);
        return home;
    }
}
