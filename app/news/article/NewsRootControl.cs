using Ostrel.Service.NewsFeed;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>What an article leads on to: buttons, topics, events, objects, and whom its picture and text are owed to.</summary>
/// <remarks>It only tells of taps. Its buttons and lines serve one article after another.</remarks>
public sealed class NewsRootControl : Control
{
    private readonly List<NewsAction> _newsActions = [];
    private readonly List<SpriteText> _newsLinks = [];
    private DataFormatter? _dataFormatter;
    private float _prevWidth = -1;

    // From the template.
    public Template ActionTemplate { get; set; } = null!;
    public Template LinkTemplate { get; set; } = null!;
    public Control ActionsControl { get; set; } = null!;
    public NewsTagsControl TopicTagsControl { get; set; } = null!;
    public NewsTagsControl EventTagsControl { get; set; } = null!;
    public NewsTagsControl ObjectTagsControl { get; set; } = null!;
    public Control LinksControl { get; set; } = null!;

    /// <summary>Points below the buttons, if there are any.</summary>
    public float SpaceAfterLinks { get; set; }

    /// <summary>Points below each row of tags that is shown.</summary>
    public float SpaceAfterTags { get; set; }

    public event NewsFeedActionClickHandler? ActionClick;
    public event HrefClickedEventHandler? LinkClick;
    public event TopicTagClickHandler? TopicTagClick;
    public event EventTagClickHandler? EventTagClick;
    public event ObjectTagClickHandler? ObjectTagClick;
    public event EventMoreClickHandler? EventMoreClick;
    public event ObjectMoreClickHandler? ObjectMoreClick;

    /// <summary>Points that all of it takes at the width it was fitted into.</summary>
    public float Height { get; private set; }

    private INewsInfoProvider? NewsInfoProvider { get; set; }

    public void Init(INewsFeedProvider? newsFeedProvider, INewsInfoProvider newsInfoProvider)
    {
        NewsInfoProvider = newsInfoProvider;
        _dataFormatter ??= new(newsInfoProvider.SkyObjectsInfoProvider);
        var article = newsInfoProvider.NewsFeedItem;
        ShowActions(newsFeedProvider?.GetNewsFeedActions(article) ?? []);
        Show(TopicTagsControl, "NEWS_RELATED_TOPICS", [.. article.Topics.Select(static topic => topic.Title)]);
        Show(EventTagsControl, "NEWS_RELATED_EVENTS", FormatEventTagNames(newsInfoProvider.ConnectedEvents));
        Show(ObjectTagsControl, "NEWS_RELATED_OBJECTS",
            [.. newsInfoProvider.ConnectedObjects.Select(found => newsInfoProvider.SkyObjectsInfoProvider.GetTitle(found) ?? "")]);
        ShowLinks([.. article.Links.Where(static link => !string.IsNullOrEmpty(link.Title))]);
        _prevWidth = -1;
    }

    /// <summary>Needs the width of its list, in points, and then knows its height.</summary>
    public void Fit(float width)
    {
        if (width == _prevWidth || width <= 0)
            return;
        _prevWidth = width;
        var top = 0f;
        foreach (var action in _newsActions.Where(static action => action.SceneObject.Active))
        {
            action.BorderMax = action.BorderMax with { Y = top };
            action.Fit(width - action.BorderMin.X - action.BorderMax.X);
            top += action.DesignSize.Y;
        }
        ActionsControl.DesignSize = ActionsControl.DesignSize with { Y = top };
        top += ActionsControl.BorderMax.Y + (top > 0 ? SpaceAfterLinks : 0);
        foreach (var tags in (ReadOnlySpan<NewsTagsControl>)[TopicTagsControl, EventTagsControl, ObjectTagsControl])
        {
            if (!tags.SceneObject.Active)
                continue;
            tags.BorderMax = tags.BorderMax with { Y = top };
            tags.Layout(this);
            tags.Fit();
            top += tags.DesignSize.Y + SpaceAfterTags;
        }
        LinksControl.BorderMax = LinksControl.BorderMax with { Y = top };
        var height = 0f;
        foreach (var link in _newsLinks.Where(static link => link.SceneObject.Active))
        {
            link.SetExpectedWidth(width - LinksControl.BorderMin.X - LinksControl.BorderMax.X);
            link.BorderMax = link.BorderMax with { Y = height };
            height += link.DesignSize.Y;
        }
        LinksControl.DesignSize = LinksControl.DesignSize with { Y = height };
        Height = top + height;
    }

    /// <summary>Events of one name are told apart by their dates.</summary>
    public string[] FormatEventTagNames(CalendarEvent[] events)
    {
        string[] names = [.. events.Select(one => _dataFormatter!.FormatEventFullName(one))];
        var repeated = names.CountBy(static name => name).Where(static group => group.Value > 1).Select(static group => group.Key).ToHashSet();
        var zone = ServiceInitializer.Instance<ISkyCore>()?.SkyParamsProvider().Now.TimeZone ?? AstronomyTimeZoneInfo.Utc;
        return [.. names.Select((name, i) => repeated.Contains(name)
            ? $"{name} ({AstroDateFormatter.FormatDate(new AstroDate(events[i].StartDate, zone), DateTimeFormatterStyle.Short)})" : name)];
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        TopicTagsControl.TagClicked = (_, index, _) => TopicTagClick?.Invoke(NewsInfoProvider!.NewsFeedItem.Topics[index]);
        EventTagsControl.TagClicked = (_, index, _) => EventTagClick?.Invoke(NewsInfoProvider!.ConnectedEvents[index]);
        ObjectTagsControl.TagClicked = (_, index, _) => ObjectTagClick?.Invoke(NewsInfoProvider!.ConnectedObjects[index]);
        EventTagsControl.MoreClicked = _ => EventMoreClick?.Invoke();
        ObjectTagsControl.MoreClicked = _ => ObjectMoreClick?.Invoke();
    }

    private static void Show(NewsTagsControl row, string label, string[] tags)
    {
        row.Init(Localization.Localize(label), tags);
        row.SceneObject.Active = tags.Length > 0;
    }

    private static string? LabelOf(Service.Gallery.MediaLink link) =>
        Localization.Localize(link.Relations.Contains("image") ? "NEWS_IMAGE_CREDIT" : "NEWS_TEXT_CREDIT");

    private void ShowActions(IReadOnlyList<NewsFeedAction> actions)
    {
        while (_newsActions.Count < actions.Count)
            _newsActions.Add(ActionTemplate.Create(ActionsControl.SceneObject).Get<NewsAction>()!);
        for (var i = 0; i < _newsActions.Count; i++)
        {
            _newsActions[i].SceneObject.Active = i < actions.Count;
            if (i >= actions.Count)
                continue;
            var action = actions[i];
            _newsActions[i].Init(action.Title, action.IconName);
            _newsActions[i].Button.OnButtonClick = _ => ActionClick?.Invoke(action);
        }
    }

    /// <summary>Whoever has no address stands there as plain text.</summary>
    private void ShowLinks(Service.Gallery.MediaLink[] links)
    {
        while (_newsLinks.Count < links.Length)
        {
            var line = LinkTemplate.Create(LinksControl.SceneObject).Get<SpriteText>()!;
            line.OpenHref += (_, link) => LinkClick?.Invoke(link.Href);
            UIUtils.ChangeStyleRecursively(line.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
            _newsLinks.Add(line);
        }
        for (var i = 0; i < _newsLinks.Count; i++)
        {
            _newsLinks[i].SceneObject.Active = i < links.Length;
            if (i >= links.Length)
                continue;
            var (title, url) = (links[i].Title!, links[i].Url);
            _newsLinks[i].Text = $"{LabelOf(links[i])} {(string.IsNullOrEmpty(url) ? TagProcessing.ToLetters(title) : NewsText.Link(url, title))}";
        }
    }
}
