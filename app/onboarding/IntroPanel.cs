using Ostrel.NoctovaPro.Settings;

namespace Ostrel.NoctovaPro;

/// <summary>The first start, page after page: each asks for something that the sky needs, and is left out once that is known.</summary>
/// <remarks>Whoever closes the program before it knows a place meets it again at the next start.</remarks>
public sealed class IntroPanel : Panel, INavigationPanel, IInnerBack
{
    private readonly List<IntroPage> _pages = [];
    private int _curPage = -1;
    private bool _reopen;
    private bool _isEnding;
    private bool _isTrackingReported;

    // From the template.
    public IntroAnimator Animator { get; set; } = null!;
    public IntroPageLocation LocationPage { get; set; } = null!;
    public IntroPageNotification NotificationPage { get; set; } = null!;
    public IntroPageAppTracking AppTrackingPage { get; set; } = null!;
    public IntroPageHints HintsPage { get; set; } = null!;

    public Control RootControl => this;
    public override string PanelTag => "intro";
    public bool CanBeMinimized => false;
    public bool IsMinimized { get; set; }

    /// <summary>At the first opening, and when a screen above it has closed.</summary>
    public void SetState(IPanelState state, Action ready)
    {
        WillOpenImpl();
        ready();
    }

    /// <summary>The hints close, and so the intro ends. The other pages want an answer.</summary>
    public bool TryInnerBack()
    {
        if (_isEnding)
            return true;
        if (_curPage < 0 || _pages[_curPage] != HintsPage)
            return false;
        HintsPage.Close();
        return true;
    }

    protected override void UpdateAppearanceProgress(float animationState) { }

    protected override void WillOpen()
    {
        base.WillOpen();
        WillOpenImpl();
    }

    protected override void OnDestroy()
    {
        _pages.ForEach(page => page.PagePassed -= PagePassed);
        base.OnDestroy();
    }

    protected override void OnPause(bool paused)
    {
        if (!paused && _reopen)
            CheckPage(immediately: false);
    }

    private void Init()
    {
        if (_pages.Count > 0)
            return;
        _pages.AddRange([LocationPage, NotificationPage, AppTrackingPage, HintsPage]);
        _pages.ForEach(page => page.PagePassed += PagePassed);
    }

    private void WillOpenImpl()
    {
        Init();
        if (_reopen)
        {
            // The panel is still on its way in: it comes with the right page.
            CheckPage(immediately: true);
            return;
        }

        _reopen = true;
        _curPage = GetCurPage();
        Animator.Init(_pages);
        for (var i = 0; i < _pages.Count; i++)
            _pages[i].SetActive(i == _curPage);
        if (_curPage >= 0)
            _pages[_curPage].WillOpen();
        else
            EndIntro();
    }

    private void PagePassed() => CheckPage(immediately: false);

    private void CheckPage(bool immediately)
    {
        if (!NextPage(immediately) && GetCurPage() < 0)
            EndIntro();
    }

    /// <summary>The first page that still needs an answer; -1 after the last.</summary>
    private int GetCurPage()
    {
        var next = _pages.FindIndex(page => !page.IsPassed);
        if (!_isTrackingReported && (next < 0 || next > _pages.IndexOf(NotificationPage)))
        {
            // Also of a system that never asks.
            _isTrackingReported = true;
            _ = AppTrackingPage.AppTrackingPlace;
        }

        return next;
    }

    private bool NextPage(bool immediately)
    {
        var next = GetCurPage();
        if (next < 0 || next == _curPage)
            return false;
        if (_pages[next].IsSimple)
        {
            _pages[next].SimpleAction();
            return true;
        }

        var last = _curPage;
        _curPage = next;
        Animator.StartAnimation(last, next, immediately);
        return true;
    }

    private void EndIntro()
    {
        if (_isEnding)
            return;
        _isEnding = true;
        Animator.EndIntro();
        ServiceInitializer.Instance<IIntroSettings>()?.ShowIntro.Value = false;
        Closing.Of(this);
    }
}
