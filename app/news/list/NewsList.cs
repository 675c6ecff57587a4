using Ostrel.Service.Media;
using Ostrel.Service.NewsFeed;

namespace Ostrel.NoctovaPro;

/// <summary>Articles, newest first: small rows in a wide window, cards in a narrow one.</summary>
/// <remarks>Cards have different heights, which are measured a few in each layout. So what has changed is shown once all of it is measured.</remarks>
public sealed class NewsList : ListControl
{
    private const int CalculateStep = 5;

    private readonly INewsFeedProvider? _newsFeedProvider = ServiceInitializer.Instance<INewsFeedProvider>();
    private readonly IMediaDataProvider? _mediaDataProvider = ServiceInitializer.Instance<IMediaDataProvider>();

    // By id, for the present width.
    private readonly Dictionary<string, float> _itemSpaces = [];
    private IReadOnlyList<NewsFeedItem> _articles = [];
    private IReadOnlyList<NewsFeedItem>? _next;
    private int _calculatedItems;
    private NewsItem? _fakeItem;
    private double _scroll = -1;
    private double _toldPosition;
    private float _width;
    private bool _isPortrait;

    // From the template.
    public Template ItemTemplate { get; set; } = null!;
    public Template CellTemplate { get; set; } = null!;

    /// <summary>Points below each card.</summary>
    public float Space { get; set; }

    /// <summary>Stands above the rows in a wide window, when there is one.</summary>
    public NewsQuizControl? Quiz { get; set; }

    public event NewsClickHandler? OnNewsClick;
    public event NewsClickHandler? OnShareNewsClick;
    public event NewsListScrollHandler? ListScrolled;

    private bool HasQuiz => !_isPortrait && Quiz is { HasData: true };

    public override int ItemCount(int section) => _calculatedItems;
    public override float GetHeaderSpace(int section) => HasQuiz ? Quiz!.DesignSize.Y : 0;
    public override Control? CreateHeader(int section) => HasQuiz ? Quiz : null;
    public override bool WillHeaderDestroy(Control ctrl, int section) => false;

    public override float GetItemSpace(int section, int index) =>
        _isPortrait ? _itemSpaces.GetValueOrDefault(_articles[index].ID) : CellTemplate.Peek<NewsCell>()!.DesignSize.Y;

    public override Control? CreateItem(int section, int index) => _isPortrait ? CreateNewsItem(_articles[index]) : CreateCellItem(_articles[index]);

    /// <summary>Where the list was left.</summary>
    public void SetState(float scroll)
    {
        _scroll = scroll;
        _next = null;
        Take(_newsFeedProvider?.NewsFeedItems ?? []);
        ScrollToPos(0, animated: false, discrete: false);
    }

    /// <summary>The articles have changed.</summary>
    public void Renew(IReadOnlyList<string> changedNews)
    {
        foreach (var id in changedNews)
            _itemSpaces.Remove(id);
        _next = _newsFeedProvider?.NewsFeedItems ?? [];
    }

    public void MarkAllAsRead() => UpdateVisibleItems(static (row, _) => (row as NewsItem)?.ReadMark.MarkAsRead());

    public override void OnLayout()
    {
        var width = Size(true).X;
        if (width <= 0)
            return;
        if (width != _width || _isPortrait != Device.IsPortrait)
            Turn(width);
        if (_next is { } next && Measure(next) == next.Count)
            KeepRow(next);
        if (_calculatedItems < _articles.Count && Measure(_articles) is var measured && measured > _calculatedItems)
        {
            _calculatedItems = measured;
            ReturnTo(TopRow);
        }
        if (_scroll >= 0 && (_calculatedItems == _articles.Count || TotalSpace - InsetedSize >= _scroll))
        {
            ScrollToPos(_scroll, animated: false, discrete: false);
            _scroll = -1;
        }
        base.OnLayout();
        if (ScrollPosition == _toldPosition || _scroll >= 0)
            return;
        _toldPosition = ScrollPosition;
        ListScrolled?.Invoke((float)ScrollPosition);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        (DiscreteMagnet, FloatingHeader) = (false, false);
    }

    /// <summary>The window has another width: the article at the top stays there, as soon as its row is measured.</summary>
    private void Turn(float width)
    {
        (_width, _isPortrait) = (width, Device.IsPortrait);
        Quiz?.Fit(width);
        _itemSpaces.Clear();
        KeepRow(_articles);
    }

    private void Take(IReadOnlyList<NewsFeedItem> articles)
    {
        _articles = articles;
        if (ReferenceEquals(_next, articles))
            _next = null;
        ResetContent();
        _calculatedItems = _width > 0 ? Measure(articles) : 0;
    }

    /// <summary>
    /// Shows others, or the same anew. The article at the leading edge is there again, wherever it stands among them; who is at the beginning sees the newest.
    /// </summary>
    private void KeepRow(IReadOnlyList<NewsFeedItem> articles)
    {
        var top = TopRow;
        var id = top != default && top.Index < _articles.Count ? _articles[top.Index].ID : null;
        Take(articles);
        var index = 0;
        while (index < _articles.Count && _articles[index].ID != id)
            index++;

        // What the reader sees is measured at once.
        while (_isPortrait && index < _articles.Count && _calculatedItems < _articles.Count && MeasuredFrom(index) < Size(true).Y)
            _calculatedItems = Measure(_articles);
        ReturnTo((0, index < _articles.Count ? index : top.Index, top.Share));
    }

    /// <summary>Points from the top of a row to the end of those that have a height.</summary>
    private float MeasuredFrom(int index)
    {
        var height = 0f;
        for (var i = index; i < _calculatedItems; i++)
            height += _itemSpaces[_articles[i].ID];
        return height;
    }

    /// <summary>Measures some more of them.</summary>
    /// <returns>How many have a height from the first one on.</returns>
    private int Measure(IReadOnlyList<NewsFeedItem> articles)
    {
        if (!_isPortrait)
            return articles.Count;
        var (count, fresh) = (0, 0);
        for (; count < articles.Count; count++)
        {
            if (_itemSpaces.ContainsKey(articles[count].ID))
                continue;
            if (fresh++ == CalculateStep)
                break;
            if (_fakeItem == null)
            {
                _fakeItem = ItemTemplate.Create(SceneObject).Get<NewsItem>()!;
                _fakeItem.SceneObject.Active = false;
            }
            _fakeItem.Init(articles[count], _width);
            _itemSpaces[articles[count].ID] = Space + _fakeItem.Height;
        }
        return count;
    }

    private NewsItem CreateNewsItem(NewsFeedItem article)
    {
        var row = ItemTemplate.Create(SceneObject).Get<NewsItem>()!;
        row.Init(_mediaDataProvider, article, _width);
        row.NewsButton.OnButtonClick = _ =>
        {
            row.ReadMark.MarkAsRead();
            OnNewsClick?.Invoke(article);
        };
        row.ShareButton.OnButtonClick = _ => OnShareNewsClick?.Invoke(article);
        if (_newsFeedProvider?.IsItemRead(article.ID) != false)
            row.ReadMark.MarkAsRead();
        return row;
    }

    private NewsCell CreateCellItem(NewsFeedItem article)
    {
        var row = CellTemplate.Create(SceneObject).Get<NewsCell>()!;
        row.Init(article, _mediaDataProvider);
        row.ItemSelected = chosen => OnNewsClick?.Invoke(chosen);
        return row;
    }
}
