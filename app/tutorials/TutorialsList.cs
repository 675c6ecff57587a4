namespace Ostrel.NoctovaPro;

/// <summary>A row for each tutorial: a dot until it was read, a check mark once it was done.</summary>
public sealed class TutorialsList : ListControl
{
    private const string Table = "experience";

    private readonly List<ListItem> _tutorialItems = [];

    public delegate void ItemClickHandler(string tag);
    public delegate void ListScrolledDelegate(float scrollPosition);

    public event ItemClickHandler? ItemClicked;
    public event ListScrolledDelegate? ListScrolled;

    // From the template.
    public Template ListItemTemplate { get; set; } = null!;
    public Template CheckMarkTemplate { get; set; } = null!;
    public Template DotTemplate { get; set; } = null!;

    /// <summary>Height of a row, in points.</summary>
    public float ItemSpace { get; set; } = 54;

    public void Init(Experience experience)
    {
        ResetContent();
        _tutorialItems.ForEach(row => row.SceneObject.Destroy());
        _tutorialItems.Clear();
        foreach (var tag in experience.TutorialsTags)
            _tutorialItems.Add(MakeRow(experience.Tutorial(tag)!, isLast: _tutorialItems.Count == experience.TutorialsCount - 1));
    }

    public override int ItemCount(int section) => _tutorialItems.Count;
    public override Control? CreateItem(int section, int index) => _tutorialItems[index];

    /// <summary>The row may be a higher one where a title needs two lines.</summary>
    public override float GetItemSpace(int section, int index)
    {
        _tutorialItems[index].UpdateHeight(ItemSpace);
        return _tutorialItems[index].GetHeight();
    }

    public override bool WillItemDestroy(Control ctrl, int section, int index) => false;

    public override void OnLayout()
    {
        base.OnLayout();
        if (ScrollSpeed != 0)
            ListScrolled?.Invoke((float)ScrollPosition);
    }

    private ListItem MakeRow(Tutorial tutorial, bool isLast)
    {
        var row = ListItemTemplate.Create(SceneObject).Get<ListItem>()!;

        // The room for the dot stays: all titles begin at one line.
        row.Left = DotTemplate.Create(row.SceneObject).Get<Control>();
        row.Left!.Alpha = tutorial.IsViewed ? 0 : 1;
        row.Right = CheckMarkTemplate.Create(row.SceneObject).Get<Control>();
        row.Right!.SceneObject.Active = tutorial.IsCompleted;
        row.Title = Localization.Localize(tutorial.TutorialLocalizationTag, Table);
        row.UpdateBottomSeparator(isLast ? SeparatorState.None : SeparatorState.LeftBorder);
        row.OnButtonClick = _ => ItemClicked?.Invoke(tutorial.TutorialTag);
        row.SceneObject.Active = false;
        UIUtils.ChangeStyleRecursively(row.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        return row;
    }
}
