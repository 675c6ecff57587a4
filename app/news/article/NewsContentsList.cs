using Ostrel.Interface.Blocks;

namespace Ostrel.NoctovaPro;

/// <summary>Beside an article in a wide window: its headings, each of which leads to its place, and all that the article leads on to.</summary>
public sealed class NewsContentsList : ReadingList
{
    private const int BeforeItemCount = 1;

    // Each with the points that it takes.
    private readonly List<(Control Entry, float Height)> _contents = [];
    private NewsRootControl? _rootControl;
    private float _scroll;

    // From the template.
    public Template ItemH2Template { get; set; } = null!;
    public Template ItemH3Template { get; set; } = null!;
    public SpriteText Title { get; set; } = null!;

    /// <summary>Points of the title's row.</summary>
    public float TitleHeight { get; set; }

    /// <summary>Points above the first row when there is no title.</summary>
    public float SpaceItem { get; set; }

    /// <summary>Points below the last heading.</summary>
    public float SpaceAfterContents { get; set; }

    /// <summary>Gets the index of the heading's block.</summary>
    public Action<int>? ContentsClicked { get; set; }
    public event NewsListScrollHandler? ContentListScrolled;

    private bool HasRelated => !Device.IsPortrait && _rootControl != null;

    public void SetRootControl(NewsRootControl rootControl) => _rootControl = rootControl;

    /// <summary>Before the headings come.</summary>
    /// <param name="scroll">Where the reader left it.</param>
    public void Init(float scroll) => _scroll = scroll;

    public void UpdateContents(string title, NewsContentsItem[] contents)
    {
        ResetContent();
        foreach (var (old, _) in _contents)
            old.SceneObject.Destroy();
        _contents.Clear();
        Title.Text = contents.Length > 0 ? title : "";
        foreach (var heading in contents)
        {
            var entry = (heading.Level == 2 ? ItemH2Template : ItemH3Template).Create(SceneObject).Get<Control>()!;
            entry.SceneObject.Active = false;
            var text = entry.SceneObject.Find("text")!.Get<SpriteText>()!;
            text.Text = $"<a href=\"\">{heading.Text}</a>";
            text.OpenHref += (_, _) => ContentsClicked?.Invoke(heading.Index);
            _contents.Add((entry, 0));
        }
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        Begin(_scroll);
        _scroll = 0;
    }

    public override int ItemCount(int section) => BeforeItemCount + _contents.Count + (HasRelated ? 1 : 0);

    public override Control? CreateItem(int section, int index) =>
        index == 0 ? Title : index <= _contents.Count ? _contents[index - BeforeItemCount].Entry : _rootControl;

    public override float GetItemSpace(int section, int index)
    {
        if (index == 0)
            return Title.Text.Length == 0 ? SpaceItem : TitleHeight;
        return index > _contents.Count ? _rootControl!.Height
            : _contents[index - BeforeItemCount].Height + (index == _contents.Count ? SpaceAfterContents : 0);
    }

    protected override float UsualInset => InterfaceScript.ListInset;

    protected override void OnCreate()
    {
        base.OnCreate();
        Title.SceneObject.Active = false;
    }

    protected override void OnScrolled(float position) => ContentListScrolled?.Invoke(position);

    protected override void Fit(float width)
    {
        for (var i = 0; i < _contents.Count; i++)
            _contents[i] = (_contents[i].Entry, HeightOf(_contents[i].Entry, width));
        if (HasRelated)
            _rootControl!.Fit(width);
    }

    /// <summary>A long heading takes two lines.</summary>
    private static float HeightOf(Control entry, float width)
    {
        var text = entry.SceneObject.Find("text")!.Get<SpriteText>()!;
        text.SetExpectedWidth(width - text.BorderMin.X - text.BorderMax.X);
        return text.DesignSize.Y + text.BorderMin.Y + text.BorderMax.Y;
    }
}
