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
    public SpriteText Title { get; set; } = null!;
    public Button ReadAllButton { get; set; } = null!;
    public NewsList NewsList { get; set; } = null!;

    /// <summary>In place of the articles when there are none.</summary>
    public Control Comment { get; set; } = null!;
    public SpriteText CommentTitle { get; set; } = null!;
    public SpriteText CommentText { get; set; } = null!;
    public Control Wheel { get; set; } = null!;
    public NewsQuizControl QuizControl { get; set; } = null!;

    public Control RootControl => this;
    public override string PanelTag => "news";
    public bool CanBeMinimized => false;
    public bool IsMinimized { get; set; }

    public void SetState(IPanelState panelState, Action ready)
    {
        if (panelState is NewsFeedState state)
        {
            _state = state;
            NewsList.SetState(state.ScrollPosition);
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
        ReadAllButton.SetActive(_newsFeedProvider?.IsAnyUnread == true);
        Wheel.SetActive(isEmpty && isUpdating);
        Comment.SetActive(isEmpty && !isUpdating);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Title.Text = Localization.Localize("NEWS_TITLE");
        CommentTitle.Text = Localization.Localize("NEWS_EMPTY_TITLE");
        CommentText.Text = Localization.Localize("NEWS_NO_INTERNET_MESSAGE");
        NewsFrame.SetWords(ReadAllButton, Localization.Localize("NEWS_READ_ALL"));
        ReadAllButton.OnButtonClick = _ =>
        {
            _newsFeedProvider?.MarkAllAsRead();
            NewsList.MarkAllAsRead();
        };
        _newsFeedProvider?.NewsFeedItemsUpdated += NewsList.Renew;
        NewsList.ListScrolled += position => _state?.ScrollPosition = position;
        NewsList.OnNewsClick += Open;
        NewsList.OnShareNewsClick += NewsText.Share;
        RequestPromoQuiz();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _newsFeedProvider?.NewsFeedItemsUpdated -= NewsList.Renew;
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
                QuizControl.Init(quiz, ServiceInitializer.Instance<IMediaDataProvider>());
                NewsList.ReturnTo(NewsList.TopRow);
            }
        }), new JsonObject { ["langCode"] = states.Language }, states);
    }
}
