using System.Text.Json.Nodes;
using Ostrel.Service.Core;
using Ostrel.Service.Core.GraphQL;
using Ostrel.Service.Media;
using Ostrel.Service.NewsFeed;

namespace Ostrel.NoctovaPro;

/// <summary>All articles, newest first.</summary>
public sealed class NewsFeedPanel : Panel, INavigationPanel
{
    private const string Tutorial = "Tutorial12";

    private readonly INewsFeedProvider? _newsFeedProvider = ServiceInitializer.Instance<INewsFeedProvider>();
    private NewsFeedState? _state;

    // From the template.
    public SpriteText _title { get; set; } = null!;
    public Button _readAllButton { get; set; } = null!;
    public NewsList _newsList { get; set; } = null!;

    /// <summary>In place of the articles when there are none.</summary>
    public Control _comment { get; set; } = null!;
    public SpriteText _commentTitle { get; set; } = null!;
    public SpriteText _commentText { get; set; } = null!;
    public Control _wheel { get; set; } = null!;
    public NewsQuizControl _quizControl { get; set; } = null!;

    public Control RootControl => this;
    public override string PanelTag => "news";
    public bool CanBeMinimized => false;
    public bool IsMinimized { get; set; }

    public void SetState(IPanelState panelState, Action ready)
    {
        if (panelState is NewsFeedState state)
        {
            _state = state;
            _newsList.SetState(state.ScrollPosition);
        }
        else
            Log.Error("NewsFeedState is null!");
        ready();
    }

    public override void OnLayout()
    {
        base.OnLayout();
        var isEmpty = _newsFeedProvider?.NewsFeedItems is not { Count: > 0 };
        var isUpdating = _newsFeedProvider?.IsUpdating == true;
        _readAllButton.SetActive(_newsFeedProvider?.IsAnyUnread == true);
        _wheel.SetActive(isEmpty && isUpdating);
        _comment.SetActive(isEmpty && !isUpdating);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _title.Text = Localization.Localize("NEWS_TITLE");
        _commentTitle.Text = Localization.Localize("NEWS_EMPTY_TITLE");
        _commentText.Text = Localization.Localize("NEWS_NO_INTERNET_MESSAGE");
        NewsFrame.SetWords(_readAllButton, Localization.Localize("NEWS_READ_ALL"));
        _readAllButton.OnButtonClick = _ =>
        {
            _newsFeedProvider?.MarkAllAsRead();
            _newsList.MarkAllAsRead();
        };
        _newsFeedProvider?.NewsFeedItemsUpdated += _newsList.Renew;
        _newsList.ListScrolled += position => _state?.ScrollPosition = position;
        _newsList.OnNewsClick += Open;
        _newsList.OnShareNewsClick += NewsText.Share;
        RequestPromoQuiz();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _newsFeedProvider?.NewsFeedItemsUpdated -= _newsList.Renew;
    }

    private static void Open(NewsFeedItem article)
    {
        ServiceInitializer.Instance<IExperienceProvider>()?.CompleteTutorial(Tutorial, false);
        ServiceInitializer.Instance<NavigationManager>()?.Open(new NewsInfoCardState(article, NavigationSource.Item, 0, false, false));
    }

    /// <summary>Only a program whose quizzes have a site asks for one, once.</summary>
    private void RequestPromoQuiz()
    {
        if (Edition.Address("quizURL") is not { Length: > 0 } site || ServiceInitializer.Instance<IBaseServiceStates>() is not { } states
            || !states.HasServer(RequestType.Main))
            return;
        QueryPool.Post(new(NewsQuizQueryDetails.Name, NewsQuizQueryDetails.PromoQuiz, (_, status, json) =>
        {
            if (status != QueryRequest.Status.Complete)
                Log.Error($"NewsFeedPanel.RequestPromoQuiz: request status: {status}");
            else if (NewsQuizData.Parse(json, site, states.Language) is not { } quiz)
                Log.Error("NewsFeedPanel.RequestPromoQuiz: json: null");
            else if (this.IsAlive())
            {
                _quizControl.Init(quiz, ServiceInitializer.Instance<IMediaDataProvider>());
                _newsList.ReturnTo(_newsList.TopRow);
            }
        }), new JsonObject { ["langCode"] = states.Language }, states);
    }
}
