/*
 * Runs a panel of two layers, a list and an article, that slide sideways together. Shift holds no
 * field of its own: it is read back from the list's border, and IsItemOpened follows from it.
 * OnSelectItem and CloseItem start a slide, OnUpdate moves it on, and OnShiftAnimationFinished
 * switches off the layer that has left the view. A request in ItemIdToOpen goes through
 * TryOpenCustomItem, which runs when the panel has opened, when the list is back in place and when
 * the waiting time is over.
 */
using Ostrel.Service.NewsFeed;

namespace Ostrel.Interface.NewsFeed;

/// <summary>A panel of its own for the news: a list, over which an article slides in from the side.</summary>
/// <remarks>It needs no navigation. Whoever wants it to begin with an article sets <see cref="ItemIdToOpen"/>.</remarks>
public class NewsFeedView : Panel
{
    private const string Category = "NewsFeed";

    // So long an article that a link names may take to arrive.
    private const float PatienceSeconds = 5;

    private readonly INewsFeedProvider? _newsFeedProvider = ServiceInitializer.Instance<INewsFeedProvider>();
    private readonly AnimatedFloat _shiftAnimation = new();
    private readonly AnimatedFloat _openItemTimer = new();
    private Button _markReadButton = null!;
    private bool _firstOpen = true;
    private string? _lastOpenedId;

    // From the template.
    public NavigationBar Bar { get; set; } = null!;
    public NewsFeedList List { get; set; } = null!;
    public NavigationBar DetailBar { get; set; } = null!;
    public Control DetailBarBackground { get; set; } = null!;
    public NewsFeedDetailView Detail { get; set; } = null!;
    public Control Wheel { get; set; } = null!;
    public SpriteText ErrorMessage { get; set; } = null!;

    /// <summary>Short id of an article to open as soon as that can be.</summary>
    public string? ItemIdToOpen { get; set; }

    /// <summary>The article may still be on its way.</summary>
    public bool IsExternalLaunch { get; set; }

    /// <summary>
    /// True as soon as Shift has left 0, so also while the article is still sliding in or out.
    /// </summary>
    public bool IsItemOpened => Shift != 0;

    /// <summary>0 while the list is in place, 1 when the article is.</summary>
    public float Shift
    {
        // A panel without width would mean a division by zero, and counts as showing the list.
        get => Width > 0 ? -List.BorderMin.X / Width : 0;
        // At a width of 400 a value of 0.25 puts the list at -100 and the article at 300.
        set
        {
            foreach (var part in (ReadOnlySpan<Control>)[List, Bar])
                Move(part, -Width * value);
            foreach (var part in (ReadOnlySpan<Control>)[Detail, DetailBar])
                Move(part, Width * (1 - value));

            // Opposite amounts on the two borders move the part without changing its width.
            static void Move(Control part, float way) => (part.BorderMin, part.BorderMax) = (part.BorderMin with { X = way }, part.BorderMax with { X = -way });
        }
    }

    private float Width => Size(true).X;

    public override void OnBackButtonPressed() => CloseCurrent();

    public override void OnLayout()
    {
        base.OnLayout();
        // No provider, no list and an empty list all count as empty.
        var isEmpty = _newsFeedProvider?.NewsFeedItems is not { Count: > 0 };
        var isUpdating = _newsFeedProvider?.IsUpdating == true;
        Wheel.SetActive(isEmpty && isUpdating);
        ErrorMessage.SetActive(isEmpty && !isUpdating);
        DetailBarBackground.SetActive(PixelSize.X > PixelSize.Y);
    }

    protected virtual void OnSelectItem(NewsFeedItem item)
    {
        // A click that comes during a slide is dropped, or it would swap the article in mid-move.
        if (_shiftAnimation.Processing)
            return;
        Analytics.LogEvent(Category, "OpenNews", new Dictionary<string, string?> { ["Id"] = item.ID });
        ServiceInitializer.Instance<IAudio>()?.PlayClick();
        ShowDetail(true);
        // Puts the article a full width aside, at the present width, before the slide starts.
        Shift = 0;
        // Needs the id that OpenCustomItem clears right after this call.
        Detail.SetState(item, !string.IsNullOrEmpty(ItemIdToOpen));
        // Lets TryOpenCustomItem see that a requested article is already in view.
        _lastOpenedId = item.ShortID;
        // The target comes first and the start second, so this runs from 0 to 1.
        _shiftAnimation.StartAnimation(1, 0, AnimationCurve, OpeningTime);
    }

    protected virtual void CloseItem(bool immediately)
    {
        // The list was switched off once the article had arrived, and must be back on before it
        // slides in.
        ShowList(true);
        // Starts from the present Shift, so an opening slide caught at 0.6 turns back from 0.6.
        // Closing at once uses 0 for both ends and for the duration.
        _shiftAnimation.StartAnimation(0, immediately ? 0 : Shift, AnimationCurve, immediately ? 0 : OpeningTime);
    }

    protected virtual void OnShiftAnimationFinished()
    {
        // Takes over the end value first, because the check below reads from Shift which way the
        // slide went.
        Shift = _shiftAnimation.Current;
        if (IsItemOpened)
        {
            ShowList(false);
            return;
        }
        Detail.InfoClosed();
        ShowDetail(false);
        TryOpenCustomItem();
    }

    /// <summary>
    /// An article that is found opens, and the request is cleared. A missing one from an external
    /// launch is looked for again after 5 seconds; any other missing one is logged and given up.
    /// </summary>
    protected virtual void OpenCustomItem()
    {
        if (_newsFeedProvider?.NewsFeedItems?.FirstOrDefault(item => item.ShortID == ItemIdToOpen) is { } found)
        {
            OnSelectItem(found);
            (ItemIdToOpen, IsExternalLaunch) = (null, false);
        }
        else if (IsExternalLaunch)
            _openItemTimer.StartAnimation(1, 0, Curve.Linear, PatienceSeconds);
        else
        {
            Log.Error($"NewsFeedView: Item not found [{ItemIdToOpen}]");
            ItemIdToOpen = null;
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _newsFeedProvider?.NewItemCountChanged += ShowMarkRead;
        List.OnSelectItem = OnSelectItem;
        _shiftAnimation.OnFinish = OnShiftAnimationFinished;
        _openItemTimer.OnFinish = () =>
        {
            // Cleared before the second try, so that an article still missing ends in the log and
            // not in another wait.
            IsExternalLaunch = false;
            TryOpenCustomItem();
        };
        ErrorMessage.Text = Localization.Localize("NEWS_REQUEST_ERROR");
        foreach (var bar in (ReadOnlySpan<NavigationBar>)[Bar, DetailBar])
        {
            // The lookups that follow need the bar's children to exist, and throw if one is
            // missing.
            bar.ForceInit();
            bar.SceneObject.Find("Title")!.Get<SpriteText>()!.Text = Localization.Localize("COMMON_NEWSFEED", "common");
            bar.SceneObject.Find("BackButton")!.Get<Button>()!.OnButtonClick = _ => CloseCurrent();
            UIUtils.ColorizeRecursively(bar.SceneObject, Styles.Instance.ColorByKey);
        }
        _markReadButton = Bar.SceneObject.Find("MarkReadButton")!.Get<Button>()!;
        _markReadButton.OnButtonClick = _ =>
        {
            Analytics.LogEvent(Category, "MarkAllAsRead");
            _newsFeedProvider?.MarkAllAsRead();
        };
        ShowMarkRead();
        ShowDetail(false);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _newsFeedProvider?.NewItemCountChanged -= ShowMarkRead;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_shiftAnimation.Processing)
            Shift = _shiftAnimation.Update(Clock.Delta);
        if (_openItemTimer.Processing)
            _openItemTimer.Update(Clock.Delta);
    }

    protected override void WillOpen()
    {
        // Later openings rebuild the rows, which may be out of date, and go back to the top.
        if (!_firstOpen)
        {
            List.ResetContent();
            List.ScrollToItem(0, 0, animated: false);
        }
        _firstOpen = false;
        ShowMarkRead();
        base.WillOpen();
    }

    protected override void DidOpen()
    {
        base.DidOpen();
        TryOpenCustomItem();
    }

    protected override void DidClose()
    {
        (ItemIdToOpen, IsExternalLaunch) = (null, false);
        // With the request and the timer gone, the end of the closing slide below finds nothing
        // more to open.
        _openItemTimer.StopAnimation();
        if (IsItemOpened)
            CloseItem(immediately: true);
        List.FreeResources();
        base.DidClose();
    }

    /// <summary>The article first, then the panel.</summary>
    private void CloseCurrent()
    {
        ServiceInitializer.Instance<IAudio>()?.PlayClick();
        if (IsItemOpened)
            CloseItem(immediately: false);
        else
            Close();
    }

    private void TryOpenCustomItem()
    {
        // A request made during a slide is kept, and gets its turn when a slide ends at the list.
        if (string.IsNullOrEmpty(ItemIdToOpen) || _shiftAnimation.Processing)
            return;
        // If another article is in view it is closed first, and the end of that slide leads back
        // here. If the requested one is in view already, the request is simply dropped.
        if (!IsItemOpened)
            OpenCustomItem();
        else if (_lastOpenedId != ItemIdToOpen)
            CloseItem(immediately: false);
        else
            ItemIdToOpen = null;
    }

    /// <summary>
    /// Without a provider the comparison is null &gt; 0, which is false, so the button is hidden.
    /// </summary>
    private void ShowMarkRead() => _markReadButton?.SetActive(_newsFeedProvider?.NewItemCount > 0);

    private void ShowDetail(bool isShown) => (Detail.SceneObject.Active, DetailBar.SceneObject.Active) = (isShown, isShown);
    private void ShowList(bool isShown) => (List.SceneObject.Active, Bar.SceneObject.Active) = (isShown, isShown);
}
