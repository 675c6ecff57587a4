using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>Beside an article in a wide window: its headings, each of which leads to its place, and all that the article leads on to.</summary>
public sealed class NewsContentsList : ListControl
{
    private const int BeforeItemCount = 1;

    // Each with the points that it takes.
    private readonly List<(Control Entry, float Height)> _contents = [];
    private NewsRootControl? _rootControl;
    private Vector2 _prevSize;
    private double _scroll;
    private double _toldPosition;

    // From the template.
    public Template _itemH2Template { get; set; } = null!;
    public Template _itemH3Template { get; set; } = null!;
    public SpriteText _title { get; set; } = null!;

    /// <summary>Points of the title's row.</summary>
    public float _titleHeight { get; set; }

    /// <summary>Points above the first row when there is no title.</summary>
    public float _spaceItem { get; set; }

    /// <summary>Points below the last heading.</summary>
    public float _spaceAfterContents { get; set; }

    /// <summary>Gets the index of the heading's block.</summary>
    public Action<int>? ContentsClicked { get; set; }
    public event NewsListScrollHandler? ContentListScrolled;

    private bool HasRelated => !Device.IsPortrait && _rootControl != null;

    public void SetRootControl(NewsRootControl rootControl) => _rootControl = rootControl;

    /// <param name="scroll">Where the reader left it.</param>
    public void Init(float scroll) => _scroll = scroll;

    public void UpdateContents(string title, NewsContentsItem[] contents)
    {
        ResetContent();
        foreach (var (old, _) in _contents)
            old.SceneObject.Destroy();
        _contents.Clear();
        _title.Text = contents.Length > 0 ? title : "";
        foreach (var heading in contents)
        {
            var entry = (heading.Level == 2 ? _itemH2Template : _itemH3Template).Create(SceneObject).Get<Control>()!;
            entry.SceneObject.Active = false;
            var text = entry.SceneObject.Find("text")!.Get<SpriteText>()!;
            text.Text = $"<a href=\"\">{heading.Text}</a>";
            text.OpenHref += (_, _) => ContentsClicked?.Invoke(heading.Index);
            _contents.Add((entry, 0));
        }
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        _prevSize = default;
    }

    public override int ItemCount(int section) => BeforeItemCount + _contents.Count + (HasRelated ? 1 : 0);

    public override Control? CreateItem(int section, int index) =>
        index == 0 ? _title : index <= _contents.Count ? _contents[index - BeforeItemCount].Entry : _rootControl;

    public override bool WillItemDestroy(Control ctrl, int section, int index) => false;

    public override float GetItemSpace(int section, int index)
    {
        if (index == 0)
            return _title.Text.Length == 0 ? _spaceItem : _titleHeight;
        return index > _contents.Count ? _rootControl!.Height
            : _contents[index - BeforeItemCount].Height + (index == _contents.Count ? _spaceAfterContents : 0);
    }

    /// <summary>No wider than the text beside it.</summary>
    public override void Layout(Control? parent)
    {
        CardRow.Centre(this, parent);
        base.Layout(parent);
    }

    public override void OnLayout()
    {
        var now = Size(true);
        if (now != _prevSize && now.X > 0)
        {
            var (row, isNew) = (TopRow, _prevSize == default);
            _prevSize = now;
            for (var i = 0; i < _contents.Count; i++)
                _contents[i] = (_contents[i].Entry, HeightOf(_contents[i].Entry, now.X));
            if (HasRelated)
                _rootControl!.Fit(now.X);
            ReturnTo(row);
            if (isNew)
                ScrollToPos(_scroll, animated: false, discrete: false);
        }
        base.OnLayout();
        if (scrollPosition == _toldPosition)
            return;
        _toldPosition = scrollPosition;
        ContentListScrolled?.Invoke((float)scrollPosition);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        (discreteMagnet, _title.SceneObject.Active) = (false, false);
        Orientation.Instance?.OrientationChanged += OnOrientationChanged;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Orientation.Instance?.OrientationChanged -= OnOrientationChanged;
    }

    /// <summary>A long heading takes two lines.</summary>
    private static float HeightOf(Control entry, float width)
    {
        var text = entry.SceneObject.Find("text")!.Get<SpriteText>()!;
        text.SetExpectedWidth(width - text.BorderMin.X - text.BorderMax.X);
        return text.DesignSize.Y + text.BorderMin.Y + text.BorderMax.Y;
    }

    private void OnOrientationChanged()
    {
        ResetContent();
        _prevSize = _prevSize with { Y = -1 };
    }
}
